/*
 * Dashes to a cell beside the first target, strikes there and dashes back to the starting place.
 * The logic update watches FLASH and BACK, while ATTACK has no branch there and waits for the
 * animation event set in Strike. A target that dies during the dash is not struck; the fighter
 * turns back at once. The base class's End clears the animation event and takes off the armour.
 */
namespace Dravo.Client;

/// <summary>Dashes to the first target, strikes and dashes back.</summary>
public sealed class XGoBackAttack(string name, BehaviorController ctrl) : XArmouredAttackState(name, ctrl)
{
    private new enum STATE { FLASH = 0, ATTACK = 1, BACK = 2, END = 3 }

    /// <summary>
    /// Serves as the length of the move and as the wait before the strike, so both end together.
    /// </summary>
    private const float DashTime = 0.2f;

    private STATE m_state = STATE.END;
    private float m_overTime;
    private SceneObject? m_target;
    private Vector3 m_oldPos;

    public override bool IsTrackable => false;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_target = FirstTarget;
        // Checked before the armour goes on and m_oldPos is stored, so leaving here has nothing to
        // undo.
        if (m_target.IsNullOrDead())
        {
            Leave();
            return;
        }
        PutOnArmour();
        m_oldPos = sceneObject.Position;
        m_state = STATE.FLASH;
        m_overTime = GetTime() + DashTime;
        // With no cell on either side the dash is left out, but the strike still follows from the
        // spot after DashTime.
        if (CellBeside(m_target) is var cell && cell != GridManagerBase.NO_GRID) Dash(GridManager.instance.GetGridCenter(cell));
    }

    public override void OnLogicFrameUpdate()
    {
        // BACK lasts only until the next logic update and does not wait for the dash to finish.
        if (m_state == STATE.BACK) Leave();
        else if (m_state == STATE.FLASH && m_target.IsNullOrDead()) GoBack();
        else if (m_state == STATE.FLASH && m_overTime < GetTime()) Strike();
    }

    /// <summary>A healer goes behind its friend, everybody else in front of the enemy.</summary>
    private int CellBeside(SceneObject target)
    {
        bool isHeal = GetDamageType() == DAMAGE_TYPE.HEAL;
        int first = isHeal ? target.GetRearGrid(1) : target.GetFrontGrid(1);
        // The other side is the second choice, and it may be NO_GRID as well, so the caller has to
        // check.
        if (first != GridManagerBase.NO_GRID) return first;
        return isHeal ? target.GetFrontGrid(1) : target.GetRearGrid(1);
    }

    private void Strike()
    {
        m_state = STATE.ATTACK;
        sceneObject.LookAt(m_target);
        // Set before the attack runs, so the way back is already arranged whatever the attack
        // brings about.
        m_animCtrl.AddAnimationEvent(1, _ => GoBack());
        AttackMgr.instance.ExecSkillAttack(GetAttackContext());
    }

    private void GoBack()
    {
        m_state = STATE.BACK;
        Dash(m_oldPos);
    }

    private void Dash(Vector3 to) =>
        World.Current.Moves.Move(sceneObject, to, DashTime, Ease.OutQuint, "XGoBackAttack_Go", isManual: true);

    private void Leave()
    {
        m_state = STATE.END;
        ResumeIfAlive();
    }
}
