/*
 * Waits between 0.4 and 0.8 seconds and then calls Alert(), so fighters that begin to wait
 * together do not all decide again at once.
 */
namespace Dravo.Client;

/// <summary>A short rest of random length between two decisions.</summary>
public sealed class XAlertWaitState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    private float m_timeOver;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_timeOver = GetTime() + BattleRandom.Range(0.4f, 0.8f);
    }

    public override void OnSmartUpdate()
    {
        if (GetTime() > m_timeOver) m_behaviorCtrl.Alert();
    }
}
