/*
 * Runs the wind-up of a skill. Start reads the skill from the start parameters, plays its action
 * and fills m_find_r with targets and spots; the teleport, the visual effects, the effects on the
 * fighter itself and the jump to the execute state then wait as animation events on that action.
 * Turning, teleport and effects all read m_find_r, so the search must come before them. End drops
 * the waiting events and reports the skill as broken unless an execute state follows.
 */
namespace Dravo.Client;

/// <summary>
/// The first half of a skill: the action plays, targets are found, the fighter turns, and at the skill's moment its execute
/// state takes over. All moments are fractions of the action's length.
/// </summary>
public sealed class XSkillPrepareState : XBehaviorState, ISkillPrepareState
{
    private readonly CsCallbackFunc m_gotoExecute;
    private readonly SkillFindTargetsResult m_find_r = new();
    private readonly JsonTree m_actionPs = JsonTree.Create("sound", "", "name", "");
    private readonly JsonTree m_brokenPs = JsonTree.Create("skill_id", "");
    private JsonTree? m_skillProp;

    public XSkillPrepareState(string name, BehaviorController ctrl) : base(name, ctrl) => m_gotoExecute = _ => __try_goto_execute_state();

    public string skillID => m_skillProp?.GetString("id") ?? "";

    /// <summary>The skill's action, or "Attack1" for a figure that has no such clip.</summary>
    public static string ActionOf(JsonTree skill, AnimationController anim)
    {
        string action = skill.GetString("execute_action_id");
        return anim.HaveState(action) ? action : "Attack1";
    }

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_skillProp = Ps.GetSubJsonTree("skill_prop");
        // The result object is reused, so the targets and spots of the previous skill must go
        // before a new search or an early return.
        m_find_r.Clear();
        if (m_skillProp is null || m_behaviorCtrl.refTarget is not { } target)
        {
            // Without a skill or a reference target nothing has been scheduled yet, so the fighter
            // only goes on alert.
            m_behaviorCtrl.Alert();
            return;
        }
        PlayAction(m_skillProp);
        SkillHelper.FindTarget(sceneObject, target.Position, m_skillProp, m_find_r);
        if (m_find_r.error)
        {
            // The action is already playing here, but no event has been added, so a failed search
            // leads to no teleport, effect or hand-over.
            m_behaviorCtrl.Alert();
            return;
        }
        Ps.SetObject("find_target_r", m_find_r);
        AdjustAttackerDir();
        DoTeleport(m_skillProp);
        PlayPrepareFx(m_find_r, m_skillProp);
        AddPrepareEffects(m_skillProp);
        m_animCtrl.AddAnimationEvent(m_skillProp.GetFloat("prepare_action_keep_time"), m_gotoExecute);
    }

    public override void End()
    {
        base.End();
        // Events still waiting could otherwise teleport the fighter or start the execute state
        // after this state has been left.
        m_animCtrl.ClearAnimationEvent();
        if (m_behaviorCtrl.NextState is ISkillExecuteState) return;
        // Only a switch to something other than an execute state gets here, so listeners can tell
        // an interrupted wind-up from a completed one.
        m_brokenPs.SetString("skill_id", skillID);
        m_eventCtrl.FireEvent("skill_pre_state_broken", m_brokenPs);
    }

    private void PlayAction(JsonTree skill)
    {
        string action = ActionOf(skill, m_animCtrl);
        string sound = skill.GetString("sound_id");
        if (sound.Length == 0) sound = OwnSound(action);
        m_actionPs.SetString("sound", sound);
        // Only a replay needs to know which way the fighter looked.
        if (GlobalManager.instance.playbackRecorder.isNeedRecord) m_actionPs.SetObject("forward", sceneObject.Forward);
        m_animCtrl.Play(action, true, m_actionPs);
    }

    /// <summary>
    /// Faces the first target, or the first spot when there are no targets, or else the reference
    /// target. The last case also covers a skill whose first target is the fighter itself, since
    /// turning towards itself would give no direction.
    /// </summary>
    private void AdjustAttackerDir()
    {
        if (m_find_r.targets.Count > 0 && m_find_r.targets[0] != sceneObject)
        {
            sceneObject.LookAt(m_find_r.targets[0]);
            MoveController.LookAt(sceneObject, m_find_r.targets[0].Position);
        }
        else if (m_find_r.targets.Count == 0 && m_find_r.spots.Count > 0)
        {
            MoveController.LookAt(sceneObject, m_find_r.spots[0]);
        }
        else if (m_behaviorCtrl.refTarget is { } target)
        {
            MoveController.LookAt(sceneObject, target.Position);
        }
    }

    /// <summary>
    /// The position is worked out now, from the search result; only the move itself waits for
    /// teleport_begin_time. A type below 1 means that the skill does not teleport.
    /// </summary>
    private void DoTeleport(JsonTree skill)
    {
        int type = skill.GetInt("teleport_target_type");
        if (type < 1) return;
        SceneObject? lockTarget = null;
        Vector3? destination;
        if (type <= (int)TELEPORT_TARGET_PORT.HERO_BACK)
        {
            lockTarget = m_find_r.targets.Count > 0 ? m_find_r.targets[0] : null;
            bool inFront = type == (int)TELEPORT_TARGET_PORT.HERO_FRONT;
            // The wanted side is tried first, then the opposite one: with HERO_FRONT and no
            // position in front, the fighter goes behind the target. Without a target there is no
            // destination.
            destination = lockTarget is null ? null : Beside(lockTarget, inFront) ?? Beside(lockTarget, !inFront);
        }
        else
        {
            destination = (TELEPORT_TARGET_PORT)type switch
            {
                TELEPORT_TARGET_PORT.FRONT_SPOT => m_find_r.areaFront,
                TELEPORT_TARGET_PORT.CENTER_SPOT => m_find_r.areaCenter,
                TELEPORT_TARGET_PORT.FAR_SPOT => m_find_r.areaFar,
                _ => m_find_r.spots.Count > 0 ? m_find_r.spots[0] : null,
            };
        }
        // The three area points always have a value, so this happens when there is no target, when
        // neither side of it has a position, or when the list of spots is empty.
        if (destination is not { } pos)
        {
            Log.Warning("not found teleport pos");
            return;
        }
        TeleportAt(skill.GetFloat("teleport_begin_time"), pos, lockTarget);
    }

    private void TeleportAt(float moment, Vector3 pos, SceneObject? lockTarget) =>
        m_animCtrl.AddAnimationEvent(moment, _ => MoveController.Teleport(sceneObject, pos, lockTarget));

    private static Vector3? Beside(SceneObject target, bool inFront) =>
        inFront ? target.GetFrontGridPosition(1) : target.GetRearGridPosition(1);

    private void PlayPrepareFx(SkillFindTargetsResult ft_result, JsonTree skill)
    {
        if (skill.GetSubJsonTree("prepare_fx") is not { } table) return;
        foreach ((string _, object? member) in table)
            if (member is JsonTree row) PlayPrepareFx(ft_result, row.GetString("id"), row.GetFloat("begin_time"), (FX_TARGET_TYPE)row.GetInt("target_type"));
    }

    private void PlayPrepareFx(SkillFindTargetsResult found, string fx, float at, FX_TARGET_TYPE where)
    {
        switch (where)
        {
            case FX_TARGET_TYPE.SELF:
                m_animCtrl.AddAnimationEvent(at, _ => m_avatarCtrl.AddFX(sceneObject, fx, ""));
                break;
            case FX_TARGET_TYPE.TARGET:
                // Each target gets an event of its own and is checked again when that fires, since
                // it may die during the wind-up.
                foreach (SceneObject target in found.targets)
                    m_animCtrl.AddAnimationEvent(at, _ => { if (!target.IsNullOrDead()) target.GetAvatarController()?.AddFX(sceneObject, fx, ""); });
                break;
            case FX_TARGET_TYPE.AREA_FRONT:
                PlayFxAt(found.areaFront, fx, at);
                break;
            case FX_TARGET_TYPE.AREA_CENTER:
                PlayFxAt(found.areaCenter, fx, at);
                break;
            case FX_TARGET_TYPE.AREA_FAR:
                PlayFxAt(found.areaFar, fx, at);
                break;
            case FX_TARGET_TYPE.AREA_SELECTED_POINT:
                foreach (Vector3 spot in found.spots) PlayFxAt(spot, fx, at);
                break;
        }
    }

    private void PlayFxAt(Vector3 pos, string fx, float at) =>
        m_animCtrl.AddAnimationEvent(at, _ =>
            FxBuilder.instance.CreateFxEffect(JsonTree.Create("fx_id", fx, "src_pos", pos, "sender", sceneObject), false));

    private void AddPrepareEffects(JsonTree skill)
    {
        if (skill.GetSubJsonTree("prepare_effect") is { } table) AddPrepareEffects(skill, table);
    }

    /// <summary>
    /// The fighter is both sender and receiver. Its id, uid, camp and level are read once here, but
    /// its combat properties only when each event fires, so changes to them during the wind-up
    /// count.
    /// </summary>
    private void AddPrepareEffects(JsonTree skill, JsonTree table)
    {
        (string id, string uid, string camp) = (m_propCtrl.GetString("id"), m_propCtrl.GetString("uid"), m_propCtrl.GetString("camp"));
        int level = m_propCtrl.GetInt("level");
        foreach ((string _, object? member) in table)
        {
            if (member is not JsonTree row) continue;
            string effect = row.GetString("id");
            m_animCtrl.AddAnimationEvent(row.GetFloat("begin_time"), _ => EffectBuilder.AddXObjectEffect(
                sceneObject, sceneObject, effect, skill, camp, id, uid, m_combatCtrl.GetCombatProps(), level, null));
        }
    }

    /// <summary>
    /// Runs only from the event that Start adds last, so m_skillProp is set. A skill with spots but
    /// no targets still goes on; only when both are empty does it end in alert.
    /// </summary>
    private void __try_goto_execute_state()
    {
        if (m_find_r.error || (m_find_r.targets.Count == 0 && m_find_r.spots.Count == 0))
        {
            m_behaviorCtrl.Alert();
            return;
        }
        Ps.SetObject("find_target_r", m_find_r);
        m_behaviorCtrl.GotoState(m_skillProp!.GetString("execute_state", "SkillExecute"), Ps);
    }
}
