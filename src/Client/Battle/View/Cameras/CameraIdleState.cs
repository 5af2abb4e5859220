/*
 * Puts the camera at the origin without any turn when the state starts; no frame update here moves
 * it.
 */
namespace Dravo.Client;

/// <summary>The resting state outside of battles.</summary>
[CameraState("Idle")]
public sealed class CameraIdleState(string name, CameraController ctrl) : CameraState(name, ctrl)
{
    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        (m_camTransform.Position, m_camTransform.Rotation) = (Vector3.Zero, Quaternion.Identity);
    }
}
