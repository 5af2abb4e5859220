namespace Dravo.Client;

/// <summary>Raises or lowers one of its bearer's numbers. Changes of HP and rage are for good, all others end with the effect.</summary>
[EffectType("ObjectNumeric")]
public sealed class ObjectNumericEffect(EffectRecord prop) : XObjectEffect(prop)
{
    private readonly string m_name = prop.NumericType;
    private readonly bool m_isShare = prop.Unit == (int)BUFF_UNIT.PERCENT;
    private float m_addValue;
    private bool m_need_restore;

    public override bool StartsWhenOffered => true;

    private bool IsDebuff => m_prop.BuffType == 2;

    public override bool Start()
    {
        base.Start();
        if (m_master.IsNullOrDead()) return false;
        AddValue();
        return true;
    }

    /// <summary>Also on the dead, who may rise again.</summary>
    protected override void OnStop()
    {
        if (m_need_restore && m_master.IsAlive() && !m_prop.Forever) ReduceValue();
        base.OnStop();
    }

    public void AddValue()
    {
        if (m_master.IsNullOrDead()) return;
        float value = GetEffectAddValue(m_attacker_cp, m_prop);
        // Which skill it comes from stands in the list of effects: over the fighters the number counts.
        if (!m_prop.NotFlowTip)
            BattleNews.SayChange(m_master, m_name, !IsDebuff, value, m_prop.PrefixText, m_prop.FlowEffectDelay);
        m_addValue = IsDebuff ? -value : value;
        m_need_restore = m_name is not ("hp" or "rage");
        if (m_need_restore) Add(m_addValue);
        else ChangeOnce(m_master.GetPropController()!);
    }

    public void ReduceValue() => Add(-m_addValue);

    /// <summary>It has a text of its own.</summary>
    public override void FlowTip() { }

    private void Add(float value)
    {
        if (m_master!.GetCombatController() is not { } combat) return;
        if (m_isShare) combat.AddEcp_P(m_name, value);
        else combat.AddEcp(m_name, value);
    }

    /// <summary>The full HP or rage is no bound here.</summary>
    private void ChangeOnce(PropController master)
    {
        float now = master.GetFloat(m_name);
        float then = now + (m_isShare ? now * m_addValue : m_addValue);
        master.SetInt(m_name, Math.Max(0, Numbers.ToInt(MathF.Round(then))), true);
    }
}

public enum BUFF_UNIT
{
    /// <summary>A flat amount.</summary>
    NUMERIC = 1,
    PERCENT = 2,
}
