using Dravo.Engine.Scenes;

namespace Dravo.Client;

/// <summary>
/// Fights battles as fast as the processor can, on a bare field without loading screens: for tests, balance and measuring.
/// The client must run; its own state is left for the time of the battle.
/// </summary>
public static class HeadlessBattle
{
    public const string StateName = "headless";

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
    public static JsonTree Between(JsonTree a, JsonTree b, int seed = 1, int limit = 120) =>
        JsonTree.Create("a_player", a, "b_player", b, "seed", seed, "max_battle_time", limit, "combat_name", "test");

    /// <summary>Enters the battle; its first step is due. The parameters are those of any battle.</summary>
    public static FieldBattleState Start(JsonTree ps, bool canFreeze = false)
    {
        FSM<GameState> states = GlobalManager.instance.m_fsm;
        if (states.GetState(StateName) is not FieldBattleState battle)
            states.AddState(battle = new FieldBattleState(StateName, GlobalManager.instance));
        battle.CanFreeze = canFreeze;
        GlobalManager.instance.GotoState(StateName, true, ps);
        return battle;
    }

    /// <summary>Fights to the end, which a time limit or the battle's own watch always brings.</summary>
    public static FieldBattleState Fight(JsonTree ps, bool canFreeze = false)
    {
        FieldBattleState battle = Start(ps, canFreeze);
        battle.RunToEnd();
        return battle;
    }
}

/// <summary>A battle on flat ground between two spawn points.</summary>
public sealed class FieldBattleState(string name, XSmartBehaviour owner) : GeneralBattleState(name, owner)
{
    /// <summary>Rows between the spawn points: the front rows then stand six rows apart.</summary>
    private const int RowsBetween = 18;

    private readonly Queue<(int Step, string Order, string Whom)> m_given = [];
    private bool m_isLesson;

    public bool CanFreeze { get; set; }

    public override bool CanRageSkillFreezeBattle => CanFreeze;

    protected override IBattleView ChooseView() => HeadlessBattle.View;

    public void RunToEnd()
    {
        while (m_battleState == BATTLE_STATE.START)
        {
            // What the player ordered when this fight was fought before. It came before the clock moved on.
            while (m_given.TryPeek(out var next) && next.Step <= tickCount)
            {
                m_given.Dequeue();
                // The guide makes one hero ready, in one lesson.
                if (next.Order != "ready" || m_isLesson) Obey(next.Order, next.Whom);
                if (next.Order == "ready") m_isLesson = false;
            }
            if (m_battleState == BATTLE_STATE.START) StepOnce();
        }
    }

    public void Run(float seconds)
    {
        for (int steps = (int)MathF.Round(seconds / BattleTime.NominalFrame); steps > 0 && m_battleState == BATTLE_STATE.START; steps--) StepOnce();
    }

    protected override void LoadLevel()
    {
        TakeOrders();
        // A battle that was watched may have left its scene, and with it other places for both sides.
        foreach (string place in (string[])[MP_SPAWN_POINT, OPP_SPAWN_POINT])
            while (World.Current.Find(place) is { } old) old.DestroyNow();
        GlobalManager.sceneRoot = new SceneObject("SceneRoot");
        GlobalManager.sceneRoot.AddComponent<AttackMgr>();
        GlobalManager.sceneRoot.AddComponent<FxBuilder>();
        PlaceSides();
        Finish(StartLoad("scene_load_ok", JsonTree.Empty));
        Finish(OnLoadOver("scene_all_ready", JsonTree.Empty));
    }

    /// <summary>Where they stand in a scene, if one is named: there a replay shows the battle.</summary>
    private void PlaceSides()
    {
        if (Ps.GetString("scene_name") is { Length: > 0 } scene && SceneLibrary.Shared.Has(scene) && SceneLibrary.Shared.Find(scene).Battlefield is { } field)
        {
            SceneObject hills = new SceneObject("Static", GlobalManager.sceneRoot) { Layer = Layers.Number(GlobalManager.TAG_TERRAIN) };
            hills.AddComponent<Scenery>().Show(scene, SceneLibrary.Shared.Find(scene), null);
            hills.AddComponent<TerrainCollider>();
            GridManager.instance.Reset(SceneLoad.PlaceSides(field, GlobalManager.sceneRoot, GlobalManager.sceneRoot).Hero);
            return;
        }
        AddGround(GlobalManager.sceneRoot!);
        SceneObject a = new SceneObject(MP_SPAWN_POINT, GlobalManager.sceneRoot);
        SceneObject b = new SceneObject(OPP_SPAWN_POINT, GlobalManager.sceneRoot);
        GridManager.instance.Reset(a);
        b.Position = GridManager.instance.GetGridCenter(GridManager.instance.GetRefPosGX(), GridManager.instance.GetRefPosGZ() + RowsBetween);
    }

    private void TakeOrders()
    {
        m_given.Clear();
        m_isLesson = Ps.GetBool("is_lesson");
        foreach (string order in Ps.GetStringList("orders"))
            if (order.Split(' ') is [var step, var what, var whom]) m_given.Enqueue((int.Parse(step, CultureInfo.InvariantCulture), what, whom));
    }

    private static void AddGround(SceneObject root)
    {
        SceneObject ground = new SceneObject("Ground", root) { Layer = Layers.Number(GlobalManager.TAG_TERRAIN) };
        BoxCollider box = ground.AddComponent<BoxCollider>();
        (box.Centre, box.Size) = (new Vector3(0, -0.5f, 0), new Vector3(1000, 1, 1000));
    }

    /// <summary>The steps run one after the other: on a bare field nothing has to be waited for.</summary>
    private static void Finish(IEnumerator steps)
    {
        const int most = 100_000;
        for (int i = 0; steps.MoveNext(); i++)
        {
            if (steps.Current is IEnumerator nested) Finish(nested);
            else if (i > most) throw new InvalidOperationException("a battle without scenery waits for something while it loads");
        }
    }
}
