/*
 * Switches off the fighter's smart behaviours and sets up an alerter beside it. This state has no
 * update of its own, so a transition must come from elsewhere; End then destroys the alerter if it
 * still lives and switches the behaviours on again.
 */
namespace Dravo.Client;

/// <summary>Does nothing until an enemy comes near.</summary>
public sealed class XSleepState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    private SceneObject? m_alerter;

    public override bool IsTrackable => false;

    public override bool IsCanUseActivateSkill => false;

    public override bool CanTransferTo(string new_state, JsonTree ps) => new_state is "Alert" or "Happy" or "CombatOver";

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_alerter = ObjectBuilder.CreateSleepAlerter(sceneObject);
        SetAwake(false);
    }

    public override void End()
    {
        base.End();
        if (m_alerter.IsAlive()) m_alerter.Destroy();
        m_alerter = null;
        SetAwake(true);
    }

    private void SetAwake(bool on)
    {
        foreach (XBattleSmartBehaviour behaviour in sceneObject.GetComponents<XBattleSmartBehaviour>()) behaviour.Enabled = on;
    }
}
