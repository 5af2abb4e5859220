/*
 * Shows a hero's model, name and properties in a modal window during line-up. Show wraps the
 * record under the key "hero", and OnShow unwraps it and fills the sheet once, without listening
 * for later changes.
 */
namespace Dravo.Client;

/// <summary>All properties of a hero who is being lined up.</summary>
[Screen("HeroDetailTeamUI")]
public sealed class UIHeroDetailTeam : XUI
{
    public UIHeroDetailTeam() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(HeroRecord hero) => UIMgr.instance.ShowUI("HeroDetailTeamUI", JsonTree.Create("hero", hero));

    [Sample]
    private static void OpenSample() => Show(GlobalManager.main_actor!.GetHeroController()!.First());

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (e.ps.GetSubJsonTree("hero")?.As<HeroRecord>() is not { } hero) return;
        XViewBox box = xWidget<XViewBox>("vb")!;
        box.showTip = false;
        box.SetHero(hero);
        xLabel("name")!.SetHeroName(hero);
        XLayout sheet = xWidget<XLayout>("PropertyLayout")!;
        sheet.Clear();
        // Without bonuses there are no coloured element names and no bracketed shares; rates still
        // appear.
        HeroPropertySheet.AddProperties(sheet, hero, withBonuses: false);
        sheet.auto_adjust_size = true;
        sheet.Layout();
        Engine.Ui.ScrollView.At(sheet.Object)?.ResetPosition();
    }
}
