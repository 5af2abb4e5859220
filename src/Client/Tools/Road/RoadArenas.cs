/*
 * Fights arena battles without a window and reports them to the server. Climb and WinStars share
 * one pattern: take the weakest opponent on offer, ask to start, compute the battle here with
 * Fight, send the result, and look at the new offer. They stop when nobody is on offer or the
 * server refuses a start, which is how the end of the day's tries shows. Spar fights a single
 * battle against a given friend.
 */
namespace Dravo.Client;

/// <summary>Challenges whoever the arenas offer, the weakest first, until the day's tries are used up.</summary>
public static class RoadArenas
{
    private const string Noble = "nobility";
    private const int NobleTeams = 3;

    /// <summary>The Ladder Arena.</summary>
    /// <returns>The result of each fight.</returns>
    public static List<string> Climb()
    {
        List<string> results = [];
        if (!RoadHeroes.IsOpen("twm") || !Orders.Ask("twm/assessTw")) return results;
        // The record is read anew each round, since the requests in the loop may have changed the
        // offer.
        while (Weakest(Orders.Record.GetSubJsonTree("twm.match.opponents")?.Values) is { } opponent
            && Orders.Answer("twm/startCombat", "opponent_uid", opponent.GetString("uid")) is { } begun)
        {
            results.Add(Fight("arena", 0, begun.GetSubJsonTree("opponent")!));
            // A result that the server refuses stays in the list but ends the climb.
            if (!Orders.Ask("twm/endCombat", "opponent_uid", opponent.GetString("uid"), "result", results[^1])) break;
        }
        return results;
    }

    /// <summary>The Noble Arena, where three teams stand on each side.</summary>
    /// <returns>The result of each fight.</returns>
    public static List<string> WinStars()
    {
        List<string> results = [];
        if (!RoadHeroes.IsOpen("ArenaUI") || !LineUp()) return results;
        JsonTree? offer = Orders.Answer("arena/openArenaView");
        while (Weakest(offer?.GetSubJsonTreeList("match")) is { } opponent
            && Orders.Answer("arena/startCombat", "opponent_uid", opponent.GetString("uid")) is { } begun)
        {
            object?[] contest = ["opponent_uid", opponent.GetString("uid"), "report_uid", begun.GetString("report_uid")];
            // All three battles must be reported before the contest is closed below; contest
            // carries the two IDs that tie these requests together.
            for (int team = 0; team < NobleTeams; team++) Orders.Ask("arena/oneBattleOver", [.. contest, "result", Fight(Noble, team, opponent)]);
            // This answer holds both the result of the contest and the next offer. If it is
            // refused, offer is null, an empty result is noted and the loop ends.
            offer = Orders.Answer("arena/endCombat", contest);
            results.Add(offer?.GetString("result") ?? "");
        }
        return results;
    }

    /// <summary>A friendly, which costs nobody anything.</summary>
    public static void Spar(string friend)
    {
        if (Orders.Answer("friend/startFriendCombat", "opponent_uid", friend)?.GetSubJsonTree("opponent") is { } opponent)
            Orders.Ask("friend/endFriendCombat", "opponent_uid", friend, "result", Fight("arena", 0, opponent));
    }

    /// <summary>
    /// Compares by t_cp; the first wins a tie, and null comes back for a missing or empty list.
    /// </summary>
    private static JsonTree? Weakest(IEnumerable<object?>? opponents) => opponents?.OfType<JsonTree>().MinBy(static one => one.GetInt("t_cp"));

    /// <summary>
    /// The player's side comes from the formation stored for this mode and team, which is why
    /// WinStars calls LineUp before it fights.
    /// </summary>
    private static string Fight(string mode, int team, JsonTree opponent) => HeadlessBattle.Fight(HeadlessBattle.Between(
        BattleHelper.InitMainPlayerPkDataByFormation(mode, team), BattleHelper.InitPkDataByServerFormation(opponent, team),
        Orders.Record.GetInt("money"), ConfigManager.misc.ArenaMaxBattleTime)).Result;

    /// <summary>Each team gets one of the best, one of the next best, and so on.</summary>
    private static bool LineUp()
    {
        string[] heroes = [.. RoadHeroes.ByStrength];
        JsonTree teams = new JsonTree();
        for (int team = 0; team < NobleTeams; team++)
        {
            JsonTree members = new JsonTree();
            // Steps of three through the heroes, strongest first. With eight heroes team 0 gets
            // places 0, 3 and 6, team 1 gets 1, 4 and 7, and team 2 gets 2 and 5.
            for (int hero = team; hero < heroes.Length && members.Count < RoadPlayer.LargestTeam; hero += NobleTeams) members[heroes[hero]] = new JsonTree();
            teams[$"{team}"] = JsonTree.Create("heroes", members);
        }
        return Orders.Ask("formation/update_mode_formation", "mode", Noble, "formation", teams);
    }
}
