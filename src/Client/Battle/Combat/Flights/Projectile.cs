/*
 * Carries one shot from its muzzle to a fighter or a point. SetOut picks the first target and a
 * Way. Move then drives the straight ways, while for an arc it only raises m_isInArc, and
 * MoveInArc does the flying. Straight shots arrive in Look, arcs in MoveInArc; both go through
 * Arrive, which reports the hit, and FlyOn, which aims at the next of m_targets or ends. Flights
 * uses these objects again unless IsKept is set, so SetOut has to clear the old targets and
 * Release has to drop them.
 */
namespace Dravo.Client;

/// <summary>Flies straight or in an arc to a fighter or a point, tells whom it hits, and goes on to the next target or ends.</summary>
public sealed class Projectile : Flight
{
    private enum Way { ToPoint, AfterFighter, Arc }

    /// <summary>Squared distance at which it has arrived.</summary>
    private const float Near = 0.1f;

    private readonly Wobble m_wobble = new();
    private Way m_way;
    private SceneObject? m_muzzle;
    private SceneObject? m_target;
    private SceneObject? m_targetBone;
    private SceneObject? m_lastHit;
    private List<SceneObject>? m_targets;
    private int m_targetIdx;
    private string m_boneName = "";
    private Vector3 m_from;
    private Vector3 m_goal;
    /// <summary>
    /// Compared with a squared distance, so 0.1 means about 0.32 units.
    /// </summary>
    private float m_near;
    private float m_angle;
    private float m_speed;
    /// <summary>
    /// Other than 0, it fixes the time of each leg and m_speed no longer counts.
    /// </summary>
    private float m_wantedTime;
    private float m_time;
    private float m_used;
    private float m_delay;
    private bool m_isInArc;
    private bool m_waitsWithMuzzle;
    private bool m_leavesGrave;

    /// <summary>On whom or where it ends.</summary>
    public SceneObject? TargetBone => m_targetBone;

    /// <summary>Where it ends, as things are now.</summary>
    public Vector3 Goal => m_way == Way.AfterFighter && m_targetBone.IsAlive() ? m_targetBone.Position : m_goal;

    private bool HasLostTarget => !m_target.IsAlive() || !m_targetBone.IsAlive();

    protected override void SetOut(FxRecord ps)
    {
        (m_lastHit, m_target, m_targetBone, m_goal) = (null, null, null, default);
        m_targetIdx = -1;
        // Drawn before anything below can throw, so a shot that fails to set out still takes its
        // random numbers.
        m_wobble.Begin(ps, GetTime());
        // One that circles has arrived where its circle begins.
        m_near = ps.Type == "fly_surround" ? ps.SurroundRadius : Near;
        (m_angle, m_speed, m_wantedTime) = (ps.Angle, ps.Speed, ps.FlyTime);
        m_delay = GetTime() + ps.FlyDelay;
        m_waitsWithMuzzle = ps.IsFollowBoneWhenDelay;
        m_leavesGrave = ps.IsCreateCorpse;
        m_boneName = ps.TgtBone;
        // Only a destroyed source is refused. Without a muzzle, ps.Start must have a place; if
        // not, it throws, and Begin ends the flight.
        m_muzzle = ps.SrcObject is { IsDestroyed: false } src ? AttachPointOf(src, ps.Muzzle) : null;
        Position = m_muzzle?.Position ?? ps.Start;
        m_targets = ps.Targets;
        // With a list, TargetObject is not looked at. If nobody in the list will do, the shot
        // needs tgt_pos.
        SceneObject? target = m_targets is null ? ps.TargetObject : NextTarget();
        if (target.IsAlive()) Aim(Position, target);
        else Aim(ps.Goal);
    }

    protected override void Move()
    {
        if (GetTime() < m_delay)
        {
            if (m_waitsWithMuzzle && m_muzzle.IsAlive()) Position = m_muzzle.Position;
        }
        else if (m_way == Way.Arc)
        {
            // The arc begins where the shot is now, as the muzzle may have carried it along during
            // the delay.
            if (!m_isInArc) (m_isInArc, m_from) = (true, Position);
        }
        else if (m_way == Way.ToPoint)
        {
            GoStraight(m_goal);
        }
        else if (HasLostTarget)
        {
            // Ends without a hit: on_over is told, on_hit is not.
            End();
        }
        else
        {
            // The goal is read anew at each step but the time stays. With m_time 2, after 1 the
            // shot is midway between m_from and wherever the target stands now.
            GoStraight(m_targetBone!.Position);
        }
    }

    protected override void Look()
    {
        if (m_way == Way.Arc || GetTime() < m_delay) return;
        if (m_way == Way.AfterFighter && HasLostTarget) End();
        else if (Vector3.DistanceSquared(Position, m_way == Way.AfterFighter ? m_targetBone!.Position : m_goal) >= m_near) return;
        // A list may name a fighter twice in a row: he takes one hit, and the flight goes on.
        else if (m_way == Way.AfterFighter && m_target == m_lastHit) FlyOn();
        else Arrive();
    }

    protected override void MoveInArc()
    {
        if (!m_isInArc) return;
        m_used += BattleTime.deltaTime;
        float share = m_time > 0 ? Math.Min(1, m_used / m_time) : 1;
        // For 45 degrees and a goal 10 away, half is 5 long and the top lies 5 above the straight
        // line. At share 0.25 the shot is 5 * 4 * 0.25 * 0.75 = 3.75 above it.
        Vector3 half = (m_goal - m_from) / 2;
        float height = Steady.Tan(m_angle * MathF.PI / 180) * half.Length();
        Vector3 next = share < 1 ? m_from + half * (2 * share) + Vector3.UnitY * (height * 4 * share * (1 - share)) : m_goal;
        (Heading, Position) = (next - Position, next);
        if (share < 1) return;
        m_isInArc = false;
        // An arc doesn't ask whether its target still lives or stands there; m_target is reported
        // all the same.
        Arrive();
    }

    internal override void Release()
    {
        // Free shots wait in a static stack, where these references would keep fighters of a past
        // battle in memory.
        base.Release();
        (m_targets, m_target, m_targetBone, m_lastHit, m_muzzle) = (null, null, null, null, null);
    }

    private SceneObject? NextTarget()
    {
        // Goes only forward through the list, past the dead and the untrackable. Without a list
        // the comparison with null is false, and the result is null.
        while (++m_targetIdx < m_targets?.Count)
            if (!m_targets[m_targetIdx].IsNullOrDead() && m_targets[m_targetIdx].IsTrackable()) return m_targets[m_targetIdx];
        return null;
    }

    /// <summary>An arc goes to where the target is now.</summary>
    private void Aim(Vector3 from, SceneObject target)
    {
        m_target = target;
        m_targetBone = AttachPointOf(target, m_boneName);
        m_goal = m_targetBone.Position;
        Aim(from, target.Position, Way.AfterFighter);
    }

    private void Aim(Vector3 point)
    {
        m_goal = point;
        Aim(Position, point, Way.ToPoint);
    }

    private void Aim(Vector3 from, Vector3 to, Way straight)
    {
        (m_from, m_used, m_isInArc) = (from, 0, false);
        m_way = m_angle != 0 ? Way.Arc : straight;
        // 12 units at speed 6 take 2. A time of 0 puts the shot at its goal in the next move.
        m_time = m_wantedTime != 0 ? m_wantedTime : Vector3.Distance(to, from) / m_speed;
    }

    private void GoStraight(Vector3 goal)
    {
        m_used += BattleTime.deltaTime;
        float share = m_time > 0 ? Math.Clamp(m_used / m_time, 0, 1) : 1;
        // Reckoned from m_from, not from the last Position, so the wobble doesn't add up.
        Position = Steady.Lerp(m_from, goal, share) + m_wobble.Next(GetTime());
        Heading = goal - Position;
    }

    /// <summary>Leaves its traces, tells it, and flies on if there is someone left.</summary>
    private void Arrive()
    {
        Guard.Run(this, static shot => shot.LeaveTraces());
        Hit(m_target);
        // The listener may have cancelled the flight during the call.
        if (IsOver) return;
        m_lastHit = m_target;
        FlyOn();
    }

    private void FlyOn()
    {
        if (NextTarget() is { } next) Aim(m_lastHit.IsAlive() ? m_lastHit.Position : Position, next);
        else End();
    }

    private void LeaveTraces()
    {
        ShowHit(m_target, m_boneName);
        if (!m_leavesGrave || GlobalManager.instance.isPlayback || !Sender.IsAlive()) return;
        GridManager.instance.GetGridXZ(Position, out int x, out int z);
        XGridPos cell = GridManagerBase.GetGridPosByGridID(GridManager.instance.FindEmptyGridNearby(Sender, x, z, front_to_behind: false, rand: true));
        GlobalManager.instance.currentBattleState?.CreateCorpse(GridManager.instance.GetGridCenter(cell.x, cell.z));
    }
}
