namespace Dravo.Client;

/// <summary>What the player does with items. The reply changes the records before anybody hears of it.</summary>
public sealed partial class ItemController
{
    /// <param name="hero_use_info">By hero, how many.</param>
    public void UseExpItem(string item_id, JsonTree hero_use_info) =>
        Server.Ask("/item/useExpItem", JsonTree.Create("hero_use_info", hero_use_info, "item_id", item_id));

    /// <param name="hero_use_info">By item, a record with "itemAdd".</param>
    public void UseExpItems(string hero_uid, JsonTree hero_use_info, StdCallbackFunc? cb) =>
        Server.Ask("/item/useExpItems", JsonTree.Create("hero_uid", hero_uid, "hero_use_info", hero_use_info), () => cb?.Invoke());
}
