/*
 * Shows a hero's rune slots by page, with the power and the properties that his runes add up to,
 * and leads on to fitting and making runes. OnShow takes the hero's id, and both it and
 * OnForeground end in UpdateUI, which fetches the record into m_hero and draws everything. A
 * change of tab redraws only the slots, from the record kept there.
 */
namespace Dravo.Client;

/// <summary>The page of the hero list about a hero's runes.</summary>
[Screen("RuneUI")]
public sealed class UIRune : XUI
{
    private const string Slot = "img_rune_slot_";

    private string m_heroID = "";
    private HeroRecord m_hero = JsonTree.Empty;
    private int m_curPage = 1;
    private UIToggleEx m_categoryTab = null!;

    public UIRune() => m_mutexGroup = "Hero";

    /// <summary>
    /// The lowest level at which a slot opens; below it the button for fitting is off. Slots that
    /// open at 10, 20 and 30 give 10. Min throws if the table has no rows.
    /// </summary>
    private static int OpenLevel => ConfigManager.tables.Rows<RuneSlotRow>().Min(static row => row.OpenLevel);

    public override void OnStart()
    {
        base.OnStart();
        xButton("guide").SetListener(static () => UIHeroDetailTip.ShowDetailTipUI("s_detail_desc", true));
        // -1 names no slot, so the board chooses the first open one itself.
        xButton("GoInstall").SetListener(() => UIInstallRune.Show(m_hero, -1));
        xButton("GoMake").SetListener(() => UIMgr.instance.ShowUI("MakeRuneUI", m_hero));
        m_categoryTab = xWidget<UIToggleEx>("toggle_page")!;
        m_categoryTab.SetListener(() =>
        {
            m_curPage = int.Parse(m_categoryTab.currentTab!.Name, CultureInfo.InvariantCulture);
            UpdateSlotList();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_heroID = e.ps.GetString("id");
        if (m_heroID.Length == 0) return;
        Guard.Run(this, static page =>
        {
            // The page number is not reset, so another hero opens on the page last looked at.
            page.m_categoryTab.SetTab(page.m_curPage.ToString(CultureInfo.InvariantCulture), false);
            page.UpdateUI();
        });
    }

    public override void OnForeground()
    {
        base.OnForeground();
        UpdateUI();
    }

    private void UpdateUI()
    {
        // Without an id, a controller or a known hero the page stays as it was drawn.
        if (m_heroID.Length == 0 || GlobalManager.main_actor?.GetRuneController()?.GetHeroByID(m_heroID)?.As<HeroRecord>() is not { } hero) return;
        m_hero = hero;
        UpdateSlotList();
        int power = HeroGains.Of(nameof(Dravo.Rules.Runes), hero, ConfigManager.tables).Power;
        xWidget<XChange>("power")!.SetChange(power, power);
        OrderedDictionary<string, float> totals = RuneController.GetRuneTotalCp(hero);
        xWidget<XList>("AttrList")!.Fill([.. totals], static (row, total) =>
        {
            row.GetWidget<Label>("key_title")!.SetTextKey(total.Key);
            row.GetWidget<Label>("add_attr")!.Text = "+" + PropertyFormatMgr.FormatPropValue(total.Key, total.Value);
        });
        xButton("GoInstall")!.IsInteractable = hero.Level >= OpenLevel;
    }

    private void UpdateSlotList()
    {
        // The record is empty until UpdateUI has found a hero, and a change of tab has nothing to
        // draw before that.
        if (m_hero.Tree.Count == 0) return;
        foreach ((int slot, SceneObject place) in RuneBoard.Draw(xSubObject("page" + m_curPage)!, Slot, m_hero))
            place.SetListener(() => UIInstallRune.Show(m_hero, slot));
    }
}
