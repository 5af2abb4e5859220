/*
 * Shows two rank lists on one screen and lets a button switch between them. The weekly list is
 * asked for before the screen opens and arrives as the event's data, so OnShow can draw it at
 * once. The button asks for the other list, and its reply flips m_isHistory and redraws through
 * UpdateUI.
 */
namespace Dravo.Client;

/// <summary>Who has guarded the pie longest, this week and ever.</summary>
[Screen("EndlessRankUI")]
public sealed class UIEndlessRank : XUI
{
    private const string Week = "/endless/getWaveRankList";
    private const string Ever = "/endless/getWaveRankHistoryList";

    private bool m_isHistory;

    public static void ShowEndlessRankUI() => Server.Ask(Week, null, static reply => UIMgr.instance.ShowUI("EndlessRankUI", reply));

    [Sample]
    private static void OpenSample() => ShowEndlessRankUI();

    public override void OnStart()
    {
        base.OnStart();
        xButton("btn").SetListener(() => Ask(m_isHistory ? Week : Ever, new JsonTree(), reply =>
        {
            // Flipped before UpdateUI, which takes the title, the button's text and the player's
            // own line from it.
            m_isHistory = !m_isHistory;
            UpdateUI([.. reply.GetSubJsonTreeList("rank")]);
        }));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_isHistory = false;
        UpdateUI([.. e.ps.GetSubJsonTreeList("rank")]);
    }

    private void UpdateUI(List<JsonTree> rows)
    {
        ScrollView.At(xSubObject("rank_list_panel"))?.ResetPosition();
        string own = GlobalManager.main_actor!.GetPropController()!.GetString("uid");
        XList list = xWidget<XList>("rank_list")!;
        int place = 0;
        list.Fill(rows, (row, player) => row.Object.GetComponent<XRankRow>()!.SetPlayer(++place, player, Localization.Get("s_endless_rank_desc", player.GetString("score"))));
        // FindIndex gives -1 when the player's uid is not in the rows, so 0 means unranked; found
        // at index 2, he is third.
        int mine = rows.FindIndex(player => player.GetString("uid") == own) + 1;
        xLabel("rank_desc")!.Text = m_isHistory ? "" : mine == 0 ? Localization.Get("s_my_endless_no_rank") : Localization.Get("s_my_endless_rank_desc", mine);
        xLabel("Title")!.SetTextKey(m_isHistory ? "s_history_rank_list" : "s_rank_list");
        xButton("btn")!.SetTextKey(m_isHistory ? "s_rank_list" : "s_history_rank_list");
    }
}
