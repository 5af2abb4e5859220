/*
 * Runs a skill from its start to the moment when its execute state takes over. Start plays the
 * action, fills m_find_r and then hangs the skill's moments on the animation; the last of these
 * calls __try_goto_execute_state, which passes the result on in Ps under "find_target_r".
 * XSkillExecuteState reads that key and searches for targets itself only if it is missing.
 * Whenever the state ends with something other than an execute state to follow, End reports the
 * skill as broken.
 */
namespace Dravo.Client;

/// <summary>
/// The first half of a skill: the action plays, targets are found, the fighter turns, and at the skill's moment its execute
/// state takes over. All moments are fractions of the action's length; what else waits for one is in
/// XSkillPrepareState.Moments.cs.
/// </summary>
public sealed partial class XSkillPrepareState : XBehaviorState, ISkillPrepareState
{
    private readonly CsCallbackFunc m_gotoExecute;
    /// <summary>
    /// One result object serves each run of this state, so Start has to clear it before anything
    /// can return early.
    /// </summary>
    private readonly SkillFindTargetsResult m_find_r = new();
    private readonly JsonTree m_actionPs = JsonTree.Create("sound", "", "name", "");
    private readonly JsonTree m_brokenPs = JsonTree.Create("skill_id", "");
    private SkillRecord? m_skillProp;

    public XSkillPrepareState(string name, BehaviorController ctrl) : base(name, ctrl) => m_gotoExecute = _ => __try_goto_execute_state();

    /// <summary>
    /// Empty as long as no skill was given, which End relies on when Start gave up for want of one.
    /// </summary>
    public string skillID => m_skillProp?.Id ?? "";

    /// <summary>The skill's action, or "Attack1" for a figure that has no such clip.</summary>
    public static string ActionOf(SkillRecord skill, AnimationController anim)
    {
        string action = skill.ExecuteActionId;
        return anim.HaveState(action) ? action : "Attack1";
    }

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_skillProp = Ps.SkillProp;
        m_find_r.Clear();
        // A skill needs both its record and an enemy to refer to; without either the fighter goes
        // back to deciding.
        if (m_skillProp is null || m_behaviorCtrl.refTarget is not { } target)
        {
            m_behaviorCtrl.Alert();
            return;
        }
        PlayAction(m_skillProp);
        SkillHelper.FindTarget(sceneObject, target.Position, m_skillProp, m_find_r);
        // Only an error stops the skill here. A search that found neither targets nor spots lets
        // the action go on and is turned away in __try_goto_execute_state.
        if (m_find_r.error)
        {
            m_behaviorCtrl.Alert();
            return;
        }
        Ps.Tree.SetObject("find_target_r", m_find_r);
        BattleNews.SetAbout(sceneObject, m_skillProp, m_find_r.targets);
        // From here on the steps read m_find_r, so they must stay behind the search and its error
        // check.
        AdjustAttackerDir();
        DoTeleport(m_skillProp);
        PlayPrepareFx(m_find_r, m_skillProp);
        AddPrepareEffects(m_skillProp);
        // With a value of 0.4 the execute state takes over when 40 percent of the action has
        // played. End then clears the events, so an extra set for a later moment than this no
        // longer happens.
        m_animCtrl.AddAnimationEvent(m_skillProp.PrepareActionKeepTime, m_gotoExecute);
    }

    public override void End()
    {
        base.End();
        m_animCtrl.ClearAnimationEvent();
        // The hand-over to an execute state is the normal way out and is not reported; that state
        // fires its own event when it ends.
        if (m_behaviorCtrl.NextState is ISkillExecuteState) return;
        m_brokenPs.SetString("skill_id", skillID);
        m_eventCtrl.FireEvent("skill_pre_state_broken", m_brokenPs);
    }

    private void PlayAction(SkillRecord skill)
    {
        string action = ActionOf(skill, m_animCtrl);
        string sound = skill.SoundId;
        // The skill's own sound goes first, and only an empty SoundId falls back on the sound that
        // belongs to the clip.
        if (sound.Length == 0) sound = OwnSound(action);
        m_actionPs.SetString("sound", sound);
        // Only a replay needs to know which way the fighter looked.
        if (BattleNews.IsClipNoted) m_actionPs.SetObject("forward", sceneObject.Forward);
        m_animCtrl.Play(action, true, m_actionPs);
    }

    private void AdjustAttackerDir()
    {
        // A fighter that is its own first target cannot turn to itself, so it skips both this case
        // and the spots and faces refTarget in the last one.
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

    private void __try_goto_execute_state()
    {
        // Checked again at the moment of the blow, since Start lets an empty result pass. Spots
        // alone are enough, as a skill may strike places instead of fighters.
        if (m_find_r.error || (m_find_r.targets.Count == 0 && m_find_r.spots.Count == 0))
        {
            m_behaviorCtrl.Alert();
            return;
        }
        Ps.Tree.SetObject("find_target_r", m_find_r);
        // The record cannot be null here, because the event that leads to this call is added only
        // after Start has checked it. Ps goes along so that the next state finds both the skill
        // and the targets.
        m_behaviorCtrl.GotoState(m_skillProp!.ExecuteState, Ps);
    }
}
