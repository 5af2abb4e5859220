namespace Dravo.Client;

/// <summary>
/// Base of the feature controllers on the player's object. They are added all together before the first one starts, so
/// in <see cref="XSmartBehaviour.OnStart"/> every sibling exists.
/// </summary>
public abstract class XActorBehaviour : XSmartBehaviour
{
    public override void OnStart() { }
}
