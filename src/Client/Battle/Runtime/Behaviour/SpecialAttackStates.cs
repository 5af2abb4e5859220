/*
 * Holds execute states that do more than strike once on the spot: they dash, jump from target to
 * target, store up damage or ride inside an enemy. The base Start gives them the skill and its
 * targets, and the base End clears the animation events and reports that the skill is over. In
 * between, the update methods step through the phases in m_state, or in XFuseState watch
 * m_isHidden, and compare GetTime() with m_overTime. A strike goes through AttackMgr with the
 * context from GetAttackContext. What a state changes on its fighter, such as armour, listeners or
 * visibility, is undone in its End, since a state can also be cut short.
 */
namespace Dravo.Client;

/// <summary>Base of the special attacks that put on super armour while they run.</summary>
public abstract class XArmouredAttackState(string name, BehaviorController ctrl) : XSkillExecuteState(name, ctrl)
{
    /// <summary>
    /// Remembers that AddBati is still owed a ReduceBati. It is a flag and not a count, so
    /// PutOnArmour may be called only once in a run.
    /// </summary>
    private bool m_hasBati;

    protected void PutOnArmour()
    {
        m_hasBati = true;
        m_behaviorCtrl.AddBati();
    }

    protected void TakeOffArmour()
    {
        // A state that left before it put the armour on must not lower it, or it would take away
        // what something else had raised.
        if (!m_hasBati) return;
        m_hasBati = false;
        m_behaviorCtrl.ReduceBati();
    }

    /// <summary>However the state is left, it lowers what it raised.</summary>
    public override void End()
    {
        // The armour goes before base.End fires "skill_exe_state_end", so listeners to that event
        // find it already lowered.
        TakeOffArmour();
        base.End();
    }
}

/// <summary>Dashes to the first target, strikes and dashes back.</summary>
public sealed class XGoBackAttack(string name, BehaviorController ctrl) : XArmouredAttackState(name, ctrl)
{
    private new enum STATE { FLASH = 0, ATTACK = 1, BACK = 2, END = 3 }

    private const float DashTime = 0.2f;

    /// <summary>
    /// OnLogicFrameUpdate has no branch for END, nor for ATTACK, whose end comes from an animation
    /// event.
    /// </summary>
    private STATE m_state = STATE.END;
    private float m_overTime;
    private SceneObject? m_target;
    private Vector3 m_oldPos;

    public override bool IsTrackable => false;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_target = FirstTarget;
        if (m_target.IsNullOrDead())
        {
            // Nothing has been changed yet, neither armour nor place, so there is nothing to go
            // back to.
            Leave();
            return;
        }
        PutOnArmour();
        m_oldPos = sceneObject.Position;
        m_state = STATE.FLASH;
        m_overTime = GetTime() + DashTime;
        // With no cell on either side the fighter stays where it is, but the phase runs on and it
        // strikes from there after the same 0.2 seconds.
        if (CellBeside(m_target) is var cell && cell != GridManagerBase.NO_GRID) Dash(GridManager.instance.GetGridCenter(cell));
    }

    public override void OnLogicFrameUpdate()
    {
        // The order counts: a target that died during the dash is caught before the time is
        // checked, so the fighter turns back without a strike. In BACK the state is left on the
        // next logic frame, without waiting for the 0.2 seconds of the return dash.
        if (m_state == STATE.BACK) Leave();
        else if (m_state == STATE.FLASH && m_target.IsNullOrDead()) GoBack();
        else if (m_state == STATE.FLASH && m_overTime < GetTime()) Strike();
    }

    /// <summary>A healer goes behind its friend, everybody else in front of the enemy.</summary>
    private int CellBeside(SceneObject target)
    {
        bool isHeal = GetDamageType() == DAMAGE_TYPE.HEAL;
        // A healer tries the rear cell and then the front one, an attacker the front and then the
        // rear; NO_GRID comes back only if both are missing.
        int first = isHeal ? target.GetRearGrid(1) : target.GetFrontGrid(1);
        if (first != GridManagerBase.NO_GRID) return first;
        return isHeal ? target.GetFrontGrid(1) : target.GetRearGrid(1);
    }

    private void Strike()
    {
        m_state = STATE.ATTACK;
        sceneObject.LookAt(m_target);
        // The way back begins when the animation has played to its end, 1 being the whole length.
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

/// <summary>Appears beside each target in turn, strikes it, and returns.</summary>
public sealed class XFlashAttack(string name, BehaviorController ctrl) : XArmouredAttackState(name, ctrl)
{
    private new enum STATE { PRE = 0, FLASH = 1, ATTACK = 2, BACK = 3, END = 4 }

    private const string Clip = "Attack2_2";

    /// <summary>
    /// The targets still to be visited. It is a copy, because Strike takes fighters out of it and
    /// m_find_r should keep the full list.
    /// </summary>
    private readonly List<SceneObject> m_targets = [];
    private STATE m_state = STATE.END;
    private float m_overTime;
    private SceneObject? m_target;
    private Vector3 m_oldPos;

    public override bool IsTrackable => false;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_targets.Clear();
        m_targets.AddRange(m_find_r.targets);
        if (m_targets.Count == 0)
        {
            Leave();
            return;
        }
        PutOnArmour();
        m_oldPos = sceneObject.Position;
        // Zero lies in the past, so PRE does not wait: it gives way to FLASH on one logic frame
        // and the first jump follows on the next.
        m_overTime = 0;
        m_state = STATE.PRE;
    }

    public override void OnLogicFrameUpdate()
    {
        if (m_state == STATE.END) return;
        // Stands before the time check, so the return is never held up by m_overTime. The last
        // argument of Teleport is a point ahead of the old place in the direction of attack.
        if (m_state == STATE.BACK)
        {
            MoveController.Teleport(sceneObject, m_oldPos, m_oldPos + GlobalManager.GetAttackDirection(sceneObject));
            Leave();
            return;
        }
        if (m_overTime >= GetTime()) return;
        if (m_state == STATE.PRE) m_state = STATE.FLASH;
        else if (m_state == STATE.FLASH) AppearAtNext();
        else Strike();
    }

    private void AppearAtNext()
    {
        // Takes the first one still alive. The dead are skipped but stay in the list, and when
        // only they are left, or nobody, the fighter goes home.
        m_target = m_targets.Find(static t => !t.IsNullOrDead());
        if (m_target is null)
        {
            m_state = STATE.BACK;
            return;
        }
        int cell = GridManager.instance.FindEmptyGridNearby(m_target, front_to_behind: false, rand: false);
        MoveController.Teleport(sceneObject, GridManager.instance.GetPlaceInField(cell), m_target);
        PlayWithSound(Clip, true, "flash_attack_s_attack2");
        // The blow falls when the clip has played out. After it m_overTime is already past, so the
        // next target's turn comes on the following logic frame.
        m_overTime = GetTime() + m_animCtrl.GetAnimationLength(Clip);
        m_state = STATE.ATTACK;
    }

    private void Strike()
    {
        AttackContext context = GetAttackContext();
        // The attack is given the whole remaining list. With A, B and C alive throughout, the
        // three strikes get A, B, C, then B, C, then C.
        context.targets = m_targets;
        AttackMgr.instance.ExecSkillAttack(context);
        // Without this the search in AppearAtNext would find the same living target again and the
        // state would not end.
        m_targets.Remove(m_target!);
        m_state = STATE.FLASH;
    }

    private void Leave()
    {
        m_state = STATE.END;
        ResumeIfAlive();
    }
}

/// <summary>Stands and takes in the damage it suffers, then strikes with all of it.</summary>
public sealed class XAbsorbStrikeState : XArmouredAttackState
{
    private new enum STATE { ABSORB = 0, ATTACK = 1, END = 2 }

    /// <summary>
    /// Kept in a field because End has to remove the very delegate that Start registered.
    /// </summary>
    private readonly CsCallbackFunc m_onDamage;
    private STATE m_state;
    private float m_overTime;
    private int m_totalDamage;

    public XAbsorbStrikeState(string name, BehaviorController ctrl) : base(name, ctrl) =>
        m_onDamage = e => m_totalDamage += (e.ps.GetObject("damage_result") as DamageCalContext)?.value ?? 0;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        // The sum of an earlier run must be gone before the listener is set.
        m_totalDamage = 0;
        m_eventCtrl.SetEventListener("damage_modify", m_propCtrl, m_onDamage, false);
        m_state = STATE.ABSORB;
        m_overTime = GetTime() + KeepTime;
        Play("Attack2_Run");
        PutOnArmour();
    }

    public override void OnSmartUpdate()
    {
        // END is reached by the strike, so the state is left one update after it.
        if (m_state == STATE.END) m_behaviorCtrl.ResumeLastState();
        else if (GetTime() <= m_overTime) return;
        else if (m_state == STATE.ABSORB) WindUp();
        else Strike();
    }

    public override void End()
    {
        m_eventCtrl.RemoveEventListener("damage_modify", m_propCtrl, m_onDamage);
        base.End();
    }

    private void WindUp()
    {
        m_state = STATE.ATTACK;
        Play("Attack2_Attack");
        // The blow falls at 70 percent of the clip: one of 1 second strikes after 0.7. The
        // listener is still set, so damage taken during the wind-up counts too.
        m_overTime = GetTime() + 0.7f * m_animCtrl.GetAnimationLength("Attack2_Attack");
    }

    private void Strike()
    {
        AttackContext context = GetAttackContext();
        // GetAttackContext starts extraAttack at 0, so hits of 300 and 200 add 500 to the strike.
        context.extraAttack += m_totalDamage;
        m_state = STATE.END;
        AttackMgr.instance.ExecSkillAttack(context);
    }
}

/// <summary>Vanishes into the first target, strikes, and rides along until its time is over or the target is dead.</summary>
public sealed class XFuseState : XSkillExecuteState
{
    private readonly CsCallbackFunc m_onTargetDied;
    /// <summary>
    /// True only between joining a target and End; it keeps OnSmartUpdate idle when there was
    /// nobody to join.
    /// </summary>
    private bool m_isHidden;
    private float m_overTime;
    private string m_hiddenCompleteFxID = "";
    private SceneObject? m_target;

    public XFuseState(string name, BehaviorController ctrl) : base(name, ctrl) =>
        m_onTargetDied = _ => m_behaviorCtrl.ResumeLastState();

    public override bool IsTrackable => false;

    public override bool IsCanUseActivateSkill => false;

    public override bool IsCanPauseAnimation => false;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_avatarCtrl.SetVisible(false);
        m_hiddenCompleteFxID = Ps.GetString("complete_fx_id");
        m_target = FirstTarget;
        if (m_target.IsNullOrDead())
        {
            // Null tells End that no target was joined. A dead target would otherwise be taken for
            // one, and the fighter sent to its formation place.
            m_target = null;
            m_behaviorCtrl.ResumeLastState();
            return;
        }
        m_target.GetEventController()?.SetEventListener("die", m_propCtrl, m_onTargetDied, false);
        // Set before the strike: if that kills the target at once, the listener ends the state and
        // End clears the flag, which must not be raised again afterwards.
        m_isHidden = true;
        m_overTime = GetTime() + KeepTime;
        AttackMgr.instance.ExecSkillAttack(GetAttackContext());
    }

    public override void OnSmartUpdate()
    {
        if (!m_isHidden) return;
        // Until the time is up the hidden fighter is put on the target's position with each
        // update.
        if (GetTime() > m_overTime || m_target.IsNullOrDead()) m_behaviorCtrl.ResumeLastState();
        else sceneObject.Position = m_target.Position;
    }

    public override void End()
    {
        base.End();
        m_isHidden = false;
        if (m_target.IsAlive()) m_target.GetEventController()?.RemoveEventListener("die", m_propCtrl, m_onTargetDied);
        // One that found nobody to join has not left its place.
        if (m_target is not null) ReturnToFormation();
        m_avatarCtrl.SetVisible(true);
        if (m_hiddenCompleteFxID.Length > 0) m_avatarCtrl.AddFX(sceneObject, m_hiddenCompleteFxID, "");
    }

    private void ReturnToFormation()
    {
        if (GlobalManager.instance.GetCurrentFormationController(sceneObject) is not { } side) return;
        // The place is looked up in the formation and not remembered from the start, so it is the
        // one valid now. Without a formation controller the fighter stays where the target last
        // took it.
        Vector3 place = GridManager.instance.GetPlaceInField(side.FindPositionInFormation(sceneObject));
        MoveController.Teleport(sceneObject, place, place + GlobalManager.GetAttackDirection(sceneObject));
    }
}
