namespace Dravo.Client;

/// <summary>The player's rank of nobility.</summary>
[ActorComponent(10)]
public sealed class NobilityArenaController : XActorBehaviour
{
    /// <summary>The row of the player's rank.</summary>
    public JsonTree? nobility =>
        ConfigManager.GetConfig("nobility", Object.GetComponent<PropController>()!.GetString("arena.nobility", "0"));
}

public static partial class SceneObjectComponentEx
{
    public static NobilityArenaController? GetArenaController(this SceneObject o) => o.GetComponent<NobilityArenaController>();
}
