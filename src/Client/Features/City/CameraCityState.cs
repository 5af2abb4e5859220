/*
 * Keeps the camera on a sphere round city_look_at, described by two angles and a distance. Drag
 * and scroll change only these three numbers, within limits from the config row;
 * OnLateRenderFrameUpdate then moves the camera towards the Offset they give. Start either jumps
 * to that place or leaves the camera where it is, to glide there.
 */
namespace Dravo.Client;

/// <summary>Orbits the middle of the city; a click goes to the building under it.</summary>
[CameraState("City")]
public sealed class CameraCityState(string name, CameraController ctrl) : CameraState(name, ctrl)
{
    private const float ToRadians = 0.017453292f;

    private float MIN_YAW_ANGLE, MAX_YAW_ANGLE = 360;
    private float MIN_SEE_ANGLE, MAX_SEE_ANGLE = 90;
    private float T_MIN_DISTANCE, T_MAX_DISTANCE;
    private float m_distance, m_yawAngle, m_seeAngle;
    private readonly float m_pitchSpeed = 2, m_yawSpeed = 0.3f, m_seeAngleSpeed = 0.1f;
    private SceneObject? m_target;
    private bool m_reset = true;

    private Vector3 Offset
    {
        get
        {
            (float sinSee, float cosSee) = MathF.SinCos(m_seeAngle * ToRadians);
            (float sinYaw, float cosYaw) = MathF.SinCos(m_yawAngle * ToRadians);
            // m_seeAngle is measured from straight up: 0 is overhead, 90 level with the target.
            // See 80, yaw 273 and distance 80 give about (4.1, 13.9, 78.7).
            return new Vector3(sinSee * cosYaw, cosSee, -sinSee * sinYaw) * m_distance;
        }
    }

    /// <summary>Where the player left the camera it is found again; only the limits are read anew.</summary>
    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        JsonTree row = ConfigManager.tables.Row<SceneCameraRow>("zhucheng") ?? new JsonTree();
        // Zero stands for not yet set, so the table's values serve only until the state has its
        // own. The limits read below are first applied at the next drag or scroll.
        if (m_yawAngle == 0) m_yawAngle = row.GetFloat("yaw", 273);
        if (m_seeAngle == 0) m_seeAngle = row.GetFloat("see", 80);
        if (m_distance < 0.1f) m_distance = row.GetFloat("distance", 80);
        (MIN_YAW_ANGLE, MAX_YAW_ANGLE) = (row.GetFloat("min_yaw"), row.GetFloat("max_yaw"));
        (MIN_SEE_ANGLE, MAX_SEE_ANGLE) = (row.GetFloat("min_see"), row.GetFloat("max_see"));
        (T_MIN_DISTANCE, T_MAX_DISTANCE) = (row.GetFloat("min_distance"), row.GetFloat("max_distance"));

        m_target = GlobalManager.FindObject("/zhucheng_logic/city_look_at");
        // True without a cfg too. CityStateV2.TakeCamera passes false on the way back from a
        // building, so that the camera glides instead of jumping.
        m_reset = cfg?.GetBool("reset", true) ?? true;
        if (m_reset && m_target.IsAlive()) Place(Offset);
    }

    public override void OnLateRenderFrameUpdate()
    {
        // Covers half the remaining turn each frame: 64 degrees become 2 after five frames.
        // Turning the offset from the target leads the camera round the city, not through it.
        if (m_target.IsAlive()) Place(Rotations.Slerp(m_camTransform.Position - m_target.Position, Offset, 0.5f));
    }

    public override void OnDrag(Vector2 delta)
    {
        Yaw(m_yawSpeed * delta.X);
        AdjustSeeAngle(m_seeAngleSpeed * delta.Y);
    }

    public override void OnScroll(float delta) => Pitch(m_pitchSpeed * delta);

    public override void OnClick() => CityBuildingController.UnderPointer?.OnClick();

    /// <summary>
    /// Stops at the limits and does not wrap round at 360.
    /// </summary>
    public void Yaw(float angle) => m_yawAngle = Clamp(m_yawAngle + angle, MIN_YAW_ANGLE, MAX_YAW_ANGLE);

    public void AdjustSeeAngle(float delta) => m_seeAngle = Clamp(m_seeAngle + delta, MIN_SEE_ANGLE, MAX_SEE_ANGLE);

    /// <summary>
    /// Changes the distance, not an angle.
    /// </summary>
    public void Pitch(float delta) => m_distance = Clamp(m_distance + delta, T_MIN_DISTANCE, T_MAX_DISTANCE);

    private void Place(Vector3 offset)
    {
        m_camTransform.Position = m_target!.Position + offset;
        LookAt(m_target.Position);
    }

    /// <summary>
    /// Should the limits cross, most wins, where Math.Clamp would throw.
    /// </summary>
    private static float Clamp(float value, float least, float most) => MathF.Min(MathF.Max(value, least), most);
}
