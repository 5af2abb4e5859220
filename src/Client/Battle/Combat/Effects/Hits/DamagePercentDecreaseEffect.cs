/*
 * Lowers each hit of its kind at BeforeHit by a fixed share and, unlike a shield, isn't used up by
 * it.
 */
namespace Dravo.Client;

/// <summary>Takes a share off each hit.</summary>
[EffectType("DamagePercentDecrease")]
public sealed class DamagePercentDecreaseEffect(EffectRecord prop) : HitEffect(prop)
{
    /// <summary>A second name for it, which shields don't know.</summary>
    private const string EveryHit = "all_decrease_damage";

    private readonly float m_decreasePercent = GetAddValue(prop);

    protected override (string, CsCallbackFunc) Hearing => (BeforeHit, DoDamageDecrease);

    public void DoDamageDecrease(XEvent e)
    {
        // EveryHit needs its own test, since Decrease.IsMeant answers false to that name.
        if (HitOf(e) is not { } hit || !(m_numericType == EveryHit || Decrease.IsMeant(m_numericType, hit))) return;
        float blocked = m_decreasePercent * hit.value;
        // 0.3 turns a hit of 200 into 140, and a second such effect works on those 140. A share
        // above 1 stops at 0.
        hit.value = Math.Max(0, Numbers.ToInt(hit.value - blocked));
        Decrease.Tell(m_master, m_numericType, blocked);
    }
}
