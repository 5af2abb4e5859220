namespace Dravo.Client;

/// <summary>The nation (game server) to which the player belongs.</summary>
[ActorComponent(26)]
public sealed class NationController : XActorBehaviour
{
    public string nationName =>
        GlobalDataMgr.instance.GetData("nation")?.GetSubJsonTree(Object.GetComponent<PropController>()!.GetString("nation_id"))?.GetString("name") ?? "";
}
