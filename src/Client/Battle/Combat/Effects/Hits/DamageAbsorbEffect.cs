/*
 * Its points are set in the constructor, spent by the handler at BeforeHit, and once they are gone
 * the next SmartUpdate ends the effect.
 */
namespace Dravo.Client;

/// <summary>A shield: takes hits in place of its bearer until its points are used up.</summary>
[EffectType("DamageDecrease")]
public sealed class DamageAbsorbEffect : HitEffect
{
    private const int ShareOfHp = 2;

    private float m_decreaseValue;

    public DamageAbsorbEffect(EffectRecord prop) : base(prop)
    {
        m_decreaseValue = GetAddValue(prop);
        // With another unit, the value stays as it is, a flat number of points. Otherwise it is a
        // share of HP, taken once here: 0.2 of 1000 gives 200 points.
        if (prop.Unit != ShareOfHp || m_master?.GetCombatController() is not { } combat) return;
        m_decreaseValue *= prop.Tree.GetInt("base_current_hp") == 1 ? combat.GetHP() : combat.GetMaxHP();
    }

    protected override (string, CsCallbackFunc) Hearing => (BeforeHit, DoDamageDecrease);

    public override void SmartUpdate()
    {
        if (state == STATE.STARTED && m_decreaseValue <= 0) Stop();
        else base.SmartUpdate();
    }

    public void DoDamageDecrease(XEvent e)
    {
        // A used-up shield can still hear hits until the next update stops it, so it must let them
        // pass.
        if (m_decreaseValue <= 0 || HitOf(e) is not { } hit || !Decrease.IsMeant(m_numericType, hit)) return;
        float absorbed = Math.Min(m_decreaseValue, hit.value);
        // 50 points against a hit of 80 let 30 through and leave none; 100 points let nothing
        // through and leave 20.
        hit.value = m_decreaseValue > hit.value ? 0 : Numbers.ToInt(hit.value - m_decreaseValue);
        m_decreaseValue -= absorbed;
        Decrease.Tell(m_master, m_numericType, absorbed);
    }
}
