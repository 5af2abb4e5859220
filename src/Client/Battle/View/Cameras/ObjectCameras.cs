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
