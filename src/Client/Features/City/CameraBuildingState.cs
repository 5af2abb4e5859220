namespace Dravo.Client;

/// <summary>Glides to a building and opens its screen on arrival.</summary>
[CameraState("CityBuilding")]
public sealed class CameraBuildingState(string name, CameraController ctrl) : CameraState(name, ctrl)
{
    public enum CAM_STATE { IN = 0, IDLE = 1 }

    private const float Arrived = 0.1f;

    /// <summary>Pixels. Houses move below a hand that stays where it is.</summary>
    private const float Elsewhere = 50;

    /// <summary>Before that the houses move too fast to aim at another.</summary>
    private const float SecondsToAim = 0.5f;

    /// <summary>Of the picture's height, to each side of a name's middle.</summary>
    private const float HalfAName = 0.1f;

    public float m_followSpeed = 4;
    private SceneObject? m_building, m_target, m_cameraAnchor;
    private CAM_STATE m_camState;
    private XUI? m_from;
    private Vector2 m_pressedAt;
    private double m_since;

    /// <summary>It still glides there, and the page will open by itself.</summary>
    public static bool IsUnderWay => Gliding is not null;

    private static CameraBuildingState? Gliding =>
        GlobalManager.mainCamera?.Object.GetComponent<CameraController>()?.current_state is CameraBuildingState { m_camState: CAM_STATE.IN } glide ? glide : null;

    private static Vector2 PressedAt => Touch.Current?.Position ?? default;

    private bool IsElsewhere => Vector2.Distance(PressedAt, m_pressedAt) > Elsewhere;

    /// <summary>The house stays in the middle of the picture, and its name moves up from there: whoever follows it with his eyes presses where it was.</summary>
    private static bool IsBelowItsName
    {
        get
        {
            Vector2 picture = GlobalManager.mainCamera!.PixelSize, fromMiddle = PressedAt - picture / 2;
            return fromMiddle.Y > 0 && Math.Abs(fromMiddle.X) < picture.Y * HalfAName;
        }
    }

    /// <summary>Names slide below a hand that stays where it is: whoever presses on means none of them, and is there at once.</summary>
    public static bool TakesPress()
    {
        if (Gliding is not { IsElsewhere: false } glide) return false;
        glide.OnClick();
        return true;
    }

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_building = cfg?.GetObject("building") as SceneObject;
        m_target = m_building?.Find("look_at");
        m_cameraAnchor = m_building?.Find("camera_pos");
        m_camState = CAM_STATE.IN;
        m_from = UIMgr.instance.FrontUI;
        (m_pressedAt, m_since) = (PressedAt, World.Current.Clock.UnscaledTime);
        BatteryMgr.instance.StartHighPerfMode();
    }

    public override void OnLateRenderFrameUpdate()
    {
        if (m_camState != CAM_STATE.IN || !m_building.IsAlive() || !HasArrived()) return;
        Open();
    }

    private void Open()
    {
        m_camState = CAM_STATE.IDLE;
        BatteryMgr.instance.StartLowPerfMode();
        // Who has opened something else on the way stays there.
        if (UIMgr.instance.FrontUI is { } front && front != m_from && front.uiName != "MainUI") return;
        UIMgr.instance.AwaitPage();
        m_building!.GetComponent<CityBuildingController>()?.OpenUI();
    }

    /// <summary>Goes a step nearer. Where the scene has no place for the camera it stays.</summary>
    private bool HasArrived()
    {
        if (!m_target.IsAlive() || !m_cameraAnchor.IsAlive()) return true;
        float share = Math.Min(1, World.Current.Clock.DeltaTime * m_followSpeed);
        m_camTransform.Position = Vector3.Lerp(m_camTransform.Position, m_cameraAnchor.Position, share);
        LookAt(m_target.Position);
        return Vector3.Distance(m_camTransform.Position, m_cameraAnchor.Position) < Arrived;
    }

    /// <summary>Who presses on is there at once; who presses another house meanwhile means that one.</summary>
    public override void OnClick()
    {
        if (m_camState != CAM_STATE.IN || !m_building.IsAlive()) return;
        bool isAimed = World.Current.Clock.UnscaledTime - m_since > SecondsToAim && IsElsewhere && !IsBelowItsName;
        if (isAimed && CityBuildingController.UnderPointer is { } other && other.Object != m_building) other.OnClick();
        else Open();
    }

    public override void End()
    {
        base.End();
        BatteryMgr.instance.StartLowPerfMode();
    }
}
