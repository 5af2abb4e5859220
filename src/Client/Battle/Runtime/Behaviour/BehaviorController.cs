namespace Dravo.Client;

/// <summary>
/// Decides what a fighter does: owns its behaviour states, keeps its target and its flags, and is how the rest of the
/// battle moves it from one state to another. The formation calls <see cref="Think"/>.
/// </summary>
public sealed partial class BehaviorController : XFreezableBehaviour, IEnumerable<KeyValuePair<string, XBehaviorState>>
{
    private const int MostFailures = 10;

    private readonly FSM<XBehaviorState> m_fsm = new();

    /// <summary>The name of the state after the last request.</summary>
    public string cur_state_name = "";

    private readonly JsonTree m_frontLinePs = JsonTree.Create("target", null, "distance", 0, "name", "");
    private EventController m_eventCtrl = null!;
    private PropController m_psCtrl = null!;
    private int m_failures;

    public FSM<XBehaviorState> fsm => m_fsm;

    public XBehaviorState? currentState => m_fsm.current;

    public XBehaviorState? NextState => m_fsm.nextState;

    public string currentStateName => m_fsm.current?.name ?? "empty";

    public string nextStateName => m_fsm.nextState?.name ?? "empty";

    public override void OnStart()
    {
        m_psCtrl = Object.GetPropController()!;
        m_eventCtrl = Object.GetEventController()!;
        SetBehaviorID(m_psCtrl.As<HeroRecord>().BehaviorId);
        m_batiCount = 0;
        m_wudi = false;
        m_noMiss = false;
        AddStates();
        m_fsm.SetDefaultState("Alert");
        m_eventCtrl.SetEventListener("freeze", this, _ => { if (!Object.IsDead()) Pause(); }, false);
        ListenToFreeze();
        m_fsm.GotoState("Idle");
    }

    public bool GotoState(string name, bool restartSame, bool pauseCurrent, JsonTree? cfg)
    {
        bool changed = m_fsm.GotoState(name, restartSame, pauseCurrent, cfg);
        // A blow that stuns during a rage skill: the stun's time runs when the fighter's does.
        if (IsPaused()) m_fsm.PauseCurrentState();
        cur_state_name = currentStateName;
        return changed;
    }

    public bool GotoState(string name, JsonTree? cfg) => GotoState(name, false, false, cfg);

    /// <summary>Whether the current state would let the fighter go there.</summary>
    public bool Accepts(string name, JsonTree cfg) =>
        m_fsm.current is not { } now || now.name == name || now.CanTransferTo(name, cfg);

    public void Alert() => GotoState("Alert", null);

    public void Idle() => GotoState("Idle", null);

    public void LeanBack() => GotoState("LeanBack", null);

    public void MoveTo(Vector3 pos) => GotoState("Move", JsonTree.Create("target", pos));

    /// <summary>Walks to a free cell within some rows of a fighter.</summary>
    public void MoveToFrontLine(SceneObject go, float distance)
    {
        m_frontLinePs.SetObject("target", go);
        m_frontLinePs.SetFloat("distance", distance);
        GotoState("Move", m_frontLinePs);
    }

    public void OnHitBack(float distance, float time) => GotoState("HitBack", JsonTree.Create("distance", distance, "keep_time", time));

    public void OnDeath(SceneObject? killer)
    {
        if (!killer.IsNullOrDead()) killer.GetCombatController()?.KillRecoverRage(Object);
        // Without force a sleeper at 0 HP would go on sleeping and never count as dead.
        GotoState("Death", JsonTree.Create("name", "Death", "killer", killer, "force", true));
    }

    public void __goDeath() => OnDeath(null);

    public void ResumeLastState()
    {
        m_fsm.ResumeLastState();
        if (IsPaused()) m_fsm.PauseCurrentState();
        cur_state_name = currentStateName;
    }

    public XCompatibleState? GetCompatibleState(string name) => m_fsm.GetState(name) as XCompatibleState;

    public IEnumerator<KeyValuePair<string, XBehaviorState>> GetEnumerator() => m_fsm.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    /// <summary>One decision.</summary>
    public void Think()
    {
        if (Enabled && !IsPaused()) Run(static fsm => fsm.OnSmartUpdate());
    }

    public override void OnLogicFrameUpdate() => Run(static fsm => fsm.OnLogicFrameUpdate());

    public override void OnRenderFrameUpdate() => Run(static fsm => fsm.OnRenderFrameUpdate());

    public override void Pause()
    {
        base.Pause();
        m_fsm.PauseCurrentState();
    }

    public override void Resume()
    {
        base.Resume();
        m_fsm.ResumeCurrentState();
    }

    public void OnDamage(DamageObject dmg) => BattleNews.ShowBar(Object);

    private void Run(Action<FSM<XBehaviorState>> step)
    {
        try
        {
            step(m_fsm);
        }
        catch (Exception e)
        {
            StartAfresh(e);
        }
    }

    /// <summary>
    /// A state that fails costs the fighter this state and a short rest, not its part in the battle. One that fails again and
    /// again, or while it dies, is left alone.
    /// </summary>
    private void StartAfresh(Exception e)
    {
        if (++m_failures > MostFailures || Object.IsDead())
        {
            SwitchOff(e);
            return;
        }
        Log.Exception(e);
        Guard.Run(this, static b => b.GotoState("AlertWait", JsonTree.Create("force", true)));
    }
}

public static partial class BattleComponentEx
{
    public static BehaviorController? GetBehaviorController(this SceneObject o) => o.GetComponent<BehaviorController>();
}
