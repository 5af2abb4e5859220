/*
 * Makes a jump out of two moves. JumpAndAttack starts the rise to the middle of the arc, and
 * OnLogicFrameUpdate starts the fall to the target once two thirds of the time have passed.
 */
namespace Dravo.Client;

/// <summary>Jumps a replay's object along an arc to a point.</summary>
public sealed class JumpAndAttackController : XBattleSmartBehaviour
{
    private Vector3 m_midPoint;
    private Vector3 m_targetPos;
    private float m_time;
    private float m_startTime;
    private bool m_isJumping;

    public void JumpAndAttack(Vector3 targetPos, float time, float fireAngle)
    {
        Vector3 start = Object.Position;
        m_midPoint = MoveController.MidOfArc(start, targetPos, fireAngle);
        (m_targetPos, m_time, m_startTime, m_isJumping) = (targetPos, time, GetTime(), true);
        Object.LookAt(targetPos);
        // A time of 0.9 gives 0.6 for the rise and 0.3 for the fall. The rise slows toward the
        // middle point, and the fall gains speed from there.
        World.Current.Moves.Move(Object, [start, m_midPoint], time * 2 / 3, Ease.OutQuint, "", 0, isManual: true);
    }

    public override void OnLogicFrameUpdate()
    {
        if (!m_isJumping || GetTime() - m_startTime <= m_time * 2 / 3) return;
        // Cleared first so that the fall is started once per jump.
        m_isJumping = false;
        World.Current.Moves.Move(Object, [m_midPoint, m_targetPos], m_time / 3, Ease.InQuint, "", 0, isManual: true);
    }
}

public static partial class BattleComponentEx
{
    public static JumpAndAttackController? GetJumpAndAttackController(this SceneObject o) => o.GetComponent<JumpAndAttackController>();
}
