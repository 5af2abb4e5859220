namespace Dravo.Client;

/// <summary>A dead fighter rises again with a share of its HP.</summary>
public sealed class XRebornState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    private float m_timeOver;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        Play("Reborn");
        // It may have begun to fade.
        BattleNews.SetVisible(sceneObject, true);
        m_timeOver = GetTime() + m_animCtrl.GetAnimationLength("Reborn");
        // Effects that ended on the dead have not counted yet.
        m_combatCtrl.UpdateCombatProps(XEvent.Empty);
        // Now, not when it is up: with 0 HP the next scratch would kill it again on the way.
        m_propCtrl.SetInt("hp", (int)MathF.Round(XEffect.GetAddValue(Ps) * m_combatCtrl.GetMaxHP()), true);
    }

    public override void OnSmartUpdate()
    {
        if (GetTime() <= m_timeOver) return;
        m_behaviorCtrl.Alert();
        BattleNews.Reborn(sceneObject);
    }
}
