namespace Dravo.Client;

/// <summary>
/// Casts effects if its conditions hold when it takes hold. With "is_remove_flag" it is an aura: it stays, and what it has cast
/// ends with it.
/// </summary>
[EffectType("Condition")]
public sealed class ConditionEffect(EffectRecord prop) : XObjectEffect(prop)
{
    private readonly bool m_isAura = prop.IsRemoveFlag;
    private bool m_hadAddEffect;

    public override void SmartUpdate()
    {
        base.SmartUpdate();
        if (IsStopped()) return;
        if (m_master.IsNullOrDead() || m_attacker.IsNullOrDead())
        {
            Stop();
            return;
        }
        if (m_hadAddEffect) return;
        m_hadAddEffect = true;
        Cast(m_master, m_attacker);
        if (!m_isAura) Stop();
    }

    protected override void OnStop()
    {
        if (m_isAura && !m_master.IsNullOrDead() && m_master.GetEffectController() is { } effects)
            foreach (string id in m_prop.AttachEffectId) effects.RemoveEffects(id);
        base.OnStop();
    }

    private void Cast(SceneObject master, SceneObject attacker)
    {
        // The chance is drawn even when the hero rule decides, so that the next draws stay the same.
        bool isCast = IsLucky() && KnowsSkill(attacker);
        List<string> heroRule = m_prop.ConditionHeroId;
        if (heroRule.Count >= 3) AddObjectEffectTo(master, heroRule[HasMate(master, heroRule[0]) ? 1 : 2], null);
        else if (isCast) CastEffects(m_prop.AttachEffectId, master);
    }

    private bool IsLucky()
    {
        float rate = m_prop.ConditionRate;
        return rate != 0 && GlobalManager.combatRandom.value <= rate;
    }

    private bool KnowsSkill(SceneObject attacker)
    {
        string skill = m_prop.ConditionSkillId;
        return skill.Length == 0 || attacker.GetCombatController()?.GetSkillObject(skill) is not null;
    }

    private static bool HasMate(SceneObject master, string heroID) =>
        GlobalManager.instance.currentBattleState?.GetFormationController(master)?.GetHero(heroID) is not null;
}
