namespace Dravo.Client;

/// <summary>The fighter's current target.</summary>
public sealed partial class BehaviorController
{
    public SceneObject? m_refTarget;

    /// <summary>The target; searched afresh when the last one is gone, dead or hidden.</summary>
    public SceneObject? refTarget
    {
        get
        {
            if (!m_refTarget.IsTrackable()) RefreshEnemy();
            return m_refTarget;
        }
    }

    /// <summary>The closest enemy in sight; a fighter that sees none takes on the target of a teammate nearby.</summary>
    public void RefreshEnemy()
    {
        BattleState? battle = GlobalManager.instance.currentBattleState;
        m_refTarget = battle?.FindClosestEnemy(Object, behaviorCfg.AlertRadius);
        if (m_refTarget is not null || callRadius <= 0 || battle?.GetFormationController(Object) is not { } side) return;

        GridManager.instance.GetGridXZ(Object, out _, out int z);
        foreach (SceneObject mate in side.Heros)
        {
            if (!FormationController.IsCurrent(mate, HERO_FILTER.EXCLUDE_NONE)) continue;
            // Two that each know a dead enemy would pass it to and fro.
            if (mate.GetBehaviorController()?.m_refTarget is not { } target || !target.IsTrackable()) continue;
            GridManager.instance.GetGridXZ(mate, out _, out int mateZ);
            if (Math.Abs(mateZ - z) >= callRadius) continue;
            m_refTarget = target;
            return;
        }
    }

    /// <summary>Some teammate that has a target stands no more rows away than this fighter reaches.</summary>
    public bool IsEnemyInMyTeamAttackRange()
    {
        if (GlobalManager.instance.currentBattleState?.GetFormationController(Object) is not { } side) return false;
        int reach = m_psCtrl.GetInt("formation_row");
        foreach (SceneObject mate in side.Heros)
        {
            if (!FormationController.IsCurrent(mate, HERO_FILTER.EXCLUDE_NONE)) continue;
            if (mate.GetBehaviorController() is not { m_refTarget: not null }) continue;
            if (reach >= GridManager.instance.GetGridZDistance(mate.Position, Object.Position)) return true;
        }
        return false;
    }
}
