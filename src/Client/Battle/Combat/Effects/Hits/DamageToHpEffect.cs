/*
 * At BeforeLoss it takes a share off the hit and gives the bearer the same amount as HP.
 */
namespace Dravo.Client;

/// <summary>Turns a share of the damage into healing.</summary>
[EffectType("DamageToHp")]
public sealed class DamageToHpEffect(EffectRecord prop) : HitEffect(prop)
{
    private readonly float m_percent = GetAddValue(prop);

    protected override (string, CsCallbackFunc) Hearing => (BeforeLoss, DoDamageDecrease);

    public void DoDamageDecrease(XEvent e)
    {
        if (HitOf(e) is not { } hit || !IsMeant(hit)) return;
        // MathF.Round takes halves to the even number: 0.25 of 10 is 2.5 and heals 2, which leaves
        // a hit of 8.
        int healed = Numbers.ToInt(MathF.Round(m_percent * hit.value));
        hit.value = Math.Max(0, hit.value - healed);
        if (healed < 1 || m_master?.GetCombatController() is not { } combat) return;
        // Only HP that was missing is counted: at 990 of 1000, a healing of 30 counts as 10.
        HealMaster(healed, counted: Math.Min(combat.GetMaxHP() - combat.GetHP(), healed), "flow_damage_to_hp");
    }

    /// <summary>
    /// An unknown numeric type matches no hit, so such an effect does nothing.
    /// </summary>
    private bool IsMeant(DamageCalContext hit) => m_numericType switch
    {
        "physical_damage_to_hp" => hit.damageType == DAMAGE_TYPE.PHYSICAL_ATTACK,
        "magical_damage_to_hp" => hit.damageType == DAMAGE_TYPE.MAGICAL_ATTACK,
        "damage_to_hp" => true,
        _ => false,
    };
}
