namespace Dravo.Client;

/// <summary>
/// Fights battles as fast as the processor can, on a bare field without loading screens: for tests, balance and measuring.
/// The client must run; its own state is left for the time of the battle.
/// </summary>
public static class HeadlessBattle
{
    public const string StateName = "headless";
    private const string WatchName = "headless_watch";

    /// <summary>Nobody watches such a battle, unless somebody wants to.</summary>
    public static IBattleView View { get; set; } = new SilentBattleView();

    /// <summary>A side of heroes or monsters by their ids, as strong as their level makes them. Their uids are name and place.</summary>
    public static JsonTree Side(string name, int level, params IEnumerable<string> ids)
    {
        JsonTree team = new JsonTree();
        foreach (string id in ids)
        {
            JsonTree fighter = JsonTree.Create("id", id, "uid", $"{name}{team.Count}", "level", level, "monster_factor", Growth(id, level));
            ObjectBuilder.instance.CalMonsterProp(fighter);
            team[fighter.GetString("uid")] = fighter;
        }
        return JsonTree.Create("uid", name, "name", name, "level", level, "team", team);
    }

    /// <summary>Each property grows once a level.</summary>
    private static JsonTree Growth(string id, int level)
    {
        JsonTree factors = new JsonTree();
        foreach ((string property, object? _) in ConfigManager.tables.Row<ObjectRow>(id)?.NCpGrow ?? JsonTree.Empty)
            factors.SetInt(property, level);
        return factors;
    }

    /// <summary>The parameters of a battle between two sides.</summary>
    public static BattleParameters Between(JsonTree a, JsonTree b, int seed = 1, int limit = 120) =>
        new() { APlayer = a, BPlayer = b, Seed = (uint)seed, MaxBattleTime = limit, CombatName = "test" };

    /// <summary>Enters the battle; its first step is due. The parameters are those of any battle.</summary>
    public static FieldBattleState Start(JsonTree ps, bool canFreeze = false)
    {
        FieldBattleState battle = Find(StateName, static name => new FieldBattleState(name, GlobalManager.instance));
        battle.CanFreeze = canFreeze;
        GlobalManager.instance.GotoState(StateName, true, ps);
        return battle;
    }

    /// <summary>Fights to the end, which a time limit or the battle's own watch always brings.</summary>
    public static FieldBattleState Fight(JsonTree ps, bool canFreeze = false)
    {
        FieldBattleState battle = Start(ps, canFreeze);
        RunToEnd(battle, ps);
        return battle;
    }

    /// <summary>The same for a watch over the pie.</summary>
    public static FieldWatchState Watch(JsonTree ps)
    {
        FieldWatchState battle = Find(WatchName, static name => new FieldWatchState(name, GlobalManager.instance));
        GlobalManager.instance.GotoState(WatchName, true, ps);
        RunToEnd(battle, ps);
        return battle;
    }

    private static void RunToEnd(BattleState battle, JudgedBattleRecord ps) => battle.RunToEnd(ps.Orders, ps.IsLesson);

    private static T Find<T>(string name, Func<string, T> make) where T : BattleState
    {
        FSM<GameState> states = GlobalManager.instance.m_fsm;
        if (states.GetState(name) is T known) return known;
        T made = make(name);
        states.AddState(made);
        return made;
    }
}

/// <summary>A battle on flat ground between two spawn points.</summary>
public sealed class FieldBattleState(string name, XSmartBehaviour owner) : GeneralBattleState(name, owner)
{
    public bool CanFreeze { get; set; }

    public override bool CanRageSkillFreezeBattle => CanFreeze;

    protected override IBattleView ChooseView() => HeadlessBattle.View;

    public void Run(float seconds)
    {
        for (int steps = (int)MathF.Round(seconds / BattleTime.NominalFrame); steps > 0 && m_battleState == BATTLE_STATE.START; steps--) StepOnce();
    }

    protected override void LoadLevel() => BareField.Enter(this);
}

/// <summary>A watch over the pie that nobody sees.</summary>
public sealed class FieldWatchState(string name, XSmartBehaviour owner) : EndlessBattleState(name, owner)
{
    protected override IBattleView ChooseView() => HeadlessBattle.View;

    protected override void LoadLevel() => BareField.Enter(this);

    protected override void Announce(int wave) { }

    protected override void Foresee(int wave) { }

    protected override void CountDown(int seconds) { }
}
