/*
 * Proves that a world written by an earlier version is brought up to date when the server starts,
 * and only once. Play makes a world with the present server, Age writes it back into the older
 * form, and Start then has to convert it. The first try is made to fail on the way, the second
 * must succeed, and a third must write nothing more for the player. Read opens the database file
 * itself, and is called only while no server is running on it.
 */
using Dravo.Server;
using Dravo.Server.Contests;
using Dravo.Server.Players;
using Dravo.Server.Storage;

namespace Dravo.Tests.Server;

/// <summary>Whoever has played an earlier version finds all that he had.</summary>
public sealed class OlderWorldTests : IDisposable
{
    /// <summary>The last version whose worlds had nothing but tables.</summary>
    private const int Oldest = 11;

    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    [Fact]
    public async Task An_older_world_comes_up_to_date_once()
    {
        var uid = await Play();
        // A fresh world tells the newest version, so no number has to be changed here when a step
        // is added.
        var newest = Read(static db => db.First("PRAGMA user_version", static row => row.GetInt32(0)));
        Age(uid);
        // Somebody ends the server within a step, as far as the file can tell.
        Read(static db => db.Execute("CREATE TRIGGER full BEFORE INSERT ON journal BEGIN SELECT RAISE(ABORT, 'no room'); END"));
        Assert.ThrowsAny<Exception>(Start);
        // Steps that were finished may stay, but the file must not claim the newest version, or
        // the next start would leave out the rest.
        Assert.InRange(Read(static db => db.First("PRAGMA user_version", static row => row.GetInt32(0))), Oldest, newest - 1);
        Read(static db => db.Execute("DROP TRIGGER full"));
        using (GameServer server = Start())
        {
            Assert.Equal("", server.News);
            lock (server.World.Gate)
            {
                JsonTree player = server.World.Records.Get(uid).Tree;
                Assert.Equal("Rowan", player.GetString("name"));
                // Portrait 7 comes out of private.portraits, where Age has put it, and joins
                // portrait 1 from Play.
                Assert.Equal("""{"1":true,"7":true}""", player.GetJson("portraits"));
                Assert.Equal((true, false, false), (player.GetBool("lottery.has_invited"), player.HaveProperty("private.portraits"), player.HaveProperty("mode_form.guild_match.3")));
                Assert.Equal((40, false), (player.GetFloat("private.contest.time"), player.HaveProperty("private.babel_time")));
                // given takes over the old value of 42, not the old 4, and what was taken as 1 and
                // 3 is now kept as 150 and 1000.
                Assert.Equal((42, """{"150":true,"1000":true}"""), (player.GetInt("private.activities.levels.given"), player.GetJson("private.activities.walk.taken")));
                Assert.Equal([uid, "n1-5", "n1-2"], server.World.Scores["ladder:1"].Range(0, 3).Select(static one => one.Uid));
                // Age empties the scores, so both must come from the record: 7 out of
                // endless.wave_max, and 3 + 2 = 5 stars out of two levels.
                Assert.Equal((7, 5), (server.World.Scores["endless"].Find(uid)!.Value.Points, server.World.Scores["campaign_stars"].Find(uid)!.Value.Points));
                Assert.False(server.World.Due.Has(1_000_001));
            }
            // Two of three battles were won.
            await server.World.Transactions.RunOutside(call => Assert.True(call.Other(uid).IsDecided()));
        }
        // The highest journal entry for this player; if the next start converted him again, the
        // number would rise.
        var changes = Read(db => db.First("SELECT max(seq) FROM journal WHERE record = ?1", static row => row.GetInt64(0), uid));
        Start().Dispose();
        Assert.Equal(changes, Read(db => db.First("SELECT max(seq) FROM journal WHERE record = ?1", static row => row.GetInt64(0), uid)));
        Assert.Equal(newest, Read(static db => db.First("PRAGMA user_version", static row => row.GetInt32(0))));
    }

    private GameServer Start() => GameServer.Start(new ServerOptions { DataFolder = _folder, PasswordRounds = 10, Neighbours = 10 });

    private async Task<string> Play()
    {
        using GameServer server = Start();
        using ServerClient client = await ServerClient.InWorld(server);
        await server.World.Transactions.RunOutside(call =>
        {
            call.Other(client.Uid).Set("portraits.1", true);
            call.Shared("ladder:1").Set("houses", 10);
        });
        // Client and server are closed on return, before Age touches the file.
        return client.Uid;
    }

    /// <summary>Writes everything as earlier versions did.</summary>
    private void Age(string uid) => Read(db =>
    {
        RecordBook.Change(db, uid, static player =>
        {
            player.Set("private.portraits.7", true);
            player.Set("mode_form.guild_match.3.heroes", new JsonTree());
            player.Set("level", 30);
            player.Remove("lottery.has_invited");
            player.Set("endless.wave_max", 7);
            // Two battles are won, and the contests row below allows three at most: that decides
            // the contest, so IsDecided must hold after the conversion.
            player.Set("private.contest", Trees.Of(("mode", "babel"), ("opponent", "80"), ("uid", "c1"), ("battles", 2), ("wins", 2)));
            player.Set("private.babel_time", 40f);
            player.Set("private.activities.levels", Trees.Of(("round", 1), ("value", 42), ("given", 4)));
            player.Set("private.activities.walk.taken", Trees.Of(("1", true), ("3", true)));
            player.Set("mainline.areas.1.dungeons.1.levels", Trees.Of(("1", Trees.Of(("star_level", 3))), ("2", Trees.Of(("star_level", 2)))));
        });
        RecordBook.Change(db, "shared:ladder:1", ladder =>
        {
            ladder.Set("at", Trees.Of(("0", uid), ("1", "n1-5"), ("2", "n1-2")));
            ladder.Set("count", 3);
        });
        RecordBook.Change(db, "shared:due", static due => due.Set("work.10000.1000001", Trees.Of(("time", "2030-01-01 00:00:00"), ("kind", "ladder.honor"), ("what", new JsonTree()))));
        db.Execute("INSERT INTO contests (player, sides) VALUES (?1, ?2)", uid,
            """{"contest":"c1","a":SIDE,"b":SIDE,"parameters":{"combat_name":"s_babel_name","most_battles":3,"team_by_team":true}}"""
                .Replace("SIDE", """{"formation":{"0":{"heroes":{"h":{}}},"1":{"heroes":{"h":{}}},"2":{"heroes":{"h":{}}}}}"""));
        db.Execute("DELETE FROM scores");
        // Comes after the changes above, so that the records they wrote are turned from packed
        // trees into plain text too.
        foreach (var (id, tree) in db.Rows("SELECT id, tree FROM records", static row => (row.GetString(0), PackedTree.Read(row.GetValue(1))!.ToString())))
            db.Execute("UPDATE records SET tree = ?2 WHERE id = ?1", id, tree);
        return db.Execute($"PRAGMA user_version = {Oldest}");
    });

    private T Read<T>(Func<Statements, T> read)
    {
        using Statements db = new Statements(Path.Combine(_folder, "records.db"));
        return read(db);
    }
}
