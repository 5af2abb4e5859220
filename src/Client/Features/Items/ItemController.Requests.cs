namespace Dravo.Client;

/// <summary>What the player does with items. The reply changes the records before anybody hears of it.</summary>
public sealed partial class ItemController
{
    /// <param name="hero_use_info">By hero, how many.</param>
    public void UseExpItem(string item_id, JsonTree hero_use_info) =>
        GlobalManager.requestMgr.Request("/item/useExpItem", JsonTree.Create("hero_use_info", hero_use_info, "item_id", item_id), null);

    /// <param name="hero_use_info">By item, a record with "itemAdd".</param>
    public void UseExpItems(string hero_uid, JsonTree hero_use_info, StdCallbackFunc? cb) =>
        GlobalManager.requestMgr.Request("/item/useExpItems", JsonTree.Create("hero_uid", hero_uid, "hero_use_info", hero_use_info), (_, _, _, _) => cb?.Invoke());
}
