/*
 * Holds a ban on the bearer's skills from Start to OnStop. The constructor picks one of two lists,
 * skill types or skill attributes, and Ban walks that same list both times, to set and to lift
 * each entry on the combat controller.
 */
namespace Dravo.Client;

/// <summary>Bans skills by their attribute or by their type, and breaks off one that is under way.</summary>
[EffectType("ForbidSkill")]
[EffectType("ForbidSkillType")]
public sealed class ForbidSkillEffect : XObjectEffect
{
    private readonly bool m_isByType;
    private readonly List<int> m_banned;

    public ForbidSkillEffect(EffectRecord prop) : base(prop)
    {
        m_isByType = effectType == "ForbidSkillType";
        m_banned = m_isByType ? prop.SkillType : prop.SkillAttr;
    }

    public override bool Start()
    {
        base.Start();
        // Covers a skill in preparation as well as one in execution; in other states SkillOf gives
        // "" and nothing is broken off.
        if (m_master?.GetBehaviorController() is { } behavior && SkillOf(behavior.currentState) is { Length: > 0 } skill
            && ConfigManager.tables.Row<SkillRow>(skill) is { } row && m_banned.Contains(m_isByType ? row.SkillType : row.SkillAttr)) behavior.LeanBack();
        Ban(true);
        return true;
    }

    protected override void OnStop()
    {
        // Lifted first, so that end effects begun by the base class don't meet this ban.
        Ban(false);
        base.OnStop();
    }

    private static string SkillOf(XBehaviorState? state) =>
        state is ISkillPrepareState prepare ? prepare.skillID : state is ISkillExecuteState execute ? execute.skillID : "";

    private void Ban(bool on)
    {
        if (m_master?.GetCombatController() is not { } combat) return;
        foreach (int banned in m_banned)
        {
            if (m_isByType && on) combat.ForbidSkillByType((SKILL_TYPE)banned);
            else if (m_isByType) combat.UnForbidSkillByType((SKILL_TYPE)banned);
            else if (on) combat.ForbidSkill((SKILL_ATTRIBUTE)banned);
            else combat.UnForbidSkill((SKILL_ATTRIBUTE)banned);
        }
    }
}
