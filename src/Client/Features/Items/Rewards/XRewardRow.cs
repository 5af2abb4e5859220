namespace Dravo.Client;

/// <summary>Shows any reward of the server as icon boxes with counts; pressing a box tells what it is.</summary>
[Element("rewardrow", Base = "wrap", Template = nameof(box))]
public sealed class XRewardRow : XBoxRow
{
    /// <summary>Longer numbers don't fit into a box.</summary>
    private const int LongestInFull = 1_000_000;

    /// <param name="reward">With any of "money", "diamond" …, "item_list", "items", "ig_id", or counts by item id.</param>
    public void SetRewards(JsonTree? reward) => SetRewards(RewardList.Of(reward));

    /// <param name="flat">Id, count, id, count, …</param>
    public void SetRewards(IReadOnlyList<string> flat) => SetRewards(JsonTree.ToID_CountArray(flat));

    public void SetRewards(IReadOnlyList<ID_Count> goods) => Fill(goods.Count, (shown, i) => Show(shown.GetComponent<XViewBox>()!, goods[i]));

    /// <summary>One thing or amount of a reward.</summary>
    public static void Show(XViewBox box, ID_Count good)
    {
        box.showTip = true;
        if (ConfigManager.tables.Row<ItemRow>(good.id) is not null)
        {
            box.SetItem(good.id, good.count);
            return;
        }
        box.SetReward(JsonTree.Create(good.id, good.count, "icon", Goods.IconOf(good.id)));
        box.SetRbText(good.count < LongestInFull ? WidgetEx.Digits(good.count) : LocalizationMgr.FormatNumber(good.count));
    }
}
