/*
 * Shows one page of a rank list at a time. The category listener either asks for the world list at
 * once or goes on to the second row of tabs, whose listener asks for a nation list. Both ways meet
 * in Ask and UpdateList, and when the server has answered, Fill draws what RankController holds.
 * The pager enters at UpdateList, so it keeps the category and type in m_req and changes only
 * m_page. OnStart has to run before OnShow, which needs the tabs.
 */
namespace Dravo.Client;

/// <summary>The players of the nation by level, power or stars, and those of all nations by power.</summary>
[Screen("RankUI")]
public sealed class UIRank : XUI
{
    public const string NATION = "nation";
    public const string WORLD = "world";
    /// <summary>
    /// These go to the server as "rank_type". NATION_CP and WORLD_POWER are the same word, so only
    /// "category" tells the two lists apart.
    /// </summary>
    public const string NATION_LEVEL = "level";
    public const string NATION_CP = "cp";
    public const string NATION_PASS = "wz_stars";
    public const string WORLD_POWER = "cp";

    /// <summary>
    /// No tab bears this name; it stands in for one when world rows are filled, and setWorldItem
    /// takes no other.
    /// </summary>
    private const string WorldTab = "power_status";
    private const string Blank = " ";

    /// <summary>The teams that a click on a player shows.</summary>
    private const string ShownTeams = "arena";

    /// <summary>
    /// One object for all requests. GetRankList copies its values into a new body at once, so later
    /// changes don't touch a request under way.
    /// </summary>
    private readonly JsonTree m_req = new();
    /// <summary>
    /// Rows on a page, not the number of pages. The request doesn't carry it, so it must agree with
    /// what the server puts on a page, or places and page count go wrong.
    /// </summary>
    private int pageCount = 10;
    private int m_page = 1;
    /// <summary>
    /// The nation tab asked for by the opener. It is kept until the next OnShow, so coming back
    /// from the world list chooses it again.
    /// </summary>
    private string m_sub = "";
    private RankController m_rankCtrl = null!;
    private UIToggleEx func0 = null!;
    private UIToggleEx func1 = null!;

    public UIRank()
    {
        modal = MODAL_TYPE.MODAL;
        isNeedGoBack = true;
    }

    private bool IsWorld => func0.currentTab?.Object.Name == WORLD;

    private XPager Pager => xWidget<XPager>("pages")!;

    public override void OnStart()
    {
        base.OnStart();
        if (ConfigManager.misc.RankPaging is > 0 and int rows) pageCount = rows;
        m_rankCtrl = GlobalManager.main_actor!.GetRankController()!;
        func0 = xWidget<UIToggleEx>("category_0")!.SetListener(ChooseCategory);
        func1 = xWidget<UIToggleEx>("category_1")!.SetListener(ChooseList);
        Pager.SetListener(page =>
        {
            m_page = page;
            UpdateList();
        });
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_sub = e.ps.GetString("param_1");
        func0.SetTab(NATION, true);
    }

    private void ChooseCategory()
    {
        m_page = 1;
        m_req["category"] = IsWorld ? WORLD : NATION;
        xSubObject("category_1")!.Parent!.SetActive(!IsWorld); // with the line below the tabs
        xSubObject("category_2")!.SetActive(IsWorld);
        xSubObject("nation_list")!.SetActive(!IsWorld);
        xSubObject("world_list")!.SetActive(IsWorld);
        if (IsWorld) Ask("s_god_num", "s_power_rank", WORLD_POWER);
        else func1.SetTab(m_sub.Length > 0 ? m_sub : "level", true);
    }

    private void ChooseList()
    {
        m_page = 1;
        switch (func1.currentTab?.Object.Name)
        {
            case "level": Ask("s_level", Blank, NATION_LEVEL); break;
            case "power": Ask("s_god_num", "s_power_rank", NATION_CP); break;
            case "pass": Ask("s_level", "s_pass_get", NATION_PASS); break;
        }
    }

    private void Ask(string title3, string title4, string type)
    {
        xLabel("title3")!.SetTextKey(title3);
        xLabel("title4")!.SetTextKey(title4);
        m_req["rank_type"] = type;
        UpdateList();
    }

    private void UpdateList()
    {
        m_req["page"] = m_page;
        Action<bool> fill = WhileShown<bool>(_ => Fill());
        m_rankCtrl.GetRankList(m_req, () => fill(true));
    }

    private void Fill()
    {
        // Rounds up: 25 players at 10 a page give (25 + 9) / 10 = 3 pages, 20 give 2, and none
        // give 0.
        Pager.SetPages(m_page, (m_rankCtrl.rankMaxCount + pageCount - 1) / pageCount);
        string tab = IsWorld ? WorldTab : func1.currentTab!.Object.Name;
        // Sorts the controller's own list in place, and only within this page, so it must come
        // before rows are read by index. World rows keep the server's order.
        if (!IsWorld) RankController.SortRankDataByType(tab, m_rankCtrl.RankData);
        XList list = xWidget<XList>(IsWorld ? "world_list" : "nation_list")!;
        list.Resize(m_rankCtrl.RankData.Count);
        list.autoScrollMode = XList.AUTO_SCROLL_MODE.FIRST;
        list.ResetScroll();
        for (int i = 0; i < list.count; i++) FillRow(list[i], tab, i, m_rankCtrl.RankData[i]);
    }

    private void FillRow(Widget row, string tab, int index, JsonTree player)
    {
        SceneObject sender = row.Object.Find("sender")!;
        SceneObject Part(string name) => row.Object.FindSubObjectRecursive(name)!;
        bool hasMedal = m_page == 1 && index < 3;
        sender.GetWidget<SpriteWidget>("icon_rank")!.SetSpriteName(hasMedal ? $"Rank_No{index + 1}" : "");
        // Index counts from 0 within the page: index 4 on page 2 with 10 rows is place 5 + 10 =
        // 15.
        sender.GetWidget<Label>("icon_num")!.Text = hasMedal ? "" : WidgetEx.Place(index + 1 + (m_page - 1) * pageCount);
        row.IsSelected = m_rankCtrl.IsOwn(player);
        row.Object.SetListener(() => UIModeFormationView.Show(row.Object, player.GetString("uid"), ShownTeams));
        if (IsWorld) m_rankCtrl.setWorldItem(tab, player, sender, Part("content1"), Part("content2"), Part("content_icon1"), Part("content_icon2"));
        else m_rankCtrl.setNationItem(tab, player, sender, Part("content1"), Part("content2"), Part("content_icon1"), Part("content_icon2"));
    }
}
