/*
 * Plays a leap in two path moves, then two strikes and a teleport home, all timed from startTime.
 * The smart update steps through JUMP, DOWN, ATTACK, COMBO and BACK, and m_nextAnimTime holds the
 * moment, counted from the start, at which the next step is due. If the target is dead when a
 * strike is due, the fighter returns at once. Effects are put on the target directly here, not
 * through an attack context.
 */
namespace Dravo.Client;

/// <summary>Leaps in an arc to the cell before the target, strikes twice, and is back where it came from.</summary>
public sealed class XJumpAndAttackState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    private new enum STATE { JUMP = 0, DOWN = 1, ATTACK = 2, COMBO = 3, BACK = 4, END = 5 }

    private const float LowestArc = 2.5f;
    private const float TanOf50Degrees = 1.1917536f;

    private STATE m_state = STATE.END;
    private Vector3 m_oldPos;
    private Vector3 m_midPoint;
    private Vector3 m_targetPos;
    private SceneObject? m_target;
    private float startTime;
    private float m_nextAnimTime;

    private MoveController Mover => sceneObject.GetMoveController()!;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        startTime = GetTime();
        PlayWithSound("Attack2-1", true, "jump_attack_s_attack2-1");
        m_target = (Ps.Targets as List<SceneObject>)?.FirstOrDefault();
        // Without a living target or a position in front of it there is no leap. END is set before
        // resuming, so End has no path to stop.
        if (m_target.IsNullOrDead() || m_target.GetFrontGridPosition(1) is not { } landing)
        {
            m_state = STATE.END;
            m_behaviorCtrl.ResumeLastState();
            return;
        }
        m_targetPos = landing;
        Vector3 pos = sceneObject.Position;
        // The height is taken from the ground at this spot, so the return ends on the ground
        // whatever the fighter's own height was.
        m_oldPos = pos with { Y = GlobalManager.GetHeight(pos.X, pos.Z) };
        m_nextAnimTime = Ps.KeepTime;
        sceneObject.LookAt(m_target);
        Vector3 half = (m_targetPos - m_oldPos) / 2;
        // The peak lies above the middle of the line, high enough for a slope of 50 degrees but at
        // least LowestArc. On level ground a leap of 4 has a half of 2, and 2.38 is raised to 2.5;
        // a leap of 10 rises by about 5.96.
        m_midPoint = m_oldPos + half + Vector3.UnitY * Math.Max(LowestArc, half.Length() * TanOf50Degrees);
        // The rise takes two thirds of the keep time and the fall one third: 0.9 gives 0.6 and
        // 0.3. The JUMP case in the update uses the same share.
        Mover.PathMove([m_oldPos, m_midPoint], m_nextAnimTime * 2 / 3, Ease.InQuint, 0);
        BattleNews.PutOn(sceneObject, sceneObject, Ps.StartFxId);
        m_state = STATE.JUMP;
    }

    public override void OnSmartUpdate()
    {
        float passed = GetTime() - startTime;
        switch (m_state)
        {
            case STATE.JUMP when passed > Ps.KeepTime * 2 / 3:
                Land();
                break;
            case STATE.DOWN when m_nextAnimTime < passed:
                if (m_target.IsNullOrDead()) Return();
                else FirstStrike(m_target);
                break;
            case STATE.ATTACK when m_nextAnimTime < passed:
                if (m_target.IsNullOrDead()) Return();
                else SecondStrike(m_target);
                break;
            case STATE.COMBO when m_nextAnimTime < passed:
                Return();
                break;
            case STATE.BACK:
                // Set before resuming, so a fighter that died and is not resumed does not come
                // through here again.
                m_state = STATE.END;
                Mover.StopPathMove();
                ResumeIfAlive();
                break;
        }
    }

    /// <summary>Stopped in the air, the fighter comes down at once.</summary>
    public override void End()
    {
        if (m_state is STATE.JUMP or STATE.DOWN) Mover.StopPathMove();
        m_state = STATE.END;
        base.End();
    }

    private void Land()
    {
        // The target may have moved since the start, so the landing place is looked up again; if
        // there is none now, the first one stands.
        if (!m_target.IsNullOrDead() && m_target.GetFrontGridPosition(1) is { } landing) m_targetPos = landing;
        Mover.PathMove([m_midPoint, m_targetPos], Ps.KeepTime / 3, Ease.OutQuint, 0);
        m_state = STATE.DOWN;
    }

    private void FirstStrike(SceneObject target)
    {
        PlayWithSound("Attack2-2", true, "jump_attack_s_attack2-2");
        BattleNews.SetAbout(sceneObject, target);
        BattleNews.PutOn(sceneObject, sceneObject, Ps.FxId);
        // Added to the planned time, not to the current one, so late frames do not pile up. With a
        // landing at 0.9 and clips of 0.5 and 0.6, the second strike is due at 1.4 and the return
        // at 2.0.
        m_nextAnimTime += m_animCtrl.GetAnimationLength("Attack2-2");
        m_state = STATE.ATTACK;
        foreach (string effect in Ps.AttachEffectId) AddObjectEffecTo(target, effect, null);
    }

    private void SecondStrike(SceneObject target)
    {
        Play("Attack2-3");
        BattleNews.SetAbout(sceneObject, target);
        m_nextAnimTime += m_animCtrl.GetAnimationLength("Attack2-3");
        m_state = STATE.COMBO;
        string last = Ps.CompleteFxId;
        // An empty ID leaves out the hit effect too, since both belong to the same last blow.
        if (last.Length == 0) return;
        BattleNews.PutOn(sceneObject, sceneObject, Ps.HitFxId);
        AddObjectEffecTo(target, last, null);
    }

    private void Return()
    {
        // BACK leaves one update between the teleport and the resuming of the last state.
        m_state = STATE.BACK;
        MoveController.Teleport(sceneObject, m_oldPos, m_oldPos + GlobalManager.GetAttackDirection(sceneObject));
    }
}
