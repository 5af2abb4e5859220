namespace Dravo.Client;

/// <summary>What so many of an item bring when they are sold, used or taken apart.</summary>
public sealed class XItemPricePanel : XUIBehaviour
{
    private const int MostOfBox = 5;

    /// <summary>The same as a reward, ready to be shown once the server has agreed.</summary>
    public JsonTree reward { get; private set; } = new();

    public void SetPrice(ItemRow item, int num = 1)
    {
        IEnumerable<string> gems = GlobalManager.main_actor?.GetItemController()?.FirstToGo(item.Id, num).SelectMany(Gems.In) ?? [];
        reward = new JsonTree();
        List<ID_Count> shown = [];
        foreach (string currency in Sale.Amounts)
        {
            int each = item.Tree.GetInt("sale_get_" + currency);
            if (each < 1) continue;
            shown.Add(new ID_Count(currency, each * num));
            reward.SetInt(currency, each * num);
        }
        List<ID_Count> things = [.. JsonTree.ToID_CountArray(item.SaleGetItem).Select(thing => new ID_Count(thing.id, thing.count * num)),
            .. gems.CountBy(static gem => gem).Select(static gem => new ID_Count(gem.Key, gem.Value))];
        shown.AddRange(things);
        reward.SetObject("item_list", things.SelectMany(static thing => new[] { thing.id, thing.count.ToString(CultureInfo.InvariantCulture) }).ToList());
        // Each box holds one of these, however many are opened.
        if (item.IgBox is { Length: > 0 } box) shown.AddRange(ItemGroupMgr.GetItemList(box).Take(MostOfBox));
        // It may be filled before it is shown.
        Object.GetWidget<XRewardRow>("CanGetPanel")!.SetRewards(shown);
    }
}
