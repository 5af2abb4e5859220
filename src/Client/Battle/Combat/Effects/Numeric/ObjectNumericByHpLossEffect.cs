namespace Dravo.Client;

/// <summary>Makes its bearer stronger the more HP it has lost. What it has gained it keeps.</summary>
[EffectType("ObjectNumericByHpLoss")]
public sealed class ObjectNumericByHpLossEffect(EffectRecord prop) : HitEffect(prop)
{
    /// <summary>Smaller gains wait until they have added up.</summary>
    private const float LeastStep = 0.02f;

    private readonly float m_target_percent = GetAddValue(prop);
    private float m_addValue;

    public override float GetAddValue() => m_addValue;

    protected override (string, CsCallbackFunc) Hearing => (BeforeLoss, be_damaged);

    public void be_damaged(XEvent e)
    {
        if (m_master?.GetCombatController() is not { } combat) return;
        float gain = BattleHelper.Share(combat.GetMaxHP() - combat.GetHP(), combat.GetMaxHP()) * m_target_percent;
        if (gain <= 0 || gain <= m_addValue + LeastStep) return;
        float more = gain - m_addValue;
        m_addValue = gain;
        combat.AddEcp_P(m_numericType, more);
        BattleNews.SayChange(m_master, m_numericType, true, more, m_prop.PrefixText, m_prop.FlowEffectDelay);
    }
}
