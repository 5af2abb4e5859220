/*
 * Sets a hero's growth per level at his present star beside that at the next one, as a preview
 * that changes nothing. Show passes only the hero's id, and OnShow looks up the record, so the
 * figures are those of the moment of opening.
 */
namespace Dravo.Client;

/// <summary>How much a hero gains with each level, now and with one more star.</summary>
[Screen("OpenAwakeUI")]
public sealed class UIOpenAwake : XUI
{
    public UIOpenAwake() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string heroId) => UIMgr.instance.ShowUI("OpenAwakeUI", JsonTree.Create("heroId", heroId));

    [Sample]
    private static void OpenSample() => Show("101");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (GlobalManager.main_actor?.GetHeroController() is not { } heroes || heroes.GetHeroByID(e.ps.GetString("heroId"))?.As<HeroRecord>() is not { } hero) return;
        int star = HeroController.GetHeroStar(hero);
        xLabel("before")!.Text = Localization.Get("s_before_awake_desc", star);
        // Capped at the highest star: if that is 5, a hero with 5 stars reads 5 here, not 6.
        xLabel("after")!.Text = Localization.Get("s_after_awake_desc", Math.Min(star + 1, ConfigManager.misc.HeroMaxStar));
        xWidget<XList>("growth")!.FillGrowth(heroes.GetHeroCurStarCpGrow(hero), heroes.GetHeroNextStarCpGrow(hero));
    }
}
