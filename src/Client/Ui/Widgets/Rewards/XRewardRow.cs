using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>Shows any reward of the server as icon boxes with counts; pressing a box tells what it is.</summary>
[Element("rewardrow", Base = "wrap", Template = nameof(box))]
public sealed class XRewardRow : XUIBehaviour
{
    /// <summary>Longer numbers don't fit into a box.</summary>
    private const int LongestInFull = 1_000_000;

    /// <summary>What is copied for each part of the reward.</summary>
    [Layout] public SceneObject? box { get; set; }

    /// <param name="reward">With any of "money", "diamond" …, "item_list", "items", "ig_id", or counts by item id.</param>
    public void SetRewards(JsonTree? reward) => SetRewards(RewardList.Of(reward));

    /// <param name="flat">Id, count, id, count, …</param>
    public void SetRewards(IReadOnlyList<string> flat) => SetRewards(JsonTree.ToID_CountArray(flat));

    public void SetRewards(IReadOnlyList<ID_Count> goods)
    {
        while (Object.ChildCount < goods.Count) box!.Clone(Object).SetParent(Object);
        for (int i = 0; i < Object.ChildCount; i++)
        {
            SceneObject shown = Object.Child(i);
            shown.SetActive(i < goods.Count);
            if (i < goods.Count) Show(shown.GetComponent<XViewBox>()!, goods[i]);
        }
        // What a list has copied lies above its card; boxes that come later must follow.
        UIMgr.AdjustDepthRecursive(Object, true, 0);
        Object.GetComponent<Widget>()!.InvalidateLayout();
    }

    private static void Show(XViewBox box, ID_Count good)
    {
        box.showTip = true;
        if (ConfigManager.GetConfig("item", good.id) is not null)
        {
            box.SetItem(good.id, good.count);
            return;
        }
        box.SetReward(JsonTree.Create(good.id, good.count, "icon", Goods.IconOf(good.id)));
        box.SetRbText(good.count < LongestInFull ? WidgetEx.Digits(good.count) : LocalizationMgr.FormatNumber(good.count));
    }
}
