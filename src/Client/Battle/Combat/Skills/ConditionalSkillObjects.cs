namespace Dravo.Client;

/// <summary>Watches a fighter's share of HP for a skill that works above or below a mark.</summary>
internal readonly struct HpZone(SkillRecord skill)
{
    private readonly float m_type = skill.HpConditionType;
    private readonly float m_percent = skill.HpConditionPercent;

    /// <summary>The skill names neither above nor below.</summary>
    public bool IsOpen => m_type is not (1 or -1);

    public bool Holds(CombatController combat)
    {
        float share = BattleHelper.Share(combat.GetHP(), combat.GetMaxHP());
        return m_type switch { 1 => share > m_percent, -1 => share < m_percent, _ => share == m_percent };
    }
}

/// <summary>Ready once each time the fighter's HP enters the skill's zone.</summary>
[SkillKind("hp_condition_action")]
public sealed class HpConditionActionSkillObject : ActionSkillObject
{
    private readonly HpZone m_zone;
    private bool conditionOK;
    private bool boundaryConditonOk;

    public HpConditionActionSkillObject(CombatController ctrl, string skillID) : base(ctrl, skillID)
    {
        m_zone = new HpZone(skillProp ?? JsonTree.Empty);
        m_eventCtrl.SetEventListener("property_change.hp", ctrl, OnHpChange, false);
    }

    public override bool IsCanUse() => conditionOK && base.IsCanUse();

    public override bool Start()
    {
        BattleNews.SayChange(owner, "auto_skill", true, 0, skillProp?.Name ?? "");
        conditionOK = false;
        return base.Start();
    }

    private void OnHpChange(XEvent e)
    {
        if (m_zone.IsOpen)
        {
            conditionOK = true;
            return;
        }
        bool isInside = m_zone.Holds(m_combatCtrl);
        if (isInside && !boundaryConditonOk) conditionOK = true;
        boundaryConditonOk = isInside;
    }
}

/// <summary>Needs a grave nearby.</summary>
[SkillKind("take_soul_condition_action")]
public sealed class TakeSoulSkillObject(CombatController ctrl, string skillID) : ActionSkillObject(ctrl, skillID)
{
    private const int Reach = 9;

    public override bool IsCanUse() =>
        base.IsCanUse() && ObjectSearcher.FindXObjectsByRect(m_combatCtrl.camp, TARGET_CAMP.CORPSE, owner.Position, Reach, Reach, null, 1, null).Count > 0;
}

/// <summary>A passive skill: at the start of the battle it puts lasting effects on whom it selects.</summary>
[SkillKind("state")]
public class StateSkillObject(CombatController ctrl, string skillID) : SkillObject(ctrl, skillID)
{
    public override bool Start()
    {
        base.Start();
        if (skillProp is null) return true;
        AddInitEffects();
        string prefix = $"({skillProp.Name})";
        float delay = ConfigManager.misc.FlowEffectDelay;
        ForEachEffect((target, ps) =>
        {
            ps.SetObject("sender", owner);
            ps.SetBool("forever", true);
            ps.SetString("prefix_text", prefix);
            ps.SetFloat("flow_effect_delay", delay);
            AddEffect(target, ps);
        });
        return true;
    }

    /// <summary>Searches the skill's targets and hands over the parameters of each effect for each of them.</summary>
    protected void ForEachEffect(Action<SceneObject, JsonTree> use)
    {
        if (skillProp!.TargetEffect is not { } effects) return;
        foreach (SceneObject target in SkillHelper.FindTarget(owner, Vector3.Zero, skillProp).targets)
            foreach ((string _, object? value) in effects)
                if (value is JsonTree row) use(target, EffectBuilder.FillEffectCreateContext(row.GetString("id"), owner, target, skillProp));
    }

    protected static string AddEffect(SceneObject target, JsonTree ps) =>
        EffectBuilder.CreateEffect(ps) is { } effect ? target.GetEffectController()?.AddEffect(effect) ?? "" : "";
}

/// <summary>Puts a second set of the same effects on while the owner's HP stays in a zone.</summary>
[SkillKind("hp_condition_state")]
public sealed class HpConditionStateSkillObject(CombatController ctrl, string skillID) : StateSkillObject(ctrl, skillID)
{
    private readonly Dictionary<SceneObject, List<string>> heroEffects = [];
    private HpZone m_zone;
    private bool m_isEffectStart;

    public override bool Start()
    {
        base.Start();
        heroEffects.Clear();
        m_isEffectStart = false;
        m_zone = new HpZone(skillProp ?? JsonTree.Empty);
        m_eventCtrl.SetEventListener("property_change.hp", m_combatCtrl, OnHpChange, false);
        return true;
    }

    public void AddStateEffects()
    {
        if (m_isEffectStart) return;
        m_isEffectStart = true;
        ForEachEffect((target, ps) =>
        {
            ps.SetBool("must_be_hit", true);
            if (!heroEffects.TryGetValue(target, out List<string>? uids)) heroEffects.Add(target, uids = []);
            uids.Add(AddEffect(target, ps));
        });
    }

    public void RemoveStateEffect()
    {
        if (!m_isEffectStart) return;
        m_isEffectStart = false;
        foreach ((SceneObject target, List<string> uids) in heroEffects)
            if (target.IsAlive()) // also off the fallen, who may rise again
                foreach (string uid in uids) target.GetEffectController()?.RemoveEffect(uid);
        heroEffects.Clear();
    }

    private void OnHpChange(XEvent e)
    {
        if (!m_zone.Holds(m_combatCtrl)) RemoveStateEffect();
        // Who falls in one blow could not take them any more, and would lack them when he gets up.
        else if (m_combatCtrl.GetHP() > 0) AddStateEffects();
    }
}
