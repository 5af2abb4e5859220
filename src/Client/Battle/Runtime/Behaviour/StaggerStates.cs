/*
 * Holds the states in which a fighter is knocked about and cannot act of its own will: pushed,
 * thrown, bounced, flinching or stunned. Start reads distances and times from Ps, sets the
 * movement or clip going and notes when it will be over; an update method then waits for that time
 * and leaves. Where a state may be cut short in mid-air, End puts the fighter on its proper place,
 * so the result does not depend on how far the movement came.
 */
namespace Dravo.Client;

/// <summary>Pushed some rows along the field.</summary>
public sealed class XHitBackState(string name, BehaviorController ctrl) : XCompatibleState(name, ctrl)
{
    private float m_backOverTime;

    public override bool IsCanUseActivateSkill => false;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        Play("Idle");
        int rows = Ps.GetInt("distance");
        float time = Ps.GetFloat("keep_time");
        // Zero is the value for a push that has nowhere to go: OnSmartUpdate then finds the time
        // already past and leaves.
        m_backOverTime = 0;
        // Hit from the front (or by nobody one can see), a fighter goes backwards.
        bool isFromFront = Sender is not { } sender || Vector3.Dot(sender.Forward, sceneObject.Forward) < 0;
        Vector3? destination = isFromFront ? sceneObject.GetRearGridPosition(rows) : sceneObject.GetFrontGridPosition(rows);
        if (destination is not { } to) return;
        sceneObject.GetMoveController()!.MoveTo(to, time);
        m_backOverTime = GetTime() + time;
    }

    public override void OnSmartUpdate()
    {
        if (GetTime() > m_backOverTime) LeaveComposite();
    }
}

/// <summary>Thrown in an arc to a cell some rows away.</summary>
public sealed class XHitFlyState(string name, BehaviorController ctrl) : XCompatibleState(name, ctrl)
{
    private bool m_isFlying;
    private Vector3? m_targetPos;
    private float m_overTime;

    public override bool IsCanUseActivateSkill => false;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        // Cleared before the search for a cell, since End moves the fighter to any position it
        // finds here, and one left from an earlier throw would carry it off.
        m_targetPos = null;
        m_isFlying = false;
        Play("Idle");
        int d = Ps.GetInt("distance");
        int facing = GridManager.instance.GetDirZFactor(Sender ?? sceneObject);
        // The sign of the distance turns the direction and its size counts the rows. With a facing
        // of 1, a distance of -2 means two rows in direction -1. The facing is the sender's, or
        // the fighter's own if there is no sender.
        if (GridManager.instance.GetGridByZDistance(sceneObject.Position, Math.Abs(d), facing * (d < 0 ? -1 : 1)) is not { } cell)
        {
            m_behaviorCtrl.ResumeLastState();
            return;
        }
        m_targetPos = GridManager.instance.ToWorldCoord(cell);
        float time = Ps.GetFloat("keep_time");
        m_overTime = GetTime() + time;
        sceneObject.GetMoveController()!.HitFly(m_targetPos.Value, time, Ps.GetFloat("angle", 30));
        m_isFlying = true;
    }

    public override void OnSmartUpdate()
    {
        if (!m_isFlying || GetTime() < m_overTime) return;
        // Lowered first, so that the landing is handled once. Its visual effect and attached
        // effects belong to a flight that ran its full time; one cut short only gets its position
        // from End.
        m_isFlying = false;
        string fx = Ps.GetString("hit_fx_id");
        if (fx.Length > 0) m_avatarCtrl.AddFX(sceneObject, fx, "");
        foreach (string effect in Ps.GetStringList("attach_effect_id")) AddObjectEffecTo(sceneObject, effect, null);
        m_behaviorCtrl.ResumeLastState();
    }

    /// <summary>Cut short, the flight ends on the ground at once.</summary>
    public override void End()
    {
        // The movement has to stop before the position is set, or it could carry the fighter away
        // from the landing cell again.
        World.Current.Moves.Stop(sceneObject, MoveController.HitFlyName);
        if (m_targetPos is { } pos) sceneObject.Position = pos;
        base.End();
    }
}

/// <summary>Thrown straight up, and back to where it was.</summary>
public sealed class XBounceState(string name, BehaviorController ctrl) : XCompatibleState(name, ctrl)
{
    private string m_fx_uid = "";
    private Vector3 m_oldPos;
    private float m_over_time;

    public override bool IsCanUseActivateSkill => false;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        string fx = Ps.GetString("fx_id");
        // Empty when the effect names no fx; End uses that to see whether there is one to remove.
        m_fx_uid = fx.Length > 0 ? m_avatarCtrl.AddFX(sceneObject, fx, "") : "";
        Play("Idle");
        m_oldPos = sceneObject.Position;
        (float floating, float keep) = (Ps.GetFloat("floating_time"), Ps.GetFloat("keep_time"));
        // A floating time of 0.5 and a keep time of 1 hold the state for 1.5 seconds.
        m_over_time = GetTime() + floating + keep;
        sceneObject.CheckAddComponent<BounceController>()!.Bounce(Ps.GetFloat("height"), floating, keep);
    }

    public override void OnLogicFrameUpdate()
    {
        if (GetTime() > m_over_time) LeaveComposite();
    }

    public override void End()
    {
        base.End();
        if (m_fx_uid.Length > 0) m_avatarCtrl.RemoveFX(m_fx_uid);
        // Back to the exact starting place, also when the bounce is cut short on its way.
        sceneObject.Position = m_oldPos;
    }
}

/// <summary>Flinches.</summary>
public sealed class XLeanBackState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    private float m_timeOver;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        Play("Damage");
        // The state lasts for one play of the clip.
        m_timeOver = GetTime() + m_animCtrl.GetAnimationLength("Damage");
    }

    public override void OnSmartUpdate()
    {
        if (GetTime() > m_timeOver) m_behaviorCtrl.ResumeLastState();
    }
}

/// <summary>Flinches and then reels.</summary>
public sealed class XLeanBackAndDizzyState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    private new enum STATE { LEAN_BACK = 0, IDLE2STUN = 1, DIZZY = 2, FINISH = 3 }

    private STATE m_state;
    private float m_overTime;
    private string m_fx_uid = "";

    public override bool IsCanUseActivateSkill => false;

    /// <summary>
    /// A request for one of these three states may interrupt; any other name is refused.
    /// </summary>
    public override bool CanTransferTo(string new_state, JsonTree ps) => new_state is "Happy" or "CombatOver" or "Death";

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        // The fx appears only in the DIZZY phase, so an id from an earlier run must not be left
        // for End to remove.
        m_fx_uid = "";
        PlayPhase("Damage", STATE.LEAN_BACK);
    }

    public override void OnSmartUpdate()
    {
        // Each phase ends when its time is up. Clips of 0.5 and 0.4 seconds and a keep time of 3
        // make about 3.9 seconds in all.
        if (m_state == STATE.FINISH || GetTime() <= m_overTime) return;
        switch (m_state)
        {
            case STATE.LEAN_BACK:
                PlayPhase("Idle2Stun", STATE.IDLE2STUN);
                break;
            case STATE.IDLE2STUN:
                PlayPhase("Stun", STATE.DIZZY);
                m_fx_uid = m_avatarCtrl.AddFX(sceneObject, Ps.GetString("fx_id"), "");
                // Must follow PlayPhase, which has just set the time to the length of the clip;
                // the stun lasts as long as the effect says, or 3 seconds.
                m_overTime = GetTime() + Ps.GetFloat("keep_time", 3);
                break;
            case STATE.DIZZY:
                m_state = STATE.FINISH;
                m_behaviorCtrl.ResumeLastState();
                break;
        }
    }

    public override void End()
    {
        m_avatarCtrl.RemoveFX(m_fx_uid);
        base.End();
    }

    private void PlayPhase(string clip, STATE state)
    {
        Play(clip);
        m_state = state;
        m_overTime = GetTime() + m_animCtrl.GetAnimationLength(clip);
    }
}
