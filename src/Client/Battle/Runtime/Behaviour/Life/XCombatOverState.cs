/*
 * Plays the idle clip, removes the fighter's effects and hides its bar; with no timer, it stays
 * until another state is asked for.
 */
namespace Dravo.Client;

/// <summary>Stands idle after the battle.</summary>
public sealed class XCombatOverState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    public override bool IsTrackable => false;

    public override bool IsCanUseActivateSkill => false;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        Play("Idle");
        m_effectCtrl.RemoveAllEffect();
        BattleNews.HideBar(sceneObject);
    }
}
