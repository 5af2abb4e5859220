/*
 * Shows a contest's ranking in pages fetched from the server. Show asks for page 1 before the
 * window opens and passes contest and answer in the event, so OnShow can fill the list at once;
 * the pager later asks for other pages itself. Both ways end in Fill, which relies on the page
 * size set in OnStart.
 */
namespace Dravo.Client;

/// <summary>Who is ahead in a contest, page by page.</summary>
[Screen("ScoreRankUI")]
public sealed class UIScoreRank : XUI
{
    /// <summary>
    /// Rows per page unless the configuration gives a positive number. It has to match what the
    /// server puts on a page, or the page count is wrong.
    /// </summary>
    private int m_pageCount = 10;
    private string m_uid = "";
    private ActivityRecord m_act = JsonTree.Empty;

    public UIScoreRank()
    {
        isNeedGoBack = true;
        modal = MODAL_TYPE.MODAL;
    }

    private string Id => m_act.Id;

    public static void Show(JsonTree info) => Server.Ask("activity/getScoreActivityRank", JsonTree.Create("id", info.GetString("id"), "page", 1),
        reply => UIMgr.instance.ShowUI("ScoreRankUI", JsonTree.Create("info", info, "ret", reply)));

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("ScoreRankUI", JsonTree.Create("info", ConfigManager.tables.Row<ActivityRow>("walk"), "ret",
        JsonTree.Create("count", 1, "rank_list", new List<JsonTree> { JsonTree.Create("no", 0, "name", "Oswin", "level", 12, "score", "480", "uid", "") })));

    public override void OnStart()
    {
        base.OnStart();
        if (ConfigManager.misc.ScoreRankPaging is > 0 and var rows) m_pageCount = rows;
        m_uid = GlobalManager.main_actor!.GetPropController()!.GetString("uid");
        // Id is read when the page is turned, so the request follows the contest shown then. Only
        // the fill from OnShow marks the player's own row.
        xWidget<XPager>("page")!.SetListener(page => Ask("activity/getScoreActivityRank", JsonTree.Create("id", Id, "page", page), reply => Fill(page, reply, marksOwn: false)));
        xButton("rewardBtn").SetListener(() => UIScoreRankReward.Show(m_act));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_act = e.ps.GetSubJsonTree("info") ?? JsonTree.Empty;
        UpdateTitle();
        xLabel("rank")!.Text = Localization.Get("s_chat_portable", UIScoreMain.TextFor(m_act, "s_union_cur_rank", "s_cur_rank"), UIScoreMain.RankText(m_act));
        Fill(1, e.ps.GetSubJsonTree("ret") ?? JsonTree.Empty, marksOwn: true);
    }

    private void UpdateTitle()
    {
        xLabel("title2")!.Text = UIScoreMain.TextFor(m_act, "s_union", "s_user");
        // The status alone is not enough: when the countdown ends it calls this method again with
        // the old status, and the time check then hides the rest.
        bool isRunning = m_act.Status == "running" && m_act.EndTime > GlobalManager.serverUTCTime;
        xSubObject("rest")!.SetActive(isRunning);
        if (isRunning) xWidget<XCountdown>("countdown")!.StartCountdown(m_act.EndTime, XCountdown.MODE.D_H_M_S, UpdateTitle);
    }

    private void Fill(int page, JsonTree reply, bool marksOwn)
    {
        int count = reply.GetInt("count");
        xSubObject("page")!.SetActive(count > 0);
        // Rounds up: with 10 rows a page, 21 players give 30 / 10 = 3 pages and 20 give 29 / 10 =
        // 2.
        xWidget<XPager>("page")!.SetPages(page, (count + m_pageCount - 1) / m_pageCount);
        XList list = xWidget<XList>("list")!;
        list.autoScrollMode = XList.AUTO_SCROLL_MODE.FIRST;
        list.Fill(count > 0 ? reply.GetSubJsonTreeList("rank_list") : [], (row, player) =>
        {
            row.Object.FindSubObjectRecursive("rankNo")!.GetComponent<XRankNo>()!.SetNo(player.GetInt("no") + 1);
            row.GetWidget<Label>("name")!.SetActorName(player.GetString("name"));
            row.GetWidget<Label>("level")!.Text = player.GetInt("level") is > 0 and var level ? WidgetEx.Level(level) : "";
            row.GetWidget<Label>("content1")!.SetInt(player.GetInt("score"));
            bool isOwn = marksOwn && player.GetString("uid") == m_uid;
            row.IsSelected = isOwn;
            // Null is set on the other rows too, so that a row used again does not keep the
            // yellow.
            foreach (string part in (string[])["rankLbl", "name", "level", "content1"]) row.GetWidget<Label>(part)!.TextColour = isOwn ? XColorTable.NameToColor("yellow") : null;
        });
        list.ResetScroll();
    }
}
