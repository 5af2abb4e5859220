/*
 * Lets the player rehearse one hero and decide whether to keep the result. OnStart wires the
 * buttons, OnShow takes the hero from the event data, and UpdateUI redraws everything from the
 * kept and the waiting values. A single try goes through Rehearse to the server and leaves its
 * change waiting until "save" is pressed. The "fast" button opens UIRefineFast with the same hero,
 * and that window asks this page to redraw when it closes.
 */
namespace Dravo.Client;

/// <summary>The page of the hero list where a hero rehearses: what he has, what the last try would make of it, and what is possible.</summary>
[Screen("RefineUI")]
public sealed class UIRefine : XUI
{
    private HeroRecord m_hero = JsonTree.Empty;
    private XILIAN_TYPE cur_refine_state = XILIAN_TYPE.LEVEL_1;

    public UIRefine() => m_mutexGroup = "Strengthen";

    private static XilianController Controller => GlobalManager.main_actor!.GetXilianController()!;

    private string Uid => m_hero.Uid;

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("RefineUI", GlobalManager.main_actor!.GetHeroController()!.First());

    public override void OnStart()
    {
        base.OnStart();
        xButton("rule").SetListener(static () => UIMgr.instance.ShowUI("RefineRuleUI"));
        xButton("save").SetListener(() => XilianController.SaveXilian(Uid, () =>
        {
            UpdateUI();
            UIMgr.instance.OnEvent("HeroListUI", "UpdateHeroView", null);
            UIMgr.instance.ShowMessage("s_refine_save_desc");
        }));
        xButton("fast").SetListener(() =>
        {
            // A change that still waits is not kept yet, so the player has to confirm before going
            // on to a new series.
            if (Controller.IsWaiting(Uid)) UIMgr.instance.ShowOKCancelMessageBox("s_refine_save_tip", OpenFast, null);
            else OpenFast();
        });
        xWidget<Toggle>("master_refine")!.Changed = isOn =>
        {
            // The toggle switches only between the first and the third grade. Each has its own
            // price, so the button is priced anew.
            cur_refine_state = isOn ? XILIAN_TYPE.LEVEL_3 : XILIAN_TYPE.LEVEL_1;
            UpdatePrice();
        };
        GlobalManager.main_actor?.GetPropController()?.SetPropertyChangeEventListener("hero", this, OnHeroesChanged);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_hero = e.ps;
        // An empty tree means that no hero was passed, and nothing below could be drawn for it.
        if (m_hero.Tree.Count == 0) return;
        // The first limit of the feature's row is the level needed. If there is no row or no
        // limit, it is 0 and no level is too low.
        int first = ConfigManager.tables.Row<FeatureRow>("RefineUI")?.LimitLevel.FirstOrDefault() ?? 0;
        bool isOld = m_hero.Level >= first;
        // A hero below that level still gets his values drawn. Only the bottom part is hidden, and
        // a message names the level.
        xSubObject("Bottom")!.SetActive(isOld);
        UpdateUI();
        if (!isOld) UIMgr.instance.ShowMessage(Localization.Get("s_refine_hero_level", first));
    }

    /// <summary>
    /// UIRefineFast calls this by its name through OnEvent, so a new name must be changed there as
    /// well.
    /// </summary>
    [Message]
    public void UpdateUI()
    {
        JsonTree kept = XilianController.GetXilianProp(m_hero), waiting = Controller.GetXilianTempProp(Uid);
        XilianLimitRow? band = XilianController.GetXilianLevelConfig(m_hero.Level);
        // Without a band for the hero's level there are no limits to apply, so the kept values
        // stand on both sides and no change appears.
        JsonTree after = band is null ? kept : Rehearsals.Changed(kept, waiting, band);
        int given = HeroGains.Of(nameof(Dravo.Rules.Rehearsals), m_hero, ConfigManager.tables).Power;
        xWidget<XChange>("now")!.SetChange(given, given);
        xWidget<XChange>("power")!.SetChange(HeroStrength.PowerOf(m_hero, ConfigManager.tables), HeroStrength.PowerOf(Rehearsals.Raised(m_hero, waiting, ConfigManager.tables), ConfigManager.tables));
        xWidget<XList>("properties")!.Fill(Rehearsals.Properties, (row, name) =>
        {
            int most = band is null ? 0 : Rehearsals.MostOf(band, name);
            row.GetWidget<XChange>("change")!.SetProperty(name, kept.GetInt(name), after.GetInt(name));
            // The bar takes a share from 0 to 1: 30 of 120 gives 0.25, and 150 of 120 stays at 1.
            // The check for most > 0 avoids a division by zero when there is no band.
            row.GetWidget<Slider>("bar")!.Value = most > 0 ? Math.Min(1, (float)kept.GetInt(name) / most) : 0;
            Label share = row.GetWidget<Label>("most")!;
            share.Text = WidgetEx.Share(kept.GetInt(name), most);
            share.TextColour = XColorTable.QualityToColor(XilianController.GetColorByProp(kept.GetInt(name), name));
        });
        xButton("save")!.IsInteractable = Controller.IsWaiting(Uid);
        UpdatePrice();
    }

    /// <summary>Other windows above this page change his power, too.</summary>
    private void OnHeroesChanged(XEvent e)
    {
        // The listener stays registered while the page is hidden or has no hero yet, and in both
        // cases there is nothing to redraw.
        if (IsActive() && m_hero.Tree.Count > 0) UpdateUI();
    }

    private void UpdatePrice()
    {
        // Heroes who are too young have no button.
        if (xWidget<XPriceButton>("RefineBtn") is not { } button) return;
        (string good, int amount) = XilianController.PriceOf(m_hero, cur_refine_state, 1);
        button.SetPrice(good, amount, Rehearse);
    }

    private void Rehearse()
    {
        // A hero with every property at its limit can gain nothing, so the server is not asked and
        // nothing is spent.
        if (XilianController.GetCurRefineIsMax(m_hero)) UIMgr.instance.ShowMessage("s_renifne_max_prop");
        else XilianController.Xilian(Uid, cur_refine_state, 1, [SAVE_CONDITION.NOT_AUTO_SAVE], _ =>
        {
            UpdateUI();
            UIMgr.instance.ShowMessage("s_refine_ok");
        });
    }

    private void OpenFast() => UIMgr.instance.ShowUI("RefineFastUI", m_hero);
}
