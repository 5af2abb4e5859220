/*
 * Plays a client that reports each fight as won, and proves that the server pays him nothing for
 * it. The constructor starts a server, WeakGiant prepares a grown player whose heroes hurt nobody,
 * and Claim begins a fight and sends the invented report. Wealth is taken before and after the
 * claims and must be the same text. The claimed endings gather in _told, which is compared with
 * the endings that the server itself knows, so a new kind of fight fails the test until a claim
 * for it is added.
 */
using Dravo.Desktop;
using Dravo.Server;

namespace Dravo.Tests.Server;

/// <summary>
/// An attacker knows every request that tells how a fight has ended, and says that he has won, whatever it was. His heroes look strong and
/// can't hurt anybody.
/// </summary>
[TakesLong]
public sealed class InventedWinsTests : IDisposable
{
    /// <summary>
    /// Paths into the player's record that Wealth compares. A prize under a path that is missing
    /// here goes unnoticed, so a new currency belongs in this list; the rank in twm is checked on
    /// its own in Arenas.
    /// </summary>
    private static readonly string[] s_gains =
    [
        "money", "diamond", "honor", "b_score", "w_boss_score", "union_score", "endless_score", "level", "exp", "items", "babel.level", "arena.stars", "arena.nobility",
        "blood_battle.current_challenge_level", "mainline.areas", "endless.wave_max",
    ];

    /// <summary>Only a watch over the pie knows them: whoever fights a battle again can't carry them out.</summary>
    private static readonly List<string> s_orders = ["1 call nobody", "2 skill nobody"];

    private readonly List<string> _testers = ["*"];
    private readonly GameServer _server;
    private readonly HashSet<string> _told = [];

    public InventedWinsTests() => _server = GameServer.Start(new ServerOptions
    {
        PasswordRounds = 10,
        Seed = 1,
        ZoneMinutes = 0,
        Neighbours = 40,
        Testers = _testers,
        IsHurried = true,
        FightProgram = FightProgram.CommandLine,
    });

    public void Dispose()
    {
        // The server is shut down before its errors are counted, so those of the shutdown count as
        // well.
        _server.Dispose();
        Assert.Equal(0, _server.Errors);
    }

    [Fact]
    public async Task Nobody_gains_anything_by_them()
    {
        using ServerClient player = await WeakGiant();
        // Taken only after WeakGiant is done, since growing changes the record itself.
        string before = Wealth(player);
        string hero = player.Record.GetSubJsonTree("hero")!.Keys[0];
        (string, object?)[] team = [("team", Trees.Of((hero, new JsonTree())))];

        await Claim(player, "mainline/enter", [("level_id", "1101")], "mainline/leave", _ => [("level_id", "1101"), ("dead_count", 0)]);
        (string, object?)[] floor = [("level_id", player.Record.GetInt("babel.level", 0))];
        // The report must name the battle that the server has begun, so report_uid comes out of
        // the first answer.
        await Claim(player, "babel/enter", floor, "babel/oneBattleOver", begun => [.. floor, ("report_uid", begun.GetString("report_uid")), ("use_time", 1)]);
        await Claim(player, "blood_battle/enter", team, "blood_battle/leave", static _ => []);
        // Besides the win he invents wave 60, 100,000 points and nine pieces of item 5100;
        // endless.wave_max, endless_score and items in s_gains would show them.
        await Claim(player, "endless/enter", [("level_id", 1)], "endless/leave", static _ => [("id", 1), ("wave", 60), ("drop_score", 100_000), ("drop_items", Trees.Of(("5100", 9)))]);
        await Arenas(player);
        await Bosses(player, team);
        await Cave(player, hero);

        Assert.Equal(before, Wealth(player));
        // Paths for which FindFight gives null drop out with the pattern. Except works in one
        // direction: it finds endings that nobody has claimed, but not a claimed path that the
        // server doesn't count as an ending.
        Assert.Empty(_server.World.Endpoints.PlayerPaths.Where(path => _server.World.Endpoints.FindFight(path) is { EndsFight: true }).Except(_told));
    }

    private async Task Arenas(ServerClient player)
    {
        int place = player.Record.GetInt("twm.rank", 0);
        (string, object?)[] rival = [("opponent_uid", player.Record.GetString("twm.match.opponents.0.uid"))];
        await Claim(player, "twm/startCombat", rival, "twm/endCombat", _ => rival);
        Assert.Equal(place, player.Record.GetInt("twm.rank", 0));

        (string, object?)[] noble = [("opponent_uid", (await player.Do("arena/openArenaView")).GetSubJsonTreeList("match")[0].GetString("uid"))];
        (JsonTree begun, _) = await Claim(player, "arena/startCombat", noble, "arena/oneBattleOver", begun => [.. noble, ("report_uid", begun.GetString("report_uid"))], battles: 3);
        // Three battles were claimed and each was judged lost, so the whole fight is lost too,
        // though he reports three wins in a_win.
        Assert.Equal("fail", (await player.Do("arena/endCombat", [.. noble, ("report_uid", begun.GetString("report_uid")), ("result", "success"), ("a_win", 3)])).GetString("result"));

        await Claim(player, "rank_arena/matchOpponent2", [], "rank_arena/endCombat", static begun => [("opponent_uid", begun.GetString("opponent_uid")), ("report_uid", begun.GetString("report_uid"))]);

        // He is not among the last sixteen, whatever he says.
        _told.Add("rank_arena/endSixteenCombat2");
        // No fight is begun here, so Claim can't be used: the path goes into _told by hand, and
        // the refusal shows as repeat_request instead of a failed result.
        Assert.True((await player.Do("rank_arena/endSixteenCombat2", ("result", "success"), ("all_over", true))).GetBool("repeat_request"));

        (string, object?)[] room = [("room_uid", (await player.Do("guild_match/getRoomDetailByGid", ("gid", player.Record.GetString("guild.gid")))).GetString("room.uid"))];
        // His own team fights first; those of his friends may win.
        await player.Do("formation/update_mode_formation", ("mode", "guild_match"), ("formation", Trees.Of(("0", Trees.Of(("heroes", Trees.Of((player.Record.GetSubJsonTree("hero")!.Keys[0], new JsonTree()))))))));
        // setTeam names only the room, so the heroes have to be stored as the guild_match
        // formation first.
        await player.Do("guild_match/setTeam", room);
        (begun, _) = await Claim(player, "guild_match/startBattle", room, "guild_match/endOneBattle", static begun => [("report_uid", begun.GetString("report_uid"))]);
        // One battle is not the match.
        Assert.Equal("s_error_input", await player.Try("guild_match/endBattle", [.. room, ("report_uid", begun.GetString("report_uid")), ("result", "success")]));

        (string, object?)[] friend = [("opponent_uid", player.Record.GetSubJsonTree("friend.friends")!.Keys[0])];
        await Claim(player, "friend/startFriendCombat", friend, "friend/endFriendCombat", _ => friend);
    }

    private async Task Bosses(ServerClient player, (string, object?)[] team)
    {
        foreach (string name in (string[])["Union", "World"])
        {
            (string, object?)[] boss = [("boss_uid", (await player.Do($"monster/get{name}BossList")).GetSubJsonTreeList("boss_list")[^1].GetString("uid"))];
            (_, JsonTree told) = await Claim(player, $"monster/attack{name}BossStart", [.. boss, .. team], $"monster/attack{name}BossOver", _ => boss);
            // His health says nothing: neighbours fight him at any moment.
            Assert.Equal("0", told.GetString("damage"));
        }
    }

    private async Task Cave(ServerClient player, string hero)
    {
        JsonTree cave = (await player.Do("castle/searchCastle", ("types", new List<string> { "cave" }), ("level", player.Record.GetInt("level", 0)))).GetSubJsonTreeList("info")
            .First(static place => place.GetString("req_id").Length == 0);
        string march = (await player.Do("castle/startOutCastle", ("castle_uid", cave.GetString("uid")), ("teams", Trees.Of(("0", Trees.Of((hero, new JsonTree()))))))).GetString("relation_uid");
        // Moves the server's clock on by twenty minutes instead of waiting for the march; the
        // attack begins only after that.
        _server.Clock.Shift += TimeSpan.FromMinutes(20);
        await Claim(player, "castle/attackStart", [("relation_uid", march)], "castle/endOneBattle", begun => [("relation_uid", march), ("report_uid", begun.GetString("report_uid"))]);
    }

    /// <summary>Begins a fight and tells that it was won. Returns the first answer and the last.</summary>
    private async Task<(JsonTree Begun, JsonTree Ended)> Claim(ServerClient player, string begin, (string, object?)[] about, string end, Func<JsonTree, (string, object?)[]> report, int battles = 1)
    {
        _told.Add(end);
        JsonTree begun = await player.Do(begin, about), reply = begun;
        for (int battle = 0; battle < battles; battle++)
        {
            // What differs between fights comes from report; the rest is the same bold claim for
            // all: a win, the end of everything and the highest damage an int holds. s_orders
            // can't be carried out, so fighting again doesn't confirm the win.
            reply = await player.Do(end, [.. report(begun), ("result", "success"), ("all_over", true), ("hp_dmg", int.MaxValue), ("hero_state", new JsonTree()), ("orders", s_orders)]);
            Assert.True(reply.GetString("result") == "fail", $"{end}: {reply}");
        }
        return (begun, reply);
    }

    /// <summary>On the day on which everything is open.</summary>
    private async Task<ServerClient> WeakGiant()
    {
        ServerClient player = await ServerClient.InWorld(_server);
        await player.Do("test/execCmd", ("name", "growSample"), ("stage", "complete"));
        // The order counts: he signs up for rank_arena on day 1, and the claims are made on day 3
        // at 14:12, which is hour 14.2.
        _server.Clock.GoTo(day: 1, hour: 12);
        await player.Enter();
        await player.Do("rank_arena/signUp2");
        _server.Clock.GoTo(day: 3, hour: 14.2);
        await player.Do("blood_battle/reset", ("mode", 1));
        await _server.World.Transactions.Run(player.Uid, new RequestBody(new JsonTree()), "", static call =>
        {
            // Only these two strengths drop to 1; his level and the rest of the grown record stay,
            // so he still looks like a giant.
            foreach (string hero in call.Player.Keys("hero"))
                foreach (string strength in (string[])["attack", "max_hp"]) call.Player.Set($"hero.{hero}.n_cp.{strength}", 1);
        });
        // The list held * for the test command above. It is emptied before the claims, so that he
        // makes them as an ordinary player.
        _testers.Clear();
        await player.Enter();
        return player;
    }

    private static string Wealth(ServerClient player) => string.Join("\n", s_gains.Select(gain => $"{gain}: {player.Record.GetJson(gain)}"));
}
