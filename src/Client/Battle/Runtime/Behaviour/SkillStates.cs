namespace Dravo.Client;

public interface ISkillPrepareState
{
    string skillID { get; }
}

public interface ISkillExecuteState
{
    string skillID { get; }
}

/// <summary>Where a skill takes its user before it strikes.</summary>
public enum TELEPORT_TARGET_PORT
{
    HERO_FRONT = 1,
    HERO_BACK = 2,
    FRONT_SPOT = 3,
    CENTER_SPOT = 4,
    FAR_SPOT = 5,
    SELECT_SPOT = 6,
}

/// <summary>Where a skill's effect is shown.</summary>
public enum FX_TARGET_TYPE
{
    SELF = 1,
    TARGET = 2,
    AREA_FRONT = 3,
    AREA_CENTER = 4,
    AREA_FAR = 5,
    AREA_SELECTED_POINT = 6,
    TARGET_POINT = 7,
}

/// <summary>Base of the states in which a skill strikes; they report their end to the skill.</summary>
public abstract class XSkillExecuteState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl), ISkillExecuteState
{
    protected string m_executeActionID = "";
    protected JsonTree m_skillProp = JsonTree.Empty;
    protected string m_skillID = "";
    protected SkillFindTargetsResult m_find_r = s_nothing;
    private static readonly SkillFindTargetsResult s_nothing = new();
    private readonly JsonTree m_endPs = JsonTree.Create("is_attack", true, "skill_id", "");

    public string skillID => m_skillID;

    /// <summary>How long a state lasts that waits before it strikes: as the skill says or, without a word of it, the effect.</summary>
    protected float KeepTime => m_skillProp.GetFloat("execute_state_keep_time", Ps.GetFloat("keep_time"));

    protected SceneObject? FirstTarget => m_find_r.targets.Count > 0 ? m_find_r.targets[0] : null;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_skillProp = Ps.GetSubJsonTree("skill_prop") ?? JsonTree.Empty;
        m_skillID = m_skillProp.GetString("skill_id");
        m_executeActionID = XSkillPrepareState.ActionOf(m_skillProp, m_animCtrl);
        m_find_r = Ps.GetObject("find_target_r") as SkillFindTargetsResult ?? FindOwnTargets();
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
        attackerID = m_propCtrl.GetString("id"),
        attacker = sceneObject,
        attackerLevel = m_propCtrl.GetInt("level"),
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

    /// <summary>Goes on with what was before, unless the fighter has died of its own blow.</summary>
    protected void ResumeIfAlive()
    {
        if (!sceneObject.IsNullOrDead()) m_behaviorCtrl.ResumeLastState();
    }
}

/// <summary>A plain skill: the attack starts at once, the fighter is free when its action has played out.</summary>
public sealed class XSkillExecuteGeneralState : XSkillExecuteState
{
    private readonly CsCallbackFunc m_onActionOver;

    public XSkillExecuteGeneralState(string name, BehaviorController ctrl) : base(name, ctrl) =>
        m_onActionOver = _ => { if (!sceneObject.IsNullOrDead()) m_behaviorCtrl.Alert(); };

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_animCtrl.AddAnimationEvent(1, m_onActionOver);
        AttackMgr.instance.ExecSkillAttack(GetAttackContext());
    }
}
