/*
 * Clears effects and bar, turns the winner to its camp's attack direction and plays a victory
 * clip, then goes to CombatOver when the clip's time is up.
 */
namespace Dravo.Client;

/// <summary>A winner's joy.</summary>
public sealed class XHappyState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    private static readonly string[] s_clips = ["Win", "Jump", "Attack2"];

    private float m_overTime;

    public override bool IsTrackable => false;

    public override bool IsCanUseActivateSkill => false;

    public override void Start(JsonTree? cfg)
    {
        m_effectCtrl.RemoveAllEffect();
        BattleNews.HideBar(sceneObject);
        base.Start(cfg);
        MoveController.SetForward(sceneObject, GlobalManager.GetCampAttackDirection(sceneObject));
        // The order is the preference: "Jump" is taken only if "Win" is missing. With none of the
        // three, the joy is skipped.
        if (Array.Find(s_clips, m_animCtrl.HaveState) is not { } clip)
        {
            OnHiddenComplete();
            return;
        }
        m_overTime = GetTime() + m_animCtrl.GetAnimationLength(clip);
        PlayWithSound(clip, true, OwnSound(clip));
    }

    public override void OnSmartUpdate()
    {
        if (GetTime() > m_overTime) OnHiddenComplete();
    }

    public void OnHiddenComplete() => m_behaviorCtrl.GotoState("CombatOver", null);
}
