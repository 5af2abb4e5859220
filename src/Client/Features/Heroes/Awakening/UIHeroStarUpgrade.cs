/*
 * Compares a hero's former star with his present one, in two portraits and a list of growth per
 * level. It takes the star from the hero's record and counts back by one, so it must be opened
 * after the record has the new star. Without a player or a hero of that id, nothing is filled in.
 */
namespace Dravo.Client;

/// <summary>Celebrates a hero's new star and says how much more each of his levels is worth now. A click anywhere closes it.</summary>
[Screen("HeroStarUpgradeUI")]
public sealed class UIHeroStarUpgrade : XUI
{
    public UIHeroStarUpgrade()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        m_clickThrough = true;
    }

    public static void Show(string heroId) => UIMgr.instance.ShowUI("HeroStarUpgradeUI", JsonTree.Create("heroId", heroId));

    [Sample]
    private static void OpenSample() => Show("101");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (GlobalManager.main_actor?.GetHeroController() is not { } heroes || heroes.GetHeroByID(e.ps.GetString("heroId"))?.As<HeroRecord>() is not { } hero) return;
        int star = HeroController.GetHeroStar(hero);
        // With a present star of 4, "old" shows 3 stars and "cur" shows 4; icon and border are the
        // same in both.
        foreach ((string name, int stars) in (ReadOnlySpan<(string, int)>)[("old", star - 1), ("cur", star)])
        {
            XViewBox box = xWidget<XViewBox>(name)!;
            box.SetHeroIcon(hero.Id);
            box.SetBorder(XViewBox.GetHeroQualityBorder(MemoryController.GetQualitySN(hero)));
            xWidget<XStarLevel>(name + "_stars")!.SetStarLevel(stars, "");
        }
        xWidget<XList>("layout")!.FillGrowth(heroes.GetHeroPreStarCpGrow(hero), heroes.GetHeroCurStarCpGrow(hero));
    }

    public override void OnClickScreen() => CloseUI();
}
