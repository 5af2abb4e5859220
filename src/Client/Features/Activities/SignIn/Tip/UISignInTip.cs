/*
 * Describes one hero or item of the sign-in calendar. ShowSignTip packs id, type and day into the
 * arguments, and OnShow picks the config table by type and fills the labels that both kinds share.
 * The parts for heroes only are switched on or off each time, then filled by ShowTalents.
 */
namespace Dravo.Client;

/// <summary>What a cell of the calendar holds, and at which visit it comes.</summary>
[Screen("SignInTipUI")]
public sealed class UISignInTip : XUI
{
    /// <param name="type">"hero" or "item".</param>
    /// <param name="day">From 1.</param>
    public static void ShowSignTip(string id, string type, int day) => UIMgr.instance.ShowUI("SignInTipUI", JsonTree.Create("id", id, "type", type, "day", day));

    [Sample]
    private static void OpenSample() => ShowSignTip("101", "hero", 7);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // Every type other than "hero" is treated as an item.
        bool isHero = e.ps!.GetString("type") == "hero";
        string id = e.ps.GetString("id");
        JsonTree row = ConfigManager.GetConfig(isHero ? "object" : "item", id)!;
        if (isHero) xLabel("name")!.SetHeroName(row);
        else xLabel("name")!.SetItemName(row);
        xLabel("desc")!.SetTextKey(row.GetString("desc"));
        if (isHero) xWidget<XViewBox>("vb")!.SetHero(row);
        else xWidget<XViewBox>("vb")!.SetItem(id);
        // One label serves two ends: a hero's level, or how many of the item the player owns.
        // ShowSignTip passes no level, so its heroes stand at 1.
        xLabel("ItemCount")!.Text = isHero
            ? WidgetEx.Level(e.ps.GetInt("level", 1))
            : Localization.Get("s_has_item_count", WidgetEx.Digits(Goods.Owned(id)));
        // These are set for items too, so that nothing of a hero shown earlier stays in view.
        xSubObject("cp_area")!.SetActive(isHero);
        xSubObject("icon_talent")!.SetActive(isHero);
        xSubObject("position_desc")!.SetActive(isHero);
        if (isHero) ShowTalents(row);
        xLabel("tip")!.Text = Localization.Get("s_signin_n_day_can_get", e.ps.GetInt("day"));
    }

    private void ShowTalents(HeroRecord hero)
    {
        xLabel("cp")!.SetInt(HeroController.GetCombatPower(hero));
        xLabel("position_desc")!.Text = HeroController.DescribePosition(hero);
        xWidget<SpriteWidget>("icon_talent")!.SetSpriteName(HeroController.GetTalentSpriteName(hero));
    }
}
