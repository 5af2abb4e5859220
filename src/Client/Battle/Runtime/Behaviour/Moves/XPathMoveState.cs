namespace Dravo.Client;

/// <summary>Base of the states that a path carries along; the path stands still with the state.</summary>
public abstract class XPathMoveState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    protected SceneObject? m_sender;

    public override bool IsCanUseActivateSkill => false;

    public override void Pause()
    {
        base.Pause();
        if (!m_sender.IsNullOrDead()) World.Current.Moves.Pause(sceneObject);
    }

    public override void Resume()
    {
        base.Resume();
        if (!m_sender.IsNullOrDead()) World.Current.Moves.Resume(sceneObject);
    }
}
