namespace Dravo.Client;

/// <summary>
/// Draws what flies between the places of the last two steps of the battle, which come more rarely than pictures. Only the
/// picture lags behind; what it hits, and when, is its parent's business.
/// </summary>
public sealed class SmoothFlight : Component
{
    private int m_step;
    private Vector3 m_before;
    private Vector3 m_now;

    public void Begin(bool isFlying)
    {
        Enabled = isFlying;
        m_step = -1;
        m_before = m_now = Object.Position;
    }

    protected override void OnLateFrame()
    {
        if (Object.Parent is not { } flight || BattleTime.instance is not { } time) return;
        if (m_step != time.frameCount) (m_step, m_before, m_now) = (time.frameCount, m_now, flight.Position);
        Object.Position = Vector3.Lerp(m_before, m_now, BattleTime.stepShare);
    }
}
