namespace Dravo.Server.Contests;

/// <summary>One battle of a contest, about to be judged.</summary>
/// <param name="Number">In its contest, from 0.</param>
internal sealed record Bout(Sides Sides, Lineup Lineup, int Number, uint Seed)
{
    /// <summary>No honest player wins against so many times his own power.</summary>
    private const int MostTimesPower = 2;

    /// <summary>What a team can do in a second at most, as a share of its attack.</summary>
    private const int MostDamageOfAttack = 10;

    /// <summary>A series keeps its records until it ends.</summary>
    private const int LongestReplay = 2_000_000;

    /// <summary>What its player has told when he saw how it ended; null as long as he hasn't.</summary>
    public SeenEnd? Seen { get; init; }

    /// <summary>What the fight program has to be told besides both players.</summary>
    public JudgedBattleRecord Parameters(List<string> orders)
    {
        JudgedBattleRecord battle = Sides.Parameters.Tree.CopyTrees();
        (battle.ATeam, battle.BTeam, battle.BattleIndex) = (Lineup.TeamOfA, Lineup.TeamOfB, Number);
        battle.HeroState = Lineup.States.CopyTrees();
        battle.NeedRecord = Sides.Parameters.NeedRecord;
        battle.Orders = orders;
        return battle;
    }

    /// <summary>What the program has found.</summary>
    public Verdict Read(JsonTree found) => Judge(found.GetString("winner") == "a", found.GetInt("dead_count"), found.GetInt("hp_dmg"), found.GetFloat("use_time"), found.GetInt("steps"),
        found.GetSubJsonTree("hero_state")!, found.GetSubJsonTree("record"), isOver: false) with
    { Findings = found.GetSubJsonTree("findings") };

    /// <summary>What the client says, as far as it can be; testers may say anything. Nobody knows how a battle went on that was torn off.</summary>
    public Verdict Believe(RequestBody? report, bool isTester)
    {
        if (report is null) return Judge(false, 0, 0, 0, 0, new JsonTree(), null, isOver: true);
        JsonTree states = new JsonTree();
        foreach (RequestBody side in (RequestBody[])[report.GetSubJsonTree("hero_state"), report.GetSubJsonTree("b_hero_state")])
            foreach (string hero in side.Keys) states[hero] = HeroState.Read(side.GetSubJsonTree(hero));
        JsonTree replay = Sides.Parameters.NeedRecord ? report.GetRecord(report.Has("report") ? "report" : "playback_seq") : JsonTree.Empty;
        return Judge(report.GetString("result") == "success" && (isTester || PowerOf(Sides.A, Lineup.TeamOfA) * MostTimesPower >= PowerOf(Sides.B, Lineup.TeamOfB)),
            Math.Max(0, report.GetInt("dead_count")), Math.Clamp(report.GetInt("hp_dmg"), 0, isTester ? int.MaxValue : MostDamage), Math.Clamp(report.GetFloat("use_time"), 1, LongestTime),
            report.GetInt("steps"), states, replay.Count > 0 && replay.ToString().Length <= LongestReplay ? replay : null, report.GetBool("all_over"));
    }

    private Verdict Judge(bool hasWon, int dead, int damage, float time, int steps, JsonTree states, JsonTree? replay, bool isOver)
    {
        Lineup.Take(states);
        // A client names the battle in its own language, and others may watch it. Nor does the record know how long it could have lasted.
        if (replay is not null) (replay["combat_name"], replay["max_battle_time"]) = (Sides.Parameters.CombatName, LongestTime);
        return new Verdict(Sides.Contest, Number, hasWon, dead, damage, time, steps, isOver || Number + 1 >= Sides.MostBattles || !Lineup.HasNext, states, Lineup, replay);
    }

    private int LongestTime => Sides.Parameters.Tree.GetInt("max_battle_time", 120);

    private int MostDamage => (int)Math.Min(int.MaxValue, (long)LongestTime * MostDamageOfAttack *
        (Sides.A.GetSubJsonTree($"formation.{Lineup.TeamOfA}.heroes") ?? JsonTree.Empty).Values.OfType<JsonTree>().Sum(static hero => (long)hero.GetInt("n_cp.attack")));

    private static long PowerOf(JsonTree side, int team) => side.GetInt($"formation.{team}.t_cp", 0);
}

/// <summary>The end of a battle on its player's screen.</summary>
/// <param name="Orders">All that he has ordered in it.</param>
/// <param name="Seconds">Since the beginning of its contest.</param>
internal sealed record SeenEnd(List<string> Orders, float Seconds);

/// <summary>How a hero comes out of a battle and goes into the next one.</summary>
internal static class HeroState
{
    public static JsonTree Of(int health, int mostHealth, int rage, int mostRage)
    {
        (mostHealth, mostRage) = (Math.Max(1, mostHealth), Math.Max(1, mostRage));
        (health, rage) = (Math.Clamp(health, 0, mostHealth), Math.Clamp(rage, 0, mostRage));
        return Trees.Of(("hp", health), ("max_hp", mostHealth), ("hp_percent", (float)health / mostHealth),
            ("rage", rage), ("max_rage", mostRage), ("rage_percent", (float)rage / mostRage), ("S", health == 0 ? "D" : health == mostHealth ? "I" : "H"));
    }

    public static JsonTree Read(RequestBody state) => Of(state.GetInt("hp"), state.GetInt("max_hp"), state.GetInt("rage"), state.GetInt("max_rage"));

    public static bool IsDead(JsonTree? state) => state?.GetString("S") == "D";
}
