/*
 * Lifts the child "UP" from its present height by speed units a second until Close puts it back at
 * the origin.
 */
namespace Dravo.Client;

/// <summary>A hint arrow that rises and starts over.</summary>
public sealed class XMove : Component
{
    public enum STATE { RUN = 0, STOP = 1 }

    private const float Highest = 14;

    [Layout] public float speed = 15;
    private SceneObject? t;
    private STATE m_state = STATE.STOP;
    private float mY;

    public void Open()
    {
        t = Object.Find("UP");
        mY = t?.LocalPosition.Y ?? 0;
        m_state = STATE.RUN;
    }

    public void Close()
    {
        if (m_state == STATE.STOP) return;
        m_state = STATE.STOP;
        if (t.IsAlive()) t.LocalPosition = Vector3.Zero;
    }

    protected override void OnFrame()
    {
        if (m_state != STATE.RUN || !t.IsAlive()) return;
        // Checked before the step, so the arrow can pass 14 once: with steps of 1.5 it goes from
        // 13.5 to 15, then to 1.5.
        if (mY >= Highest) mY = 0;
        mY += speed * World.Current.Clock.DeltaTime;
        t.LocalPosition = new Vector3(0, mY, 0);
    }
}
