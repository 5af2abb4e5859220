namespace Dravo.Client;

/// <summary>Makes whole things of pieces.</summary>
[ActorComponent(6)]
public sealed class ItemCraftController : XActorBehaviour
{
    /// <param name="out_count">How many whole things.</param>
    /// <param name="cb">Gets them as a reward.</param>
    public void CombineItem(string item_id, int out_count, Action<JsonTree> cb) =>
        Server.Ask("/item_craft/combine", JsonTree.Create("item_id", item_id, "out_count", out_count), cb);
}

public static partial class SceneObjectComponentEx
{
    public static ItemCraftController? GetItemCraftController(this SceneObject o) => o.GetComponent<ItemCraftController>();
}
