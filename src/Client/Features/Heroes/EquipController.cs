namespace Dravo.Client;

/// <summary>What heroes wear. There is no equipment yet.</summary>
[ActorComponent(13)]
public sealed class EquipController : XActorBehaviour
{
    public List<JsonTree> GetHeroCanOnEquips(JsonTree hero, int slot) => [];

    public List<string> GetItemCanOnEquipHeroList(string item) => [];
}
