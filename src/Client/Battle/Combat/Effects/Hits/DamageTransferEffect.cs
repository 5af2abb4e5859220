/*
 * Listens to the sender's hits instead of its bearer's, takes a part off the sender's loss and
 * deals it to the bearer in the next frame.
 */
namespace Dravo.Client;

/// <summary>Lets its bearer take a part of what hits the sender.</summary>
[EffectType("DamageTransfer")]
public sealed class DamageTransferEffect(EffectRecord prop) : HitEffect(prop)
{
    private readonly float m_transferPercent = GetAddValue(prop);

    protected override SceneObject? Heard => m_attacker;

    protected override (string, CsCallbackFunc) Hearing => (BeforeLoss, TransferDamage);

    public override bool Start()
    {
        base.Start();
        if (!m_attacker.IsNullOrDead() && !m_master.IsNullOrDead()) return true;
        Stop();
        return false;
    }

    public void TransferDamage(XEvent e)
    {
        if (HitOf(e) is not { } hit || m_master.IsNullOrDead()) return;
        // 0.3 of a hit of 80 moves 24 and leaves 56. The minimum keeps a share above 1 from moving
        // more than the hit holds.
        int part = Numbers.ToInt(Math.Min(hit.value, m_transferPercent * hit.value));
        hit.value -= part;
        // Handed on with the damage, so that a blow struck back stays marked and isn't answered
        // again by the bearer's reflecting effects.
        bool isAnswer = hit.isAnswer;
        if (part > 0) m_master.GetEffectController()!.NextFrame(_ => DoDirectDamage(m_master, part, GetDamageType(), 0, isAnswer));
    }
}
