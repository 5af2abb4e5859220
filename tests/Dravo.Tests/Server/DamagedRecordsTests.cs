/*
 * Plays a world over several evenings, keeps the bytes of its records file and log at many
 * moments, and then starts servers on damaged mixtures of them. Play collects the moments, Draw
 * picks one damage from a seed, Lay writes it to the disk, and Try compares what the server finds
 * with the best state that plain SQLite can read from the same bytes. Each player's progress is a
 * run of numbered flags, so a state can be written as one count per player and two states can be
 * compared. Play must run before Draw, which picks from the kept moments.
 */
using System.Buffers.Binary;
using System.Globalization;
using System.Text.RegularExpressions;
using Dravo.Server;
using Dravo.Server.Storage;

namespace Dravo.Tests.Server;

/// <summary>
/// Whatever happens to the file with all records, to its log or to both, the next start opens with the newest sound state and says truly whether
/// something is lost. What happens is drawn by chance: DRAVO_DAMAGES=500 draws more of it, DRAVO_SEED=17 begins with another one.
/// </summary>
[TakesLong]
public sealed partial class DamagedRecordsTests : IDisposable
{
    private const int Players = 6;
    /// <summary>
    /// An evening leaves 2 * 4 + 1 = 9 moments: two for each round of play and one after the server
    /// has closed. Three evenings make 27, and Part.IsClosed depends on this count.
    /// </summary>
    private const int Evenings = 3;
    private const int Moments = 4;
    private const int Page = 4096;

    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;
    private readonly List<string> _uids = [];
    private readonly List<Moment> _moments = [];

    private string Records => Path.Combine(_folder, "records.db");

    private string Log => $"{Records}-wal";

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task The_newest_sound_state_opens_and_the_truth_is_told()
    {
        await Play();
        int first = Setting("DRAVO_SEED", 1);
        List<string> faults = [];
        // Each seed stands for one damage, so a fault reported for seed 17 comes back with
        // DRAVO_SEED=17 and DRAVO_DAMAGES=1.
        for (int seed = first; seed < first + Setting("DRAVO_DAMAGES", 30); seed++)
        {
            Damage damage = Draw(new Dice((ulong)seed));
            foreach (string fault in Try(damage)) faults.Add($"{seed} ({damage.Name}): {fault}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    /// <summary>The last page had no more room, and whoever waited for it got no answer. Then the server ended in order.</summary>
    [Fact]
    public async Task What_a_full_disk_has_refused_is_no_loss()
    {
        byte[] file, log;
        using (GameServer server = Start())
        {
            using ServerClient client = await ServerClient.InWorld(server);
            (file, log) = await server.World.Database.Run(_ => (Read(Records), Read(Log)));
        }
        // The server has ended by now, so file and log are laid back as they were while it ran.
        File.WriteAllBytes(Records, file);
        // Repeats the first 424 bytes of the last frame: its 24-byte header and 400 of the page's
        // 4096 bytes, as when writing stops in the middle of a page.
        File.WriteAllBytes(Log, [.. log, .. log[^(24 + Page)..^(Page - 400)]]);
        RecordLog.CutRefused(Records);
        // The cut must take away the torn frame and not a byte more.
        Assert.Equal(log, File.ReadAllBytes(Log));
        using GameServer next = Start();
        Assert.Equal("", next.News);
    }

    private static int Setting(string name, int otherwise) => int.Parse(Environment.GetEnvironmentVariable(name) ?? $"{otherwise}", CultureInfo.InvariantCulture);

    private GameServer Start() => GameServer.Start(new ServerOptions { DataFolder = _folder, PasswordRounds = 10, Neighbours = 0 });

    /// <summary>Keeps what lies on the disk at some moments: a server killed then leaves it so.</summary>
    private async Task Play()
    {
        // The true number of steps per player, against which the servers' findings are measured
        // later.
        int[] steps = new int[Players];
        // A fixed seed, so DRAVO_SEED changes the damages but not the world that is damaged.
        Dice dice = new Dice(1);
        byte[] copy = [];
        for (int evening = 0; evening < Evenings; evening++)
        {
            using (GameServer server = Start())
            {
                while (_uids.Count < Players)
                {
                    using ServerClient client = await ServerClient.InWorld(server, $"Player {_uids.Count}");
                    _uids.Add(client.Uid);
                }
                for (int moment = 0; moment < Moments; moment++)
                {
                    for (int i = dice.Between(50, 400); i > 0; i--)
                    {
                        int player = dice.Below(Players);
                        // Raised before it is used, so the first flag is step1 and a record with n
                        // steps holds step1 to stepn. StepsOf finds gaps by this rule.
                        steps[player]++;
                        await server.World.Transactions.RunOutside(call =>
                        {
                            call.Other(_uids[player]).Set($"guide.step{steps[player]}", true);
                            // Two hundred numbers of up to five digits, close to a thousand
                            // characters, make each change large enough to fill pages quickly.
                            call.Other(_uids[player]).Set("private.diary", string.Concat(Enumerable.Range(0, 200).Select(_ => dice.Below(100_000))));
                        });
                    }
                    string made = Path.Combine(_folder, "copy");
                    await server.World.Database.CopyTo(made, default);
                    // Kept in memory and taken off the disk again. Later moments carry this copy
                    // until the next one is made.
                    copy = File.ReadAllBytes(made);
                    File.Delete(made);
                    await server.World.Database.Run(_ => Keep());
                    // Killed while the log is brought into the file.
                    await server.World.Database.Run(static db => WorldNumber.Raise(db, asksForLog: true));
                    await server.World.Database.Run(_ =>
                    {
                        Keep();
                        // Replaces the moment just kept by one whose file already has a share of
                        // the log's pages, while its log is still complete. Such a file may mix
                        // old and new pages, so Candidates does not read it without its log.
                        _moments[^1] = _moments[^1] with { File = BringIn(_moments[^1].File, _moments[^1].Log, dice.Fraction()), IsHalfWay = true };
                    });
                    await server.World.Database.Run(static db => WorldNumber.Raise(db));
                }
            }
            // Taken after the server has closed, as the ninth moment of the evening. Adding or
            // removing a Keep would break the arithmetic in Part.IsClosed.
            Keep();
        }

        // The steps are copied because the array goes on changing; the bytes are read anew or
        // replaced as a whole.
        void Keep() => _moments.Add(new Moment(Read(Records), Read(Log), copy, [.. steps]));
    }

    /// <summary>The file after some of the log's pages, in their order, have gone into it.</summary>
    private static byte[] BringIn(byte[] file, byte[] log, double share)
    {
        // Maps a page number to the place of its content in the log. A later frame for the same
        // page replaces the earlier one, so the newest content wins.
        SortedDictionary<int, int> pages = [];
        // The log has a header of 32 bytes, then frames of 24 + 4096 bytes that begin with the
        // page number. The first content lies at 56, the second frame at 4152.
        for (int frame = 32; frame < log.Length; frame += 24 + Page) pages[BinaryPrimitives.ReadInt32BigEndian(log.AsSpan(frame))] = frame + 24;
        // Room for the highest page in the log. At least one frame is required, since Last fails
        // on an empty log.
        byte[] all = new byte[Math.Max(file.Length, pages.Keys.Last() * Page)];
        file.CopyTo(all, 0);
        int length = file.Length;
        foreach (var (page, place) in pages.Take((int)(pages.Count * share)))
        {
            // Pages count from 1, so page 3 goes to byte 8192.
            log.AsSpan(place, Page).CopyTo(all.AsSpan((page - 1) * Page));
            length = Math.Max(length, page * Page);
        }
        // Cut to the farthest page that was brought in, so that no empty room betrays pages still
        // missing.
        return all[..length];
    }

    private static byte[] Read(string path)
    {
        // A missing file reads as empty. Otherwise the file is opened with full sharing, because
        // the server may still be writing to it.
        if (!File.Exists(path)) return [];
        using FileStream stream = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        byte[] all = new byte[stream.Length];
        stream.ReadExactly(all);
        return all;
    }

    private Damage Draw(Dice dice)
    {
        // Leaves out the first third of the moments, so there is an earlier one for the case that
        // puts an old file in place.
        int now = dice.Between(_moments.Count / 3, _moments.Count - 1);
        int? copy = dice.Chance(0.5) ? dice.Between(0, now) : null;
        // File and log meet their fates independently. Both draw from the same dice, so their
        // order is part of what a seed means.
        Part file = Draw(dice, now, i => _moments[i].File), log = Draw(dice, now, i => _moments[i].Log);
        return new Damage($"moment {now}, file {file.Fate}, log {log.Fate}, {(copy is null ? "no copy" : $"copy of {copy}")}", now, file, log, copy);
    }

    private static Part Draw(Dice dice, int now, Func<int, byte[]> at)
    {
        // A copy, because the damages below write into it and the kept moment must stay as it was.
        byte[] left = [.. at(now)];
        int place = dice.Below(left.Length);
        // Clipped at the end of the file. It reads the place when it is called, so the case with
        // zeros can first move it to the start of its page, from 10,000 to 8192.
        Span<byte> Next(int length) => left.AsSpan(place, Math.Min(length, left.Length - place));
        // Seven of the ten draws change something, the other three leave the part whole.
        switch (dice.Below(10))
        {
            case 0: return new Part("gone", null, now, IsWhole: false);
            case 1: return new Part("empty", [], now, IsWhole: false);
            case 2: return new Part($"cut at {place}", left[..place], now, IsWhole: false);
            case 3:
                // An older part counts as whole but remembers its own moment, so file and log may
                // belong to different times.
                int then = dice.Below(now);
                return new Part($"of {then}", at(then), then, IsWhole: true);
            case 4:
                foreach (ref byte one in Next(512)) one = (byte)dice.Below(256);
                return new Part($"with noise at {place}", left, now, IsWhole: false);
            case 5:
                place -= place % Page;
                Next(Page).Clear();
                return new Part($"with zeros at {place}", left, now, IsWhole: false);
            case 6:
                foreach (ref byte one in Next(1)) one ^= (byte)(1 << dice.Below(8));
                return new Part($"with another bit at {place}", left, now, IsWhole: false);
            default: return new Part("whole", left, now, IsWhole: true);
        }
    }

    private List<string> Try(Damage damage)
    {
        // Laid out twice, because Candidates leaves a scratch database in the folder and the
        // server must find nothing but the damage.
        Lay(damage);
        // Steps are never taken back, so the highest sum marks the newest readable state.
        int[] wanted = [.. Candidates(damage).MaxBy(static steps => steps.Sum())!];
        Lay(damage);
        int[] all = _moments[damage.Moment].Steps;
        List<string> faults = [];
        try
        {
            int[] found, again;
            string news;
            using (GameServer server = Start()) (found, news) = ([.. _uids.Select(uid => StepsOf(server, uid))], server.News);
            string state = $"{string.Join(' ', found)} of {string.Join(' ', all)}, wanted {string.Join(' ', wanted)}; \"{news}\"";
            if (found.Contains(-1)) faults.Add($"a gap: {state}");
            // Finding more than wanted is no fault: a repair may save more than plain SQLite can
            // read.
            if (found.Zip(wanted).Any(static one => one.First < one.Second)) faults.Add($"not the newest: {state}");
            bool isLess = found.Zip(all).Any(static one => one.First < one.Second);
            // Less than there was must be told, unless the files look just as an orderly or killed
            // server leaves them; in that case the next check forbids any news.
            if (isLess && news.Length == 0 && !damage.LeavesNoTrace) faults.Add($"silent: {state}");
            if (news.Length > 0 && damage.LeavesNoTrace) faults.Add($"false alarm: {state}");
            if (Kept().Match(news) is { Success: true } kept && !File.Exists(kept.Value)) faults.Add($"nothing is kept: {state}");
            // The second start must be quiet and find the same, or the first has not finished its
            // work.
            using (GameServer server = Start()) (again, news) = ([.. _uids.Select(uid => StepsOf(server, uid))], server.News);
            if (news.Length > 0 || !again.SequenceEqual(found)) faults.Add($"at the second start: {string.Join(' ', again)} \"{news}\"; before {state}");
        }
        catch (CannotStart closed)
        {
            // Refusing to start is a fault for any of these damages.
            faults.Add($"closed: {closed.InnerException!.ToString().ReplaceLineEndings(" ")}");
        }
        return faults;
    }

    private void Lay(Damage damage)
    {
        Directory.Delete(_folder, recursive: true);
        Directory.CreateDirectory(Path.Combine(_folder, "copies"));
        if (damage.File.Left is { } file) File.WriteAllBytes(Records, file);
        if (damage.Log.Left is { } log) File.WriteAllBytes(Log, log);
        if (damage.Copy is { } copy) File.WriteAllBytes(Path.Combine(_folder, "copies", "2026-11-24.db"), _moments[copy].Copy);
    }

    /// <summary>What lies there whole, as SQLite reads it without this server.</summary>
    private IEnumerable<int[]> Candidates(Damage damage)
    {
        // A new, empty world is possible as a last resort, so there is a candidate even when
        // nothing can be read.
        yield return new int[Players];
        if (damage.LeavesNoTrace && damage.File.Left is not null)
        {
            yield return StepsIn(damage.File.Left, damage.Log.Left ?? []);
            yield break;
        }
        if (damage.Copy is { } copy) yield return StepsIn(_moments[copy].Copy, []);
        // A damaged file is not expected to give anything, so what remains is the copy or an empty
        // world.
        if (!damage.File.IsWhole) yield break;
        Moment file = _moments[damage.File.Of], log = _moments[damage.Log.Of];
        if (!file.IsHalfWay) yield return StepsIn(file.File, []);
        // A log of the same moment fits its file; even when damaged its sound beginning can be
        // read, but a half-way file needs all of it. A log of another moment fits only if neither
        // is half-way and both files are byte for byte the same.
        if (file == log ? !file.IsHalfWay || damage.Log.IsWhole : !file.IsHalfWay && !log.IsHalfWay && file.File.AsSpan().SequenceEqual(log.File)) yield return StepsIn(file.File, damage.Log.Left ?? []);
    }

    private int[] StepsIn(byte[] file, byte[] log)
    {
        string scratch = Path.Combine(_folder, "scratch");
        File.WriteAllBytes(scratch, file);
        // SQLite finds a log by its name, the file's own with "-wal" after it.
        File.WriteAllBytes($"{scratch}-wal", log);
        using Statements db = new Statements(scratch);
        // The player's newest journal entry names the last step: "guide.step12" gives 12. Without
        // an entry the count is 0.
        return [.. _uids.Select(uid => db.First("SELECT changes FROM journal WHERE record = ?1 ORDER BY seq DESC LIMIT 1", static row => row.GetString(0), uid) is { } last ? int.Parse(Step().Match(last).Groups[1].Value, CultureInfo.InvariantCulture) : 0)];
    }

    /// <summary>Those without a gap; -1 where there is one, 0 where nobody is.</summary>
    private static int StepsOf(GameServer server, string uid)
    {
        if (!server.World.Roles.Has(uid)) return 0;
        lock (server.World.Gate)
        {
            JsonTree? guide = server.World.Records.Get(uid).Tree.GetSubJsonTree("guide");
            int count = guide?.Keys.Count(static key => key.StartsWith("step", StringComparison.Ordinal)) ?? 0;
            // With step1, step2 and step4 the count is 3 but step3 is missing, which gives -1.
            // Without flags there is nothing to check and the result is 0.
            return Enumerable.Range(1, count).All(step => guide!.ContainsKey($"step{step}")) ? count : -1;
        }
    }

    [GeneratedRegex("""guide\.step(\d+)""")]
    private static partial Regex Step();

    /// <summary>
    /// Greedy up to the last full stop of the line, so a dot within the file's name stays part of
    /// it.
    /// </summary>
    [GeneratedRegex("""(?<=kept as ).*(?=\.)""")]
    private static partial Regex Kept();

    /// <param name="Log">Empty when the server was closed in order.</param>
    /// <param name="Copy">What the hourly copy was then.</param>
    private sealed record Moment(byte[] File, byte[] Log, byte[] Copy, int[] Steps, bool IsHalfWay = false);

    /// <summary>
    /// Without a file, there may be neither log nor copy. With one, it must be whole, and either
    /// its log is whole and from the same moment, or the file comes from an orderly end and the log
    /// is missing or empty.
    /// </summary>
    private sealed record Damage(string Name, int Moment, Part File, Part Log, int? Copy)
    {
        /// <summary>A server has left it just so, if perhaps earlier, or nobody has ever been there.</summary>
        public bool LeavesNoTrace => File.Left is null ? Log.Left is null && Copy is null : File.IsWhole && (Log.IsWhole && Log.Of == File.Of || File.IsClosed && Log.Left is not { Length: > 0 });
    }

    /// <param name="Left">Null when there is no such file.</param>
    /// <param name="Of">The moment that it comes from.</param>
    private sealed record Part(string Fate, byte[]? Left, int Of, bool IsWhole)
    {
        /// <summary>
        /// Remainder 8 of 9, which is moments 8, 17 and 26: those that Play keeps after closing the
        /// server.
        /// </summary>
        public bool IsClosed => Of % (2 * Moments + 1) == 2 * Moments;
    }
}
