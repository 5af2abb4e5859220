/*
 * Tests that what a server has answered outlives restarts, kills, damaged files and refused
 * writes, and that a request sent twice is carried out once. Most tests follow one pattern: a
 * first server on a folder takes requests, it is closed or its files are tampered with, and a
 * second server on the same folder is asked what it knows. ServerClient plays the game's part, and
 * player.At carries its session over to the next server. Disk faults are made inside SQLite, with
 * triggers, views and functions that throw, set up through the server's own Database. Tests that
 * look into the world's memory directly hold its Gate or go through Errands or Transactions.
 */
using System.Globalization;
using Dravo.Server;
using Dravo.Server.Accounts;
using Dravo.Server.Storage;
using Microsoft.Data.Sqlite;

namespace Dravo.Tests.Server;

/// <summary>Requests sent twice, processes killed, disks that fail: nothing is lost and nothing is paid twice.</summary>
[TakesLong]
public sealed class DurabilityTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>
    /// Works on the same folder each time, so a server has to be disposed of before the next one
    /// can start there. Without names the list of testers is empty.
    /// </summary>
    private GameServer Start(DateTime? time = null, params string[] testers) =>
        GameServer.Start(new ServerOptions { DataFolder = _folder, PasswordRounds = 10, StandsAt = time, Testers = testers });

    [Fact]
    public async Task Where_people_live_life_goes_on_when_their_nation_leaves_the_list()
    {
        ServerClient player;
        using (GameServer server = Start())
        {
            player = await ServerClient.InWorld(server);
            // Writes the nation straight into the record, since the game's own request for
            // entering it is refused, as the last line of this test shows.
            await server.World.Transactions.RunOutside(call => call.Other(player.Uid).Set("nation_id", "9"));
        }
        using GameServer later = Start();
        using ServerClient stayed = player.At(later);
        await stayed.Enter();
        await stayed.Do("guild/listGuilds");
        await stayed.Do("friend/refreshSuggestFriends");
        Assert.NotEmpty(stayed.Record.GetSubJsonTree("friend.suggest_friend.friends")!.Keys);
        JsonTree ranks = await stayed.Do("rank/getRankList", ("category", "nation"), ("rank_type", "level"), ("page", 1));
        // More than one entry, so the player has company in the ranks of a nation that is not
        // offered to newcomers.
        Assert.True(ranks.GetSubJsonTreeList("rank").Count > 1);
        Assert.Equal("s_btn_full_nation", await stayed.Try("nationMgr/isCanEnterNation", ("nation_id", "9")));
    }

    /// <summary>An older copy is put back, or the last things are damaged. Else his game would go on showing what the world no longer knows.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Whoever_stays_while_the_world_goes_back_comes_in_anew(bool isDamaged)
    {
        // SQLite keeps recent changes in the "-wal" file beside the database until they are moved
        // over, so the two files make up one state and are handled together.
        string records = Path.Combine(_folder, "records.db"), log = $"{records}-wal", copy = Path.Combine(_folder, "copy");
        ServerClient player;
        using (GameServer server = Start())
        {
            player = await ServerClient.InWorld(server);
            // Taken before the renaming, so this copy still has the name "Rowan".
            if (!isDamaged) await server.World.Database.CopyTo(copy, default);
            await player.Do("rename/updateActorName", ("name", "Later"));
            // Copied while the server runs, because SQLite empties the log into the database when
            // the last connection closes, and then there would be no end of a log to damage.
            if (isDamaged) foreach (string file in new[] { records, log }) File.Copy(file, file + ".running");
        }
        // The log belongs to the newer database. Left beside the older copy, it would not fit the
        // file it is read with.
        File.Delete(log);
        File.Move(isDamaged ? $"{records}.running" : copy, records, overwrite: true);
        if (isDamaged)
        {
            byte[] written = File.ReadAllBytes($"{log}.running");
            // Changes one byte near the end, so the checksum of the last frame no longer matches.
            // SQLite then ignores that frame and the change it completes, here the renaming.
            written[^9]++;
            File.WriteAllBytes(log, written);
        }
        using GameServer back = Start();
        using ServerClient stayed = player.At(back);
        // The game still shows "Later" while the world is back at "Rowan". Refusing the old
        // session forces an Enter, which loads the whole record anew.
        Assert.Equal("s_error_session_expired", await stayed.Try("sync/slowSync"));
        await stayed.Enter();
        Assert.Equal("Rowan", stayed.Record.GetString("name"));
    }

    /// <summary>What was just being written nobody has got an answer to, and a world that was mended once goes back no second time.</summary>
    [Fact]
    public async Task Whoever_stays_while_the_server_is_killed_goes_on()
    {
        string records = Path.Combine(_folder, "records.db");
        ServerClient player;
        using (GameServer server = Start())
        {
            player = await ServerClient.InWorld(server);
            // An older state to fall back on when records.db is wiped below. It is made before
            // "first" is set, so going back to it loses something the player was told.
            await server.World.Database.CopyTo(Path.Combine(Directory.CreateDirectory(Path.Combine(_folder, "copies")).FullName, "2026-01-01.db"), default);
            await player.Do("guide/setFinishFlag", ("type_id", "first"));
            await KeepAsKilled(server);
        }
        // The log loses its last 2000 bytes, as when a kill breaks off a write. That must not cost
        // the player his session.
        Assert.Equal("ok", await GoOn($"{records}-wal", static log => log.SetLength(log.Length - 2000)));
        // Overwrites the whole database with zeros. The server has to start all the same, but the
        // world has gone back, so the session is refused.
        Assert.Equal("s_error_session_expired", await GoOn(records, static file => file.Write(new byte[file.Length])));
        // Nothing is damaged this time. The files come from the server that was mended in the
        // round before, and the session made there has to hold.
        Assert.Equal("ok", await GoOn(records, static _ => { }));

        // Between two changes.
        Task KeepAsKilled(GameServer server) => server.World.Database.Run(_ =>
        {
            // Overwrites the copies of the round before, since each round leaves its own state to
            // the next.
            foreach (string file in new[] { records, $"{records}-wal" }) File.Copy(file, $"{file}.killed", overwrite: true);
        });

        async Task<string> GoOn(string changed, Action<FileStream> change)
        {
            // Puts the state of the running server over what its orderly end has left, so the next
            // start finds the files as after a kill.
            foreach (string file in new[] { records, $"{records}-wal" }) File.Move($"{file}.killed", file, overwrite: true);
            using (FileStream file = File.OpenWrite(changed)) change(file);
            using GameServer server = Start();
            player = player.At(server);
            string answer = await player.Try("sync/slowSync");
            // A refused session is replaced, so that the next round begins with a valid one and
            // its answer tells of that round alone.
            if (answer != "ok") await player.Enter();
            // One more change goes into the log before the files are copied, and it shows that the
            // player can go on in this world.
            await player.Do("guide/setFinishFlag", ("type_id", answer));
            await KeepAsKilled(server);
            return answer;
        }
    }

    /// <summary>A rule for which something is missing begins anew, with all the days on which its player was away.</summary>
    [Fact]
    public async Task Nothing_that_players_share_is_missing_when_the_first_one_comes()
    {
        using (GameServer server = Start()) await server.World.Transactions.RunOutside(static call => call.Shared("bell").Set("rung", 3));
        using GameServer later = Start();
        // One turn, with the stored value 3 for the known bell and 0 for the one that was never
        // rung: everything was at hand when the function first ran.
        Assert.Equal((1, 3, 0), await Look("bell", "a bell that nobody has rung"));
        await later.World.Transactions.RunOutside(static call => call.Shared("new bell").Set("rung", 5));
        // The time lies a minute ahead, so even records that were used just now count as unused
        // and leave the memory.
        lock (later.World.Gate) later.World.Records.DropUnused(ServerClock.MachineNow.AddMinutes(1));
        (_, int fresh, int old) = await Look("new bell", "bell");
        Assert.Equal((5, 3), (fresh, old)); // what memory has dropped comes from the disk

        async Task<(int Turns, int, int)> Look(string first, string second)
        {
            int turns = 0;
            return await later.World.Errands.Run(() =>
            {
                // Errands.Run may call the function again when a record has to be fetched first,
                // so this counts the calls and the result carries the last count.
                turns++;
                return (turns, later.World.Records.Get($"shared:{first}").Tree.GetInt("rung"), later.World.Records.Get($"shared:{second}").Tree.GetInt("rung"));
            });
        }
    }

    /// <summary>Whoever has twenty friends had to press "retry" twenty times.</summary>
    [Fact]
    public async Task A_disk_that_was_away_for_a_moment_is_told_of_once()
    {
        string[] bells = ["first", "second", "third"];
        using GameServer server = Start();
        await server.World.Transactions.RunOutside(call => Array.ForEach(bells, bell => call.Shared(bell).Set("rung", 1)));
        // With the bells still in memory nothing would be read from the disk, and the fault below
        // would go unnoticed.
        lock (server.World.Gate) server.World.Records.DropUnused(ServerClock.MachineNow.AddMinutes(1));
        bool isAway = true;
        await server.World.Database.Run(db =>
        {
            // Reads the variable at each call, so the disk can be sent away and brought back from
            // the test without touching the database again.
            db.Connection.CreateFunction("no_disk", () => isAway ? throw new SqliteException("disk I/O error", SqliteCode.InputOutput) : 1);
            db.Execute("CREATE TEMP VIEW records AS SELECT id, seq, tree FROM main.records WHERE no_disk()");
        });
        // One failed call for three bells, and the next has to deliver all of them: 1 + 1 + 1 = 3.
        await Assert.ThrowsAsync<SqliteException>(Listen);
        isAway = false;
        Assert.Equal(3, await Listen());

        Task<int> Listen() => server.World.Errands.Run(() =>
        {
            // Names all the records before the first is read, so one failure stands for all of
            // them. Asked for one by one, each could fail in a call of its own.
            server.World.Records.Bring(bells.Select(static bell => $"shared:{bell}"));
            return bells.Sum(bell => server.World.Records.Get($"shared:{bell}").Tree.GetInt("rung"));
        });
    }

    /// <summary>The game stays open, and nobody enters anew.</summary>
    [Theory]
    [InlineData("*", "fenna", false)]
    [InlineData("rowan", "rowan", true)]
    [InlineData("fenna", "rowan", true)]
    public async Task Whoever_stays_is_a_tester_where_the_next_server_names_him(string before, string after, bool isOne)
    {
        (string, object?)[] gift = [("name", "addItem"), ("id", "5019"), ("count", 1)];
        ServerClient player;
        using (GameServer server = Start(testers: before))
        {
            // His castle began as a guest's, and that name has led to it since.
            using ServerClient guest = await ServerClient.InWorld(server);
            player = new ServerClient(server);
            await player.Register("rowan");
            // Ties the guest's castle to the account "rowan". The player then takes over the
            // guest's uid, so castle and account have different names, and the right has to be
            // found through the account.
            await guest.Do("account/link", ("link_platform", "qarvo"), ("link_uid", player.UserId), ("token", player.Token), ("owner_token", guest.Token));
            player.Uid = guest.Uid;
            await player.Enter();
            Assert.Equal(before == "fenna" ? "s_no_right" : "ok", await player.Try("test/execCmd", gift));
        }
        using GameServer next = Start(testers: after);
        using ServerClient stayed = player.At(next);
        // No Enter comes before this, so the right must follow the new server's list and not the
        // old session: from "*" to "fenna" it is lost, from "fenna" to "rowan" it is gained.
        Assert.Equal(isOne ? "ok" : "s_no_right", await stayed.Try("test/execCmd", gift));
        await stayed.Do("sync/slowSync");
        Assert.Equal(isOne, stayed.Record.GetBool("is_tester"));
        // He comes in anew after his login has run out.
        await next.World.Accounts.EndLogins(player.UserId, "");
        // Coming in by a new login must lead to the same answer as staying did.
        await stayed.Enter();
        Assert.Equal(isOne, stayed.Record.GetBool("is_tester"));
    }

    /// <summary>What they say is the key of a text.</summary>
    [Fact]
    public async Task Words_of_neighbours_stay_theirs_when_the_next_server_has_fewer()
    {
        ServerClient player;
        using (GameServer server = Start())
        {
            player = await ServerClient.InWorld(server);
            await player.Do("hero_appraise/appraise", ("hero_id", "100"), ("text", "s_opinion_100_1"));
            // Asked once while there are neighbours, so that their words are there before the next
            // server starts with none.
            await player.Do("hero_appraise/getAppraiseRank", ("hero_id", "100"));
        }
        using GameServer next = GameServer.Start(new ServerOptions { DataFolder = _folder, PasswordRounds = 10, Neighbours = 0 });
        using ServerClient stayed = player.At(next);
        List<JsonTree> words = (await stayed.Do("hero_appraise/getAppraiseRank", ("hero_id", "100"))).GetSubJsonTreeList("rank");
        // More than the player's own word has to be left, or the check below would prove nothing
        // about the others.
        Assert.True(words.Count > 1);
        // The flag must be set on each word that is not the player's, and unset on his own.
        Assert.All(words, word => Assert.Equal(word.GetString("uid") != player.Uid, word.GetBool("house")));
    }

    [Fact]
    public async Task A_request_sent_again_is_answered_again_but_paid_once_even_after_a_restart()
    {
        // One message number for "Third", used before and after the restart. The server knows a
        // repetition by this number and not by what is asked.
        string session, uid, message = ServerClient.NewMessage();
        using (GameServer server = Start())
        {
            using ServerClient client = await ServerClient.InWorld(server);
            (session, uid) = (client.Session, client.Uid);
            await client.Do("rename/updateActorName", ("name", "Second"));
            JsonTree reply = await client.Ask("rename/updateActorName", message, ("name", "Third"));
            // Each renaming here costs 50 diamonds: "Second" leaves 250, "Third" 200 and "Fourth"
            // 150.
            Assert.Equal(200, reply.GetSubJsonTree("body.change_set")!.GetInt("diamond", 0));
            await client.Do("rename/updateActorName", ("name", "Fourth"));
            reply = await client.Ask("rename/updateActorName", message, ("name", "Third"));
            // Nothing is paid, and the older answer doesn't turn the client's clock back.
            Assert.Equal("""{"diamond":150,"name":"Fourth"}""", reply.GetJson("body.change_set"));
        }
        using (GameServer server = Start())
        {
            using ServerClient client = new ServerClient(server) { Session = session, Uid = uid };
            // The number must have been stored together with the change. Known only in memory, it
            // would make this a new renaming, with the name "Third" and 100 diamonds left.
            JsonTree reply = await client.Ask("rename/updateActorName", message, ("name", "Third"));
            Assert.Equal("""{"diamond":150,"name":"Fourth"}""", reply.GetJson("body.change_set"));
        }
    }

    /// <summary>He read that it had failed, and then that his old one was wrong.</summary>
    [Fact]
    public async Task A_password_that_was_changed_is_changed_though_no_letter_can_tell_of_it()
    {
        using GameServer server = Start();
        using ServerClient client = new ServerClient(server);
        await client.Register("rowan", "porridge");
        // Gives the account an address, so that there is somebody to write to when the password
        // changes.
        await server.World.Database.Run(AccountBook.SetEmail(client.UserId, "rowan@example.org"));
        await File.WriteAllTextAsync(Path.Combine(_folder, "outbox"), ""); // no folder can be there
        // Do expects success, so the letter that cannot be written must not turn the finished
        // change into an error.
        await client.Do("qarvoUserMgr/changePassword", ("username", "rowan"), ("old_password", "porridge"), ("new_password", "barley soup"));
        await client.LogIn("rowan", "barley soup");
    }

    [Fact]
    public async Task A_new_password_sends_everybody_out_though_the_disk_fails_just_then()
    {
        using GameServer server = Start();
        ServerClient[] inside = [new(server), new(server)];
        foreach ((int number, ServerClient one) in inside.Index())
        {
            // Two clients of one account: the first registers it, the second logs in. Each has a
            // castle and a session of its own, so the test can tell whether all of them are ended.
            await (number == 0 ? one.Register("rowan", "porridge") : one.LogIn("rowan", "porridge"));
            await one.CreateRole($"Castle {number}");
            await one.Enter();
        }
        // Lets the ending of sessions fail while other tables can still be written. This trigger
        // is stored in the database and stays until it is dropped.
        await server.World.Database.Run(static db => db.Execute("CREATE TRIGGER full BEFORE DELETE ON sessions BEGIN SELECT RAISE(ABORT, 'no room'); END"));
        using ServerClient owner = new ServerClient(server);
        (string, object?)[] change = [("username", "rowan"), ("old_password", "porridge"), ("new_password", "barley soup")];
        // Else they would be inside again after a restart.
        Assert.Equal("s_error_server", await owner.Try("qarvoUserMgr/changePassword", change));
        await server.World.Database.Run(static db => db.Execute("DROP TRIGGER full"));
        // The same request with the old password is accepted now, which shows that the failed try
        // had not changed the password.
        await owner.Do("qarvoUserMgr/changePassword", change);
        foreach (ServerClient one in inside) Assert.Equal("s_error_session_expired", await one.Try("sync/slowSync"));
    }

    /// <summary>He read that it had failed, and then that his old one was wrong.</summary>
    [Fact]
    public async Task A_forgotten_password_is_replaced_together_with_its_code_or_not_at_all()
    {
        using GameServer server = Start();
        using ServerClient client = new ServerClient(server);
        await client.Register("rowan", "porridge");
        await server.World.Database.Run(AccountBook.SetEmail(client.UserId, "rowan@example.org"));
        // Makes a valid code directly, so the request below fails because of the disk and not
        // because of a wrong code.
        string? code = await server.World.Accounts.NewCode(client.UserId, "rescue", "rowan@example.org", 0);
        // Using a code deletes it, and that is what fails here. The new password must then be
        // taken back along with it.
        await server.World.Database.Run(static db => db.Execute("CREATE TRIGGER full BEFORE DELETE ON codes BEGIN SELECT RAISE(ABORT, 'no room'); END"));
        Assert.Equal("s_error_server", await client.Try("qarvoUserMgr/useRescueCodeChangePassword", ("username", "rowan"), ("security_code", code), ("password", "barley soup")));
        // The old password still opens the account, so no half of the exchange was kept.
        await client.LogIn("rowan", "porridge");
    }

    [Fact]
    public async Task A_code_that_could_not_be_mailed_keeps_nobody_waiting_for_the_next_one()
    {
        using GameServer server = Start();
        using ServerClient client = new ServerClient(server);
        await client.Register("rowan", "porridge");
        await server.World.Database.Run(AccountBook.SetEmail(client.UserId, "rowan@example.org"));
        string outbox = Path.Combine(_folder, "outbox");
        await File.WriteAllTextAsync(outbox, ""); // no folder can be there
        // The failure is reported to the one who asked, and the code he did not get must not start
        // a waiting time.
        await Assert.ThrowsAsync<HttpRequestException>(() => client.Try("qarvoUserMgr/sendRandomRescueCode", ("username", "rowan")));
        File.Delete(outbox);
        // Sent right after the failure. An answer other than "ok" would mean that the lost code
        // was counted.
        Assert.Equal("ok", await client.Try("qarvoUserMgr/sendRandomRescueCode", ("username", "rowan")));
    }

    [Fact]
    public async Task Registering_and_creating_a_role_again_makes_no_second_one()
    {
        using GameServer server = Start();
        using ServerClient client = new ServerClient(server);
        (string, object?)[] account = [("username", "Fenna"), ("password", "x")];
        JsonTree first = await client.Ask("qarvoUserMgr/register", "m1", account);
        // Same number, same answer, with the same user. With the number "m2" the same name is a
        // new request and is refused as taken.
        JsonTree again = await client.Ask("qarvoUserMgr/register", "m1", account);
        Assert.Equal(first.GetString("body.userID"), again.GetString("body.userID"));
        Assert.Equal("s_username_taken", (await client.Ask("qarvoUserMgr/register", "m2", account)).GetString("errorCode"));

        (string, object?)[] role = [("token", again.GetString("body.token")), ("nation_id", "1"), ("name", "Fenna"), ("master_hero", "139")];
        // Uses the token from the repeated answer, so that answer has to be as good as the first.
        JsonTree made = await client.Ask("userMgr/newRole", "m3", role);
        JsonTree repeated = await client.Ask("userMgr/newRole", "m3", role);
        // Two failed requests would both give an empty uid and pass as equal, so the first must
        // have made a role.
        Assert.NotEqual("", made.GetString("body.actor_uid"));
        Assert.Equal(made.GetString("body.actor_uid"), repeated.GetString("body.actor_uid"));
    }

    /// <summary>Members of a guild read how long ago somebody was here.</summary>
    [Fact]
    public async Task A_visit_that_has_changed_nothing_else_is_known_after_a_restart()
    {
        string uid;
        DateTime visit;
        using (GameServer server = Start())
        {
            using ServerClient client = await ServerClient.InWorld(server);
            uid = client.Uid;
            // Nine days on, the visit is clearly apart from the first entry, so an old time in the
            // records would be noticed.
            server.Clock.Shift = TimeSpan.FromDays(9);
            await client.Enter();
            visit = server.World.Roles.Find(uid)!.LoginTime;
        }
        // The visit lies nine days ahead of the machine's clock, so the second server is set to a
        // minute after it. Otherwise it would start before the visit it is asked about.
        using (GameServer server = Start(visit.AddMinutes(1))) Assert.Equal(visit, server.World.Roles.Find(uid)!.LoginTime, TimeSpan.FromSeconds(1));
    }

    /// <summary>Kills the server without warning while requests are on their way, again and again.</summary>
    [Fact]
    public async Task What_was_answered_survives_a_killed_process()
    {
        using ServerProcess process = ServerProcess.Start(_folder);
        using ServerClient client = await process.Connect();
        // Counts answers over all the rounds and is also the number of the next step, so after 25
        // answers the steps 0 to 24 are known to be stored.
        var answered = 0;
        for (var round = 0; round < 3; round++)
        {
            // A total and not a share of the round: the kills wait for more than 10, 20 and 30
            // answers, so each round has to add some.
            var wanted = 10 * (round + 1);
            // Started without waiting, so the kill falls among the requests that the loop below
            // sends meanwhile.
            Task killing = KillAfter(process, 150 + 70 * round, () => answered > wanted);
            try
            {
                while (true)
                {
                    await client.Do("guide/setFinishFlag", ("type_id", $"step{answered}"));
                    // Reached after the answer has come. A request cut off by the kill is not
                    // counted, and its exception ends the loop.
                    answered++;
                }
            }
            catch (HttpRequestException)
            {
            }
            // The process must be dead before it is started again, and a failure inside the
            // killing comes to light here.
            await killing;
            process.Restart();
            JsonTree data = await client.Do("sync/syncActorData");
            // The record forgets the oldest steps once there are hundreds; a quick machine comes that far.
            int[] kept = [.. data.GetSubJsonTree("actor_data.guide")!.Keys.Select(static step => int.Parse(step[4..], CultureInfo.InvariantCulture)).Order()];
            // The steps must follow one another without a gap: 40 to 49 are 10 steps, and 49 - 40
            // + 1 = 10. A lost one in the middle would make the count smaller.
            Assert.Equal(kept.Length, kept[^1] - kept[0] + 1);
            // One more may be there: carried out, stored, and killed before the answer left.
            Assert.InRange(kept[^1] + 1, answered, answered + 1);
            // Goes on behind the last stored step. If 25 were answered and step25 was stored as
            // well, the next is step26, and the row stays without gaps or repetitions.
            answered = kept[^1] + 1;
        }
        Assert.True(answered > 30, $"only {answered} requests came through");
    }

    /// <summary>At some moment, but not before enough has come through: a busy machine takes its time.</summary>
    private static async Task KillAfter(ServerProcess process, int milliseconds, Func<bool> isEnough)
    {
        // The delay grows by 70 milliseconds with each round, which moves the kill to another
        // moment. The count is checked afterwards, so both conditions hold when it comes.
        await Task.Delay(milliseconds);
        await Soon.Until(isEnough, "enough");
        process.Kill();
    }

    [Fact]
    public async Task A_change_that_the_disk_refuses_is_not_answered_and_leaves_no_trace()
    {
        string uid;
        using (GameServer server = Start())
        {
            using ServerClient client = await ServerClient.InWorld(server);
            // Each change goes through the journal, so this refuses them all. The trigger is
            // stored in the database and would still be there after the restart if it were not
            // dropped below.
            await server.World.Database.Run(db => db.Execute("CREATE TRIGGER full BEFORE INSERT ON journal BEGIN SELECT RAISE(ABORT, 'no room'); END"));
            // A full disk takes no log either.
            if (OperatingSystem.IsLinux()) File.CreateSymbolicLink(Path.Combine(_folder, "server.log"), "/dev/full");
            HttpRequestException refused = await Assert.ThrowsAsync<HttpRequestException>(() => client.Do("rename/updateActorName", ("name", "Found")));
            Assert.Equal(System.Net.HttpStatusCode.ServiceUnavailable, refused.StatusCode);
            await Assert.ThrowsAsync<HttpRequestException>(() => client.Do("nation/unbindActor", ("uid", client.Uid), ("token", client.Token)));
            await server.World.Database.Run(db => db.Execute("DROP TRIGGER full"));
            // The same server still runs, so this shows that the refused name has left the memory
            // too and not just the disk.
            Assert.Equal("Rowan", (await client.Do("sync/syncActorData")).GetString("actor_data.name"));
            await client.Do("rename/updateActorName", ("name", "Found"));
            // One renaming is paid, which leaves 250. Had the refused one been charged as well,
            // 200 would be left.
            Assert.Equal(250, client.Record.GetInt("diamond", 0));
            uid = client.Uid;
        }
        using GameServer later = Start();
        Assert.Equal("Found", later.World.Roles.Find(uid)!.Name);
    }

    [Fact]
    public void Records_in_use_are_kept_from_a_second_server()
    {
        // The second start fails while the first server holds the folder. The line after it shows
        // that disposing of a server sets the folder free again.
        using (Start()) Assert.Throws<CannotStart>(() => Start());
        Start().Dispose();
    }

    /// <summary>Memory holds only those who play. Whoever comes back finds everything, also what he has not been told yet.</summary>
    /// <summary>The village follows a sample player tomorrow, and not as soon as the server begins anew.</summary>
    [Fact]
    public async Task The_village_of_a_day_is_the_same_after_a_restart()
    {
        double road;
        using (GameServer server = Start())
        {
            using ServerClient client = await ServerClient.InWorld(server);
            road = RoadOf(server);
            lock (server.World.Gate)
            {
                // Gives the village a reason to change: the player's level jumps to 40 and the
                // village catches up at once. The day's road must stay as it was, before the
                // restart and after it.
                server.World.Transactions.RunDue(call => call.Other(client.Uid).Set("level", 40));
                server.World.Village.CatchUp("1");
            }
        }
        using GameServer next = Start();
        Assert.Equal(road, RoadOf(next));

        static double RoadOf(GameServer server)
        {
            lock (server.World.Gate) return server.World.Village.In("1").RoadDay;
        }
    }

    [Fact]
    public async Task A_record_that_has_left_the_memory_comes_back_whole()
    {
        using GameServer server = Start();
        using ServerClient client = await ServerClient.InWorld(server);
        // Has a number of its own, so that it can be repeated once the record has left the memory.
        JsonTree first = await client.Ask("rename/updateActorName", "m1", ("name", "Found"));
        lock (server.World.Gate)
        {
            // A change that the player has not been told of yet. It has to survive the dropping
            // along with his own renaming.
            server.World.Transactions.RunDue(call => call.Other(client.Uid).Add("money", 5));
            Dravo.Server.Storage.Record before = server.World.Records.Get(client.Uid);
            server.World.Records.DropUnused(ServerClock.MachineNow.AddMinutes(1));
            // A different object proves that the record was really dropped and read again.
            // Otherwise the rest of the test would look at the old one in memory.
            Assert.NotSame(before, server.World.Records.Get(client.Uid));
        }
        JsonTree again = await client.Ask("rename/updateActorName", "m1", ("name", "Found"));
        Assert.Equal(first.GetJson("errorCode"), again.GetJson("errorCode"));
        await client.Do("sync/slowSync");
        // The name is there, the 5 money from outside make 2005, and 250 diamonds show that the
        // repeated renaming was not paid twice.
        Assert.Equal(("Found", 2005, 250), (client.Record.GetString("name"), client.Record.GetInt("money"), client.Record.GetInt("diamond")));
    }

    [Fact]
    public async Task What_others_change_comes_with_the_next_reply_even_if_that_is_lost()
    {
        using GameServer server = Start();
        using ServerClient giver = await ServerClient.InWorld(server, "Giver");
        using ServerClient taker = await ServerClient.InWorld(server, "Taker");
        // The giver's request changes the taker's record, so the taker learns of it with the reply
        // to a request of his own.
        await server.World.Transactions.Run(giver.Uid, new RequestBody(new JsonTree()), "gift", call => call.Other(taker.Uid).Add("money", 5));

        JsonTree first = await taker.Ask("sync/slowSync", "m1");
        // The same number stands for a reply that was lost on its way. The news must come again in
        // full, although it was sent once.
        JsonTree again = await taker.Ask("sync/slowSync", "m1");
        Assert.Equal("""{"money":2005}""", first.GetJson("body.change_set"));
        Assert.Equal(first.GetJson("body"), again.GetJson("body"));
        // A new number tells the server that the former reply has arrived, so nothing is left to
        // report and the change set is missing altogether.
        Assert.Null((await taker.Ask("sync/slowSync")).GetSubJsonTree("body.change_set"));
    }
}
