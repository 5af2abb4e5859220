/*
 * Draws one hero's halo and sends the request for its next star. OnShow keeps the hero that comes
 * with the event, and UpdateUI draws everything from that record. AureoleController works out the
 * place in the chain and the GrowthStep; XGrowth gets the step together with the action that asks
 * the server. A change under "hero" draws the page again while it is open.
 */
namespace Dravo.Client;

/// <summary>The page of the hero list where a hero's halo gets its stars.</summary>
[Screen("AureoleMainUI")]
public sealed class UIAureoleMain : XUI
{
    private HeroRecord m_hero = JsonTree.Empty;

    public UIAureoleMain() => m_mutexGroup = "Strengthen";

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("AureoleMainUI", GlobalManager.main_actor!.GetHeroController()!.First());

    public override void OnStart()
    {
        base.OnStart();
        xButton("rule").SetListener(static () => UIRule.Show(UIRule.RULE_TYPE.AUREOLE));
        GlobalManager.main_actor?.GetPropController()?.SetPropertyChangeEventListener("hero", this, OnHeroesChanged);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_hero = e.ps;
        if (m_hero.Tree.Count > 0) UpdateUI();
    }

    /// <summary>Other windows above this page change his power, too.</summary>
    private void OnHeroesChanged(XEvent e)
    {
        // The listener from OnStart also fires while the page is hidden, and before a first OnShow
        // m_hero is still the empty record.
        if (IsActive() && m_hero.Tree.Count > 0) UpdateUI();
    }

    private void UpdateUI()
    {
        JsonTree place = AureoleController.GetNextAureoleInfo(m_hero);
        // At the end of the chain there is no next place, so the hero's present halo is shown
        // instead.
        if (place.GetString("id").Length == 0) place = AureoleController.GetCurrentActivatedAureoleInfo(m_hero);
        string id = place.GetString("id");
        xLabel("Name")!.SetTextKey(ConfigManager.tables.Row<AureoleRow>(id)?.Name);
        xLabel("Level")!.Text = Localization.Get("s_n_aureole_level", id, ConfigManager.tables.Table<AureoleRow>().Count);
        xWidget<XStarLevel>("star_list")!.SetStarLevel(place.GetInt("star"), "");
        XGrowth growth = xWidget<XGrowth>("growth")!;
        growth.Show(AureoleController.NextStep(m_hero), () =>
            growth.Take(done => GlobalManager.main_actor!.GetAureoleController()!.UpgradeAureole(m_hero.Uid, done), UpdateUI));
    }
}
