namespace Dravo.Client;

/// <summary>Everything the player owns, a tab for each kind. What is touched opens beside the list.</summary>
[Screen("PacketUI")]
public sealed partial class UIPacket : XUI
{
    private const int LeastRows = 5;
    private const int LeastColumns = 4, CellWidth = 126, Gap = 14;

    /// <summary>What stands beside the cells: the chosen thing, the scrollbar and the edges of the page.</summary>
    private const int RoomForChosen = 734;

    private static readonly Dictionary<string, ITEM_TYPE> s_tabs = new()
    {
        ["consumable"] = ITEM_TYPE.CONSUMABLE,
        ["material"] = ITEM_TYPE.MATERIAL,
        ["equip"] = ITEM_TYPE.EQUIP,
        ["hero_memory"] = ITEM_TYPE.HERO_MEMORY,
        ["gem"] = ITEM_TYPE.GEM,
        ["rune"] = ITEM_TYPE.RUNE,
    };

    private UIToggleEx m_tabs = null!;
    private XVirtualList m_list = null!;
    private ITEM_TYPE m_type = ITEM_TYPE.ANY;
    private string m_wanted = "";
    private bool m_isComingBack;
    private int m_level;

    public UIPacket()
    {
        uiType = UI_TYPE.FULL_SCREEN;
        isNeedGoBack = true;
    }

    private static ItemController? Items => GlobalManager.main_actor?.GetItemController();

    public override void OnStart()
    {
        base.OnStart();
        m_list = xWidget<XVirtualList>("list")!;
        m_tabs = xWidget<UIToggleEx>("Category")!;
        m_tabs.SetListener(ChooseTab);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        if (GlobalManager.main_actor is not { } actor) return;
        m_level = actor.GetMainActorController()!.level;
        actor.GetPropController()!.SetPropertyChangeEventListener("items", this, _ => UpdateUI());
        FitColumns();
        bool isEquipment = e.ps.GetString("tab") == "equip";
        m_wanted = isEquipment ? e.ps.GetString("equipID") : m_isComingBack ? m_selected : "";
        m_tabs.SetTab(isEquipment ? "equip" : m_isComingBack ? m_tabs.currentTab!.Name : "consumable", true);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        if (GlobalManager.isQuitting) return;
        // Who only looks at something else finds the bag as he left it.
        m_isComingBack = UIOpenRecordMgr.instance.IsInHistoryList(this);
        CloseDetails();
    }

    /// <summary>Nothing stands over the bag any more. If the chosen thing has been used up, its neighbour is next.</summary>
    public override void OnForeground()
    {
        base.OnForeground();
        if (m_selected.Length > 0 && IndexOf(m_selected) < 0) Choose(Math.Min(m_place, m_entries.Count - 1));
        ShowHint();
    }

    public override void ScreenSizeChanged()
    {
        base.ScreenSizeChanged();
        FitColumns();
        UpdateUI();
    }

    [Message]
    public void NotifyUpdateUI() => UpdateUI();

    /// <summary>Fills the present tab anew. The place in the list stays.</summary>
    [Message]
    public void UpdateUI()
    {
        if (m_type != ITEM_TYPE.ANY && IsActive()) UpdateCurrentCategory();
    }

    private void ChooseTab()
    {
        if (!s_tabs.TryGetValue(m_tabs.currentTab?.Name ?? "", out ITEM_TYPE type)) return;
        CloseDetails();
        (m_type, m_selected) = (type, "");
        UpdateUI();
        ScrollView.At(xSubObject("Packet"))?.ResetPosition();
        int wanted = m_wanted.Length == 0 ? -1 : IndexOf(m_wanted);
        m_wanted = "";
        if (wanted >= 0) ScrollTo(wanted);
        Choose(Math.Max(0, wanted));
    }

    private static void CloseDetails()
    {
        UIMgr.instance.CloseUI("ItemDetailUI");
        UIMgr.instance.CloseUI("ItemCombineUI");
    }

    /// <summary>A wide window shows more things; the chosen one needs no more room than it has.</summary>
    private void FitColumns()
    {
        int room = (int)UIMgr.desktopFullSize.X - RoomForChosen;
        int columns = m_list.m_columns = Math.Max(LeastColumns, (room + Gap) / (CellWidth + Gap));
        m_list.x_padding = Math.Max(Gap, (room - columns * CellWidth) / (columns - 1));
    }

    private void UpdateCurrentCategory()
    {
        m_entries = m_type == ITEM_TYPE.EQUIP ? GetOwnEquips() : GetItemsByType(m_type, false);
        int columns = m_list.m_columns;
        JsonTree?[] shown = new JsonTree?[Math.Max(LeastRows, (m_entries.Count + columns - 1) / columns) * columns];
        m_entries.CopyTo(shown!);
        m_list.Fill(shown, FillCell);
        ShowHint();
    }

    /// <summary>What stands beside the list while nothing is chosen.</summary>
    private void ShowHint()
    {
        xSubObject("hint_area")!.SetActive(!UIMgr.instance.IsUIActive("ItemDetailUI") && !UIMgr.instance.IsUIActive("ItemCombineUI"));
        bool isEmpty = m_entries.Count == 0;
        Object.GetWidget<Label>("hint")!.SetTextKey(isEmpty ? "s_bag_none_" + m_tabs.currentTab!.Name : "s_bag_choose");
    }

    private void ScrollTo(int index)
    {
        Engine.Ui.Layouts.UpdateAll();
        m_list.Object.GetComponentInParent<ScrollView>()?.SetSceneObjectOnView(m_list[index].Object, false);
    }
}
