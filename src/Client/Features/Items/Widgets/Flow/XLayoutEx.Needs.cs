/*
 * Adds the cost of something to a layout and returns whether the player can pay it. The display
 * and the answer are worked out separately, so a style that yields no widget doesn't change the
 * result.
 */
namespace Dravo.Client;

/// <summary>What something costs. Each tells whether the player has all of it.</summary>
public static partial class XLayoutEx
{
    public static bool AddItemNeedList(this XLayout l, List<ID_Count> ids)
    {
        XLayout row = l.AddHorizontal();
        ItemController? items = GlobalManager.main_actor?.GetItemController();
        bool hasAll = true;
        foreach (ID_Count need in ids)
        {
            // Needs of zero or less are neither shown nor checked; a list with nothing else gives
            // true.
            if (need.count <= 0) continue;
            if (row.AddStyled<XItemNeed>("item_need_style") is { } shown)
            {
                shown.item_id = need.id;
                shown.need_count = need.count;
            }
            // Without a player the comparison gives false, so any positive need fails. The loop
            // goes on after a failure to show the remaining needs.
            hasAll &= items?.IsItemEnough(need.id, need.count) == true;
        }
        return hasAll;
    }

    public static bool AddItemNeedList(this XLayout l, List<string> item_list) => l.AddItemNeedList(JsonTree.ToID_CountArray(item_list));

    public static bool AddMoneyNeed(this XLayout l, int count, string style)
    {
        // No player counts as 0 money.
        bool isEnough = (GlobalManager.main_actor?.GetPropController()?.GetInt("money") ?? 0) >= count;
        if (l.AddStyled<Widget>(style)?.Object is not { } made) return isEnough;
        made.CheckAddComponent<XMoneyNeed>().SetMoneyCount(count);
        made.GetComponentInChildren<SpriteWidget>()?.SetSpriteName("Icon_coin");
        return isEnough;
    }
}
