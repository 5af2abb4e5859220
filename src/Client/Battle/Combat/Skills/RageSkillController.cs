namespace Dravo.Client;

/// <summary>
/// Holds a fighter's rage state for as long as its rage skill plays. In some modes the rest of the battle stands still
/// meanwhile.
/// </summary>
public sealed class RageSkillController : XFreezableBehaviour
{
    private enum STATE { IDLE = 0, ACTIVE_SKILL_STATE = 1 }

    private const float ShortestState = 1;

    private string m_activeSkillID = "";
    private string m_uid = "";
    private STATE m_state;
    private float m_freezeTime = ShortestState;
    private float m_overTime;

    public override void OnStart()
    {
        PropController prop = Object.GetPropController()!;
        m_uid = prop.GetString("uid");
        FindRageSkill(prop);
        Object.GetEventController()!.SetEventListener("die", this, _ => Leave(), false);
        ListenToFreeze();
        StartSmartUpdate();
    }

    public bool IsInRageState() => m_state == STATE.ACTIVE_SKILL_STATE;

    public void EnterActiveSkillState()
    {
        m_state = STATE.ACTIVE_SKILL_STATE;
        m_overTime = StandingTime + m_freezeTime;
        CombatFreezeManager.instance?.NotifyUseRageSkill(m_uid);
        ShowOverAll(true);
    }

    /// <summary>While it casts, the fighter and its rage skill go on; its other skills and everybody else stand still.</summary>
    public bool IsShouldBeFreeze(string? skillID) =>
        m_state != STATE.ACTIVE_SKILL_STATE || (!string.IsNullOrEmpty(skillID) && skillID != m_activeSkillID);

    // An end on the component's own clock stands still in another's freeze and outlasts a pause.
    public override void SmartUpdate()
    {
        if (GetTime() >= m_overTime) Leave();
    }

    /// <summary>A caster that is gone must not hold the battle for ever.</summary>
    protected override void OnDisabled() => Leave();

    public void Leave()
    {
        if (m_state != STATE.ACTIVE_SKILL_STATE) return;
        m_state = STATE.IDLE;
        if (Object.IsAlive()) ShowOverAll(false);
        CombatFreezeManager.instance?.NotifyUseRageSkillOver(m_uid);
    }

    /// <summary>A view that fails must not hold the battle.</summary>
    private void ShowOverAll(bool on) => Guard.Run((Object, on), static show => BattleNews.SetOverlay(show.Object, show.on));

    private void FindRageSkill(PropController prop)
    {
        CombatController combat = Object.GetCombatController()!;
        if ((prop.As<HeroRecord>().Skill ?? prop.GetSubJsonTree("skills")) is not { } skills) return;
        foreach ((string id, object? _) in skills)
        {
            if (combat.GetSkillProp(id)?.As<SkillRecord>() is not { } skill || skill.SkillType != (int)SKILL_TYPE.RAGE_SKILL || !skill.Usable) continue;
            m_activeSkillID = id;
            float length = Object.GetAnimationController()?.GetAnimationLength(skill.ExecuteActionId) ?? 0;
            m_freezeTime = Math.Max(ShortestState, length);
            return;
        }
    }
}

public static partial class BattleComponentEx
{
    public static RageSkillController? GetRageSkillController(this SceneObject o) => o.GetComponent<RageSkillController>();
}
