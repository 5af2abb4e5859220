/*
 * Lists the runes of one level at a time with the number owned, and grinds a whole page to dust
 * after a question. UpdateUI loads the rows of all runes into m_cfgItems and sets the tab; the
 * tab's listener narrows them to m_shown, from which both the drawing and the grinding work. A
 * change of the player's items calls ShowOwned alone, which renews the counts without selecting
 * rows again.
 */
namespace Dravo.Client;

/// <summary>All runes by level. Each leads to where it is made; the lower levels can be ground to dust all at once.</summary>
[Screen("MakeRuneUI")]
public sealed class UIMakeRune : XUI
{
    /// <summary>Higher runes are too good to be lost by one click.</summary>
    private const int HighestGroundTogether = 4;

    private RuneController m_runeCtrl = null!;
    private List<JsonTree> m_cfgItems = [], m_shown = [];
    private UIToggleEx m_tabs = null!;
    private string m_currTab = "0";

    public UIMakeRune()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        isNeedGoBack = true;
    }

    /// <summary>
    /// Tabs are named from 0 while levels count from 1: tab "3" shows level 4, the last one that
    /// can be ground as a page.
    /// </summary>
    private int SelectedId => int.Parse(m_currTab, CultureInfo.InvariantCulture) + 1;

    public override void OnStart()
    {
        base.OnStart();
        if (GlobalManager.main_actor is not { } actor) return;
        m_runeCtrl = actor.GetRuneController()!;
        xButton("btn_decompose").SetListener(AskToGrind);
        actor.GetPropController()!.SetPropertyChangeEventListener(["items"], this, ShowOwned);
        XList levels = xWidget<XList>("BtnList")!;
        levels.Fill([.. Enumerable.Range(1, Runes.HighestLevel)], static (tab, level) => tab.Object.GetComponentInChildren<Label>()!.Text = RuneController.GetRome(level));
        m_tabs = levels.Object.GetComponent<UIToggleEx>()!;
        m_tabs.SetListener(() =>
        {
            // The list jumps to its top only if the tab's name differs, so drawing the same level
            // again leaves the player where he was.
            string before = m_currTab;
            m_currTab = m_tabs.currentTab!.Name;
            UpdateRuneList();
            if (m_currTab != before) ScrollView.At(xSubObject("RuneList"))?.ResetPosition();
        });
    }

    /// <summary>
    /// Where the back button leads depends on the event, so its listener is set at each show and
    /// not in OnStart.
    /// </summary>
    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // The controller is null if OnStart found no main actor, and then there is nothing to draw
        // from.
        if (m_runeCtrl is null) return;
        (JsonTree? hero, int index) = (e.ps.GetSubJsonTree("hero"), e.ps.GetInt("index", -1));
        // The way back leads to the slot from which the player came.
        if (hero is not null && index >= 0)
            xButton("BackToLastUI")!.SetListener(() =>
            {
                CloseUI();
                UIInstallRune.Show(hero, index);
            });
        else
            xButton("BackToLastUI")!.SetListener(static () => GlobalManager.instance.currentState?.ReturnToLastUI());
        UpdateUI();
    }

    [Message]
    public void UpdateUI()
    {
        // MAKE_UI yields rows of the table and not owned records, so runes of which the player has
        // none are listed too.
        m_cfgItems = m_runeCtrl.GetItems(ITEM_TYPE.RUNE, RUNE_UI_TYPE.MAKE_UI);
        m_tabs.SetTab(m_currTab, true);
        xWidget<XViewBox>("crystal_icon")!.SetItem(Runes.Dust);
    }

    private void ShowOwned()
    {
        xLabel("crystal_num")!.SetInt(m_runeCtrl.Crystal);
        xWidget<XList>("RuneList")!.Fill(m_shown, (entry, rune) => ShowRune(entry, rune));
    }

    private void UpdateRuneList()
    {
        // Must be set before ShowOwned, which draws from it.
        m_shown = RuneController.SelectRuneLevel(SelectedId, m_cfgItems);
        ShowOwned();
        xButton("btn_decompose")!.IsInteractable = SelectedId <= HighestGroundTogether;
    }

    private void ShowRune(Widget entry, ItemRow rune)
    {
        int owned = m_runeCtrl.GetPropItemCount(rune.Id);
        entry.GetWidget<SpriteWidget>("rune_icon")!.SetSpriteName(rune.Icon);
        entry.GetWidget<Label>("rune_name")!.Text = $"{RuneController.GetRuneName(rune)} ({owned})";
        // A rune that is not owned gets the grey frame, but its entry still opens the details.
        entry.GetWidget<SpriteWidget>("rune")!.SetSpriteName(owned < 1 ? "xianshikuang_gray" : "xianshikuang");
        entry.GetWidget<Label>("rune_attr")!.Text = RuneController.GetRuneLine(rune);
        entry.Object.SetListener(() => UIRuneDetail.Show(rune));
    }

    /// <summary>
    /// Adds up the page before asking: 3 runes worth 10 dust each and 2 worth 40 each make 5 runes
    /// and 110 dust. A total of 0 brings a message and no question.
    /// </summary>
    private void AskToGrind()
    {
        int runes = 0, dust = 0;
        foreach (ItemRow rune in m_shown)
        {
            int owned = m_runeCtrl.GetPropItemCount(rune.Id);
            runes += owned;
            dust += owned * rune.DecomposeCrystal;
        }
        if (dust == 0) UIMgr.instance.ShowMessage("s_rune_null_current_page");
        else UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_confirm_Decompose_current_page_rune", runes, $"{Goods.NameOf(Runes.Dust)} ×{WidgetEx.Digits(dust)}"), GoLottery, null);
    }

    /// <summary>Grinds every rune of the page; one request for each kind.</summary>
    private void GoLottery()
    {
        foreach (ItemRecord rune in m_shown)
        {
            // Counted again after the player has agreed, so the request carries what he owns now
            // and not what the question named.
            int owned = m_runeCtrl.GetPropItemCount(rune.Id);
            int dust = owned * rune.DecomposeCrystal;
            // Kinds that are not owned, or that yield no dust, cause no request.
            if (dust <= 0) continue;
            Ask("/rune/akeyDecompose", JsonTree.Create("rune_id", rune.Id, "count", owned), () =>
            {
                // Each reply shows the dust of its own kind and refreshes the screen, so a page
                // with three owned kinds is refreshed three times.
                UIRuneDetail.FlowWon(ConfigManager.tables.Row<ItemRow>(Runes.Dust)!, dust);
                UpdateUI();
            });
        }
    }
}
