namespace Dravo.Client;

/// <summary>
/// Keeps a moving point of the battlefield in view, from a place on a sphere round it. The player moves the target set-up
/// within its limits, and the current one, shared by all such states, glides after it.
/// </summary>
public abstract class CameraFollowState(string name, CameraController ctrl) : CameraState(name, ctrl)
{
    protected const float ToRadians = 0.017453292f;
    private const float SnapAngle = 0.1f;

    protected static CameraProp m_cur;

    /// <summary>Exactly zero means unset: the next update puts it on its target at once.</summary>
    protected static Vector3 m_lookat_pos;

    protected static Vector3 m_targetPos;

    protected CameraProp m_to;
    protected float m_distanceYawFactor = 0.5f;
    protected Vector3 m_targetOffset;
    protected float m_pitchSpeed = 2;
    protected float m_yawSpeed = 1;
    protected float m_seeAngleSpeed = 1;
    protected float m_followSpeed = 2.5f;

    /// <summary>Share of the distance that what is shown needs.</summary>
    protected float m_closeness = 1;

    private bool m_shiftDown;

    public float yawAngle => m_cur.yaw.val;

    /// <summary>Formation cameras end on the exact angle; others go on approaching it.</summary>
    protected virtual bool SnapsAngles => false;

    protected override float? LensShift => 0.09f;

    protected override float LeastAspect => 1.6f;

    // The battle grid's axes and origin.
    protected static Vector3 A => GridManager.instance.GetForwardDirection();
    protected static Vector3 R => GridManager.instance.GetRightDirection();
    protected static Vector3 U => GridManager.instance.GetUpDirection();
    protected static Vector3 O => GridManager.instance.GetRefPos();

    protected static float FrameTime => World.Current.Clock.DeltaTime;

    public virtual SceneObject? GetCameraTarget() => null;

    public virtual void UpdateCameraTransform() { }

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        if (cfg?.GetSubJsonTree("to") is { } to) m_to.Init(to);
        if (cfg?.GetSubJsonTree("from") is { } from) m_cur.Init(from);
        else m_cur = m_to;
        if (cfg?.GetBool("not_reset_look_at") != true) m_lookat_pos = m_targetPos = Vector3.Zero;
    }

    public override void OnLateRenderFrameUpdate()
    {
        ReadKeys(World.Current.Input);
        UpdateCameraTransform();
    }

    public override void OnDrag(Vector2 delta)
    {
        Yaw(m_yawSpeed * delta.X);
        AdjustSeeAngle(m_seeAngleSpeed * delta.Y);
    }

    public override void OnScroll(float delta) => Pitch(m_pitchSpeed * delta);

    /// <summary>A press may open a chest that lies on the field.</summary>
    public override void OnPress(bool pressed)
    {
        if (pressed) GlobalManager.RaycastByScreenPos("Box")?.GetComponent<BoxController>()?.OpenBox();
    }

    public void Yaw(float angle)
    {
        m_to.yaw.val += angle;
        m_to.yaw.ClampValue();
    }

    public void AdjustSeeAngle(float delta)
    {
        m_to.see.val += delta;
        m_to.see.ClampValue();
    }

    public void Pitch(float delta)
    {
        m_to.distance.val += delta;
        m_to.distance.ClampValue();
    }

    /// <summary>The progress of a point along the attack axis, without its way aside; from the mid-line's origin.</summary>
    protected static Vector3 AlongAxis(Vector3 point) => A * Vector3.Dot(A, point - O);

    protected void FollowTarget() =>
        m_lookat_pos = m_lookat_pos == Vector3.Zero ? m_targetPos : Vector3.Lerp(m_lookat_pos, m_targetPos, Math.Clamp(FrameTime * m_followSpeed, 0, 1));

    protected void PlaceCamera()
    {
        m_cur.distance.val = Approach(m_cur.distance, m_to.distance, m_pitchSpeed, canSnap: false);
        m_cur.yaw.val = Approach(m_cur.yaw, m_to.yaw, m_yawSpeed, SnapsAngles);
        m_cur.see.val = Approach(m_cur.see, m_to.see, m_seeAngleSpeed, SnapsAngles);
        float yaw = m_cur.yaw * ToRadians;
        (float sin, float cos) = MathF.SinCos(m_cur.see * ToRadians);
        float distance = m_cur.distance * m_closeness * (1 - Impact.Push) * (m_distanceYawFactor * (1 - MathF.Cos(yaw)) + 1);
        Vector3 aside = Vector3.Transform(R * (distance * sin), Quaternion.CreateFromAxisAngle(U, yaw));
        m_camTransform.Position = U * (distance * cos) + aside + m_lookat_pos;
        LookAt(m_lookat_pos);
    }

    private static float Approach(float from, float to, float speed, bool canSnap) =>
        canSnap && MathF.Abs(from - to) < SnapAngle ? to : from + (to - from) * Math.Clamp(FrameTime * speed, 0, 1);

    private void ReadKeys(PlayerInput input)
    {
        m_shiftDown = input.IsDown(Key.LeftShift);
        if (input.WentDown(Key.Left)) m_cur.yaw.val += 5;
        else if (input.WentDown(Key.Right)) m_cur.yaw.val -= 5;
        else if (input.WentDown(Key.Up)) m_cur.see.val += 1;
        else if (input.WentDown(Key.Down)) m_cur.see.val -= 1;
        else if (input.WentDown(Key.X)) m_targetOffset.X += m_shiftDown ? 0.25f : -0.25f;
    }
}
