/*
 * Lets the player choose a rune slot on a paged board and lists the owned runes that fit it.
 * OnStart wires the buttons and the page tab, OnShow takes hero id and slot number from the event,
 * and UpdateUI fetches the hero's record before drawing. Redrawing goes through UpdateRuneSlot,
 * which has RuneBoard draw the page and then calls ChooseSlot to fill the list. The slot number
 * survives a redraw, so the same slot is chosen again as long as it is open.
 */
namespace Dravo.Client;

/// <summary>The board on which runes are fitted: slots on the left, what fits the chosen one beside them.</summary>
[Screen("InstallRuneUI")]
public sealed partial class UIInstallRune : XUI
{
    private const string Slot = "btn_rune_slot_";

    private RuneController m_runeCtrl = null!;
    private UIToggleEx m_categoryTab = null!;
    private string m_heroID = "";
    private HeroRecord m_hero = JsonTree.Empty;
    private int m_selectSlotIndex = -1, m_curPage = 1;
    private SceneObject? m_selectSlot;
    private JsonTree? m_selectSlotRune, m_selectRune;
    private List<(int Slot, SceneObject Place)> m_xSlotList = [];

    public UIInstallRune()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        isNeedGoBack = true;
    }

    public static void Show(HeroRecord hero, int index) => UIMgr.instance.ShowUI("InstallRuneUI", JsonTree.Create("hero", hero, "index", index));

    [Sample]
    private static void OpenSample() => Show(GlobalManager.main_actor!.GetHeroController()!.First(), -1);

    public override void OnStart()
    {
        base.OnStart();
        if (GlobalManager.main_actor is not { } actor) return;
        m_runeCtrl = actor.GetRuneController()!;
        xButton("Guide").SetListener(static () => UIHeroDetailTip.ShowDetailTipUI("s_detail_desc", true));
        // The slot number goes along so that the back button of the rune list can reopen this
        // board at it; with -1 that button takes the ordinary way back.
        xButton("GoMake").SetListener(() => UIMgr.instance.ShowUI("MakeRuneUI", JsonTree.Create("hero", m_hero, "index", m_selectSlotIndex)));
        xButton("GoInstall").SetListener(AskToInstall);
        xButton("GoUninstall").SetListener(AskToUninstall);
        m_categoryTab = xWidget<UIToggleEx>("toggle_page")!;
        m_categoryTab.SetListener(() =>
        {
            m_curPage = int.Parse(m_categoryTab.currentTab!.Name, CultureInfo.InvariantCulture);
            // No slot of the new page is asked for, so UpdateRuneSlot falls back to the first open
            // one.
            m_selectSlotIndex = -1;
            UpdateRuneSlot();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xSubObject("fly")!.SetActive(false);
        m_heroID = e.ps.GetString("hero.id");
        if (m_heroID.Length == 0) return;
        m_selectSlotIndex = e.ps.GetInt("index");
        // The slot's row tells on which page it lies; an index without a row opens page 1.
        m_curPage = ConfigManager.tables.Row<RuneSlotRow>(m_selectSlotIndex)?.Page ?? 1;
        m_categoryTab.SetTab(m_curPage.ToString(CultureInfo.InvariantCulture), false);
        UpdateUI();
    }

    public void UpdateUI() => Guard.Run(this, static board =>
    {
        // Looked up by id at each call, so a redraw shows the current record; if the hero is not
        // found, the board keeps its last drawing.
        if (board.m_runeCtrl.GetHeroByID(board.m_heroID)?.As<HeroRecord>() is not { } hero) return;
        board.m_hero = hero;
        board.UpdateRuneSlot();
    });

    private void UpdateRuneSlot()
    {
        m_xSlotList = RuneBoard.Draw(xSubObject("page" + m_curPage)!, Slot, m_hero);
        foreach ((int slot, SceneObject place) in m_xSlotList) place.SetListener(() => ChooseSlot(slot, place));
        // With every slot of the page locked there is nothing to choose, so the choice is cleared
        // and the list gives way to a hint.
        if (m_xSlotList.Count == 0)
        {
            (m_selectSlotIndex, m_selectSlot, m_selectSlotRune) = (-1, null, null);
            UpdateRuneList([], Localization.Get("s_rune_all_locked"));
            return;
        }
        (int index, SceneObject chosen) = m_xSlotList.Find(open => open.Slot == m_selectSlotIndex) is { Place: not null } known ? known : m_xSlotList[0];
        // ChooseSlot stops early at the slot already chosen. Clearing the number makes it read the
        // rune and fill the list again, and spares RestoreRuneSlot a slot that was drawn a moment
        // ago.
        m_selectSlotIndex = -1;
        ChooseSlot(index, chosen);
    }

    private void ChooseSlot(int slot, SceneObject place)
    {
        // A click on the slot already chosen gets no further than these marks, so the list and a
        // tried rune stay.
        foreach ((_, SceneObject other) in m_xSlotList) other.FindSubObjectRecursive("select")!.SetActive(other == place);
        if (slot == m_selectSlotIndex) return;
        // Must run while the fields still name the old slot; after the assignment it would redraw
        // the new one.
        RestoreRuneSlot();
        (m_selectSlotIndex, m_selectSlot, m_selectSlotRune) = (slot, place, RuneController.GetHeroSlotRuneData(slot, m_hero));
        List<JsonTree> owned = m_runeCtrl.GetItems(ITEM_TYPE.RUNE, RUNE_UI_TYPE.INSTALL_UI);
        // A slot at the highest level gets null from SelectRuneCategory, hence an empty list, and
        // the tip says that it is full.
        UpdateRuneList(RuneController.SelectRuneCategory(slot, m_selectSlotRune, owned) ?? [], RuneController.SelectRuneNextTip(slot, m_selectSlotRune));
    }

    /// <summary>A rune that was only tried leaves the slot.</summary>
    private void RestoreRuneSlot()
    {
        m_selectRune = null;
        if (m_selectSlotIndex >= 0 && m_selectSlot.IsAlive()) RuneBoard.DrawContent(m_selectSlot, m_selectSlotIndex, m_hero);
    }
}
