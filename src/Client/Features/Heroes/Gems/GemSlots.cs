/*
 * Draws one gem slot of a hero into an icon box and gives it the matching click. Show tests the
 * hero's level first, then looks for a gem: a locked slot explains the level it needs, an open one
 * leads to the gem list, a filled one to the gem's own screen.
 */
namespace Dravo.Client;

/// <summary>Icon boxes as gem slots: locked, open or filled, with the click that belongs to it.</summary>
internal static class GemSlots
{
    private const string EmptyGround = "item_bg_3";

    public static void Show(XViewBox box, HeroRecord hero, string group, int slot)
    {
        (box.showTip, box.showCount) = (false, false);
        int level = Gems.OpenLevel(group, slot, ConfigManager.tables);
        if (hero.Level < level)
        {
            Empty(box, "lock");
            box.SetListener(null, _ => UIMgr.instance.ShowMessage(Localization.Get("s_load_gem_need_level", level)));
            return;
        }
        string gem = hero.Tree.GetString(Gems.PathOf(group, slot)!);
        // An id that the item table doesn't know is treated like an empty slot.
        if (ConfigManager.tables.Row<ItemRow>(gem) is not { } row)
        {
            Empty(box, "plus-thick");
            box.SetListener(null, _ => UIGemLoad.Show(hero.Id, group, slot));
            return;
        }
        // The number on a gem is its grade.
        box.showCount = true;
        box.SetItem(gem, row.Quality);
        box.SetListener(null, _ => UIGemBox.Show(hero, gem, group, slot));
    }

    private static void Empty(XViewBox box, string sign)
    {
        box.Clear();
        box.SetBg(EmptyGround);
        // A box without a front image shows just the ground, with no sign on it.
        if (box.frontImg is not { } front) return;
        front.SetActive(true);
        front.GetComponent<SpriteWidget>()!.SetSpriteName(sign);
    }
}
