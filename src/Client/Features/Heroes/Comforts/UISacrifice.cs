/*
 * Shows, for each resource in Comforts.Resources, a hero's comfort level, the stock, the price of
 * the next level and a control to buy it. Show passes only the uid; OnShow looks the hero up and
 * keeps it in m_hero, which UpdateUI draws. A purchase is sent to the server, and a change in one
 * of the resources redraws the page while it is active.
 */
namespace Dravo.Client;

/// <summary>Comforts for a hero: what the castle grows, turned into a little strength.</summary>
[Screen("SacrificeUI")]
public sealed class UISacrifice : XUI
{
    private HeroRecord m_hero = JsonTree.Empty;

    public UISacrifice()
    {
        modal = MODAL_TYPE.MODAL_WITH_DARK;
        isNeedGoBack = true;
    }

    public static void Show(string? hero_uid)
    {
        if (string.IsNullOrEmpty(hero_uid)) UIMgr.instance.ShowMessage("s_can_not_sacrifice_tip");
        else UIMgr.instance.ShowUI("SacrificeUI", JsonTree.Create("hero_uid", hero_uid));
    }

    [Sample]
    private static void OpenSample() => Show(GlobalManager.main_actor!.GetHeroController()!.First().GetString("uid"));

    public override void OnStart()
    {
        base.OnStart();
        GlobalManager.main_actor?.GetPropController()?.SetPropertyChangeEventListener([.. Comforts.Resources], this, () =>
        {
            // m_hero is empty until OnShow finds one, and a hidden page can wait because OnShow
            // draws it anew.
            if (IsActive() && m_hero.Tree.Count > 0) UpdateUI();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_hero = GlobalManager.main_actor?.GetHeroController()?.GetHeroByUID(e.ps.GetString("hero_uid")) ?? JsonTree.Empty;
        // An unknown uid leaves m_hero empty, which also keeps the listener from drawing.
        if (m_hero.Tree.Count == 0) return;
        xLabel("XTitleBar")!.SetTextKey(m_hero.Name2);
        UpdateUI();
    }

    private void UpdateUI()
    {
        xWidget<XGivesNow>("gives_now")!.Show(nameof(Dravo.Rules.Comforts), m_hero);
        foreach (string resource in Comforts.Resources)
        {
            int level = Comforts.LevelOf(m_hero, resource);
            xLabel(resource + "_level")!.Text = Localization.Get("s_comfort_" + resource, level);
            xLabel(resource + "_owned")!.Text = LocalizationMgr.FormatNumberByResource(Goods.Owned(resource));
            int? price = Comforts.Price(m_hero, resource, ConfigManager.tables);
            XGrowth growth = Object.FindSubObjectRecursive(resource)!.GetComponent<XGrowth>()!;
            // Without a price there is no next state to preview, so the step gets null and a price
            // of 0. The hero's level is the limit: at hero level 5, a comfort of 4 gives no tip,
            // one of 5 does.
            growth.Show(new GrowthStep(m_hero, price is null ? null : () => Comforts.Raised(m_hero, resource))
            {
                Good = resource,
                Price = price ?? 0,
                Missing = level < m_hero.Level ? "" : Localization.Get("s_sacrifice_tip"),
            }, () => growth.Take(done => Server.Ask("sacrifice/sacrifice", JsonTree.Create("hero_uid", m_hero.Uid, "res_name", resource), done), UpdateUI));
        }
    }
}
