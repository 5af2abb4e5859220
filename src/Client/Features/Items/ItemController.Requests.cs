namespace Dravo.Client;

/// <summary>What the player does with items. The reply changes the records before anybody hears of it.</summary>
public sealed partial class ItemController
{
    /// <summary>Makes an item of others. The server looks at the whole recipe; here only what is surely missing is told at once.</summary>
    /// <param name="cb">Gets the item as "item".</param>
    public void OnCompound(ItemRow item, Action<JsonTree>? cb)
    {
        string id = item.Id;
        if (Goods.Owned("money") < (Recipe.Of(id, GetItemCount, ConfigManager.tables)?.Money ?? item.NeedMoney)) UIMgr.instance.ShowMessage("s_not_enough_money");
        else if (!IsCanCompound(id)) UIMgr.instance.ShowMessage("s_not_enough_items");
        else Server.Ask("/item/compound", JsonTree.Create("item_id", id), () => cb?.Invoke(JsonTree.Create("item", item)));
    }

    public void OneKeyCompound(JsonTree ps, Action? cb) => Server.Ask("/item/oneKeyCompound", ps, () => cb?.Invoke());

    /// <summary>Sells, takes apart or uses up: whatever the item's row says that it gives.</summary>
    public void SaleItem(string item_id, int count, Action? cb) =>
        Server.Ask("/item/saleItem", JsonTree.Create("item_id", item_id, "count", count), () => cb?.Invoke());

    /// <param name="cb">Gets what was in the boxes.</param>
    public void OpenRandomBox(string item_id, int count, Action<JsonTree>? cb)
    {
        if (GetItemCount(item_id) > 0)
            Server.Ask("/item/openRandomBox", JsonTree.Create("item_id", item_id, "count", count), reply => cb?.Invoke(reply));
    }

    /// <summary>Experience for the player himself, or double experience for a while.</summary>
    public void UseActorExpMultiItem(string item_id, Action<JsonTree>? cb)
    {
        if (GetItemCount(item_id) > 0) Server.Ask("/item/useActorExpMultiItem", JsonTree.Create("item_id", item_id), reply => cb?.Invoke(reply));
    }

    /// <param name="hero_use_info">By hero, how many.</param>
    public void UseExpItem(string item_id, JsonTree hero_use_info) =>
        Server.Ask("/item/useExpItem", JsonTree.Create("hero_use_info", hero_use_info, "item_id", item_id));

    public void UseExpItemHadCallback(ItemRow item, JsonTree hero_use_info, Action? cb) =>
        Server.Ask("/item/useExpItem", JsonTree.Create("hero_use_info", hero_use_info, "item_id", item.Id), () => cb?.Invoke());

    /// <param name="hero_use_info">By item, a record with "itemAdd".</param>
    public void UseExpItems(string hero_uid, JsonTree hero_use_info, Action? cb) =>
        Server.Ask("/item/useExpItems", JsonTree.Create("hero_uid", hero_uid, "hero_use_info", hero_use_info), () => cb?.Invoke());
}
