namespace Dravo.Client;

/// <summary>The fighter stands before the battle has started.</summary>
public sealed class XIdleState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        Play("Idle");
    }
}
