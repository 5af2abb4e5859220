/*
 * Hides the fighter and clears its standing place on the grid until the keep time is up, then goes
 * to Alert. Visibility comes back in End, so another state that cuts the banishment short also
 * shows the fighter again.
 */
namespace Dravo.Client;

/// <summary>Off the field for a while.</summary>
public sealed class XBanishState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    private float m_overTime;

    public override bool IsTrackable => false;

    public override bool IsCanUseActivateSkill => false;

    public override bool IsCanPauseAnimation => false;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_overTime = GetTime() + Ps.KeepTime;
        BattleNews.SetVisible(sceneObject, false);
        GridManager.instance.ClearStandPos(sceneObject);
    }

    public override void OnSmartUpdate()
    {
        if (GetTime() > m_overTime) m_behaviorCtrl.Alert();
    }

    public override void End()
    {
        base.End();
        BattleNews.SetVisible(sceneObject, true);
    }
}
