using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>Everything the player owns, a tab for each kind. What is touched opens beside the list.</summary>
[Screen("PacketUI")]
public sealed partial class UIPacket : XUI
{
    private const int LeastCells = 20;
    private const int Columns = 4;

    /// <summary>By tab: what it shows, and where more of it comes from.</summary>
    private static readonly Dictionary<string, (ITEM_TYPE Type, string Road)> s_tabs = new()
    {
        ["consumable"] = (ITEM_TYPE.CONSUMABLE, "MainLineUI"),
        ["material"] = (ITEM_TYPE.MATERIAL, "MainLineUI"),
        ["equip"] = (ITEM_TYPE.EQUIP, "MainLineUI"),
        ["hero_memory"] = (ITEM_TYPE.HERO_MEMORY, "LotteryUI"),
        ["gem"] = (ITEM_TYPE.GEM, "goblin"),
        ["rune"] = (ITEM_TYPE.RUNE, "goblin"),
    };

    private UIToggleEx m_tabs = null!;
    private XVirtualList m_list = null!;
    private ITEM_TYPE m_type = ITEM_TYPE.ANY;
    private string m_selected = "";
    private string m_wantedID = "";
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
        bool isEquipment = e.ps.GetString("tab") == "equip";
        m_wantedID = isEquipment ? e.ps.GetString("equipID") : "";
        m_tabs.SetTab(isEquipment ? "equip" : "consumable", true);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        if (!GlobalManager.isQuitting) CloseDetails();
    }

    [Message]
    public void NotifyUpdateUI() => UpdateUI();

    /// <summary>Fills the present tab anew. The place in the list stays.</summary>
    [Message]
    public void UpdateUI()
    {
        try
        {
            if (m_type != ITEM_TYPE.ANY && IsActive()) UpdateCurrentCategory();
        }
        catch (Exception e)
        {
            GlobalManager.LogException(e);
        }
    }

    private void ChooseTab()
    {
        if (!s_tabs.TryGetValue(m_tabs.currentTab?.Name ?? "", out (ITEM_TYPE Type, string Road) tab)) return;
        CloseDetails();
        (m_type, m_selected) = (tab.Type, "");
        UpdateUI();
        ScrollView.At(xSubObject("Packet"))?.ResetPosition();
        ShowWanted();
    }

    private static void CloseDetails()
    {
        UIMgr.instance.CloseUI("ItemDetailUI");
        UIMgr.instance.CloseUI("ItemCombineUI");
    }

    private void UpdateCurrentCategory()
    {
        List<JsonTree> entries = m_type == ITEM_TYPE.EQUIP ? GetOwnEquips() : GetItemsByType(m_type, false);
        int cells = entries.Count <= LeastCells ? LeastCells : (entries.Count + Columns - 1) / Columns * Columns;
        JsonTree?[] shown = new JsonTree?[cells];
        entries.CopyTo(shown!);
        m_list.Fill(shown, FillCell);
        ShowHint(entries.Count == 0);
    }

    /// <summary>What stands beside the list while nothing is chosen.</summary>
    private void ShowHint(bool isEmpty)
    {
        string tab = m_tabs.currentTab!.Name;
        string road = s_tabs[tab].Road;
        xLabel("hint")!.SetTextKey(isEmpty ? "s_bag_none_" + tab : "s_bag_choose");
        Button go = xButton("hint_go")!;
        go.Object.SetActive(isEmpty);
        go.SetTextKey("s_bag_go_" + road);
        go.SetListener(() => Roads.Open(road));
    }

    private void ShowWanted()
    {
        int index = m_wantedID.Length == 0 ? -1 : m_shownIDs.IndexOf(m_wantedID);
        if (index < 0) return;
        Engine.Ui.Layouts.UpdateAll();
        m_list.Object.GetComponentInParent<ScrollView>()?.SetSceneObjectOnView(m_list[index].Object, false);
    }
}
