namespace Dravo.Client;

/// <summary>Base of the states of every state machine: a name, a run state, its parameters and a clock without pauses.</summary>
public abstract class IState : XPauseable
{
    public enum STATE { STOP = 0, START = 1, PAUSE = 2 }

    protected string m_name = "";
    protected JsonTree? m_statePs;

    public string name { get => m_name; set => m_name = value; }

    public STATE state { get; protected set; }

    /// <summary>What the machine starts the state with when it is given no parameters; none before that.</summary>
    internal JsonTree? PlainParameters { get; set; }

    /// <summary>The parameters of the last start.</summary>
    public JsonTree? state_ps => m_statePs;

    public virtual string desc => m_name;

    public override void Pause()
    {
        if (IsPause()) return;
        base.Pause();
        state = STATE.PAUSE;
    }

    public override void Resume()
    {
        if (!IsPause()) return;
        base.Resume();
        state = STATE.START;
    }

    public override bool IsPause() => state == STATE.PAUSE;

    public virtual void Start(JsonTree? cfg)
    {
        Init();
        m_statePs = cfg;
        state = STATE.START;
    }

    public virtual void Restart(JsonTree? cfg)
    {
        End();
        Start(cfg);
    }

    public virtual void End()
    {
        state = STATE.STOP;
        if (m_statePs is null || !m_statePs.GetBool("auto_free")) return;
        JsonTree.FreeJsonTree(m_statePs);
        m_statePs = null;
    }

    public virtual void OnLogicFrameUpdate() { }
    public virtual void OnRenderFrameUpdate() { }
    public virtual void OnLateLogicFrameUpdate() { }
    public virtual void OnLateRenderFrameUpdate() { }
    public virtual void OnSmartUpdate() { }
    public virtual void OnEvent(JsonTree e) { }

    /// <summary>Whether a switch to another state may end this one.</summary>
    public virtual bool CanTransferTo(string new_state, JsonTree ps) => true;

    /// <summary>Whether this state takes the other one in instead of ending.</summary>
    public virtual bool CanComposite(string new_state, JsonTree ps) => false;

    public virtual void AddCompatibleState(JsonTree cfg) { }
    public virtual void RemoveCompatibleState(string name) { }
}

/// <summary>A state with an owner component that runs its routines.</summary>
public abstract class IStateWithRoutine(XSmartBehaviour owner) : IState
{
    protected readonly XSmartBehaviour m_owner = owner;

    public Routine StartRoutine(RoutineDelegate cb) => m_owner.StartRoutine(cb());
}
