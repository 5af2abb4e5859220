namespace Dravo.Client;

/// <summary>
/// How the heroes of the running series came out of its battles, by uid: whoever was hurt stays hurt, and the dead stay dead. The
/// last series can be read until the next one starts.
/// </summary>
public static class HeroStateMgr
{
    private static JsonTree s_heroState = new();

    /// <param name="a_player">A side with its teams under "formation".</param>
    /// <param name="b_player">The other one.</param>
    /// <param name="init_hero_state">The states that heroes bring along; it becomes the store. None: all are unhurt.</param>
    public static void InitHeroState(JsonTree a_player, JsonTree b_player, JsonTree? init_hero_state)
    {
        if (init_hero_state is not null) s_heroState = init_hero_state;
        else s_heroState.Clear();
        __init_formation_state(a_player.GetSubJsonTree("formation"), s_heroState);
        __init_formation_state(b_player.GetSubJsonTree("formation"), s_heroState);
    }

    public static void __init_formation_state(JsonTree? formation, JsonTree hero_state)
    {
        foreach (string team in (formation ?? JsonTree.Empty).Keys)
            foreach (string uid in Heroes(formation!, team).Keys)
                if (!hero_state.ContainsKey(uid)) hero_state[uid] = JsonTree.Create("S", "I", "hp_percent", 1);
    }

    /// <summary>Takes the records of a battle's end; each replaces its hero's last one as a whole.</summary>
    public static void AddHeroState(JsonTree? hero_state)
    {
        foreach ((string uid, object? state) in hero_state ?? JsonTree.Empty) s_heroState[uid] = state;
    }

    /// <summary>The live store: every battle of the series gets it.</summary>
    public static JsonTree GetHeroState() => s_heroState;

    /// <summary>True also for a team without heroes.</summary>
    public static bool IsTeamAllDead(JsonTree player, int team_index) =>
        IsDead(player.GetSubJsonTree("formation") ?? JsonTree.Empty, team_index.ToString(CultureInfo.InvariantCulture));

    public static bool IsAllDead(JsonTree player) =>
        player.GetSubJsonTree("formation") is not { } formation || formation.Keys.All(team => IsDead(formation, team));

    // A uid may hold a dot, so it is a key and never part of a path.
    private static bool IsDead(JsonTree formation, string team) =>
        Heroes(formation, team).Keys.All(static uid => s_heroState.TryGetValue(uid, out object? state) && state is JsonTree s && s.GetString("S") == "D");

    private static JsonTree Heroes(JsonTree formation, string team) =>
        (formation.TryGetValue(team, out object? record) ? record as JsonTree : null)?.GetSubJsonTree("heroes") ?? JsonTree.Empty;
}
