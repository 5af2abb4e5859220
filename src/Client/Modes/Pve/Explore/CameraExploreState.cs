/*
 * Moves the camera in a straight line from camera_pos_1 to camera_pos_2 while it keeps looking at
 * look_at. Start finds the marks and notes the time, and each late frame derives the position from
 * the time passed. On arrival the state turns IDLE and fires "exploreCameraOk" once for each
 * Start.
 */
namespace Dravo.Client;

/// <summary>Glides once between two marks of a scene, and says so when it is there.</summary>
[CameraState("Explore")]
public sealed class CameraExploreState(string name, CameraController ctrl) : CameraState(name, ctrl)
{
    private enum CAM_STATE { IN = 0, IDLE = 1 }

    private const float RunTime = 1.7f;
    private const float Arrived = 0.1f;

    private SceneObject? m_target, m_cameraPos1, m_cameraPos2;
    private double m_startTime;
    private CAM_STATE m_camState;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        SceneObject? logic = World.Current.Find("tansuo_logic");
        (m_target, m_cameraPos1, m_cameraPos2) = (logic?.Find("look_at"), logic?.Find("camera_pos_1"), logic?.Find("camera_pos_2"));
        (m_startTime, m_camState) = (World.Current.Clock.Time, CAM_STATE.IN);
        if (m_target is not null && m_cameraPos1 is not null) Place(m_cameraPos1.Position);
    }

    public override void OnLateRenderFrameUpdate()
    {
        if (m_camState == CAM_STATE.IDLE || !m_target.IsAlive() || !m_cameraPos1.IsAlive() || !m_cameraPos2.IsAlive()) return;
        // The share depends on the clock and not on the number of frames: 0.85 s after the start
        // it is 0.5, and from 1.7 s on it stays 1.
        float share = Math.Clamp((float)(World.Current.Clock.Time - m_startTime) / RunTime, 0, 1);
        Place(Vector3.Lerp(m_cameraPos1.Position, m_cameraPos2.Position, share));
        // Ends slightly early: with marks 10 apart, the camera has arrived once the share passes
        // 0.99.
        if (Vector3.Distance(m_camTransform.Position, m_cameraPos2.Position) >= Arrived) return;
        m_camState = CAM_STATE.IDLE;
        GlobalManager.instance.eventService.FireEvent("exploreCameraOk", JsonTree.Empty);
    }

    private void Place(Vector3 at)
    {
        m_camTransform.Position = at;
        LookAt(m_target!.Position);
    }
}
