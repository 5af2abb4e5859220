namespace Dravo.Client;

/// <summary>Keeps an effect drawn just in front of a widget, or just behind it.</summary>
public sealed class UIFXRenderQueueModifier : Component
{
    public enum RenderType { FRONT = 0, BACK = 1 }

    public Widget? m_target;
    public RenderType m_type;

    /// <summary>Where the effect's renderers stand in the order of drawing.</summary>
    public int RenderQueue { get; private set; }

    protected override void OnFixedStep()
    {
        int queue = m_target.IsAlive() ? UIMgr.FindMaxRenderQueue(m_target.Object) : Panel.FirstRenderQueue;
        RenderQueue = queue + (m_type == RenderType.FRONT ? 1 : -1);
    }
}
