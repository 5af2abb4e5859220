/*
 * Sends the player's heroes out on the world map. Roam is the entry: it takes the strongest team
 * through the caves, then divides all heroes into teams and sends these to free fields, one kind
 * of field each. Places asks the server for targets, and Fight does the march, the wait, the local
 * battle and the report for both.
 */
namespace Dravo.Client;

/// <summary>Leads the best into the day's caves, then sends teams to fields, where they gather until the next visit.</summary>
public static class RoadLand
{
    /// <summary>
    /// The search goes this far below the player's level, but not below 1: level 30 asks for 21,
    /// level 5 for 1.
    /// </summary>
    private const int HighestAbove = 9;
    private const int SmallestTeam = 4;
    /// <summary>
    /// In order of priority, as there may be fewer teams than kinds: two teams go for money and
    /// wood.
    /// </summary>
    private static readonly string[] s_fields = ["money", "wood", "crystal", "water"];

    public static void Roam()
    {
        if (!RoadHeroes.IsOpen("WorldMapUI")) return;
        Orders.Ask("altar/finishHeal");
        Orders.Ask("/castle/getAllMyRelation");
        // A cave lost in battle does not end the loop; a team that could not set out does.
        foreach (JsonTree cave in Places("cave").Where(static cave => cave.GetString("req_id").Length == 0))
            if (!Fight(cave, [.. RoadHeroes.ByStrength.Take(RoadPlayer.LargestTeam)])) break;
        int sent = 0;
        // Cut from the strongest down, and a last group that is too small stays at home: 15 heroes
        // give two teams of six. A kind without a free field uses up no team, so sent cannot run
        // past the end.
        string[][] teams = [.. RoadHeroes.ByStrength.Chunk(RoadPlayer.LargestTeam).Where(static team => team.Length >= SmallestTeam)];
        foreach (string kind in s_fields.Take(teams.Length))
            if (Places(kind).FirstOrDefault(static field => field.GetString("owner_uid").Length == 0) is { } field) Fight(field, teams[sent++]);
        Orders.Ask("altar/startHeal", "hero_uids", RoadHeroes.ByStrength.ToList());
    }

    /// <summary>Those that monsters of the player's level guard, the richest first.</summary>
    private static IEnumerable<JsonTree> Places(string kind) =>
        (Orders.Answer("castle/searchCastle", "types", new List<string> { kind }, "level", Math.Max(1, Orders.Record.GetInt("level") - HighestAbove))?.GetSubJsonTreeList("info") ?? [])
        .OrderByDescending(static place => place.GetInt("lvl"));

    /// <returns>Whether the team has set out.</returns>
    private static bool Fight(JsonTree place, string[] heroes)
    {
        JsonTree team = new JsonTree();
        // The server's form for a team: uids as keys, with nothing beneath them.
        foreach (string hero in heroes) team[hero] = new JsonTree();
        if (Orders.Answer("/castle/startOutCastle", "castle_uid", place.GetString("uid"), "teams", JsonTree.Create("0", team)) is not { } march) return false;
        // The battle can begin when the march is over; the extra second makes up for rounding.
        Orders.Wait(TimeSpan.FromSeconds(march.GetInt("relation.total_sec") + 1));
        object?[] siege = ["relation_uid", march.GetString("relation_uid")];
        // Without a battle to fight the team has still set out, so the answer is true.
        if (Orders.Answer("/castle/attackStart", siege) is not { } begun || begun.GetString("gone").Length > 0) return true;
        BattleParameters ps = HeadlessBattle.Between(BattleHelper.InitPkDataByServerFormation(begun.GetSubJsonTree("a_player")!, 0),
            BattleHelper.InitPkDataByServerFormation(begun.GetSubJsonTree("b_player")!, 0), limit: ConfigManager.misc.CastleMaxBattleTime);
        // The heroes enter in the state that the server holds for them, and their state after the
        // battle goes back with the result.
        ps.HeroState = begun.GetSubJsonTree("a_player.hero_state")?.CopyTrees();
        FieldBattleState battle = HeadlessBattle.Fight(ps);
        Orders.Ask("/castle/endOneBattle", [.. siege, "report_uid", begun.GetString("report_uid"), "result", battle.Result, "all_over", true,
            "hero_state", BattleState.GetHeroState(battle.aPlayerFormation!)]);
        return true;
    }
}
