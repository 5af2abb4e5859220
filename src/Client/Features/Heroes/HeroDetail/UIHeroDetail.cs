/*
 * Shows the chosen hero's properties, sources of power, skills and story. OnShow takes the hero
 * from the event and draws him; afterwards each change under "hero" redraws the page through the
 * listener set in OnStart. UpdateUI empties the property sheet, lets HeroPropertySheet write its
 * rows and then lays it out.
 */
namespace Dravo.Client;

/// <summary>The first page of the hero list: all properties of a hero.</summary>
[Screen("HeroDetailUI")]
public sealed class UIHeroDetail : XUI
{
    private HeroRecord? m_hero;

    public UIHeroDetail() => m_mutexGroup = "Hero";

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("HeroDetailUI", GlobalManager.main_actor!.GetHeroController()!.First());

    public override void OnStart()
    {
        base.OnStart();
        GlobalManager.main_actor?.GetPropController()?.SetPropertyChangeEventListener("hero", this, _ =>
        {
            // A hidden page can skip the change, because OnShow draws afresh.
            if (IsActive()) UpdateUI();
        });
        xButton("Tip")!.SetListener(static () => UIHeroDetailTip.ShowDetailTipUI("s_detail_desc", true));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_hero = e.ps;
        UpdateUI();
        // Done here and not in UpdateUI, so a change in the data does not throw the reader back to
        // the start.
        Engine.Ui.ScrollView.At(xSubObject("PropertyLayout"))?.ResetPosition();
    }

    private void UpdateUI()
    {
        if (m_hero is not { Tree.Count: > 0 } hero) return;
        XLayout sheet = xWidget<XLayout>("PropertyLayout")!;
        sheet.Clear();
        if (GlobalManager.main_actor!.GetPropController()!.GetBool("show_grow_data")) HeroPropertySheet.AddGrowth(sheet, hero);
        HeroPropertySheet.AddProperties(sheet, hero, withBonuses: true);
        // HeroPropertySheet turns this off before adding rows; it goes on again once they are all
        // in, just before the layout.
        sheet.auto_adjust_size = true;
        sheet.Layout();
        // Sources that give no power are left out.
        xWidget<XList>("roads")!.Fill(HeroGains.Of(hero, ConfigManager.tables).FindAll(static gain => gain.Power != 0), static (row, gain) =>
        {
            row.GetWidget<Engine.Ui.Label>("title")!.SetTextKey("s_road_" + gain.Road);
            row.Object.GetComponent<XChange>()!.SetChange(gain.Power, gain.Power);
        });
        xWidget<XList>("Skills")!.ShowSkills(GlobalManager.main_actor!.GetSkillController()!.GetSkillList(hero));
        xLabel("story")!.SetTextKey(hero.Desc);
    }
}
