/*
 * Keeps the cooldown of one skill and takes it through a use. Update frees CDState when the time
 * is over, and IsCanUse checks whether the fighter may begin. Start takes the rage, restarts the
 * cooldown and sends the fighter into SkillPrepare. The use is over when one of the two state
 * events reaches OnSkillStateOver, which calls End. CDState and the inherited State are separate:
 * a skill must be idle in both to be used.
 */
namespace Dravo.Client;

/// <summary>A skill that a fighter carries out: normal attack, cooldown skill or rage skill.</summary>
[SkillKind("action")]
public class ActionSkillObject : SkillObject
{
    private readonly JsonTree m_prepareParameters;
    private float m_cdOverTime;
    private bool m_isInitCD;

    public ActionSkillObject(CombatController ctrl, string skillID) : base(ctrl, skillID)
    {
        m_prepareParameters = JsonTree.Create("skill_prop", skillProp, "name", "", "find_target_r", null);
        if (skillProp is null) return;
        // StartCD leaves a rage skill as it is, so this stays until Update finds the time past
        // m_cdOverTime, which is still 0.
        CDState = SKILL_CD_STATE.CD;
        StartCD();
        m_eventCtrl.SetEventListener("skill_pre_state_broken", ctrl, OnSkillStateOver, false);
        m_eventCtrl.SetEventListener("skill_exe_state_end", ctrl, OnSkillStateOver, false);
    }

    public SKILL_CD_STATE CDState { get; private set; }

    private bool IsRageSkill => type == SKILL_TYPE.RAGE_SKILL;

    /// <summary>
    /// Asked only for rage skills; others must not rely on the controller being there.
    /// </summary>
    private RageSkillController Rage => owner.GetRageSkillController()!;

    public virtual bool IsInCD() => CDState == SKILL_CD_STATE.CD;

    /// <summary>
    /// Doesn't fire skill_cd_over, since Update then finds nothing to end.
    /// </summary>
    public void ResetCD() => CDState = SKILL_CD_STATE.IDLE;

    /// <summary>
    /// A normal attack takes the attack speed of the moment at which its cooldown starts; later
    /// changes count from the next one.
    /// </summary>
    public float GetSkillCD() => type == SKILL_TYPE.NORMAL_ATTACK
        ? DamageObject.GetAttackSpeed(m_combatCtrl.GetCombatProps().GetFloat("attack_speed"))
        : skillProp!.Cd;

    /// <summary>The first call, at the start of the battle, makes some skills wait and leaves others ready.</summary>
    public void StartCD()
    {
        bool isFirst = !m_isInitCD;
        m_isInitCD = true;
        if (type is not (SKILL_TYPE.NORMAL_ATTACK or SKILL_TYPE.CD_SKILL)) return;
        if (isFirst && (type == SKILL_TYPE.NORMAL_ATTACK || CombatController.IsBvrSkill(skillProp!)))
        {
            CDState = SKILL_CD_STATE.IDLE;
            m_cdOverTime = 0;
            return;
        }
        // With FirstCd 5 and Cd 8 the first wait is 5 and later ones 8. With FirstCd 0 the first
        // is 8 too.
        int first = isFirst ? skillProp!.FirstCd : 0;
        CDState = SKILL_CD_STATE.CD;
        m_cdOverTime = GetTime() + (first >= 1 ? first : GetSkillCD());
    }

    public override void Update()
    {
        if (CDState != SKILL_CD_STATE.CD || IsPause() || GetTime() <= m_cdOverTime) return;
        // Set before the event, so that listeners already find the skill ready.
        CDState = SKILL_CD_STATE.IDLE;
        if (m_eventCtrl.IsHeard("skill_cd_over") && owner.IsMainPlayerHero())
            m_eventCtrl.FireEvent("skill_cd_over", JsonTree.Create("skill_id", SkillID));
    }

    public override bool IsCanUse()
    {
        if (State != STATE.IDLE || IsInCD() || owner.IsDead()) return false;
        // Skills for which IsBvrSkill holds need a target too, but neither the rage check nor the
        // reach.
        return m_behaviorCtrl.refTarget is { } target && IsAllowed(skillProp!) && FindsTargets(skillProp!, target)
            && (CombatController.IsBvrSkill(skillProp!) || (IsRageReady() && IsWithinReach(target)));
    }

    public override bool Start()
    {
        base.Start();
        if (skillProp is null)
        {
            Log.Error("skill prop is null skillID:" + SkillID);
            return false;
        }
        // A rage skill costs the full bar, any other nothing.
        int cost = IsRageSkill ? m_combatCtrl.GetMaxRage() : 0;
        if (cost > m_combatCtrl.GetRage()) Log.Error("skill rage not enough");
        // A fighter that can't act now must not pay, nor hold the battle.
        if (cost > m_combatCtrl.GetRage() || !m_behaviorCtrl.Accepts("SkillPrepare", m_prepareParameters))
        {
            // IsCanUse wants IDLE, so a refused start must leave the skill there to be tried
            // again.
            State = STATE.IDLE;
            return false;
        }
        if (IsRageSkill) PayRage(cost);
        AddInitEffects();
        // The cooldown runs from the start of the use, not from its end.
        StartCD();
        m_behaviorCtrl.GotoState("SkillPrepare", true, false, m_prepareParameters);
        if (m_eventCtrl.IsHeard("use_skill")) m_eventCtrl.FireEvent("use_skill", JsonTree.Create("skill_id", SkillID));
        // Counted after the event, so use_skill listeners still see the old number.
        useCount++;
        return true;
    }

    public override void End()
    {
        base.End();
        m_combatCtrl.AttackRecoverRage();
        if (m_eventCtrl.IsHeard("use_skill_end")) m_eventCtrl.FireEvent("use_skill_end", JsonTree.Create("skill_id", SkillID));
        // The master hears it as well, on its own controller, and is told who the attacker was.
        if (master?.GetEventController() is { } bus && bus.IsHeard("use_skill_end"))
            bus.FireEvent("use_skill_end", JsonTree.Create("skill_id", SkillID, "attacker", owner));
    }

    private void PayRage(int cost)
    {
        m_propCtrl.SetInt("rage", m_combatCtrl.GetRage() - cost, true);
        BattleNews.RagePaid(owner, cost);
        Rage.EnterActiveSkillState();
    }

    private bool IsAllowed(SkillRecord skill)
    {
        if (!skill.IsNotDenied) return false;
        if (m_combatCtrl.IsForbidSkillType(type) || m_combatCtrl.IsForbidSkill((SKILL_ATTRIBUTE)skill.SkillAttr)) return false;
        if (m_behaviorCtrl.isNoMove && skill.IsMoveSkill) return false;
        string state = skill.ConditionState;
        // An empty condition allows the skill in any state.
        return state.Length == 0 || state == m_behaviorCtrl.currentStateName;
    }

    /// <summary>Only skills for friends or graves can be without any.</summary>
    private bool FindsTargets(SkillRecord skill, SceneObject target)
    {
        TARGET_CAMP camp = (TARGET_CAMP)skill.TargetCamp;
        // A skill for friends that includes the fighter himself always has someone, so no search
        // is made.
        bool mayLack = camp == TARGET_CAMP.CORPSE || (camp == TARGET_CAMP.MY_TREAM && !skill.IsIncludeSelf);
        return !mayLack || !SkillHelper.FindTarget(owner, target.Position, skill).error;
    }

    private bool IsRageReady() =>
        !IsRageSkill || (m_combatCtrl.GetRage() >= m_combatCtrl.GetMaxRage() && !Rage.IsInRageState() && m_behaviorCtrl.IsCanUseActivateSkill());

    /// <summary>
    /// Only the distance along z counts, and the limit itself is within reach: with FormationRow 2,
    /// a target 2 away will do.
    /// </summary>
    private bool IsWithinReach(SceneObject target) =>
        GridManager.instance.GetGridZDistance(owner.Position, target.Position) <= m_propCtrl.As<HeroRecord>().FormationRow;

    private void OnSkillStateOver(XEvent e)
    {
        // The event names its skill, and those of the fighter's other skills are passed over, as
        // are events that come while this one isn't running.
        if (State == STATE.STARTED && e.ps.GetString("skill_id") == SkillID) End();
    }
}
