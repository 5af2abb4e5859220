namespace Dravo.Client;

/// <summary>Takes some of a number from its bearer for the sender, one or several times, and gives all of it back at its end.</summary>
[EffectType("StealNumeric")]
public sealed class StealNumericEffect(EffectRecord prop) : XObjectEffect(prop)
{
    private readonly string m_name = prop.NumericType;
    private float m_stolen;
    private float m_nextStealTime;
    private int m_count;
    private float m_intervalTime;

    public override bool Start()
    {
        base.Start();
        if (m_master.IsNullOrDead() || m_attacker.IsNullOrDead())
        {
            Stop();
            return false;
        }
        m_count = m_prop.Times;
        m_intervalTime = keep_time / m_count;
        return true;
    }

    public override void SmartUpdate()
    {
        if (state != STATE.STARTED || GetTime() < m_nextStealTime) return;
        if (m_master.IsNullOrDead() || m_count < 1)
        {
            Stop();
            return;
        }
        m_count--;
        m_nextStealTime = GetTime() + m_intervalTime;
        steal();
    }

    public void steal()
    {
        if (m_master.IsNullOrDead() || m_attacker.IsNullOrDead()) return;
        float value = GetAddValue(m_prop);
        if (m_prop.Unit == (int)BUFF_UNIT.PERCENT) value *= m_master.GetCombatController()!.GetCombatProps().GetFloat(m_name);
        m_stolen += value;
        Pass(value);
    }

    protected override void OnStop()
    {
        base.OnStop();
        if (m_stolen != 0) Pass(-m_stolen);
    }

    /// <summary>Flat amounts. The dead lose and get them too, since they may rise again.</summary>
    private void Pass(float value)
    {
        Change(m_master, -value);
        Change(m_attacker, value);
    }

    private void Change(SceneObject? fighter, float value)
    {
        if (!fighter.IsAlive()) return;
        fighter.GetCombatController()?.AddEcp(m_name, value);
        if (!m_prop.NotFlowTip) BattleNews.SayChange(fighter, m_name, value > 0, MathF.Abs(value));
    }
}
