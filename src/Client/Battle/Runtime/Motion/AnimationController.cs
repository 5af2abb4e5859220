/*
 * Runs a fighter's clips through a state machine with one state per clip, and a mount's clips
 * through a second one kept in step. OnStart finds the clip players, fills the machines and enters
 * the idle state; Play then switches both, and OnLogicFrameUpdate advances them. CheckFreeze
 * pauses or resumes the behaviour and both machines together. Callbacks go to the state that is
 * current at the time of the call, so AddAnimationEvent belongs after the Play it is meant for.
 */
namespace Dravo.Client;

/// <summary>
/// The member names are data: CheckFindAttach turns a value into its name and searches the model
/// for a child called that, so renaming a member changes what is found.
/// </summary>
public enum ATTACH_POINT
{
    Attach_HitPoint = 0,
    Attach_Top = 1,
    Attach_Bottom = 2,
    Attach_Center = 3,
    AP_WCP_1 = 4,
    AP_WCP_2 = 5,
    AP_BCP_1 = 6,
    AP_BCP_2 = 7,
}

public interface IAnimationController
{
    void Play(string name, bool restart, JsonTree? cfg);
    void Play(string name, JsonTree? cfg);
    bool AddAnimationEvent(float time, CsCallbackFunc csFunc);
    void ClearAnimationEvent();
    float GetAnimationLength(string name);
    void PauseCurrentAnimation();
    void ResumeCurrentAnimation();
    SceneObject? CheckFindAttach(string name);
    SceneObject? attach_top { get; }
    SceneObject? attach_hitpoint { get; }
}

/// <summary>
/// Plays a fighter's clips by name and fires callbacks at fractions of a clip. The moments run on battle time, so they are
/// the same whether the clip is drawn or not.
/// </summary>
public sealed partial class AnimationController : XFreezableBehaviour, IAnimationController
{
    private readonly FSM<XAnimationState> m_fsm = new();
    /// <summary>
    /// Null unless the fighter rides a mount that has a "Ride_Idle" clip.
    /// </summary>
    private FSM<XAnimationState>? m_fsmAttach;
    private BehaviorController? m_behaviorCtrl;

    /// <summary>
    /// Null until OnStart has found a player; GetAnimationLength answers 0 until then.
    /// </summary>
    public IClipPlayer? animation { get; private set; }

    public override void OnStart()
    {
        try
        {
            m_behaviorCtrl = Object.GetBehaviorController();
            SceneObject? mount = Object.FindSubObjectRecursive("Ride_On");
            IClipPlayer? rider = mount?.GetComponentInChildren<IClipPlayer>();
            // With a player under "Ride_On" the body machine drives the rider; otherwise it drives
            // the first player found in the object.
            animation = rider ?? Object.GetComponentInChildren<IClipPlayer>();
            if (animation is null) throw new InvalidOperationException("the model has no clips");
            AddStates(m_fsm, animation, "");
            m_fsm.SetDefaultState("Idle");
            m_fsm.GotoState("Idle");
            // The search from the root may come back with the rider itself, and the comparison
            // keeps it from being taken for its own mount.
            if (rider is not null && Object.GetComponentInChildren<IClipPlayer>() is { } steed && steed != rider) AddMount(steed);
            ListenToFreeze();
            SetUpAttachPoints();
            StartSmartUpdate();
        }
        catch (Exception e)
        {
            // An exception skips the steps after it. Without clips, for instance, no state exists,
            // so Play returns at its first check, and attach points are not set up.
            Log.Error($"{e.Message} {Object.GetPropController()?.As<HeroRecord>().Id}");
        }
    }

    public void Play(string name, JsonTree? cfg) => Play(name, false, cfg);

    public void Play(string name, bool restart, JsonTree? cfg)
    {
        // An unknown name leaves the running clip alone and is not reported.
        if (!HaveState(name)) return;
        BattleNews.ClipBegun(Object, name, restart, cfg);
        bool changed = m_fsm.GotoState(name, restart, false, cfg);
        // The operator |= evaluates its right side in any case, so the mount switches even when
        // the body has already changed.
        if (m_fsmAttach is not null) changed |= m_fsmAttach.GotoState(RideClip.Of(name), restart, false, null);
        // A clip that begins during a pause is held at once, so that a frozen fighter does not
        // start to move.
        if (changed && IsPaused()) PauseCurrentAnimation();
    }

    public void Reborn() => Play("Reborn", false, null);

    public bool HaveState(string name) => m_fsm.HaveState(name);

    public bool IsLoopAnimation(string name) => m_fsm.GetState(name) is { isLoop: true };

    public bool IsCurrentStateEnable() => m_fsm.current is { isClipEnabled: true };

    public float GetAnimationLength(string name) => animation?.Length(name) ?? 0;

    /// <summary>Calls back when that fraction of the running clip has passed.</summary>
    public bool AddAnimationEvent(float time, CsCallbackFunc csFunc)
    {
        // On the body only: a mounted fighter's strike would fall twice.
        m_fsm.current?.AddAnimationEvent(time, csFunc);
        // The result does not tell whether a state was current to take the callback.
        return true;
    }

    public void ClearAnimationEvent() => m_fsm.current?.ClearAnimationEvent();

    public override void SmartUpdate() => OnLogicFrameUpdate();

    public override void OnLogicFrameUpdate()
    {
        m_fsm.OnLogicFrameUpdate();
        m_fsmAttach?.OnLogicFrameUpdate();
    }

    /// <summary>For testers: how the figure stands there when it is stunned.</summary>
    public Routine TestStun() => StartRoutine(ShowClips(["Idle_2"], 1));

    /// <summary>For testers: each clip of the figure in turn.</summary>
    public Routine TestAnimations() => StartRoutine(ShowClips([.. animation?.Clips ?? [], "Idle"], null));

    /// <summary>
    /// Talks to the player directly and leaves the state machine where it is, so Play's report is
    /// not sent. Without seconds, each clip is shown for its own length.
    /// </summary>
    private IEnumerator ShowClips(string[] clips, float? seconds)
    {
        foreach (string clip in clips)
        {
            animation?.Play(clip, false, false, CLIP_WRAP.DEFAULT);
            yield return new WaitSeconds(seconds ?? GetAnimationLength(clip));
        }
    }

    public void PauseCurrentAnimation()
    {
        Pause();
        m_fsm.PauseCurrentState();
        m_fsmAttach?.PauseCurrentState();
        BattleNews.ClipHeld(Object);
    }

    public void ResumeCurrentAnimation()
    {
        Resume();
        m_fsm.ResumeCurrentState();
        m_fsmAttach?.ResumeCurrentState();
        BattleNews.ClipWentOn(Object);
    }

    public override void CheckFreeze(XEvent e)
    {
        // A refused change is not remembered; it is looked at again at the next call.
        if (m_behaviorCtrl is not null && !m_behaviorCtrl.IsCanPauseAnimation()) return;
        bool freezes = CombatFreezeManager.IsShouldBeFreeze(Object, null);
        // Only a change passes, so repeated events neither pause nor resume twice.
        if (freezes == IsPaused()) return;
        if (freezes) PauseCurrentAnimation();
        else ResumeCurrentAnimation();
    }

    private void AddMount(IClipPlayer steed)
    {
        FSM<XAnimationState> states = new FSM<XAnimationState>();
        AddStates(states, steed, "Ride_");
        // What stands in for a missing mount knows no rider.
        if (!states.HaveState("Ride_Idle")) return;
        m_fsmAttach = states;
        m_fsmAttach.SetDefaultState("Ride_Idle");
        m_fsmAttach.GotoState("Ride_Idle");
    }

    /// <summary>
    /// Of the clips "Idle" and "Ride_Idle", the empty prefix takes both and "Ride_" takes the
    /// second alone. States keep the full clip name, which is why the mount's idle state is called
    /// "Ride_Idle".
    /// </summary>
    private static void AddStates(FSM<XAnimationState> fsm, IClipPlayer player, string prefix)
    {
        foreach (string clip in player.Clips)
            if (clip.StartsWith(prefix, StringComparison.Ordinal)) fsm.AddState(new XAnimationState(clip, clip, player, isRewind: false));
        // A model with a clip for it rises in its own way, any other falls backwards.
        if (prefix.Length == 0 && fsm.HaveState("Death") && !fsm.HaveState("Reborn"))
            fsm.AddState(new XAnimationState("Reborn", "Death", player, isRewind: true));
    }
}

public static partial class BattleComponentEx
{
    public static IAnimationController? GetAnimationController(this SceneObject o) => o.GetComponent<IAnimationController>();
}
