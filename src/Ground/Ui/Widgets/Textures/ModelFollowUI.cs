/*
 * Each frame it puts its object at m_target's position with a uniform m_scale;
 * UIWorldPosToWorldPos works apart from that, through the viewport, and needs myCamera set.
 */
namespace Dravo.Client;

/// <summary>Keeps a model over a widget.</summary>
public sealed class ModelFollowUI : Component
{
    public SceneObject? m_target;
    [Layout] public float m_scale = 1;
    public Camera? myCamera;

    public Vector3 UIWorldPosToWorldPos(Vector3 uiWorldPos) =>
        myCamera!.ViewportToWorld(GlobalManager.uiCamera.WorldToViewport(uiWorldPos));

    protected override void OnFrame()
    {
        if (!m_target.IsAlive()) return;
        Object.LocalScale = new Vector3(m_scale);
        Object.Position = m_target.Position;
    }
}
