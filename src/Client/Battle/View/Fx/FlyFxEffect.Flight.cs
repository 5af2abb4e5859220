/*
 * Flies the projectile on render frames and tests for arrival on logic frames. SetOut fixes the
 * start, mode and duration of a leg, and its two callers then store the goal. A straight leg is
 * placed anew each frame by FlyStraight, while an arc is handed once to a tween that reports its
 * own end. Neither runs in the first step or before the delay is over.
 */
namespace Dravo.Client;

/// <summary>The ways a projectile moves: to a point, after a fighter, in an arc, and with a wobble.</summary>
public partial class FlyFxEffect
{
    private const float UsualSpeed = 8;

    private Action? m_arrived;
    private Vector3 m_src_pos;
    private Vector3 m_lockedPos;
    private float m_fly_time;
    private float m_used_time;
    private float m_delay;
    private float m_fireAngle;
    private bool m_spline_tween_fired;
    private bool m_isFollowBoneWhenDelay;

    private bool IsWaiting => IsFirstStep || GetTime() < m_delay;

    public override void OnRenderFrameUpdate()
    {
        if (m_paused || IsFirstStep) return;
        if (GetTime() < m_delay)
        {
            if (m_isFollowBoneWhenDelay && m_srcBone.IsAlive()) Object.SyncTransform(m_srcBone);
            return;
        }
        if (IsOver) return;
        if (m_mode == MODE.SPLINE_LOCK_POS) UpdateSplineLockedPos();
        else if (m_mode == MODE.LINE_LOCK_POS) FlyStraight(m_lockedPos);
        else if (m_lockedTarget.IsAlive() && m_lockedBone.IsAlive()) FlyStraight(m_lockedBone.Position);
        else FlyEnd();
    }

    /// <summary>Arrivals count on logic frames. The kind's lifetime plays no part: a projectile flies its whole way.</summary>
    public override void OnLogicFrameUpdate()
    {
        // The tween of an arc calls OnHit itself, so a distance test here could report the same
        // arrival twice.
        if (IsWaiting || IsOver || m_mode == MODE.SPLINE_LOCK_POS) return;
        // A lost target is ruled out before the distance is read. The limit is compared with a
        // squared distance: 0.25 would mean half a unit.
        if (m_mode == MODE.LINE_LOCK_TARGET && !(m_lockedTarget.IsAlive() && m_lockedBone.IsAlive())) FlyEnd();
        else if (Vector3.DistanceSquared(Object.Position, targetPosition) >= m_minDist) return;
        // A list may name a fighter twice in a row: he takes one hit, and the flight goes on.
        else if (m_mode == MODE.LINE_LOCK_TARGET && m_lockedTarget == m_last_hit_go) FlyOn();
        else OnHit();
    }

    /// <summary>
    /// An arc is moved by its tween, which m_paused alone would not hold.
    /// </summary>
    public override void Pause()
    {
        base.Pause();
        World.Current.Moves.Pause(Object);
    }

    public override void Resume()
    {
        base.Resume();
        World.Current.Moves.Resume(Object);
    }

    private void __fly_to_target(Vector3 src_pos, SceneObject tgt_object, string tgt_bone)
    {
        m_lockedTarget = tgt_object;
        m_lockedBone = AttachPointOf(tgt_object, tgt_bone);
        SetOut(src_pos, tgt_object.Position, MODE.LINE_LOCK_TARGET);
        // An arc goes to where the target is now.
        m_lockedPos = m_lockedBone.Position;
    }

    private void FlyToPoint(Vector3 point)
    {
        SetOut(Object.Position, point, MODE.LINE_LOCK_POS);
        m_lockedPos = point;
    }

    private void SetOut(Vector3 from, Vector3 to, MODE straight)
    {
        (m_src_pos, m_used_time, m_spline_tween_fired) = (from, 0, false);
        // An angle other than zero overrides the mode asked for, so m_fireAngle has to be set
        // before this.
        m_mode = m_fireAngle != 0 ? MODE.SPLINE_LOCK_POS : straight;
        m_fly_time = m_prop.GetFloat("fly_time");
        // Without a set duration the distance gives it: 12 units at a speed of 8 take 1.5 seconds.
        if (m_fly_time == 0) m_fly_time = Vector3.Distance(to, from) / m_prop.GetFloat("speed", UsualSpeed);
    }

    private void FlyStraight(Vector3 goal)
    {
        m_used_time += BattleTime.deltaTime;
        // Start and duration stay fixed while the goal may walk, so the way ends on time wherever
        // the goal has gone. After 0.5 of 2 seconds the share is 0.25; a leg without duration is
        // at its goal at once.
        float share = m_fly_time > 0 ? Math.Clamp(m_used_time / m_fly_time, 0, 1) : 1;
        Vector3 next = Steady.Lerp(m_src_pos, goal, share);
        if (randomMoveRadius > 0) next += GetSmootRandomPosDelta();
        Object.Position = next;
        Object.LookAt(goal);
    }

    private void UpdateSplineLockedPos()
    {
        if (m_spline_tween_fired) return;
        m_spline_tween_fired = true;
        Vector3 from = Object.Position, half = (m_lockedPos - from) / 2;
        // The middle is raised by the tangent of the angle times half the distance: 10 units at 45
        // degrees put it 5 above the line.
        Vector3 middle = from + half + Vector3.UnitY * (Steady.Tan(m_fireAngle * MathF.PI / 180) * half.Length());
        MoveTween arc = World.Current.Moves.Move(Object, [from, middle, m_lockedPos], m_fly_time, Ease.Linear, "", 0, isManual: true);
        arc.TurnsAlong = true;
        arc.Finished = m_arrived ??= OnHit;
    }
}
