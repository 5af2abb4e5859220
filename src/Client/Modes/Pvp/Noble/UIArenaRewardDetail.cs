/*
 * Tells the player about the next seat and shows a row of goods. The title is made from
 * next_nobility, while the goods are read from the row of the present seat, or from an empty row
 * if there is none.
 */
namespace Dravo.Client;

/// <summary>What the next seat brings when it is reached.</summary>
[Screen("ArenaRewardDetailUI")]
public sealed class UIArenaRewardDetail : XUI
{
    [Sample]
    public static void ShoweArenaRewardDetailUI() => UIMgr.instance.ShowUI("ArenaRewardDetailUI");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI();
    }

    public void UpdateUI() => Guard.Run(this, static ui => ui.UpdateRewardInfo());

    private void UpdateRewardInfo()
    {
        NobilityArenaController arena = GlobalManager.main_actor!.GetArenaController()!;
        NobilityRow? next = arena.next_nobility;
        // On the highest seat there is no next row: "reward" is hidden and the label says so
        // instead of naming a seat.
        xSubObject("reward")!.SetActive(next is not null);
        xLabel("nobility_reward")!.Text = next is null
            ? Localization.Get("s_nobility_highest_level")
            : Localization.Get("s_nobility_reward_title", Localization.Get(next.Name));
        NobilityRow seat = arena.nobility ?? new();
        Object.GetWidget<XRewardRow>("goods")!.SetRewards(JsonTree.Create("diamond", seat.RewardDiamonds, "item_list", seat.RewardItems));
    }
}
