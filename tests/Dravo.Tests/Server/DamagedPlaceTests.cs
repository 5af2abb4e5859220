/*
 * Plays a small world once, then damages fresh copies of its records file and lets the players
 * come in again. Play fills the untouched folder and puts a copy of the records beside them, Renew
 * lays out a damaged version in a second folder, and WhoIsShutOut starts a server there and
 * reports who is refused or lacks a flag. Play has to come first, since the other two use its
 * files and its list of players.
 */
using Dravo.Server;

namespace Dravo.Tests.Server;

/// <summary>A disk can damage any place of a played world, often without a sign of it. Each player still comes in and has all he had.</summary>
[TakesLong]
public sealed class DamagedPlaceTests : IDisposable
{
    private const string Loss = " has lost something";
    private const int Players = 10;
    private const int Places = 12;
    private const int Page = 4096;

    /// <summary>
    /// Stays undamaged, so that each round can begin from the same state; the damage goes into the
    /// other folder.
    /// </summary>
    private readonly string _played = Directory.CreateTempSubdirectory("dravo-server-").FullName;
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;
    private readonly List<(string Name, string Uid, string Token)> _players = [];

    private string Records => Path.Combine(_folder, "records.db");

    public void Dispose()
    {
        foreach (string folder in (string[])[_played, _folder]) Directory.Delete(folder, recursive: true);
    }

    private static GameServer Start(string folder) => GameServer.Start(new ServerOptions { DataFolder = folder, PasswordRounds = 10, Neighbours = 10, Testers = ["*"] });

    public static TheoryData<string> Damages => [.. s_damages.Keys];

    /// <summary>
    /// Each entry changes the bytes in place at a spot drawn from the dice. "one byte" flips a
    /// single bit, so the value surely changes. The zeros cover one aligned page: page 2 means
    /// bytes 8192 to 12287.
    /// </summary>
    private static readonly Dictionary<string, Action<byte[], Dice>> s_damages = new()
    {
        ["a sector of noise"] = static (file, dice) =>
        {
            foreach (ref byte one in file.AsSpan(dice.Below(file.Length - 512), 512)) one = (byte)dice.Below(256);
        },
        ["one byte"] = static (file, dice) => file[dice.Below(file.Length)] ^= (byte)(1 << dice.Below(8)),
        ["a page of zeros"] = static (file, dice) => file.AsSpan(dice.Below(file.Length / Page) * Page, Page).Clear(),
    };

    /// <summary>The hourly copy has all of it.</summary>
    [Theory]
    [MemberData(nameof(Damages))]
    public async Task Damage_anywhere_shuts_nobody_out(string damage)
    {
        // The copy is made after the last player, so no player is newer than it.
        await Play(copyAfter: Players);
        List<string> lost = [];
        for (int place = 0; place < Places; place++)
        {
            // Place numbers serve as seeds, 1 to 12, so a place named in a failure can be drawn
            // again.
            await Renew(file => s_damages[damage](file, new Dice((ulong)place + 1)));
            lost.AddRange((await WhoIsShutOut()).Select(who => $"place {place}: {who}"));
        }
        Assert.True(lost.Count == 0, string.Join('\n', lost));
    }

    /// <summary>
    /// Half of the players have begun since the copy was made. Now and then the way to all that was written since lies at the end: whoever
    /// has lost something comes in nevertheless.
    /// </summary>
    [Theory]
    [InlineData("the first page", 0, 0)]
    [InlineData("two places", 2, 2)]
    [InlineData("the end", 0, Players / 2)]
    public async Task What_is_whole_around_a_damage_is_there(string damage, int mostShutOut, int mostWithLoss)
    {
        await Play(copyAfter: Players / 2);
        await Renew(file =>
        {
            // The first 100 bytes are SQLite's file header. The end is the last ten pages, 40,960
            // bytes. For the two places in a file of 100 pages, pages 40 and 80, counted from
            // zero, are filled.
            if (damage == "the first page") file.AsSpan(0, 100).Clear();
            else if (damage == "the end") file.AsSpan(file.Length - 10 * Page).Clear();
            else foreach (double place in (ReadOnlySpan<double>)[0.4, 0.8]) file.AsSpan((int)(file.Length / Page * place) * Page, Page).Fill(0x77);
        });
        List<string> lost = await WhoIsShutOut();
        // Two limits: everybody with any trouble counts against mostWithLoss, and those who were
        // refused also against mostShutOut. For "the end", five may lack their flag but nobody may
        // be refused.
        Assert.True(lost.Count <= mostWithLoss && lost.Count(static who => !who.EndsWith(Loss, StringComparison.Ordinal)) <= mostShutOut, string.Join('\n', lost));
    }

    private async Task Play(int copyAfter)
    {
        // The inner loop advances the number. With copyAfter 5, the first round plays 0 to 4 and
        // makes the copy, the second plays 5 to 9; with 10 there is one round.
        for (int number = 0; number < Players;)
        {
            using (GameServer server = Start(_played))
            {
                for (int end = number < copyAfter ? copyAfter : Players; number < end; number++)
                {
                    using ServerClient client = await ServerClient.InWorld(server, $"Player {number}");
                    await client.Do("test/execCmd", ("name", "growSample"), ("stage", "middle"));
                    await client.Do("guide/setFinishFlag", ("type_id", "deed"));
                    _players.Add(($"Player {number}", client.Uid, client.Token));
                }
            }
            if (number != copyAfter) continue;
            string copies = Directory.CreateDirectory(Path.Combine(_played, "copies")).FullName;
            // Copies that the server made itself are removed, so the one made here decides what a
            // repair can fall back on.
            foreach (string early in Directory.GetFiles(copies)) File.Delete(early);
            File.Copy(Path.Combine(_played, "records.db"), Path.Combine(copies, "2026-11-24.db"));
        }
    }

    private async Task Renew(Action<byte[]> damage)
    {
        // Starts afresh, so damages of earlier rounds do not add up.
        Directory.Delete(_folder, recursive: true);
        Directory.CreateDirectory(Path.Combine(_folder, "copies"));
        foreach (string copy in Directory.GetFiles(Path.Combine(_played, "copies"), "*.db")) File.Copy(copy, Path.Combine(_folder, "copies", Path.GetFileName(copy)));
        byte[] file = await File.ReadAllBytesAsync(Path.Combine(_played, "records.db"));
        damage(file);
        await File.WriteAllBytesAsync(Records, file);
    }

    private async Task<List<string>> WhoIsShutOut()
    {
        List<string> lost = [];
        using GameServer server = Start(_folder);
        foreach ((string name, string uid, string token) in _players)
        {
            using ServerClient client = new ServerClient(server) { Uid = uid, Token = token };
            string answer = await client.Try("userMgr/enterWorld", ("token", token), ("select_uid", uid));
            if (answer != "ok") lost.Add($"{name}: {answer}");
            else if (!server.World.Records.Get(uid).Tree.HaveProperty("guide.deed")) lost.Add($"{name}{Loss}");
        }
        return lost;
    }
}
