namespace Dravo.Client;

/// <summary>Makes its bearer take more of one kind of damage.</summary>
[EffectType("DamageMulti")]
public sealed class DamageMultiEffect(EffectRecord prop) : HitEffect(prop)
{
    private readonly float m_mutilRate = GetAddValue(prop);

    protected override (string, CsCallbackFunc) Hearing => (BeforeHit, DoMutilDamage);

    /// <summary>Its number tells of blows, not of what the bearer can do.</summary>
    public override string GetFormattedDesc() => Prefix(m_prop);

    public void DoMutilDamage(XEvent e)
    {
        if (HitOf(e) is not { } hit) return;
        bool isPhysical = m_numericType == "physical_damage";
        if (!isPhysical && m_numericType != "magical_damage") return;
        if (hit.damageType != (isPhysical ? DAMAGE_TYPE.PHYSICAL_ATTACK : DAMAGE_TYPE.MAGICAL_ATTACK)) return;
        hit.value = Numbers.ToInt((m_mutilRate + 1) * hit.value);
        BattleNews.Say(m_master, isPhysical ? "flow_mutil_physical_dmg" : "flow_mutil_magic_dmg", "+" + LocalizationMgr.Habits.Percent(m_mutilRate));
    }
}
