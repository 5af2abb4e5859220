namespace Dravo.Client;

/// <summary>
/// A projectile: flies straight or in an arc to a fighter or a point, tells whom it hits, and goes on to the next target
/// or ends. How it moves is in FlyFxEffect.Flight.cs.
/// </summary>
[FxKind("fly")]
[FxKind("fly_sin")]
[FxKind("spline_fly")]
public partial class FlyFxEffect : FxEffect
{
    public new enum STATE { FLY = 0, END = 1 }

    public enum MODE { LINE_LOCK_POS = 0, LINE_LOCK_TARGET = 1, SPLINE_LOCK_POS = 2 }

    private STATE m_state;
    private MODE m_mode;
    private SceneObject? m_srcBone;
    private string m_tgt_bone_name = "";
    private SceneObject? m_lockedTarget;
    private SceneObject? m_lockedBone;
    private SceneObject? m_last_hit_go;
    private List<SceneObject>? m_targets;
    private int m_targetIdx;
    private bool m_over_called;

    /// <summary>Squared distance at which it has arrived.</summary>
    protected float m_minDist = 0.1f;

    protected bool IsOver => m_state == STATE.END;

    /// <summary>It followed a fighter who is no more.</summary>
    protected bool HasLostTarget => m_mode == MODE.LINE_LOCK_TARGET && !m_lockedBone.IsAlive();

    /// <summary>Where it flies to, and where it has hit.</summary>
    protected Vector3 targetPosition => m_mode == MODE.LINE_LOCK_TARGET && m_lockedBone.IsAlive() ? m_lockedBone.Position : m_lockedPos;

    public override void Init(JsonTree ps)
    {
        try
        {
            base.Init(ps);
            (m_last_hit_go, m_lockedTarget, m_lockedBone, m_lockedPos) = (null, null, null, default);
            (m_over_called, m_targetIdx, m_state) = (false, -1, STATE.FLY);
            InitRandomVariables();
            GoToStart(ps.GetSceneObject("src_object"));
            ShowTemplate(isFlying: true);
            Aim();
            m_delay = GetTime() + ps.GetFloat("fly_delay");
            m_isFollowBoneWhenDelay = ps.GetInt("is_follow_bone_when_delay") == 1;
            LaterInit(ps);
        }
        catch (Exception e)
        {
            GlobalManager.LogException(e);
            FlyEnd();
        }
    }

    /// <summary>Arrived: leaves its traces, tells it, and flies on if there is someone left.</summary>
    public virtual void OnHit()
    {
        int life = Life;
        try
        {
            LeaveTraces();
        }
        catch (Exception e)
        {
            GlobalManager.LogException(e);
        }
        Tell(m_hit_call_back, "on_hit", m_lockedTarget);
        if (Life != life) return;
        m_last_hit_go = m_lockedTarget;
        FlyOn();
    }

    public virtual void FlyEnd()
    {
        int life = Life;
        m_state = STATE.END;
        if (!m_over_called)
        {
            m_over_called = true;
            Tell(m_over_call_back, "on_over");
            if (Life != life) return;
        }
        float delay = m_prop.GetFloat("hit_delay_hidden_time");
        if (delay > 0) DelayCall(delay, _ => OnPlayOver());
        else OnPlayOver();
    }

    /// <summary>An arc is a move of its own: left running, it would carry the object on in its next life.</summary>
    public override void Dispose()
    {
        World.Current.Moves.StopAll(Object);
        (m_targets, m_lockedTarget, m_lockedBone, m_last_hit_go, m_srcBone) = (null, null, null, null, null);
        base.Dispose();
    }

    private void GoToStart(SceneObject? src)
    {
        m_srcBone = null;
        if (src.IsAlive())
        {
            m_srcBone = AttachPointOf(src, m_prop.GetString("src_bone", HitPoint));
            Object.SyncTransform(m_srcBone);
        }
        else
        {
            Object.Position = PositionOf("src_pos");
        }
    }

    private void Aim()
    {
        m_fireAngle = m_prop.GetFloat("angle");
        m_tgt_bone_name = m_prop.GetString("tgt_bone", HitPoint);
        m_targets = m_prop.GetObject("targets") as List<SceneObject>;
        SceneObject? target = m_targets is null ? m_prop.GetSceneObject("target_object") : GetNextFlyTarget();
        if (target.IsAlive()) __fly_to_target(Object.Position, target, m_tgt_bone_name);
        else FlyToPoint(PositionOf("tgt_pos"));
    }

    private SceneObject? GetNextFlyTarget()
    {
        while (++m_targetIdx < m_targets?.Count)
            if (!m_targets[m_targetIdx].IsNullOrDead() && m_targets[m_targetIdx].IsTrackable()) return m_targets[m_targetIdx];
        return null;
    }

    private void FlyOn()
    {
        if (GetNextFlyTarget() is { } next) __fly_to_target(m_last_hit_go.IsAlive() ? m_last_hit_go.Position : Object.Position, next, m_tgt_bone_name);
        else FlyEnd();
    }

    private void LeaveTraces()
    {
        if (m_prop.GetBool("is_attach_after_hit") && m_mode == MODE.LINE_LOCK_TARGET && m_lockedBone.IsAlive()) Object.SetParent(m_lockedBone);
        ShowHit(m_lockedTarget, m_tgt_bone_name);
        if (GlobalManager.instance.isPlayback) return;
        if (m_prop.GetBool("is_create_corpse"))
        {
            XGridPos cell = GridManager.instance.FindEmptyGridNearby2(Object, front_to_behind: false, rand: true);
            GlobalManager.instance.currentBattleState?.CreateCorpse(GridManager.instance.GetGridCenter(cell.x, cell.z));
        }
    }
}
