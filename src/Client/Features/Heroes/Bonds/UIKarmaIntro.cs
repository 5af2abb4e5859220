/*
 * Lists the bonds of the hero passed to OnShow, one card each, and closes on a click on the
 * screen.
 */
namespace Dravo.Client;

/// <summary>The friends of a hero whom the player may not have yet.</summary>
[Screen("KarmaIntroUI")]
public sealed class UIKarmaIntro : XUI
{
    public UIKarmaIntro() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("KarmaIntroUI", ConfigManager.tables.Row<ObjectRow>("101")!);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        HeroRecord hero = e.ps;
        // Filled once per showing: no property listener is set here, so the cards stay as they
        // were drawn.
        xWidget<XList>("fetter_list")!.Fill(FetterController.GetFetterListByHeroID(hero.Id), (row, bond) => row.Object.GetComponent<XBond>()!.Show(bond, hero));
    }

    public override void OnClickScreen() => CloseUI();
}
