namespace Dravo.Client;

/// <summary>Runs every battle component once a step, in fixed passes: nothing but a fighter's place in its formation orders them.</summary>
public sealed class BattleMgr : XSmartBehaviour
{
    private static BattleMgr? s_instance;

    /// <summary>A path carries its fighter only while that may move: a rage skill holds the thrown and the pushed as well.</summary>
    private static readonly Predicate<SceneObject> s_isHeld = static go => go.GetMoveController() is { } mover && mover.IsPaused();

    private readonly List<XBattleSmartBehaviour> m_bsb = [];

    /// <summary>Whoever shows the battle adds here what is to be stepped with it, behind all that fights.</summary>
    public event Action<List<XBattleSmartBehaviour>>? Gathering;

    public static BattleMgr instance => s_instance ?? throw new InvalidOperationException("the battle loop has not started");

    public void BattleLoop()
    {
        Gather();
        foreach (XBattleSmartBehaviour b in m_bsb)
            if (b.IsRunning) b.ManualUpdate();
        World.Current.Moves.Advance(BattleTime.deltaTime, manual: true, s_isHeld);
        AttackMgr.instance.flights.StepArcs();
        foreach (XBattleSmartBehaviour b in m_bsb)
            if (b.IsRunning) b.ManualStartRoutine();
        foreach (XBattleSmartBehaviour b in m_bsb)
            if (b.IsRunning) b.ManualLateUpdate();
        foreach (XBattleSmartBehaviour b in m_bsb)
            if (b.IsRunning) b.ManualCallOnTheFrameEnd();
        ObjectBuilder.instance.DestroyCondemned();
    }

    public void AddHeroBehaviours(SceneObject hero)
    {
        if (hero.GetComponent<XObjectController>() is { } parts) m_bsb.AddRange(parts.a);
    }

    protected override void OnCreated() => s_instance = this;

    protected override void OnDestroyed()
    {
        if (s_instance == this) s_instance = null;
    }

    /// <summary>Anew each step: what is made during one runs from the next.</summary>
    private void Gather()
    {
        BattleState battle = GlobalManager.instance.currentBattleState!;
        m_bsb.Clear();
        if (!GlobalManager.instance.eventService.isAutoUpdate) m_bsb.Add(GlobalManager.instance.eventService);
        if (CombatFreezeManager.instance is { } freeze) m_bsb.Add(freeze);
        m_bsb.Add(battle.aPlayerFormation);
        if (battle.bPlayerFormation is { } b) m_bsb.Add(b);
        AddAll(battle.aPlayerFormation.Heros);
        if (battle.bPlayerFormation is not null) AddAll(battle.bPlayerFormation.Heros);
        foreach (SceneObject landmine in battle.LandmineMgr.Landmines)
            if (landmine.IsAlive()) AddHeroBehaviours(landmine);
        m_bsb.Add(AttackMgr.instance);
        foreach (AttackController attack in AttackMgr.instance.attackCtrls) m_bsb.Add(attack);
        Gathering?.Invoke(m_bsb);
    }

    private void AddAll(List<SceneObject> heros)
    {
        foreach (SceneObject hero in heros)
            if (hero.IsAlive()) AddHeroBehaviours(hero);
    }
}
