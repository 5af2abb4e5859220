/*
 * Fills the state machine with the states that the rest of the controller asks for by name.
 * OnStart calls AddStates after SetBehaviorID, whose row decides whether the moving states are
 * included, and before it names the default state and enters "Idle".
 */
namespace Dravo.Client;

/// <summary>All states in which a fighter can be. One that can't move has none in which it would.</summary>
public sealed partial class BehaviorController
{
    private void AddStates()
    {
        Add(new XIdleState("Idle", this));
        Add(new XAlertState("Alert", this));
        Add(new XAlertWaitState("AlertWait", this));
        Add(new XSkillPrepareState("SkillPrepare", this));
        Add(new XSkillExecuteGeneralState("SkillExecute", this));
        Add(new XFuseState("Fuse", this));
        Add(new XAbsorbStrikeState("AbsorbStrike", this));
        Add(new XFlashAttack("FlashAttack", this));
        Add(new XGoBackAttack("GoBackAttack", this));
        Add(new XJumpAndAttackState("JumpAndAttack", this));
        // Reads the row, not m_noMove, so a later SetNoMove neither adds nor removes states.
        if (!behaviorCfg.NoMove) AddMovingStates();
        AddCompatibleState(new XFrozenState("Frozen", this));
        AddCompatibleState(new XDizzyState("Dizzy", this));
        Add(new XDeathState("Death", this));
        Add(new XRebornState("Reborn", this));
        Add(new XHappyState("Happy", this));
        Add(new XSleepState("Sleep", this));
        Add(new XCombatOverState("CombatOver", this));
        Add(new XBanishState("Banish", this));
    }

    private void AddMovingStates()
    {
        Add(new XLeanBackState("LeanBack", this));
        Add(new XMoveState("Move", this));
        AddCompatibleState(new XHitBackState("HitBack", this));
        AddCompatibleState(new XHitFlyState("HitFly", this));
        AddCompatibleState(new XBounceState("Bounce", this));
        Add(new XChargeState("Charge", this));
        Add(new XLeanBackAndDizzyState("LeanBackAndDizzy", this));
        Add(new XCircleMoveState("CircleMove", this));
        Add(new XGoAndBackMoveState("GoAndBackMove", this));
    }

    private void Add(XBehaviorState state) => m_fsm.AddState(state);

    /// <summary>
    /// Registers two states. For "Frozen", an XCompositeState takes the plain name, which GotoState
    /// requests reach, and the given state is found as "_Frozen".
    /// </summary>
    private void AddCompatibleState(XCompatibleState state)
    {
        Add(new XCompositeState(state.name, this));
        // The rename stands between the two Adds: the composite needs the plain name first, and
        // the state must have its own before it is registered.
        state.name = "_" + state.name;
        Add(state);
    }
}
