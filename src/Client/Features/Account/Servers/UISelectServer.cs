/*
 * Lets the player page through the servers and pick one. OnShow draws the list at once and, if
 * there is a player and no callback, asks for the account's roles and draws it again with them.
 * Fill preselects a server and sets up the tabs; the tab listener calls ShowPage, and a click on a
 * server calls Choose. OKCb then acts on m_chosen.
 */
namespace Dravo.Client;

/// <summary>All servers, ten a page, with the player's castle on each. Choosing one goes there, or begins a new castle.</summary>
[Screen("SelectServerUI")]
public sealed partial class UISelectServer : XUI
{
    private const int NationsOnPage = 10;

    private Action? m_cb;
    private List<JsonTree> m_roles = [];
    private PropController? m_propCtrl;
    private UIToggleEx m_pages = null!;
    private JsonTree? m_chosen;
    /// <summary>
    /// True when no roles have to be waited for: with a callback, without a player, or after the
    /// reply. Until then Choose keeps the OK button hidden.
    /// </summary>
    private bool m_isComplete;

    public UISelectServer() => isNeedGoBack = true;

    /// <param name="cb">With a callback the choice is only stored.</param>
    public static void Show(Action cb) => UIMgr.instance.ShowUI("SelectServerUI", JsonTree.Create("cb", cb));

    public override void OnStart()
    {
        base.OnStart();
        m_propCtrl = GlobalManager.main_actor?.GetPropController();
        xButton("ReturnBtn").SetListener(static () => GlobalManager.instance.currentState?.ReturnToLastUI());
        xButton("ok_btn").SetListener(OKCb);
        // The name of a tab's object has to be its page number, counted from 0; int.Parse throws
        // on a name that isn't a number.
        m_pages = xWidget<UIToggleEx>("arenaNations")!.SetListener(() => ShowPage(int.Parse(m_pages.currentTab!.Object.Name, CultureInfo.InvariantCulture)));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_cb = e.ps.GetObject("cb") as Action;
        m_roles = [];
        // Whoever goes on before his castles are known would found a second one where he has one.
        m_isComplete = m_cb is not null || m_propCtrl is null;
        Fill();
        if (m_isComplete) return;
        JsonTree user = GlobalManager.instance.userInfo;
        JsonTree request = JsonTree.Create("userID", user.GetString("userID"), "login_platform_id", user.GetString("login_platform_id"),
            "account_uid", m_propCtrl!.GetString("account_uid"));
        Ask("/userMgr/listAllRoleAsync", request, reply =>
        {
            m_roles = reply.GetSubJsonTreeList("actor_list");
            m_isComplete = true;
            Fill();
        });
    }

    /// <summary>Before there is a castle behind it, nothing is left to go back to.</summary>
    public override void OnEscape()
    {
        if (m_propCtrl is null) UIMgr.instance.StartExitGame();
        else base.OnEscape();
    }

    /// <summary>Servers in a hidden range show only to those who live there.</summary>
    private List<JsonTree> VisibleNations(bool isSort) =>
        [.. NationMgr.instance.GetNationList(false, isSort).Where(nation => !NationMgr.IsHidden(nation) || RoleOn(nation) is not null)];

    /// <summary>The player's strongest role on a server.</summary>
    private JsonTree? RoleOn(JsonTree nation) =>
        m_roles.Where(role => role.GetString("nation_id") == nation.GetString("nation_id")).MaxBy(static role => role.GetInt("level"));

    private void Fill()
    {
        List<JsonTree> nations = VisibleNations(true);
        JsonTree? last = m_roles.MaxBy(static role => role.GetTime("login_time", GlobalManager.serverUTCTime));
        // With roles, the server of the one played last is chosen, without them the first in the
        // list. Find gives null if that server isn't among the visible ones, and then nothing is
        // chosen.
        Choose(last is null ? nations.FirstOrDefault() : nations.Find(nation => nation.GetString("nation_id") == last.GetString("nation_id")));
        FillPages(nations.Count);
    }

    private void Choose(JsonTree? nation)
    {
        m_chosen = nation;
        xSubObject("curSelect")!.SetActive(nation is not null);
        xSubObject("ok_btn")!.SetActive(nation is not null && m_isComplete);
        if (nation is not null) SetNation(xSubObject("curSelect")!, nation);
    }

    private void FillPages(int nations)
    {
        XList tabs = xWidget<XList>("arenaNations")!;
        // Rounds up: 23 servers give (23 + 9) / 10 = 3 tabs, labelled 1-10, 11-20 and 21-30.
        tabs.Resize((nations + NationsOnPage - 1) / NationsOnPage);
        for (int p = 0; p < tabs.count; p++)
            tabs[p].Object.GetComponentInChildren<Label>()!.Text = $"{p * NationsOnPage + 1}-{(p + 1) * NationsOnPage}";
        // The last page opens first, since PlaceInPages moves recommended and new servers towards
        // the end.
        if (tabs.count > 0) m_pages.SetTab($"{tabs.count - 1}", true);
        else xWidget<XList>("NationList")!.Resize(0);
    }

    private void ShowPage(int page)
    {
        // The whole visible list is ordered before the page is cut out: page 2 skips 20 servers
        // and takes up to 10.
        List<JsonTree> nations = [.. VisibleNations(false).OrderBy(PlaceInPages).Skip(page * NationsOnPage).Take(NationsOnPage)];
        XList list = xWidget<XList>("NationList")!;
        list.Resize(nations.Count);
        list.ResetScroll();
        for (int i = 0; i < nations.Count; i++)
        {
            JsonTree nation = nations[i];
            SetNation(list[i].Object, nation);
            list[i].Object.SetListener(() => Choose(nation));
        }
    }

    /// <summary>
    /// The switch binds tighter than the product, so the ID is multiplied by 100, 10 or 1. Server 7
    /// with "recommend" gives 700, server 12 with "new" 120 and server 95 with neither 95, so in
    /// ascending order they stand as 95, 12, 7.
    /// </summary>
    private static int PlaceInPages(JsonTree nation) => nation.GetInt("nation_id") * nation.GetString("status") switch
    {
        "recommend" => 100,
        "new" => 10,
        _ => 1,
    };
}
