namespace Dravo.Client;

/// <summary>
/// Drives the main camera by one named state at a time and hands it the pointer. States announce themselves with
/// <see cref="CameraStateAttribute"/>.
/// </summary>
public sealed class CameraController : XSmartBehaviour
{
    private const string DefaultState = "TwoFormationFollow";

    public readonly FSM<CameraState> m_fsm = new();

    public CameraState? current_state => m_fsm.current;

    public string current_state_name => m_fsm.current?.name ?? "";

    public void GotoState(string name) => GotoState(name, false, true, null);

    /// <summary>Pauses the state that it leaves and keeps it for <see cref="ResumeLastState"/>.</summary>
    public void GotoState(string name, JsonTree? cfg) => GotoState(name, false, true, cfg);

    public void GotoState(string name, bool restartSame, bool pauseCurrent, JsonTree? cfg) =>
        m_fsm.GotoState(name, restartSame, pauseCurrent, cfg);

    public void ResumeLastState() => m_fsm.ResumeLastState();

    public void ShowCurrentState() => Log.Info(current_state_name);

    [Message] public void OnDrag(Vector2 delta) => current_state?.OnDrag(delta);
    [Message] public void OnScroll(float delta) => current_state?.OnScroll(delta);
    [Message] public void OnPress(bool pressed) => current_state?.OnPress(pressed);
    [Message] public void OnClick() => current_state?.OnClick();

    /// <summary>Here and not at the start: a battle may be entered and left before the first frame.</summary>
    protected override void OnCreated()
    {
        foreach ((string name, Type type) in MarkedTypes.ByName<CameraStateAttribute>(Floors.All))
            m_fsm.AddState((CameraState)Activator.CreateInstance(type, name, this)!);
        m_fsm.SetDefaultState(DefaultState);
    }

    public override void OnStart()
    {
        base.OnStart();
        if (current_state is null) GotoState("Idle", false, true, new JsonTree());
    }

    public override void OnLogicFrameUpdate() => m_fsm.OnLogicFrameUpdate();
    public override void OnRenderFrameUpdate() => m_fsm.OnRenderFrameUpdate();
    public override void OnLateLogicFrameUpdate() => m_fsm.OnLateLogicFrameUpdate();
    public override void OnLateRenderFrameUpdate() => m_fsm.OnLateRenderFrameUpdate();
}
