namespace Dravo.Client;

/// <summary>Puts a <see cref="SkillNumericEffect"/> on one of its bearer's skills.</summary>
[EffectType("ChangeSkillProp")]
public sealed class ChangeSkillPropEffect(EffectRecord prop) : XObjectEffect(prop)
{
    private readonly string m_skillID = prop.SkillId;
    private string m_effectUID = "";

    public override bool Start()
    {
        base.Start();
        if (m_master.IsNullOrDead())
        {
            Stop();
            return false;
        }
        AddEffect(true);
        return true;
    }

    public void AddEffect(bool change)
    {
        if (m_master?.GetCombatController()?.GetSkillObject(m_skillID) is not { } skill) return;
        // From the row alone: the effect itself has its own id under this key.
        string effect = m_prop.Tree.prototype?.GetString("effect_id") ?? "";
        if (change) m_effectUID = skill.AddSkillNumberEffect(m_attacker, m_belongSkillID, m_skillProp.Level, effect);
        else skill.RemoveEffect(m_effectUID);
    }

    protected override void OnStop()
    {
        if (m_effectUID.Length > 0 && m_master.IsAlive() && !m_prop.Forever) AddEffect(false);
        base.OnStop();
    }
}
