/*
 * Makes a fighter's next move from the enemy the behaviour controller currently refers to. Start
 * refreshes that enemy and, if there is none, may send the fighter home; OnSmartUpdate then tries
 * to act and goes to "AlertWait" if nothing came of it. XAlertWaitState leads back here by
 * Alert(), so the two alternate until a skill or a walk takes over.
 */
namespace Dravo.Client;

/// <summary>Every fighter's point of decision: use a skill, go nearer, or wait a moment.</summary>
public sealed class XAlertState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        Play("Idle");
        GridManager.instance.SetStandPos(sceneObject);
        m_propCtrl.SetBool("show_name", false, true);
        m_behaviorCtrl.RefreshEnemy();
        // Reads refTarget after RefreshEnemy, so the answer is fresh. A goBackDis of 0 or less
        // switches the way home off.
        if (m_behaviorCtrl.refTarget is null && m_behaviorCtrl.goBackDis > 0) GoHomeOrFaceForward();
    }

    public override void OnSmartUpdate()
    {
        SceneObject? target = m_behaviorCtrl.refTarget;
        if (target.IsNullOrDead() || !Act(target)) m_behaviorCtrl.GotoState("AlertWait", null);
    }

    /// <summary>False when there is nothing to do but wait.</summary>
    private bool Act(SceneObject target)
    {
        int rows = GridManager.instance.GetGridZDistance(sceneObject.Position, target.Position);
        // Charge skills come before the check of reach and are chosen by the distance, so one may
        // be used on an enemy too far off for the others.
        if (TryUse(m_combatCtrl.SelectChargeSkill(rows, out _))) return true;

        int reach = m_propCtrl.As<HeroRecord>().FormationRow;
        // With a reach of 3, an enemy 3 rows away is attacked and one 4 rows away must be walked
        // to. Within reach the fighter does not walk: if no skill can be used, it waits.
        if (reach >= rows) return TryUse(m_combatCtrl.SelectSkill(out _));
        if (!MayWalkTo(target, reach)) return false;
        m_behaviorCtrl.MoveToFrontLine(target, reach);
        return true;
    }

    /// <summary>
    /// Fails both when no skill was chosen and when UseSkill returns null, so the caller can try
    /// something else.
    /// </summary>
    private bool TryUse(string? skillID) => skillID is not null && m_combatCtrl.UseSkill(skillID) is not null;

    /// <summary>
    /// A fighter in defMode walks only while an enemy is within its team's attack range.
    /// </summary>
    private bool MayWalkTo(SceneObject target, int reach) =>
        !m_behaviorCtrl.isNoMove
        && MoveController.CanMoveForward(sceneObject, target, reach) != FIND_GRID_RESULT.REACH
        && (!m_behaviorCtrl.defMode || m_behaviorCtrl.IsEnemyInMyTeamAttackRange());

    private void GoHomeOrFaceForward()
    {
        Vector3 home = GridManager.instance.GetGridCenter(m_propCtrl.GetInt("init_x"), m_propCtrl.GetInt("init_z"));
        // With a goBackDis of 2, a fighter 3 away from its first cell walks back, while one 1 away
        // stays and only turns forward.
        if (Vector3.Distance(sceneObject.LocalPosition, home) > m_behaviorCtrl.goBackDis) m_behaviorCtrl.MoveTo(home);
        else MoveController.SetForward(sceneObject, GridManager.instance.GetForwardDirection(sceneObject));
    }
}
