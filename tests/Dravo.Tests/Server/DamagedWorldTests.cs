/*
 * Damages a world's records file in named ways, or takes away what belongs to it, and checks what
 * the next start saves, says and leaves on the disk. Play makes the usual beginning: one player, a
 * fresh copy of the records and a closed server. Tests then change the files directly, start a
 * server on the same folder and read its News, the roles it knows and the player's record. The
 * helpers at the end write repeatable noise, damage a page that matters and copy whole folders.
 * Files are changed between two servers, not under a running one.
 */
using System.Globalization;
using Dravo.Server;
using Dravo.Server.Storage;
using Microsoft.Data.Sqlite;

namespace Dravo.Tests.Server;

/// <summary>Whatever happens to the file with all records, the game starts, players find what they had, and read what happened.</summary>
public sealed class DamagedWorldTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;

    private string Records => Path.Combine(_folder, "records.db");

    private string Copies => Path.Combine(_folder, "copies");

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private GameServer Start(bool isElsewhere = false) =>
        GameServer.Start(new ServerOptions { DataFolder = _folder, PasswordRounds = 10, Neighbours = 0, ServesTexts = isElsewhere });

    public static TheoryData<string> Damages => [.. s_damages.Keys];

    /// <summary>
    /// Each entry gets the path of the records file while no server runs.
    /// </summary>
    private static readonly Dictionary<string, Action<string>> s_damages = new()
    {
        ["noise"] = file => File.WriteAllBytes(file, Noise((int)new FileInfo(file).Length)),
        ["half a file"] = file => Change(file, stream => stream.SetLength(stream.Length / 2)),
        ["empty"] = file => Change(file, stream => stream.SetLength(0)),
        ["gone"] = File.Delete,
        ["a page overwritten"] = file => Change(file, stream =>
        {
            // The third page, bytes 8192 to 12287; the file's header on the first page stays
            // intact.
            stream.Position = 2 * 4096;
            stream.Write(Noise(4096));
        }),
        ["a table gone"] = file =>
        {
            using SqliteConnection connection = new SqliteConnection($"Data Source={file};Pooling=false");
            connection.Open();
            using SqliteCommand drop = connection.CreateCommand();
            // SQLite can still open and read the file after this; what gives it away is the
            // missing table.
            drop.CommandText = "DROP TABLE journal";
            drop.ExecuteNonQuery();
        },
    };

    [Theory]
    [MemberData(nameof(Damages))]
    public async Task A_damaged_world_goes_on_from_its_copy_and_says_so(string damage)
    {
        var player = await Play();
        s_damages[damage](Records);
        using GameServer server = Start();
        Assert.Contains("goes on from the copy of", server.News);
        await AssertIsThere(server, player);
        using HttpClient http = new HttpClient();
        // Players read the same words as whoever runs the server.
        Assert.Contains(server.News, await http.GetStringAsync($"{server.Url}/update/notice.txt"));
    }

    [Theory]
    [InlineData(0.3)]
    [InlineData(0.6)]
    [InlineData(1)]
    public async Task A_damaged_page_costs_only_what_is_on_it(double place)
    {
        const int Many = 30;
        // The copy is made in here, before the late players join, so they can be saved from the
        // damaged file but not from that copy.
        await Play();
        List<(string UserId, string Token, string Uid)> late = [];
        using (GameServer server = Start())
        {
            for (int i = 0; i < Many; i++)
            {
                using ServerClient client = await ServerClient.InWorld(server, $"Late {i}");
                // Several changes for each player spread their data over more of the file.
                for (int step = 0; step < 5; step++) await client.Do("guide/setFinishFlag", ("type_id", $"step{step}"));
                late.Add((client.UserId, client.Token, client.Uid));
            }
        }
        Overwrite(place);
        using (GameServer server = Start(isElsewhere: true))
        {
            Assert.Contains("could not be read any more goes on from the copy of", server.News);
            Assert.Contains(_folder, server.News);
            using HttpClient http = new HttpClient();
            // The news names the folder for whoever runs the server, but the notice for players
            // must not when the server is started as one elsewhere.
            Assert.DoesNotContain(_folder, await http.GetStringAsync($"{server.Url}/update/notice.txt"));
            // Whoever was on the damaged page may be gone and is not asked to come in.
            late.RemoveAll(player => !server.World.Roles.Has(player.Uid));
            // At least 20 of the 30 must have been saved.
            Assert.InRange(late.Count, Many * 2 / 3, Many);
            foreach (var player in late) await Go(server, player, "later");
        }
        // What has come back can be built on.
        using (GameServer server = Start())
            foreach (var player in late) Assert.True((await Go(server, player, "again")).HaveProperty("guide.later"));

        static async Task<JsonTree> Go(GameServer server, (string UserId, string Token, string Uid) player, string step)
        {
            using ServerClient client = new ServerClient(server) { UserId = player.UserId, Token = player.Token, Uid = player.Uid };
            await client.Enter();
            await client.Do("guide/setFinishFlag", ("type_id", step));
            return client.Record;
        }
    }

    /// <summary>Whoever is ended meanwhile must not find an old copy in the place of the world.</summary>
    [Fact]
    public async Task A_server_ended_at_any_moment_of_a_repair_saves_as_much_the_next_time()
    {
        await Play();
        using (GameServer server = Start())
            for (int i = 0; i < 10; i++) (await ServerClient.InWorld(server, $"Late {i}")).Dispose();
        Overwrite(0.6);
        var damaged = Directory.CreateTempSubdirectory("dravo-damaged-").FullName;
        // The damaged state is set aside, because each round below uses it up and needs it again.
        Copy(_folder, damaged);
        List<string> saved = [], steps = [];
        // Each round ends the repair one step later than the round before, until a round reaches
        // the end of the repair.
        for (var isMending = true; isMending;)
        {
            // Not disposed of: nobody tidies up after a killed server.
            IEnumerator<string> repair = new RecordRepair(Records).Steps().GetEnumerator();
            // Runs one step in the first round, two in the second, and so on; MoveNext returns
            // false once nothing is left to do.
            for (var step = 0; isMending && step <= steps.Count; step++) isMending = repair.MoveNext();
            steps.Add(repair.Current);
            // This server meets the repair as the killed one left it.
            using (GameServer server = Start())
            {
                Assert.Contains("could not be read any more goes on from the copy of", server.News);
                saved.Add($"{server.World.Roles.In("1").Count(static role => !role.IsNeighbour)} players after: {steps[^1]}");
            }
            // Neither the killed repair nor the finished one may leave its working files behind.
            Assert.DoesNotContain(Directory.GetFiles(_folder), static file => file.Contains("draft") || file.Contains("reading") || file.Contains("mended"));
            Directory.Delete(_folder, recursive: true);
            Copy(damaged, _folder);
        }
        Directory.Delete(damaged, recursive: true);
        // Guards the test itself: with hardly any steps it would prove little.
        Assert.True(steps.Count > 5);
        // The first word of a line is the number of players, and it must be the same whenever the
        // repair was ended.
        Assert.Single(saved.Select(static line => line.Split(' ')[0]).Distinct());
    }

    [Fact]
    public async Task A_copy_from_an_evening_with_a_wrong_clock_is_not_the_newest()
    {
        await Play();
        var (copy, ahead) = (Directory.GetFiles(Copies, "*.db").Single(), Path.Combine(Copies, "2999-01-01.db"));
        File.Copy(copy, ahead);
        // The true copy is dated yesterday, so the news must name yesterday. The other one is
        // ahead both by its name and by its time of writing.
        File.SetLastWriteTimeUtc(copy, DateTime.UtcNow.AddDays(-1));
        File.SetLastWriteTimeUtc(ahead, DateTime.UtcNow.AddDays(60));
        // With the records gone, the server has to choose between the copies.
        File.Delete(Records);
        using GameServer server = Start();
        Assert.Contains($"the copy of {ServerClock.MachineLocalNow.AddDays(-1).ToString("d MMMM", CultureInfo.InvariantCulture)}", server.News);
    }

    /// <summary>No older copy takes the place of what only lacks room to be saved.</summary>
    [Fact]
    public async Task Without_room_for_a_repair_the_server_waits_for_room()
    {
        // The device /dev/full, which refuses each write for want of room, belongs to Linux.
        if (!OperatingSystem.IsLinux()) return;
        await Play();
        using (GameServer server = Start()) (await ServerClient.InWorld(server, "Late")).Dispose();
        Overwrite(1);
        var before = File.ReadAllBytes(Records);
        // What is written to this path ends up in the full device, so the repair runs out of room.
        File.CreateSymbolicLink($"{Records}.reading", "/dev/full");
        Assert.Contains("The disk is full", Assert.Throws<CannotStart>(() => Start().Dispose()).Message);
        // A repair that fails must leave the damaged file untouched, since it holds what can still
        // be saved.
        Assert.Equal(before, File.ReadAllBytes(Records));
        // Late joined after Play had made its copy, so finding the name shows that the file was
        // repaired and not replaced by that copy.
        using (GameServer server = Start()) Assert.Contains(server.World.Roles.In("1"), static role => role.Name == "Late");
    }

    /// <summary>After a power cut the file may be there without the log beside it.</summary>
    [Fact]
    public async Task A_world_without_its_log_says_that_the_last_moments_may_be_lost()
    {
        var player = await Play();
        var withoutLog = Path.Combine(_folder, "without-log");
        // Copied while the server runs, so the file is in the state before an orderly end, and its
        // log stays behind.
        using (Start()) File.Copy(Records, withoutLog);
        // The server has closed by now; its finished file gives way to the earlier one.
        File.Move(withoutLog, Records, overwrite: true);
        using GameServer server = Start();
        Assert.Contains("last moments may be lost", server.News);
        await AssertIsThere(server, player);
    }

    [Fact]
    public async Task A_world_whose_end_could_not_be_noted_has_lost_nothing()
    {
        var player = await Play();
        // From here on the connection refuses to write, so the server cannot record its end when
        // it is disposed of a moment later.
        using (GameServer server = Start()) await server.World.Database.Run(static db => db.Execute("PRAGMA query_only = ON"));
        using GameServer next = Start();
        Assert.Equal("", next.News);
        await AssertIsThere(next, player);
    }

    /// <summary>After a crash another program has looked into the records, and has tidied up behind itself.</summary>
    [Fact]
    public async Task A_log_that_others_have_brought_into_the_file_is_not_missed()
    {
        await Play();
        var killed = Directory.CreateTempSubdirectory("dravo-killed-").FullName;
        using (GameServer server = Start())
        {
            (await ServerClient.InWorld(server, "Late")).Dispose();
            await server.World.Database.Run(_ =>
            {
                // Takes the file together with its companions while the server runs, as a killed
                // server would leave them. The ".turn" file is left out.
                foreach (var part in Directory.GetFiles(_folder, "records.db*").Where(static part => !part.EndsWith(".turn"))) File.Copy(part, Path.Combine(killed, Path.GetFileName(part)));
            });
        }
        // The server has ended in order meanwhile, and this puts the state of the killed one back
        // over it.
        foreach (var part in Directory.GetFiles(killed)) File.Copy(part, Path.Combine(_folder, Path.GetFileName(part)), overwrite: true);
        Directory.Delete(killed, recursive: true);
        // When the last connection closes, SQLite brings the log into the file and deletes it.
        using (Statements other = new Statements(Records)) other.RequireWhole();
        Assert.False(File.Exists(RecordLog.PathOf(Records)));
        using GameServer next = Start();
        Assert.Equal("", next.News);
        Assert.Contains(next.World.Roles.In("1"), static role => role.Name == "Late");
    }

    [Fact]
    public void Without_a_copy_a_new_world_begins_and_the_damaged_file_is_kept()
    {
        File.WriteAllBytes(Records, Noise(10_000));
        using (GameServer server = Start()) Assert.Contains("A new world begins", server.News);
        // Found by its length, since it may have been given another name.
        Assert.Contains(Directory.GetFiles(_folder), file => new FileInfo(file).Length == 10_000);
        using GameServer next = Start();
        // Told once: the second start is an ordinary one.
        Assert.Equal("", next.News);
    }

    [Fact]
    public async Task An_older_version_of_the_game_leaves_the_world_of_a_newer_one_alone()
    {
        var player = await Play();
        // Any version above the game's own would do; the true one is kept to be put back.
        SetVersion(99, out var version);
        Assert.Contains("newer version", Assert.Throws<CannotStart>(() => Start().Dispose()).Message);
        SetVersion(version, out _);
        using GameServer server = Start();
        // The refused start must have left no mark on the world.
        Assert.Equal("", server.News);
        await AssertIsThere(server, player);
    }

    [Fact]
    public async Task Nothing_that_is_damaged_is_thrown_away()
    {
        await Play();
        foreach (var file in (string[])[Records, .. Directory.GetFiles(Copies, "*.db")]) File.WriteAllBytes(file, Noise(10_000));
        using GameServer server = Start();
        // Looks in the folder itself and not in the one for copies, so the damaged copy has to be
        // kept here too, beside the damaged records.
        Assert.Equal(2, Directory.GetFiles(_folder).Count(file => new FileInfo(file).Length == 10_000));
    }

    private void SetVersion(int version, out int before)
    {
        using SqliteConnection connection = new SqliteConnection($"Data Source={Records};Pooling=false");
        connection.Open();
        using SqliteCommand command = connection.CreateCommand();
        command.CommandText = "PRAGMA user_version";
        // user_version is a number that SQLite keeps in the file's header for programs to use as
        // they like.
        before = Convert.ToInt32(command.ExecuteScalar(), CultureInfo.InvariantCulture);
        command.CommandText = $"PRAGMA user_version = {version}";
        command.ExecuteNonQuery();
    }

    /// <summary>A world with a player in it, of which there is a copy.</summary>
    private async Task<(string UserId, string Token, string Uid)> Play()
    {
        (string, string, string) player;
        using (GameServer server = Start())
        {
            using ServerClient client = await ServerClient.InWorld(server);
            player = (client.UserId, client.Token, client.Uid);
        }
        // A copy made by the first server may be older than the player. Without any, the next
        // server has to make a new one.
        if (Directory.Exists(Copies)) Directory.Delete(Copies, recursive: true);
        using GameServer copying = Start();
        // The copy is made in the background, some time after the start.
        await Soon.Until(() => Directory.Exists(Copies) && Directory.GetFiles(Copies, "*.db").Length > 0, "the copy");
        // The server made for copying is closed on the way out, so callers may change the files at
        // once.
        return player;
    }

    private static async Task AssertIsThere(GameServer server, (string UserId, string Token, string Uid) player)
    {
        using ServerClient client = new ServerClient(server) { UserId = player.UserId, Token = player.Token, Uid = player.Uid };
        await client.Enter();
        Assert.Equal("Rowan", client.Record.GetString("actor_data.name", client.Record.GetString("name")));
    }

    private static void Change(string file, Action<FileStream> change)
    {
        using FileStream stream = File.Open(file, FileMode.Open);
        change(stream);
    }

    /// <summary>One page, somewhere between the beginning and the end. Now and then there is nothing on it, and nobody misses it: then the one before.</summary>
    private void Overwrite(double place)
    {
        // With 100 pages, 0.6 begins at index 59 and 1 at the last, 99. The check comes before
        // each writing, so the loop ends as soon as a page has really hurt.
        for (long page = (long)(new FileInfo(Records).Length / 4096 * place) - 1; IsWhole(); page--)
            Change(Records, stream =>
            {
                stream.Position = page * 4096;
                stream.Write(Noise(4096));
            });
    }

    private bool IsWhole()
    {
        using Statements db = new Statements(Records);
        try
        {
            db.RequireWhole();
            return true;
        }
        catch (Exception damage) when (SqliteCode.IsDamage(damage))
        {
            // Other failures are passed on, or a mistake in the test would look like a damaged
            // file.
            return false;
        }
    }

    private static void Copy(string from, string to)
    {
        // Folders come first, with the outermost in front, because a file cannot be copied into
        // one that does not exist.
        foreach (var folder in Directory.GetDirectories(from, "*", SearchOption.AllDirectories).Prepend(from)) Directory.CreateDirectory(folder.Replace(from, to));
        foreach (var file in Directory.GetFiles(from, "*", SearchOption.AllDirectories)) File.Copy(file, file.Replace(from, to));
    }

    /// <summary>
    /// The same bytes on each run: the first are 247 and 238, from 7919 and 15838 shifted right by
    /// five and cut to a byte.
    /// </summary>
    private static byte[] Noise(int length) => [.. Enumerable.Range(1, length).Select(i => (byte)(i * 7919 >> 5))];
}
