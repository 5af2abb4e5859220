/*
 * Shows the contents of one lottery or one tier of the pot, with the chance of each box where the
 * row gives them. OnShow reads the config row, sorts its contents into pieces of heroes and other
 * items, and makes an ordered list of each. The toggle then picks one of the two lists for the
 * grid through UpdateCurrentCategory. The sets and lists belong to the window and are built anew
 * each time it is shown.
 */
namespace Dravo.Client;

/// <summary>Everything that a draw can bring, and how likely each kind is.</summary>
[Screen("LotteryPondUI")]
public sealed class UILotteryPond : XUI
{
    public enum LOTTERY_TYPE { COMMON = 1, JACKPOT = 2 }

    private const int Boxes = 9;

    /// <summary>
    /// Sets, because the same item may lie in several boxes but should appear once.
    /// </summary>
    private readonly HashSet<string> m_items = [], m_stones = [];
    private List<string> m_itemList = [], m_heroStoneList = [];
    private UIToggleEx m_toggle = null!;

    public static void Show(string lotteryID, LOTTERY_TYPE type) =>
        UIMgr.instance.ShowUI("LotteryPondUI", JsonTree.Create("lottery_id", lotteryID, "type", (int)type));

    [Sample]
    private static void OpenSample() => Show(LotteryController.Diamond, LOTTERY_TYPE.COMMON);

    public override void OnStart()
    {
        base.OnStart();
        m_toggle = xWidget<UIToggleEx>("Category")!;
        m_toggle.SetListener(() => UpdateCurrentCategory(m_toggle.currentTab!.Name));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        bool isJackpot = e.ps.GetInt("type") == (int)LOTTERY_TYPE.JACKPOT;
        // The type chooses the table, since a lottery and a tier are both named by a plain id.
        if (ConfigManager.GetConfig(isJackpot ? "jackpot" : "lottery", e.ps.GetString("lottery_id")) is not { } row) return;
        m_items.Clear();
        m_stones.Clear();
        if (isJackpot) AddGroup(row.GetString("box"));
        else for (int i = 1; i <= Boxes; i++) AddBox(row, $"box_{i}");
        // The guest of the week comes alone.
        if (!isJackpot && e.ps.GetString("lottery_id") == LotteryController.Special)
            m_stones.IntersectWith(GlobalManager.main_actor!.GetLotteryController()!.shenshiList.Select(static item => item.GetString("id")));
        m_itemList = [.. m_items.OrderByDescending(static id => ItemOf(id).Quality).ThenByDescending(static id => ItemOf(id).LimitLevel)];
        m_heroStoneList = [.. m_stones.OrderByDescending(static id => ConfigManager.tables.Row<ObjectRow>(ItemOf(id).HeroId)?.Star ?? 0)];
        ShowChances(row);
        m_toggle.Object.Find("hero_stone")!.SetActive(m_stones.Count > 0);
        // The lists must be complete by now, as the tab's listener fills the grid from them. A row
        // without pieces hides their tab and opens on the items.
        m_toggle.SetTab(m_stones.Count > 0 ? "hero_stone" : "item", true);
    }

    private static ItemRow ItemOf(string id) => ConfigManager.tables.Row<ItemRow>(id) ?? new();

    /// <summary>Heroes stand there as their invitations.</summary>
    private void AddBox(JsonTree row, string box)
    {
        List<string> heroes = Invitations.HeroesIn(ConfigManager.tables, row, box);
        if (heroes.Count == 0) AddGroup(row.GetString(box));
        // A hero is listed by the first item he decomposes into; one without such an item is left
        // out.
        foreach (string hero in heroes)
            if (ConfigManager.tables.Row<ObjectRow>(hero)?.DecomposeItem is [{ } stone, ..]) m_stones.Add(stone);
    }

    private void AddGroup(string group)
    {
        // Pieces of heroes inside a plain group join the heroes' list too, so the tab depends on
        // the item's type and not on its box.
        foreach (ID_Count item in ItemGroupMgr.GetItemList(group))
            (ItemOf(item.id).Type == (int)ITEM_TYPE.HERO_MEMORY ? m_stones : m_items).Add(item.id);
    }

    private void UpdateCurrentCategory(string type)
    {
        ScrollView.At(xSubObject("Packet"))?.ResetPosition();
        xWidget<XList>("list")!.Fill(type == "hero_stone" ? m_heroStoneList : m_itemList, static (cell, id) => cell.Object.GetComponent<XViewBox>()!.SetItem(id));
    }

    /// <summary>The server draws by the same numbers.</summary>
    private void ShowChances(JsonTree row)
    {
        List<int> chances = row.GetIntList("box_chance");
        // Boxes are numbered from 1 but the chances from 0. Boxes with no chance are dropped here,
        // which also means that a sum of 0 is never divided by.
        List<int> boxes = [.. Enumerable.Range(1, chances.Count).Where(box => chances[box - 1] > 0)];
        double all = chances.Sum();
        xSubObject("chance_area")!.SetActive(boxes.Count > 0);
        if (boxes.Count > 0) xWidget<XList>("chances")!.Fill(boxes, (line, box) =>
        {
            line.GetWidget<Label>("what")!.Text = NameOf(row, $"box_{box}");
            // The numbers are weights and needn't add up to 100: 60, 0 and 140 give box 1 a share
            // of 30 percent and box 3 one of 70.
            line.GetWidget<Label>("chance")!.Text = LocalizationMgr.Habits.Percent(chances[box - 1] / all, "0.#");
        });
    }

    private static string NameOf(JsonTree row, string box)
    {
        // The first hero's stars stand for the whole box, so the heroes in one box should have the
        // same number.
        if (Invitations.HeroesIn(ConfigManager.tables, row, box) is [var hero, ..]) return Localization.Get("s_pond_hero_stars", ConfigManager.tables.Row<ObjectRow>(hero)?.Star ?? 1);
        List<ID_Count> items = ItemGroupMgr.GetItemList(row.GetString(box));
        // The first item gives the kind and the count for the whole group, which must not be
        // empty. At most two names are written: three items with a first count of 5 give "5 × A /
        // B …".
        ItemRow first = ItemOf(items[0].id);
        return first.Type == (int)ITEM_TYPE.HERO_MEMORY
            ? Localization.Get("s_pond_pieces", items[0].count)
            : $"{items[0].count} × {string.Join(" / ", items.Select(static item => Localization.Get(ItemOf(item.id).Name)).Take(2))}{(items.Count > 2 ? " …" : "")}";
    }
}
