/*
 * Pulls its object toward a point each frame until the time is over, the object is gone or dead,
 * or Stop is called; arriving does not end the pull.
 */
namespace Dravo.Client;

/// <summary>Drifts its object toward a point for a time.</summary>
public sealed class PositionModifier : XFreezableBehaviour
{
    private float m_speed;
    private Vector3 m_target_pos;
    private float m_over_time;
    private bool m_isRunning;

    public override void OnStart() => ListenToFreeze();

    /// <summary>
    /// A new call replaces the running pull. Its end is counted from StandingTime, so an order
    /// given during a pause starts at the halted time.
    /// </summary>
    public void ModifyPosition(Vector3 target, float speed, float keep_time)
    {
        (m_target_pos, m_speed, m_over_time) = (target, speed, StandingTime + keep_time);
        m_isRunning = true;
        BattleNews.Pulled(Object, target, speed, keep_time);
    }

    public void Stop() => m_isRunning = false;

    public override void OnRenderFrameUpdate()
    {
        if (!m_isRunning) return;
        if (GetTime() > m_over_time || Object.IsNullOrDead())
        {
            m_isRunning = false;
            return;
        }
        Vector3 pos = Object.Position;
        pos.Y = GlobalManager.GetHeight(pos.X, pos.Z);
        Object.Position = Steering.Towards(pos, m_target_pos, m_speed * BattleTime.deltaTime);
    }
}
