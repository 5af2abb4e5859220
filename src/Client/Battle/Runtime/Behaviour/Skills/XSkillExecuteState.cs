namespace Dravo.Client;

/// <summary>Base of the states in which a skill strikes; they report their end to the skill.</summary>
public abstract class XSkillExecuteState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl), ISkillExecuteState
{
    protected SkillRecord m_skillProp = JsonTree.Empty;
    protected string m_skillID = "";
    protected SkillFindTargetsResult m_find_r = s_nothing;
    private static readonly SkillFindTargetsResult s_nothing = new();
    private readonly JsonTree m_endPs = JsonTree.Create("is_attack", true, "skill_id", "");

    public string skillID => m_skillID;

    /// <summary>How long a state lasts that waits before it strikes: as the skill says or, without a word of it, the effect.</summary>
    protected float KeepTime => m_skillProp.ExecuteStateKeepTime ?? Ps.KeepTime;

    protected SceneObject? FirstTarget => m_find_r.targets.Count > 0 ? m_find_r.targets[0] : null;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_skillProp = Ps.SkillProp ?? JsonTree.Empty;
        m_skillID = m_skillProp.SkillId;
        m_find_r = Ps.Tree.GetObject("find_target_r") as SkillFindTargetsResult ?? FindOwnTargets();
    }

    public override void End()
    {
        base.End();
        m_animCtrl.ClearAnimationEvent();
        m_endPs.SetString("skill_id", m_skillID);
        m_eventCtrl.FireEvent("skill_exe_state_end", m_endPs);
    }

    public AttackContext GetAttackContext() => new()
    {
        attackerUID = m_propCtrl.GetString("uid"),
        attackerID = m_propCtrl.As<HeroRecord>().Id,
        attacker = sceneObject,
        attackerLevel = m_propCtrl.As<HeroRecord>().Level,
        attacker_cp = m_combatCtrl.GetCombatProps(),
        skillProp = m_skillProp,
        damageType = GetDamageType(),
        camp = m_propCtrl.GetString("camp"),
        extraAttack = 0,
        targets = m_find_r.targets,
        spots = m_find_r.spots,
        areaFront = m_find_r.areaFront,
        areaCenter = m_find_r.areaCenter,
        areaFar = m_find_r.areaFar,
    };

    /// <summary>For a state that an effect started in place of a skill's preparation.</summary>
    private SkillFindTargetsResult FindOwnTargets()
    {
        if (m_skillID.Length == 0) return s_nothing;
        // The effect may be one that the skill puts on its user: the second strike must not start it again.
        m_skillProp = new JsonTree { prototype = m_skillProp, ["self_effect"] = new JsonTree() };
        return SkillHelper.FindTarget(sceneObject, m_skillProp);
    }
}
