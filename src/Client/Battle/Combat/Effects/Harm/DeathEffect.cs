namespace Dravo.Client;

/// <summary>Its bearer dies when the time is over, and the sender has killed it.</summary>
[EffectType("Death")]
public sealed class DeathEffect : XObjectEffect
{
    private readonly float m_deathTime;

    public DeathEffect(EffectRecord prop) : base(prop) => m_deathTime = GetTime() + keep_time;

    public override void SmartUpdate()
    {
        if (state != STATE.STARTED) return;
        if (GetTime() < m_deathTime)
        {
            base.SmartUpdate();
            return;
        }
        // Effects stay on a dying fighter for a while: only a living one can be killed, and only once.
        if (!m_master.IsNullOrDead()) m_master.GetBehaviorController()!.OnDeath(m_attacker);
        Stop();
    }
}
