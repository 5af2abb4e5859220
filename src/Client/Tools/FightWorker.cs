namespace Dravo.Client;

/// <summary>
/// Fights battles for others, such as a server that wants to know how two players do against each other. It runs in a process of its
/// own, since the client is one set of singletons. Each line that comes in is an order, each line that goes out its result.
/// </summary>
public static class FightWorker
{
    /// <summary>Effects are only of interest for a replay.</summary>
    private static readonly IBattleView s_recorded = new BareBattleView(isUnread: true), s_silent = new SilentBattleView();

    /// <summary>
    /// Works until no more orders can come. Before the first one comes a line with the server's tables by their names, whose result is empty.
    /// An order is {"a_player", "b_player", "parameters", "seed"}: two players as a server sends
    /// them, and whatever a battle can be told, also "a_team" and "b_team", the numbers of their teams. The result is {"winner" ("a" or
    /// "b"), "use_time", "steps", "dead_count" (of side a), "hp_dmg" (to side b), "hero_state", "record"}, or {"error"}. To fight again
    /// what a player has fought: "orders", as his battle noted them, and "can_freeze" as his mode has it. A "guard" makes it a watch over
    /// the pie: team a are then all heroes, and the result has "findings".
    /// </summary>
    public static void Run(TextReader orders, TextWriter results)
    {
        if (orders.ReadLine() is not { } tables) return;
        Learn(JsonTree.Parse(tables)!);
        using ClientHost client = new ClientHost(new World(new GameClock(isManual: true)));
        client.World.Step(BattleTime.NominalFrame); // the camera starts
        Tell(results, JsonTree.Empty);
        while (orders.ReadLine() is { } order)
        {
            Tell(results, Answer(order));
            client.World.Step(BattleTime.NominalFrame);
        }
    }

    /// <summary>The files may say something else by now, or be half written. Nobody reads anything here, so there are no texts.</summary>
    private static void Learn(JsonTree tables)
    {
        foreach (string table in tables.Keys) BuiltInTexts.Provide(table, tables.GetString(table));
        foreach (Language language in Languages.All) BuiltInTexts.Provide(language.Name, "{}");
    }

    private static void Tell(TextWriter results, JsonTree result)
    {
        results.WriteLine(result.ToString());
        results.Flush();
    }

    private static JsonTree Answer(string order)
    {
        try
        {
            return Fight(JsonTree.Parse(order) ?? throw new InvalidDataException("an order is no tree"));
        }
        catch (Exception e)
        {
            Log.Exception(e, "a battle for the server");
            return JsonTree.Create("error", e.Message);
        }
    }

    private static JsonTree Fight(JsonTree order)
    {
        JudgedBattleRecord told = order.GetSubJsonTree("parameters")?.Clone() ?? new JsonTree();
        if (!told.Tree.ContainsKey("need_record")) told.NeedRecord = true;
        BattleParameters ps = told.Tree;
        ps.APlayer = Side(order, "a", told.ATeam);
        ps.BPlayer = Side(order, "b", told.BTeam);
        ps.Seed = order.GetUint("seed");
        HeadlessBattle.View = ps.NeedRecord ? s_recorded : s_silent;
        BattleState battle = ps.Guard.Length > 0 ? HeadlessBattle.Watch(ps) : HeadlessBattle.Fight(ps, told.CanFreeze);
        if (battle.battleState != BATTLE_STATE.END) throw new InvalidDataException("the battle could not begin");
        return JsonTree.Create(
            "winner", battle.Result == "success" ? "a" : "b",
            "use_time", battle.useBattleTimeF,
            "steps", battle.tickCount,
            "dead_count", battle.aPlayerFormation.GetInitHeroDeadCount(),
            "hp_dmg", (battle as GeneralBattleState)?.Damage ?? 0,
            "findings", (battle as EndlessBattleState)?.Findings,
            "hero_state", battle.GetHeroState(),
            "record", ps.NeedRecord ? PlaybackRecorder.instance.GetPlaybackData() : null);
    }

    private static JsonTree Side(JsonTree order, string side, int team) => BattleHelper.InitPkDataByServerFormation(
        order.GetSubJsonTree($"{side}_player") ?? throw new InvalidDataException("a battle has two sides"), team);
}
