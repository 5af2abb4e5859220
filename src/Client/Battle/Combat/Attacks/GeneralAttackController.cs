namespace Dravo.Client;

/// <summary>Hits at once; its effects are only on show.</summary>
[AttackType("general")]
public sealed class GeneralAttackController : AttackController
{
    protected override void StartAttack()
    {
        base.StartAttack();
        if (state == STATE.END) return;
        AttackTargets(null, null);
        HitTargets();
        CreateLandMine();
    }

    /// <summary>With a small range, targets and spots are only the middles of what is hit.</summary>
    private void HitTargets()
    {
        if (!SkillHelper.IsSkillFindSpot(m_attackCxt.skillProp))
        {
            foreach (SceneObject target in m_attackCxt.targets) Do_Damage(target);
            return;
        }
        foreach (SceneObject target in m_attackCxt.targets)
        {
            if (!target.IsAlive()) continue;
            HitAround(target.Position);
            if (target.IsCorpse()) GlobalManager.instance.currentBattleState?.DestroyCorpse(target);
        }
        foreach (Vector3 spot in m_attackCxt.spots) HitAround(spot);
    }
}
