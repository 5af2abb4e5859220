namespace Dravo.Client;

/// <summary>Builds the player's object and all game objects.</summary>
public sealed partial class ObjectBuilder : XSmartBehaviour
{
    public static ObjectBuilder instance { get; private set; } = null!;

    protected override void OnCreated() => instance = this;
}
