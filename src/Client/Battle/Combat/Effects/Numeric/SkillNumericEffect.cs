namespace Dravo.Client;

/// <summary>Changes a number of one skill for as long as it lasts. It lives on the skill, not on a fighter.</summary>
public sealed class SkillNumericEffect : XEffect
{
    private const int Percent = 2;
    private const int Debuff = 2;

    private readonly SkillRecord m_skillProp;
    private readonly JsonTree? m_skill_cp;
    private readonly JsonTree? m_skill_cp_p;

    /// <summary>What was added is taken away again, whatever the sender's numbers are by then.</summary>
    private float m_value;

    public SkillNumericEffect(EffectRecord prop) : base(prop)
    {
        m_skillProp = prop.Prop!;
        m_skill_cp = m_skillProp.ECp;
        m_skill_cp_p = m_skillProp.ECpP;
        if (m_skill_cp is null || m_skill_cp_p is null) Log.Exception(new InvalidDataException("skill effect e_cp or e_cp_p error."));
    }

    public override bool Start()
    {
        if (!base.Start()) return false;
        AddValue(true);
        return true;
    }

    protected override void OnStop()
    {
        AddValue(false);
        base.OnStop();
    }

    public void AddValue(bool add)
    {
        string name = m_prop.NumericType;
        if (name.Length == 0)
        {
            Log.Error(m_prop.Tree.ToString());
            return;
        }
        if (add) m_value = GetEffectAddValue(m_attacker?.GetCombatController()?.GetCombatProps(), m_prop);
        float value = add == (m_prop.BuffType == Debuff) ? -m_value : m_value;
        JsonTree? changed = m_skillProp.Tree.ContainsKey(name) ? m_skillProp : m_prop.Unit == Percent ? m_skill_cp_p : m_skill_cp;
        changed?.AddFloat(name, value);
    }
}
