namespace Dravo.Client;

/// <summary>
/// Base of the states that can run side by side (frozen, stunned, knocked about). One never stands alone in the machine:
/// it runs inside an <see cref="XCompositeState"/>, under its name with a leading underscore.
/// </summary>
public abstract class XCompatibleState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    protected XCompositeState? m_parentState;

    public override void Start(JsonTree? cfg)
    {
        base.Start(cfg);
        m_parentState = cfg?.GetObject("parent_state") as XCompositeState;
    }

    public override bool CanTransferTo(string new_state, JsonTree ps) => new_state is "Happy" or "CombatOver" or "Death";

    /// <summary>This control is over; others in the same composite go on.</summary>
    protected void LeaveComposite() => m_parentState?.RemoveCompatibleState(m_name);
}
