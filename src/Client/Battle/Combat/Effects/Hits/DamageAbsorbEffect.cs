namespace Dravo.Client;

/// <summary>A shield: takes hits in place of its bearer until its points are used up.</summary>
[EffectType("DamageDecrease")]
public sealed class DamageAbsorbEffect : HitEffect
{
    private const int ShareOfHp = 2;

    private float m_decreaseValue;

    public DamageAbsorbEffect(JsonTree prop) : base(prop)
    {
        m_decreaseValue = GetAddValue(prop);
        if (prop.GetInt("unit") != ShareOfHp || m_master?.GetCombatController() is not { } combat) return;
        m_decreaseValue *= prop.GetInt("base_current_hp") == 1 ? combat.GetHP() : combat.GetMaxHP();
    }

    public override bool Start()
    {
        base.Start();
        Listen(m_master, BeforeHit, DoDamageDecrease);
        return true;
    }

    public override void SmartUpdate()
    {
        if (state == STATE.STARTED && m_decreaseValue <= 0) Stop();
        else base.SmartUpdate();
    }

    public void DoDamageDecrease(XEvent e)
    {
        if (m_decreaseValue <= 0 || HitOf(e) is not { } hit || !Decrease.IsMeant(m_numericType, hit)) return;
        float absorbed = Math.Min(m_decreaseValue, hit.value);
        hit.value = m_decreaseValue > hit.value ? 0 : Numbers.ToInt(hit.value - m_decreaseValue);
        m_decreaseValue -= absorbed;
        FlowNumber(Decrease.FlowOf(m_numericType), Numbers.ToInt(absorbed));
    }
}

/// <summary>Takes a share off each hit.</summary>
[EffectType("DamagePercentDecrease")]
public sealed class DamagePercentDecreaseEffect(JsonTree prop) : HitEffect(prop)
{
    /// <summary>A second name for it, which shields don't know.</summary>
    private const string EveryHit = "all_decrease_damage";

    private readonly float m_decreasePercent = GetAddValue(prop);

    public override bool Start()
    {
        base.Start();
        Listen(m_master, BeforeHit, DoDamageDecrease);
        return true;
    }

    public void DoDamageDecrease(XEvent e)
    {
        if (HitOf(e) is not { } hit || !(m_numericType == EveryHit || Decrease.IsMeant(m_numericType, hit))) return;
        float blocked = m_decreasePercent * hit.value;
        hit.value = Math.Max(0, Numbers.ToInt(hit.value - blocked));
        FlowNumber(Decrease.FlowOf(m_numericType), Numbers.ToInt(blocked));
    }
}

/// <summary>Which hits shields and reductions act on, and how they tell of it.</summary>
internal static class Decrease
{
    private const string Physical = "physical_decrease_damage";

    public static bool IsMeant(string numericType, DamageCalContext hit) => numericType switch
    {
        Physical => hit.damageType == DAMAGE_TYPE.PHYSICAL_ATTACK,
        "magical_decrease_damage" => hit.damageType == DAMAGE_TYPE.MAGICAL_ATTACK,
        "decrease_damage" => true,
        _ => false,
    };

    public static string FlowOf(string numericType) => numericType == Physical ? "flow_absorb_physical_dmg" : "flow_absorb_magic_dmg";
}
