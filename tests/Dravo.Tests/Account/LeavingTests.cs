/*
 * Plays out the departure of a guild leader through server requests and checks what the two
 * players he leaves behind still see and can still do. The test grows three clients, ties them
 * together by guild, friend and arena requests, and lets Meet write the ties on the map straight
 * into the world. After nation/unbindActor the questions come from Anna and Ben. GoTo moves the
 * clock from day 1 over day 4 to day 8, and each stage needs what was set up before it.
 */
using Dravo.Server;
using Dravo.Server.Features;
using Dravo.Server.Players;

namespace Dravo.Tests.Account;

/// <summary>Somebody gives up his role while others share a guild, contests and the map with him.</summary>
[TakesLong]
public sealed class LeavingTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = 1, ZoneMinutes = 0, Neighbours = 40 })
{
    private const string Zone = "3";

    [Fact]
    public async Task Nobody_is_held_up_by_somebody_who_is_gone()
    {
        GoTo(day: 1);
        using ServerClient leaver = await Grown("Leaver", "complete");
        using ServerClient anna = await Grown("Anna", "complete");
        using ServerClient ben = await Grown("Ben", "middle");
        // A grown player may already have a guild, shown by a non-empty gid, and has to leave it
        // before he asks to join another.
        foreach (ServerClient player in new[] { anna, ben })
            if (player.Record.GetString("guild.gid").Length > 0) await LeaveGuild(player);
        string gid = leaver.Record.GetString("guild.gid");
        await anna.Do("guild/requestJoin", ("gid", gid));
        await leaver.Do("guild/approveJoin", ("req_uid", anna.Uid));
        // Ben's request stays open here. Anna answers it after the leaver is gone, which shows
        // that the right to approve has passed to her.
        await ben.Do("guild/requestJoin", ("gid", gid));
        foreach (ServerClient player in new[] { leaver, anna }) await player.Do("rank_arena/signUp2");
        // One request in each direction: this one is to end up in Anna's requests, Ben's in his
        // own my_requests, so that both sides can be checked for leftovers.
        await leaver.Do("friend/requestAddFriend", ("uid", anna.Uid));
        await ben.Do("friend/requestAddFriend", ("uid", leaver.Uid));
        string room = (await leaver.Do("guild_match/getRoomDetailByGid", ("gid", gid))).GetString("room.uid");
        await leaver.Do("formation/update_mode_formation", ("mode", "guild_match"), ("formation", Trees.Of(("0", Trees.Of(("heroes", Team(leaver)))))));
        await leaver.Do("guild_match/setTeam", ("room_uid", room));
        (Land field, string rally, string raid) = Meet(leaver, anna);
        // He has to be in the bracket and first in the ranking now, or his absence further down
        // would prove nothing.
        Assert.Contains(leaver.Uid, Bracket(await anna.Do("rank_arena/getArenaInfo", ("zone_id", Zone))));
        Assert.Equal(leaver.Uid, (await anna.Do("arena/getRankList")).GetSubJsonTreeList("rank")[0].GetString("uid"));

        await leaver.Do("test/execCmd", ("name", "did"), ("id", "quests.all"));
        await leaver.Do("jackpot/luckDraw");

        await leaver.Do("nation/unbindActor", ("token", leaver.Token), ("uid", leaver.Uid));

        Assert.All((await anna.Do("jackpot/getLuckList")).GetSubJsonTreeList("player_list"), static one => Assert.NotEmpty(one.GetString("name")));
        JsonTree guild = (await anna.Do("guild/getGuildInfo")).GetSubJsonTree("g")!;
        Assert.Equal((anna.Uid, "Anna"), (guild.GetString("leader_uid"), guild.GetString("leader_name")));
        await anna.Do("guild/approveJoin", ("req_uid", ben.Uid));
        Assert.DoesNotContain((await ben.Do("guild/listMember")).GetSubJsonTreeList("list"), member => member.GetString("uid") == leaver.Uid);
        Assert.NotEmpty((await ben.Do("guild_match/listRooms")).GetSubJsonTreeList("rooms"));
        // Just the part before the first dash has to agree: rooms a-1 and a-2 would count as the
        // same here.
        Assert.Equal(room.Split('-')[0], (await ben.Do("guild_match/getRoomDetailByGid", ("gid", gid))).GetString("room.uid").Split('-')[0]);

        await anna.Do("sync/slowSync");
        await ben.Do("sync/slowSync");
        Assert.False(anna.Record.HaveProperty($"friend.requests.{leaver.Uid}"));
        Assert.False(ben.Record.HaveProperty($"friend.my_requests.{leaver.Uid}"));

        // Bracket yields 31 places, 16 + 8 + 4 + 2 + 1. Skipping 16 leaves the later rounds: he
        // may still stand in the first one, but must not have advanced.
        Assert.DoesNotContain(leaver.Uid, Bracket(await anna.Do("rank_arena/getArenaInfo", ("zone_id", Zone))).Skip(16));
        Assert.DoesNotContain((await anna.Do("rank_arena/scoreRank", ("zone_id", Zone))).GetSubJsonTreeList("rank"), one => one.GetString("uid") == leaver.Uid);
        Assert.DoesNotContain((await anna.Do("arena/getRankList")).GetSubJsonTreeList("rank"), one => one.GetString("uid") == leaver.Uid);
        // The options ask for 40 neighbours, so 42 has room for Anna and Ben but not for the
        // leaver.
        Assert.Equal(42, (await anna.Do("twm/getRankList")).GetSubJsonTreeList("rank").Count);

        // The rally is Anna's own and the leaver had merely joined it, so it has to outlive him
        // and she can still withdraw.
        Assert.Contains(rally, (await anna.Do("castle/getAllJijie")).GetSubJsonTree("rallies")!.Keys);
        Assert.Contains(rally, (await anna.Do("castle/getAllMyRelation")).GetSubJsonTree("relations")!.Keys);
        await anna.Do("castle/withdraw", ("relation_uid", rally));
        Assert.Equal("s_march_too_late", (await anna.Do("castle/attackStart", ("relation_uid", raid))).GetString("gone"));
        Assert.Empty((await anna.Do("castle/getCastleDetailInfo", ("castle_uid", field.Uid))).GetString("owner_uid"));

        // The cup goes on to its end, and the next one begins.
        GoTo(day: 8);
        // The last place stays empty until the cup is decided, so its filling is the sign to wait
        // for.
        await Soon.Until(async () => Bracket(await anna.Do("rank_arena/getArenaHistoryInfo", ("zone_id", Zone))).Last().Length > 0, "the cup's champion");
        await anna.Do("rank_arena/signUp2");
    }

    /// <summary>On a field, in a rally of the other, and on his wish list.</summary>
    private (Land Field, string Rally, string Raid) Meet(ServerClient leaver, ServerClient anna)
    {
        GameWorld world = _server.World;
        // The lambda below fills field, rally and raid before the method returns; the compiler
        // can't see that, hence the starting values and the field! at the end.
        Land? field = null;
        string rally = "", raid = "";
        GoTo(day: 4);
        lock (world.Gate)
            world.Transactions.RunDue(call =>
            {
                PlayerWriter gone = call.Other(leaver.Uid), other = call.Other(anna.Uid);
                field = Land.Today(world, "1", false, "wood", 30, 30).First();
                LandBook.Hold(call, field, gone.Uid, Marches.Start(gone, LandTarget.Of(field) with { IsNear = true }, new JsonTree()), call.Now.AddHours(4));
                rally = Marches.Gather(other, MineTarget.Of(Mine.All(world, "1").First()), new JsonTree(), TimeSpan.FromHours(1));
                Marches.Join(gone, other, rally, new JsonTree());
                raid = Marches.Start(other, CastleTarget.Of(world, gone.Role) with { IsNear = true }, new JsonTree());
                call.SetScore(NobleWeek.List("1", world.Clock.Week), gone.Uid, 5000);
                foreach (PlayerWriter player in new[] { gone, other }) call.SetScore(new CupZone(call, Zone).ScoreList, player.Uid, 5000);
            });
        return (field!, rally, raid);
    }

    private static async Task LeaveGuild(ServerClient player)
    {
        // Other members are kicked first. Try hands back the code, which is dropped here, so a
        // refused kick doesn't keep the player from leaving.
        foreach (JsonTree member in (await player.Do("guild/listMember")).GetSubJsonTreeList("list"))
            if (member.GetString("uid") != player.Uid) await player.Try("guild/kickMember", ("mem_uid", member.GetString("uid")));
        await player.Do("guild/leaveGuild");
    }

    private static JsonTree Team(ServerClient player) => Trees.Of((player.Record.GetSubJsonTree("hero")!.Keys[0], new JsonTree()));

    // The uids in order of place, 1 to 31, with the champion last. An undecided place has to come
    // out as an empty text, not be dropped, or the positions would shift.
    private static IEnumerable<string> Bracket(JsonTree answer) => Enumerable.Range(1, 31).Select(place => answer.GetString($"sixteen.{place}.uid"));

    private async Task<ServerClient> Grown(string name, string stage)
    {
        ServerClient client = await ServerClient.InWorld(_server, name);
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", stage));
        await client.Enter();
        return client;
    }

    private void GoTo(int day) => _server.Clock.GoTo(day, hour: 12.5);
}
