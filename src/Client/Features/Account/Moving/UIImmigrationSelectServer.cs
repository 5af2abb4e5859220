/*
 * Lets the player pick a nation, pay in diamonds and move there. OnShow takes the age of his own
 * nation, then GetAllRoleList asks the server for his roles, and only its reply builds the pages.
 * ShowPages, ShowPage and ShowNationList read Moving.Candidates afresh, and SetNation decides
 * which rows can be chosen. Confirm checks the choice again and leads to Move, by way of MakeRoom
 * where the player already has a role.
 */
namespace Dravo.Client;

/// <summary>The nations that take the player in, what it costs, and the move itself.</summary>
[Screen("ImmigrationSelectServerUI")]
public sealed class UIImmigrationSelectServer : XUI
{
    private const int DaysOfMonth = 30;

    /// <summary>
    /// Ids of the nations where the account has a role. It is filled from the same reply as
    /// m_roles, so RoleOn finds a role for each id in it; keep the two in step.
    /// </summary>
    private readonly HashSet<string> ownNation = [];
    private List<JsonTree> m_roles = [];
    private JsonTree? selectNation;
    private int m_nationEachepageCount = 10;
    private int ownNationOpenTime;
    /// <summary>
    /// True while the player's own nation lies between the two age limits. A target is then
    /// measured against the age of that nation instead of Moving.SettledAge.
    /// </summary>
    private bool inMiscTime;
    private PropController m_propCtrl = null!;
    private UIToggleEx m_pages = null!;

    public UIImmigrationSelectServer() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    [Sample]
    public static void Show() => UIMgr.instance.ShowUI("ImmigrationSelectServerUI", new JsonTree());

    public override void OnStart()
    {
        base.OnStart();
        m_propCtrl = GlobalManager.main_actor!.GetPropController()!;
        xButton("ok_btn").SetListener(Confirm);
        m_pages = xWidget<UIToggleEx>("arenaNations")!.SetListener(ShowPage);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xLabel("diamondCount")!.SetPrice("diamond", Moving.Price, $"X {Moving.Price}");
        m_nationEachepageCount = 10;
        m_roles = [];
        selectNation = null;
        ownNationOpenTime = Moving.OwnAge;
        inMiscTime = Moving.IsFromYoungNation;
        // Checked here too, since the window can be opened without passing through UIImmigration.
        if (ownNationOpenTime < Moving.LeastAge)
        {
            CloseUI();
            UIMgr.instance.ShowMessage("s_not_conform_immigration_rule");
            return;
        }
        ShowOwnAge();
        GetAllRoleList();
    }

    /// <summary>The nations grow older while one looks at them.</summary>
    public override void OnNewDay()
    {
        ownNationOpenTime = Moving.OwnAge;
        ShowOwnAge();
        // Without a tab there is no page to draw again, and ShowPage would fail on the missing
        // one.
        if (m_pages.currentTab is not null) ShowPage();
    }

    /// <summary>Also after a role was given up.</summary>
    [Message]
    public void GetAllRoleList()
    {
        ownNation.Clear();
        JsonTree user = GlobalManager.instance.userInfo;
        Ask("/userMgr/listAllRoleAsync", JsonTree.Create("userID", user.GetString("userID"), "login_platform_id", user.GetString("login_platform_id"),
            "account_uid", m_propCtrl.GetString("account_uid")), reply =>
        {
            m_roles = reply.GetSubJsonTreeList("actor_list");
            ownNation.UnionWith(m_roles.Select(static role => role.GetString("nation_id")));
            ShowPages();
        });
    }

    /// <summary>
    /// The number shown is that of the move now being considered: whoever has never moved sees 1.
    /// </summary>
    private void ShowOwnAge() =>
        xLabel("nationOpenTime")!.Text = $"{AgeText(ownNationOpenTime)}\n{Localization.Get("s_immigrant_times", m_propCtrl.GetInt("immigrant_times") + 1)}";

    private static string AgeText(int seconds)
    {
        // Both values count from the opening, and the days aren't what is left after the months:
        // 3888000 seconds give 45 days, shown as month 1 and day 45.
        int days = seconds / 86400;
        return Localization.Get("s_cur_server_open_time", days / DaysOfMonth, days);
    }

    private void ShowPages()
    {
        // Rounds up, so 23 nations make (23 + 9) / 10 = 3 pages. The last label still reads 21-30.
        int pages = (Moving.Candidates().Count + m_nationEachepageCount - 1) / m_nationEachepageCount;
        XList tabs = xWidget<XList>("arenaNations")!;
        tabs.Resize(pages);
        for (int p = 0; p < pages; p++) tabs[p].Object.GetComponentInChildren<Label>()!.Text = $"{p * m_nationEachepageCount + 1}-{(p + 1) * m_nationEachepageCount}";
        // With no pages, the range from 0 to -1 takes zero rows, and ShowNationList tells the
        // player that there are no nations.
        if (pages > 0) m_pages.SetTab("0", true);
        else ShowNationList(0, -1);
    }

    private void ShowPage()
    {
        // The name of the tab must be its page number, or Parse throws. Page 2 covers the places
        // 20 to 29.
        int page = int.Parse(m_pages.currentTab!.Object.Name, CultureInfo.InvariantCulture);
        ShowNationList(page * m_nationEachepageCount, (page + 1) * m_nationEachepageCount - 1);
    }

    private void ShowNationList(int begin, int end)
    {
        List<JsonTree> all = Moving.Candidates();
        if (all.Count == 0) UIMgr.instance.ShowMessage("s_no_nations_immigrant");
        XList list = xWidget<XList>("NationList")!;
        // The end is inclusive, hence the + 1; Take simply yields fewer rows on a short last page.
        list.Fill([.. all.Skip(begin).Take(end - begin + 1)], (row, nation) =>
        {
            bool mayMove = SetNation(row.Object, nation);
            row.IsSelected = nation == selectNation; // the rows of one page serve the next
            row.Object.SetListener(() =>
            {
                if (!mayMove) return;
                selectNation = nation;
                foreach (SceneObject other in list.Object.Children) other.GetComponent<Widget>()!.IsSelected = other == row.Object;
            });
        });
    }

    /// <summary>
    /// The role with the highest level if there are several in that nation, null if there is none.
    /// </summary>
    private JsonTree? RoleOn(string nation) => m_roles.Where(role => role.GetString("nation_id") == nation).MaxBy(static role => role.GetInt("level"));

    /// <returns>Whether it can be chosen.</returns>
    private bool SetNation(SceneObject element, JsonTree nation)
    {
        UISelectServer.ShowMark(element, nation);
        JsonTree? role = RoleOn(nation.GetString("nation_id"));
        int age = Moving.AgeOf(nation);
        int days = age / 86400;
        string name = Localization.Get("s_server_name", Localization.Get(nation.GetString("name")), role?.GetString("name") ?? "");
        element.GetWidget<Label>("Name")!.Text = role is null ? name : $"{name}  {WidgetEx.Level(role.GetInt("level"))}";
        // The age is left blank where the player has a role. Elsewhere 30 days are shown as days
        // alone, and from 31 on the months are added.
        element.GetWidget<Label>("openTime")!.Text = role is not null ? " " : days > DaysOfMonth ? AgeText(age) : Localization.Get("s_days", days);
        // A nation with a role of the player can always be picked. Any other must be strictly
        // older than the limit: with an own age of 40 days in the young range, one of 41 days
        // passes and one of 40 doesn't.
        bool mayMove = role is not null || age > (inMiscTime ? ownNationOpenTime : Moving.SettledAge);
        element.GetComponent<Widget>()!.Alpha = mayMove ? 1 : 0.75f;
        return mayMove;
    }

    private void Confirm()
    {
        if (selectNation is not { } nation)
        {
            UIMgr.instance.ShowMessage("s_select_nation");
            return;
        }
        int age = Math.Max(0, Moving.AgeOf(nation));
        // Stricter than the rows in one point: a role there makes a nation selectable, but one
        // younger than LeastAge is still refused here.
        if (age < Moving.LeastAge || (inMiscTime && age < ownNationOpenTime))
        {
            UIMgr.instance.ShowMessage("s_can_not_immigrant");
            return;
        }
        UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("s_cost_sure_immigration", Moving.Price, Localization.Get(nation.GetString("name"))), () =>
        {
            // Diamonds and price are read only after the OK, so they are those of that moment.
            if (m_propCtrl.GetInt("diamond") < Moving.Price) UIMgr.instance.ShowMessage("s_no_enough_diamond");
            else if (ownNation.Contains(nation.GetString("nation_id"))) MakeRoom(nation, RoleOn(nation.GetString("nation_id"))!);
            else Move(nation);
        }, null);
    }

    /// <summary>Whoever lives there already has to give that role up, and only once nothing else is in the way.</summary>
    private void MakeRoom(JsonTree nation, JsonTree role) => Ask("immigrant/check", JsonTree.Create("nation_id", nation.GetString("nation_id"), "uid", role.GetString("uid")),
        () => UIDeleteCharacter.Show(role, () => Move(nation)));

    private void Move(JsonTree nation)
    {
        // The same record serves twice: as the request to the server and, after the success
        // message, as the parameters of the update state.
        JsonTree request = JsonTree.Create("account_uid", m_propCtrl.GetString("account_uid"), "nation_id", nation.GetString("nation_id"));
        // A message that goes by itself would go with the castle, and he would stand at the door without a word.
        Server.Ask("immigrant/immigrant", request, () =>
            UIMgr.instance.ShowOKMessageBox("s_immigration_success", () => GlobalManager.instance.GotoState(GlobalManager.SN_UPDATE, request)));
    }
}
