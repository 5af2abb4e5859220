/*
 * Tests the work that a server has to do at a set time: in what order it is done, how often, and
 * what becomes of it after a restart, a change of the clock or a failing disk. Start registers one
 * kind of work, "note", which appends its text to the shared record "notes" and pays 5 money to
 * the player it names, so the text shows the order and the money shows the count. Enter queues
 * such works and Notes reads the text back. The tests move the server's clock instead of waiting
 * for the hour, and the folder outlives a server, so a second Start finds what the first has
 * stored.
 */
using Dravo.Server;
using Dravo.Server.Storage;
using Microsoft.Data.Sqlite;

namespace Dravo.Tests.Server;

/// <summary>What must happen at a time happens once and in order, whatever the clock and the process do meanwhile.</summary>
public sealed class DueWorkTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private GameServer Start()
    {
        GameServer server = GameServer.Start(new ServerOptions { DataFolder = _folder, PasswordRounds = 10 });
        // The handler belongs to this server object and not to the stored work, so it has to be
        // set again after each restart. Work entered before a restart is found by the name "note".
        server.World.Endpoints.Due["note"] = (call, what) =>
        {
            // Throws before the text and the money are touched, so "bad" shows in the count of
            // errors and not in the notes.
            if (what.GetString("text") == "bad") throw new InvalidOperationException("bad work");
            // Enters itself again for the same moment, so by itself it would never come to an end.
            // The first test expects its text to be missing from the notes, and two errors for
            // "bad" and "endless" together.
            if (what.GetString("text") == "endless") server.World.Due.Add(call, call.Now, "note", what.CopyTrees());
            call.Shared("notes").Set("text", call.Shared("notes").Text("text") + what.GetString("text"));
            // Work without a receiver, or with an empty one, writes its text and pays nobody.
            if (what.GetString("to") is { Length: > 0 } to) call.Other(to).Add("money", 5);
        };
        return server;
    }

    /// <summary>
    /// Enters all the works in one call, so their minutes count from the same moment. Negative
    /// minutes would make work that is due already.
    /// </summary>
    private static Task Enter(GameServer server, string uid, params (int Minutes, string Text)[] works) =>
        server.World.Transactions.RunOutside(call =>
        {
            foreach (var (minutes, text) in works)
                server.World.Due.Add(call, call.Now.AddMinutes(minutes), "note", Trees.Of(("text", text), ("to", uid)));
        });

    private static string Notes(GameServer server)
    {
        // The server may be carrying out work at the same moment, so the record is read under the
        // gate.
        lock (server.World.Gate) return server.World.Records.Get("shared:notes").Tree.GetString("text");
    }

    [Fact]
    public async Task Work_is_done_once_and_in_order_also_after_a_restart_and_a_clock_that_goes_back()
    {
        string uid, session;
        using (GameServer server = Start())
        {
            using ServerClient client = await ServerClient.InWorld(server);
            (uid, session) = (client.Uid, client.Session);
            // Entered out of order on purpose. By time they are "a" at 10, "bad" and "endless" at
            // 15, "b" at 20 and "c" at 30 minutes, so a shift of 12 minutes reaches "a" alone.
            await Enter(server, uid, (30, "c"), (10, "a"), (20, "b"), (15, "bad"), (15, "endless"));
            server.Clock.Shift = TimeSpan.FromMinutes(12);
            await client.Do("sync/slowSync");
            Assert.Equal("a", Notes(server));
            Assert.Equal(2005, client.Record.GetInt("money", 0));
            // The clock goes back behind the moment at which "a" was due. If being done were
            // judged by the clock, "a" would come a second time after the restart.
            server.Clock.Shift = TimeSpan.Zero;
        }
        using (GameServer server = Start())
        {
            using ServerClient client = new ServerClient(server) { Uid = uid, Session = session };
            await client.Do("sync/slowSync");
            Assert.Equal("a", Notes(server));
            // Now the other four are due. "b" and "c" pay 5 each, which takes the money from 2005
            // to 2015, and the two that fail in between must not hold them up.
            server.Clock.Shift = TimeSpan.FromHours(1);
            await client.Do("sync/slowSync");
            Assert.Equal("abc", Notes(server));
            Assert.Equal(2015, client.Record.GetInt("money", 0));
            Assert.Equal(2, server.Errors);
        }
    }

    /// <summary>The machine's clock was sixty days ahead for an evening.</summary>
    [Fact]
    public async Task An_evening_with_a_wrong_clock_costs_no_more_than_a_day()
    {
        string uid, session;
        using (GameServer server = Start())
        {
            // Role, sign-in and work are all entered under a clock that is sixty days ahead. The
            // next server starts without this shift, so for it they lie far in the future.
            server.Clock.Shift = TimeSpan.FromDays(60);
            using ServerClient client = await ServerClient.InWorld(server);
            (uid, session) = (client.Uid, client.Session);
            await client.Do("signin/signin");
            await Enter(server, uid, (30, "a"));
        }
        using (GameServer server = Start())
        {
            using ServerClient client = new ServerClient(server) { Uid = uid, Session = session };
            await client.Do("sync/slowSync");
            // Today was paid already.
            Assert.Equal("s_signin_done", await client.Try("signin/signin"));
            // One day is enough for both: the next sign-in is accepted, and the work is done
            // although it was entered for a moment some sixty days away.
            server.Clock.Shift = TimeSpan.FromDays(1);
            await client.Do("signin/signin");
            Assert.Equal("a", Notes(server));
        }
    }

    /// <summary>It was tried again without a pause, which took half a processor and filled the log.</summary>
    [Fact]
    public async Task On_a_full_disk_it_is_tried_again_only_now_and_then()
    {
        using GameServer server = Start();
        using ServerClient client = await ServerClient.InWorld(server);
        await Enter(server, client.Uid, (60, "a"));
        await server.World.Database.Run(static db =>
        {
            // The function throws inside SQLite whenever the trigger calls it, so each insert into
            // the journal fails as on a full disk. Function and temporary trigger belong to this
            // connection, which is why both are made through Database.Run.
            db.Connection.CreateFunction<int>("no_room", static () => throw new SqliteException("database or disk is full", SqliteCode.Full));
            db.Execute("CREATE TEMP TRIGGER full BEFORE INSERT ON journal BEGIN SELECT no_room(); END");
        });
        server.Clock.Shift = TimeSpan.FromHours(2);
        await Soon.Until(() => server.Errors > 0, "the first try");
        // Leaves time for further tries. Without a pause between them, four seconds would carry
        // the count far beyond 10.
        await Task.Delay(TimeSpan.FromSeconds(4));
        Assert.InRange(server.Errors, 1, 10);
        // With room again, the same work must still be there and be done without being entered
        // anew.
        await server.World.Database.Run(static db => db.Execute("DROP TRIGGER full"));
        await Soon.Until(() => Notes(server) == "a", "the work that was due");
    }

    /// <summary>A disk that wakes up, or a share that is away for a moment: a team on its way home never came.</summary>
    [Fact]
    public async Task What_cannot_be_read_just_now_is_tried_again()
    {
        using GameServer server = Start();
        using ServerClient client = await ServerClient.InWorld(server);
        // The dash makes the notes exist beforehand, so three characters mean that both works are
        // done.
        await server.World.Transactions.RunOutside(static call => call.Shared("notes").Set("text", "-"));
        await Enter(server, client.Uid, (60, "a"), (70, "b"));
        int reads = 0;
        await server.World.Database.Run(db =>
        {
            // Throws at the first call and returns 1, which is true for the WHERE clause, at each
            // later one. So a single read fails and the next try gets through.
            db.Connection.CreateFunction("no_disk", () => ++reads == 1 ? throw new SqliteException("disk I/O error", SqliteCode.InputOutput) : 1);
            // SQLite looks for a bare table name among the temporary ones first, so reading
            // "records" now goes through this view. The view itself has to say main.records, or it
            // would refer to itself.
            db.Execute("CREATE TEMP VIEW records AS SELECT id, seq, tree FROM main.records WHERE no_disk()");
        });
        // A record in memory would be used without touching the disk, and the failing read would
        // never happen.
        lock (server.World.Gate) server.World.Records.Forget(client.Uid);
        server.Clock.Shift = TimeSpan.FromHours(2);
        await Soon.Until(() => Notes(server).Length == 3, "the work that was due");
        await server.World.Database.Run(static db => db.Execute("DROP VIEW records"));
        Assert.Equal("-ab", Notes(server)); // what comes after it for the same player has waited
    }

    /// <summary>Its teams have fought, and nobody would let them fight again.</summary>
    [Theory]
    [InlineData("CREATE TEMP VIEW records AS SELECT id, seq, tree FROM main.records WHERE no_disk()", "DROP VIEW records")]
    [InlineData("CREATE TEMP TRIGGER refuse BEFORE INSERT ON journal BEGIN SELECT no_disk(); END", "DROP TRIGGER refuse")]
    public async Task A_match_counts_though_the_disk_fails_at_its_end(string fail, string mend)
    {
        using GameServer server = Start();
        using ServerClient client = await ServerClient.InWorld(server);
        await server.World.Transactions.RunOutside(static call => call.Shared("notes").Set("text", "-"));
        int turns = 0;
        await server.World.Database.Run(db =>
        {
            // One failure, then success. In the first case it strikes a read of a record, in the
            // second an insert into the journal, so the match's end meets the fault once on either
            // way.
            db.Connection.CreateFunction("no_disk", () => ++turns == 1 ? throw new SqliteException("disk I/O error", SqliteCode.InputOutput) : 1);
            db.Execute(fail);
        });
        lock (server.World.Gate)
        {
            server.World.Records.Forget(client.Uid);
            // The last two arguments name the work for the end of the match and what it is given.
            // It pays the player whose record was just forgotten, so that record has to be read
            // from the disk.
            server.World.Matches.Begin("a match", new JsonTree(), new JsonTree(), isTeamByTeam: true, "note", Trees.Of(("text", "a"), ("to", client.Uid)));
        }
        await Soon.Until(() => Notes(server) == "-a", "the end of the match");
        await server.World.Database.Run(db => db.Execute(mend));
    }

    [Fact]
    public async Task Work_is_done_in_time_without_any_request_and_not_if_its_request_was_refused()
    {
        using GameServer server = Start();
        using ServerClient client = await ServerClient.InWorld(server);
        await Assert.ThrowsAsync<Refusal>(() => server.World.Transactions.Run(client.Uid, new RequestBody(new JsonTree()), "", call =>
        {
            // Entered for this very moment, ahead of "a". Had the refusal left it in the queue,
            // the notes would read "refuseda".
            server.World.Due.Add(call, call.Now, "note", Trees.Of(("text", "refused")));
            throw new Refusal("s_error_input");
        }));
        await Enter(server, client.Uid, (60, "a"));
        server.Clock.Shift = TimeSpan.FromHours(2);
        // No request is sent after the clock was shifted, so the server has to notice by itself
        // that the work is due.
        await Soon.Until(() => Notes(server).Length > 0, "the work that was due");
        Assert.Equal("a", Notes(server));
    }

    [Fact]
    public void Days_begin_at_the_same_local_hour_in_summer_and_winter()
    {
        // One hour ahead of UTC, and two in summer, from the last Sunday of March to the last
        // Sunday of October; week 5 means the last one. In 2026 these are 29 March and 25 October.
        TimeZoneInfo.AdjustmentRule summer = TimeZoneInfo.AdjustmentRule.CreateAdjustmentRule(DateTime.MinValue.Date, DateTime.MaxValue.Date, TimeSpan.FromHours(1),
            TimeZoneInfo.TransitionTime.CreateFloatingDateRule(new DateTime(1, 1, 1, 2, 0, 0), 3, 5, DayOfWeek.Sunday),
            TimeZoneInfo.TransitionTime.CreateFloatingDateRule(new DateTime(1, 1, 1, 3, 0, 0), 10, 5, DayOfWeek.Sunday));
        ServerClock clock = new ServerClock(TimeZoneInfo.CreateCustomTimeZone("test", TimeSpan.FromHours(1), "test", "test", "summer", [summer]));
        // Each start is 6:00 local time: 5 + 1 in winter, 4 + 2 in summer. Both changes come at
        // 1:00 UTC, so on the day of a change the new offset holds already when the day begins.
        foreach (var (utc, hour) in new[] { ("2026-03-28", 5), ("2026-03-29", 4), ("2026-10-24", 4), ("2026-10-25", 5) })
        {
            DateTime start = ServerClock.Parse(utc, default).AddHours(hour);
            Assert.Equal(start, clock.StartOf(clock.DayOf(start)));
            // A second before the start still belongs to the day before, so the days meet without
            // a gap.
            Assert.Equal(clock.DayOf(start) - 1, clock.DayOf(start.AddSeconds(-1)));
        }
    }

    /// <summary>Thousands of marches must hold nobody up, neither while they are entered nor when all arrive at once.</summary>
    [Fact]
    public async Task Much_work_and_long_records_survive_a_restart()
    {
        const int marches = 10_000;
        string uid;
        using (GameServer server = Start())
        {
            using ServerClient client = await ServerClient.InWorld(server);
            uid = client.Uid;
            // Spread over the minutes 10 to 59, 200 works to each, so all are due within the hour.
            // Their text is empty, which keeps them out of the notes while they pay.
            await Enter(server, uid, [.. Enumerable.Range(0, marches).Select(static number => (10 + number % 50, ""))]);
            // Each of these is a call of its own, and 70 minutes keeps them out of the first round
            // of work below.
            for (int i = 0; i < 300; i++) await Enter(server, uid, (70, "x"));
        }
        using (GameServer server = Start())
        {
            server.Clock.Shift = TimeSpan.FromHours(1);
            // Called directly under the gate, so the work is finished when the next line looks:
            // 2000 + 5 * 10000 = 52000 money.
            lock (server.World.Gate) server.World.Due.CarryOut();
            lock (server.World.Gate) Assert.Equal(2000 + 5 * marches, server.World.Records.Get(uid).Tree.GetInt("money"));
            server.Clock.Shift = TimeSpan.FromHours(2);
            lock (server.World.Gate) server.World.Due.CarryOut();
            Assert.Equal(300, Notes(server).Length);
        }
    }
}
