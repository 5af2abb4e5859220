namespace Dravo.Client;

/// <summary>Keeps one object in view as it goes along the field.</summary>
public abstract class CameraObjectState(string name, CameraController ctrl) : CameraFollowState(name, ctrl)
{
    private SceneObject? m_go;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_go = cfg?.GetObject("target") as SceneObject;
    }

    public override SceneObject? GetCameraTarget() => m_go.IsAlive() ? m_go : null;

    public override void UpdateCameraTransform()
    {
        if (GetCameraTarget() is not { } target) return;
        Vector3 at = AlongAxis(target.Position) + A * m_targetOffset.Z + R * m_targetOffset.X;
        m_targetPos = at with { Y = GlobalManager.GetHeight(at.X, at.Z) + m_targetOffset.Y } + O;
        FollowTarget();
        PlaceCamera();
    }
}

/// <summary>Brings one object into view and reports once when it is there.</summary>
[CameraState("FollowObject")]
public sealed class CameraFollowObjectState(string name, CameraController ctrl) : CameraObjectState(name, ctrl)
{
    private const float Near = 0.05f;

    private bool m_triggered;

    public CsCallbackFunc? complete_handler => m_statePs?.GetObject("on_complete") as CsCallbackFunc;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_followSpeed = 1.5f;
        m_triggered = false;
    }

    public override void UpdateCameraTransform()
    {
        base.UpdateCameraTransform();
        if (m_triggered || GetCameraTarget() is null || Vector3.DistanceSquared(m_lookat_pos, m_targetPos) >= Near) return;
        m_triggered = true;
        complete_handler?.Invoke(XEvent.Empty);
    }
}

/// <summary>Keeps an object in view from beside it, for battles that run by themselves. No state name leads here.</summary>
public sealed class CameraGuaJiState(string name, CameraController ctrl) : CameraObjectState(name, ctrl)
{
    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_targetOffset = new Vector3(4, 2, 0);
    }
}

/// <summary>Swings round a fighter to a place before its face, and reports once: on arrival, or when it is ended before.</summary>
[CameraState("Closeup")]
public sealed class CameraCloseupState(string name, CameraController ctrl) : CameraState(name, ctrl)
{
    private const float Near = 0.5f;

    /// <summary>How much further than its outermost fighter a team must be away to be seen as a whole.</summary>
    private const float RoomForTeam = 2.2f;

    /// <summary>The picture's middle, as a share of its height.</summary>
    private const float LookHeight = 0.3f;

    /// <summary>A press that comes sooner was meant for the fight.</summary>
    private const float Glance = 0.4f;

    public float m_speed = 1.3f;
    private double m_since;
    private SceneObject? m_look_at;
    private Vector3 m_cam_target_pos, m_cam_target_lookat_pos, m_cam_rotate_origin;
    private bool m_triggered;
    private readonly GroupPicture m_picture = new();

    protected override float? LensShift => null;

    /// <summary>False at the end of a battle, where the winners stand together for their picture; true in a lesson.</summary>
    public bool canTransfer => m_statePs?.GetBool("can_transfer", true) ?? true;

    public CsCallbackFunc? complete_handler => m_statePs?.GetObject("on_complete") as CsCallbackFunc;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_triggered = false;
        m_since = World.Current.Clock.UnscaledTime;
        m_look_at = cfg?.GetObject("target") as SceneObject;
        if (!m_look_at.IsAlive()) return;
        (Vector3 fighter, float reach) = TeamOf(m_look_at);
        if (!canTransfer && GlobalManager.instance.currentBattleState is { } battle)
        {
            PlaceForPicture(battle, fighter);
            return;
        }
        Vector3 eye = m_camTransform.Position;
        IAnimationController? body = m_look_at.GetAnimationController();
        m_cam_target_pos = fighter + GridManager.instance.GetForwardDirection(m_look_at) * MathF.Max(Vector3.Distance(eye, fighter) / 2, reach * RoomForTeam);
        m_cam_target_pos.Y = (body?.attach_top?.Position.Y ?? fighter.Y) + 1;
        m_cam_target_lookat_pos = fighter with { Y = body?.attach_hitpoint?.Position.Y ?? fighter.Y };
        m_cam_rotate_origin = fighter with { Y = eye.Y };
    }

    /// <summary>As near as leaves all of them in the picture, a little from above, so that the second row is seen over the first.</summary>
    private void PlaceForPicture(BattleState battle, Vector3 middle)
    {
        Vector3 forward = GridManager.instance.GetForwardDirection(m_look_at!);
        m_picture.Take(battle, SideOf(battle, m_look_at!), middle, forward);
        Camera lens = m_camTransform.GetComponent<Camera>()!;
        float slope = MathF.Tan(lens.ViewAngle * 0.5f * MathF.PI / 180);
        float away = MathF.Max(m_picture.Width / 2 / (slope * lens.Aspect), m_picture.Height / 2 / slope) + 0.8f;
        m_cam_target_lookat_pos = middle with { Y = middle.Y + m_picture.Height * LookHeight };
        m_cam_target_pos = m_cam_target_lookat_pos + forward * (away * 0.93f) + new Vector3(0, away * 0.37f, 0);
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
        if (!m_triggered && (Vector3.DistanceSquared(m_camTransform.Position, m_cam_target_pos) < Near || IsPressedOn())) OnAnimComplete();
    }

    /// <summary>Whoever has seen the winners goes on. A lesson's close-up is waited for.</summary>
    private bool IsPressedOn()
    {
        PlayerInput input = World.Current.Input;
        return !canTransfer && World.Current.Clock.UnscaledTime - m_since > Glance && (input.PointerWentDown || input.WentDown(Key.Escape) || input.WentDown(Key.Enter));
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
        m_picture.End();
    }

    /// <summary>The handler is read before the base gives the parameters back.</summary>
    public override void End()
    {
        if (!m_triggered) OnAnimComplete();
        m_picture.End();
        base.End();
    }

    public override bool CanTransferTo(string new_state, JsonTree ps) => new_state != "Shake" || canTransfer;

    /// <summary>The middle of all who are left on the fighter's side, and how far the outermost of them stands from it.</summary>
    private static (Vector3 Middle, float Reach) TeamOf(SceneObject fighter)
    {
        FormationController? side = GlobalManager.instance.currentBattleState is { } battle ? SideOf(battle, fighter) : null;
        Vector3[] places = [.. (side?.Heros ?? []).Where(FormationView.IsMeant).Select(static hero => hero.Position)];
        if (places.Length < 2) return (fighter.Position, 0);
        Vector3 middle = (places.Aggregate(Vector3.Min) + places.Aggregate(Vector3.Max)) / 2;
        return (middle, places.Max(place => Vector3.Distance(place, middle)));
    }

    private static FormationController SideOf(BattleState battle, SceneObject fighter) =>
        battle.bPlayerFormation is { } others && others.Heros.Contains(fighter) ? others : battle.aPlayerFormation;

    private static Vector3 Flat(Vector3 v) => v with { Y = 0 };
}

/// <summary>Shakes the camera for a time and hands it back to the state it has interrupted.</summary>
[CameraState("Shake")]
public sealed class CameraShakeState(string name, CameraController ctrl) : CameraState(name, ctrl)
{
    private double m_overTime;

    protected override float? LensShift => null;

    public float keep_time => m_statePs?.GetFloat("keep_time", 1) ?? 1;

    /// <summary>One number shakes up and down, three each its own axis.</summary>
    public Vector3 intensity_3d => m_statePs?.GetFloatList("intensity") switch
    {
        [var up] => new Vector3(0, up, 0),
        [var x, var y, var z] => new Vector3(x, y, z),
        _ => Vector3.Zero,
    };

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_overTime = World.Current.Clock.Time + keep_time;
        TweenShake.Begin(m_camTransform, keep_time, intensity_3d).IsScaled = true;
    }

    public override void OnLateRenderFrameUpdate()
    {
        if (World.Current.Clock.Time > m_overTime) m_camCtrl.ResumeLastState();
    }
}
