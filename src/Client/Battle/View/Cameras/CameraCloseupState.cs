namespace Dravo.Client;

/// <summary>
/// Swings round a fighter to a place before him, and reports once: on arrival, or when it is ended before. What is seen there is a matter of its own:
/// a lesson shows the fighter, the end of a battle the winners.
/// </summary>
[CameraState("Closeup")]
public sealed class CameraCloseupState(string name, CameraController ctrl) : CameraState(name, ctrl)
{
    private const float Near = 0.5f;

    public float m_speed = 1.3f;
    private SceneObject? m_look_at;
    private Vector3 m_cam_target_pos, m_cam_target_lookat_pos, m_cam_rotate_origin;
    private bool m_triggered;
    private CloseupView m_view = new FighterCloseup();

    protected override float? LensShift => null;

    /// <summary>False at the end of a battle, which nothing shakes any more.</summary>
    public bool canTransfer => m_statePs?.GetBool("can_transfer", true) ?? true;

    public CsCallbackFunc? complete_handler => m_statePs?.GetObject("on_complete") as CsCallbackFunc;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_triggered = false;
        m_look_at = cfg?.GetObject("target") as SceneObject;
        if (!m_look_at.IsAlive()) return;
        m_view = canTransfer || GlobalManager.instance.currentBattleState is not { } battle ? new FighterCloseup() : new WinnersCloseup(battle);
        Vector3[] team = [.. (CloseupView.SideOf(m_look_at)?.Heros ?? []).Where(FormationView.IsMeant).Select(static hero => hero.Position)];
        Vector3 middle = team.Length < 2 ? m_look_at.Position : (team.Aggregate(Vector3.Min) + team.Aggregate(Vector3.Max)) / 2;
        float reach = team.Length < 2 ? 0 : team.Max(place => Vector3.Distance(place, middle));
        (m_cam_target_pos, m_cam_target_lookat_pos) = m_view.Frame(m_look_at, middle, reach, m_camTransform.GetComponent<Camera>()!);
        m_cam_rotate_origin = middle with { Y = m_camTransform.Position.Y };
    }

    public override void OnLateRenderFrameUpdate()
    {
        if (!m_look_at.IsAlive())
        {
            // Whoever waits for the end must not wait for a fighter who is gone.
            if (!m_triggered) OnAnimComplete();
            return;
        }
        float share = Math.Clamp(World.Current.Clock.DeltaTime * m_speed, 0, 1);
        Vector3 eye = m_camTransform.Position;
        Vector3 way = Rotations.Slerp(Flat(eye - m_cam_rotate_origin), Flat(m_cam_target_pos - m_cam_rotate_origin), share);
        m_camTransform.Position = new Vector3(
            m_cam_rotate_origin.X + way.X, eye.Y + (m_cam_target_pos.Y - eye.Y) * share, m_cam_rotate_origin.Z + way.Z);
        LookAt(m_cam_target_lookat_pos);
        if (!m_triggered && (Vector3.DistanceSquared(m_camTransform.Position, m_cam_target_pos) < Near || m_view.IsPressedOn)) OnAnimComplete();
    }

    public void OnAnimComplete()
    {
        m_triggered = true;
        complete_handler?.Invoke(XEvent.Empty);
    }

    /// <summary>So it is when the battle is left.</summary>
    public override void Pause()
    {
        base.Pause();
        m_view.End();
    }

    /// <summary>The handler is read before the base gives the parameters back.</summary>
    public override void End()
    {
        if (!m_triggered) OnAnimComplete();
        m_view.End();
        base.End();
    }

    public override bool CanTransferTo(string new_state, JsonTree ps) => new_state != "Shake" || canTransfer;

    private static Vector3 Flat(Vector3 v) => v with { Y = 0 };
}
