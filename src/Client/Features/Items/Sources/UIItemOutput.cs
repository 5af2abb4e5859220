/*
 * Tells the player where to get an item and how many he has. OnShow stores the item in m_item,
 * which the other steps read: the count, the button for taking equipment apart, and the sources.
 * If any level drops the item, ShowSources lists levels; otherwise ShowRoads turns the item's
 * source pairs into buttons and texts. The count follows changes of the bag while the sources stay
 * as they were drawn.
 */
namespace Dravo.Client;

/// <summary>Where an item comes from: levels that drop it, or shops and screens.</summary>
[Screen("ItemOutputUI")]
public sealed class UIItemOutput : XUI
{
    private const int LeastHeight = 300;
    private const int RowHeight = 86;
    private const int RoadHeight = 54;
    private const int NoteHeight = 34;
    /// <summary>
    /// Limits the frame's growth to the height of four level rows.
    /// </summary>
    private const int MostRows = 4;

    /// <summary>What taken-apart equipment leaves, and the first of the two qualities that leave it.</summary>
    private static readonly Dictionary<string, int> s_remains = new() { ["5001"] = 3, ["5002"] = 5, ["5003"] = 7 };

    private ItemRecord m_item = JsonTree.Empty;

    private static ItemController Items => GlobalManager.main_actor!.GetItemController()!;

    public static void ShowItemOutputUI(ItemRow? item) => UIMgr.instance.ShowUI("ItemOutputUI", JsonTree.Create("item", item));

    public static void ShowItemOutputUI(string itemID) => ShowItemOutputUI(ConfigManager.tables.Row<ItemRow>(itemID));

    /// <summary>Says that none is left, and shows where there are more.</summary>
    /// <param name="isHeld">A button that is still held only stops: the window would open under the player's finger.</param>
    public static void ShowUsedUp(string itemID, bool isHeld)
    {
        UIMgr.instance.ShowMessage(Localization.Get("s_error_item_use_up", Goods.NameOf(itemID)));
        if (!isHeld) ShowItemOutputUI(itemID);
    }

    [Sample]
    private static void OpenSample() => ShowItemOutputUI("5020");

    public override void OnStart()
    {
        base.OnStart();
        // Bound once at the start; ShowCount reads m_item when it runs, so the listener fits
        // whichever item is shown by then.
        GlobalManager.main_actor?.GetPropController()?.SetPropertyChangeEventListener(["items"], this, ShowCount);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_item = e.ps.GetSubJsonTree("item") ?? JsonTree.Empty;
        // Without an item or a main actor nothing below can be filled.
        if (m_item.Tree.Count == 0 || GlobalManager.main_actor is null) return;
        xButton("Close").SetListener(CloseUI);
        xLabel("ItemName")!.SetItemName(m_item);
        xWidget<XViewBox>("Item")!.SetItem(m_item);
        ShowCount();
        xLabel("Desc")!.SetTextKey(m_item.Desc);
        ShowDecomposition();
        ShowSources();
        ScrollView.At(xSubObject("Sources"))?.ResetPosition();
    }

    public override void OnClickScreen() => CloseUI();

    /// <summary>The levels that drop an item, by id.</summary>
    public JsonTree GetDropLevels(ItemRow item)
    {
        // An item of another type carries its own list of levels, empty if it has none. For a hero
        // memory the levels are searched instead, as the link is kept in each level's HeroStone.
        if (item.Type != (int)ITEM_TYPE.HERO_MEMORY) return item.DropLevels ?? JsonTree.Empty;
        JsonTree levels = new JsonTree();
        // Each entry repeats its key as "level_id", the field that ShowLevels reads.
        foreach (string id in ConfigManager.tables.Table<LevelsRow>().GetKeys())
            if (ConfigManager.tables.Row<LevelsRow>(id)!.HeroStone == item.Id) levels.SetSubJsonTree(id, JsonTree.Create("level_id", id));
        return levels;
    }

    private void ShowCount() => xLabel("Count")!.Text = CountText();

    /// <summary>
    /// Gives the number held, and the number needed where the item serves a hero. With 12 held and
    /// 30 needed the text gets 12 and 30; with nothing needed it gets 12 alone.
    /// </summary>
    private string CountText()
    {
        string id = m_item.Id;
        int held = Items.GetItemCount(id);
        string heroID = m_item.HeroId;
        if (m_item.Type != (int)ITEM_TYPE.HERO_MEMORY || heroID.Length == 0) return Localization.Get("s_has_item_count", held);
        // For a hero the player lacks, the need is what activates him; for one he has, it is what
        // the next memory takes of this very item. It stays 0 when there is no next memory or that
        // memory does not take the item.
        int need = 0;
        if (GlobalManager.main_actor!.GetHeroController()!.GetHeroByID(heroID)?.As<HeroRecord>() is not { } hero)
            need = ConfigManager.tables.Row<ObjectRow>(heroID)?.ActivateItemCount ?? 0;
        else if (MemoryController.GetNextMemoryNeedActivate(hero) is { } memory)
            need = MemoryController.NeedsOf(hero, memory).LastOrDefault(pair => pair.id == id)?.count ?? 0;
        // Not every step of a hero takes invitations, and after the last one there are none to take.
        return need > 0 ? Localization.Get("s_item_n_and_max_count", held, need) : Localization.Get("s_has_item_count", held);
    }

    private void ShowDecomposition()
    {
        // The number is the lower of two neighbouring qualities; it has meaning only when the item
        // is one of the remains.
        bool isRemains = s_remains.TryGetValue(m_item.Id, out int quality);
        xSubObject("Decompose")!.SetActive(isRemains);
        if (!isRemains) return;
        // The search runs at the click, on the equipment held at that moment. For "5002" it asks
        // for quality 5, then 6, and opens the bag at the piece found. If there is neither, (5 -
        // 1) / 2 picks tip 2; qualities 3 and 7 give tips 1 and 3 in the same way.
        xButton("Decompose")!.SetListener(() =>
        {
            if ((Items.FindEquip(quality) ?? Items.FindEquip(quality + 1)) is { } equipment)
                UIMgr.instance.ShowUI("PacketUI", JsonTree.Create("tab", "equip", "equipID", equipment.GetString("uid")));
            else UIMgr.instance.ShowMessage($"s_item_equip_decompose_tip{(quality - 1) / 2}");
        });
    }

    /// <summary>
    /// Levels win over the other sources: an item with both shows the levels alone. The two lists
    /// share one place in the window, so exactly one of them is active.
    /// </summary>
    private void ShowSources()
    {
        JsonTree levels = GetDropLevels(m_item);
        xSubObject("DropLevelList")!.SetActive(levels.Count > 0);
        xSubObject("DropSourceLayout")!.SetActive(levels.Count == 0);
        List<string> roads = m_item.DropSourceList;
        // Kinds stand at the even places and values at the odd ones, so a value of "1" is not
        // taken for a shop.
        bool isSold = levels.Count == 0 && roads.Where(static (_, i) => i % 2 == 0).Contains("1");
        xSubObject("ShopNote")!.SetActive(isSold);
        int height = levels.Count > 0 ? levels.Count * RowHeight : roads.Count / 2 * RoadHeight;
        // Three roads with a shop among them need 3 * 54 = 162, and the frame becomes 300 + 34 +
        // 162 = 496. One road needs 54 but gets 86. Five levels need 430 but get 344, and the
        // frame 644.
        topFrame!.GetComponent<Widget>()!.Height = LeastHeight + (isSold ? NoteHeight : 0) + Math.Clamp(height, RowHeight, MostRows * RowHeight);
        if (levels.Count > 0) ShowLevels(levels);
        else ShowRoads();
    }

    private void ShowLevels(JsonTree levels)
    {
        XList list = xWidget<XList>("DropLevelList")!;
        // One cell for each level, so the index below stays in range.
        list.Resize(levels.Count);
        int i = 0;
        foreach (string key in levels.GetKeys())
        {
            // Declared inside the loop, so each click handler keeps its own level.
            string id = levels.GetSubJsonTree(key)!.GetString("level_id");
            XOutputLevel level = list[i++].Object.GetComponentInChildren<XOutputLevel>()!;
            level.SetLevel(id);
            level.SetListener(JsonTree.Empty, _ => GlobalManager.main_actor!.GetMainlineController()!.ShowLevelUI(id, true));
        }
    }

    /// <summary>Pairs of a kind and a value: "1" a shop, "2" a text, "3" a screen, "4" an activity.</summary>
    private void ShowRoads()
    {
        XLayout layout = xWidget<XLayout>("DropSourceLayout")!;
        // The layout may still hold the rows of the item shown before.
        layout.Clear();
        layout.auto_adjust_size = true;
        List<string> roads = m_item.DropSourceList;
        // A last kind without a value is passed over, as the height in ShowSources also counts
        // whole pairs.
        for (int i = 0; i + 1 < roads.Count; i += 2)
        {
            // Only the first colon divides, so "a.b:c:d" gives the name "a.b", the screen "a" and
            // the parameter "c:d". Without a colon the parameter is empty.
            string[] parts = roads[i + 1].Split(':', 2);
            (string name, string screen, string parameter) = (parts[0], parts[0].Split('.')[0], parts.ElementAtOrDefault(1) ?? "");
            // The name picks the button's text and the part before the dot picks what opens. A
            // text takes the undivided value as its key, an activity opens ActivityUI whatever its
            // name, and an unknown kind adds nothing.
            switch (roads[i])
            {
                case "1": AddRoad(layout, "s_shop_" + name, screen, () => UIShop.ShowShop(screen, parameter)); break;
                case "2": layout.AddHorizontal().SetCSSTag("source/text").AddTextKey(roads[i + 1]); break;
                case "3": AddRoad(layout, "s_ui_show_" + name, screen, () => Roads.Open(screen, parameter.Length > 0 ? JsonTree.Create("param_1", parameter) : new JsonTree())); break;
                case "4": AddRoad(layout, "s_ui_show_" + name, name, static () => Roads.Open("ActivityUI")); break;
            }
        }
        layout.Layout();
    }

    /// <summary>
    /// Whether the screen is already active is asked at the click, not when the button is built; if
    /// it is, the click does nothing.
    /// </summary>
    private static void AddRoad(XLayout layout, string text, string screen, Action open) => layout.AddHorizontal().SetCSSTag("source/btn").AddButton(text, () =>
    {
        if (!UIMgr.instance.IsUIActive(screen)) open();
    });
}
