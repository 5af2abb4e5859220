/*
 * Opens a ranking window for one diamond activity. Show opens it only from the callback of
 * RunningActivity.Ask, so OnShow already finds the answer in the event and asks for nothing
 * itself. That one record feeds the title, the period, the countdown and both lists. A change in
 * the player's diamonds closes the window rather than refreshing it.
 */
namespace Dravo.Client;

/// <summary>Who has bought or spent the most diamonds, and what the places bring.</summary>
[Screen("ActivityRankUI")]
public sealed class UIActivityRank : XUI
{
    private ActivityRecord m_act = JsonTree.Empty;

    public UIActivityRank() => modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="type">"29" for diamonds bought, "30" for diamonds spent.</param>
    public static void Show(string type, ActivityRecord act) =>
        RunningActivity.Ask(act, reply => UIMgr.instance.ShowUI("ActivityRankUI", JsonTree.Create("type", type, "act", reply)));

    [Sample]
    private static void OpenSample()
    {
        ActivityRecord act = new JsonTree { prototype = ConfigManager.tables.Row<ActivityRow>("hosts") };
        act.Tree["rank_list"] = JsonTree.Create("0", JsonTree.Create("name", "Maren Vale", "diamond", 4210), "1", JsonTree.Create("name", "Oswin", "diamond", 380));
        UIMgr.instance.ShowUI("ActivityRankUI", JsonTree.Create("type", "30", "act", act));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_act = e.ps.GetSubJsonTree("act") ?? JsonTree.Empty;
        // What is told here is no longer true then.
        GlobalManager.main_actor!.GetPropController()!.SetPropertyChangeEventListener("diamond", this, OnPaid);
        xLabel("title_lbl")!.SetTextKey(m_act.Name);
        xLabel("desc")!.SetTextKey(m_act.Desc);
        xLabel("time_desc")!.Text = RunningActivity.PeriodOf(m_act);
        RunningActivity.CountDown(this, m_act);
        xWidget<XList>("reward_layout")!.Fill(RankedReward.Of(m_act), (row, group) => group.Show(row, m_act, e.ps.GetString("type")));
        // Takes the players in the order in which the tree yields them: keys such as "0" and "1"
        // are not read, and nothing is sorted here. A missing list gives no rows.
        xWidget<XList>("top_layout")!.Fill((m_act.RankList ?? JsonTree.Empty).Values.OfType<JsonTree>().ToList(), static (row, player) =>
        {
            row.GetWidget<Label>("name")!.SetActorName(player.GetString("name"));
            row.GetWidget<Label>("diamond")!.SetInt(player.GetInt("diamond"));
        });
    }

    private void OnPaid(XEvent e)
    {
        // The check keeps a change that is reported after closing from closing the window again.
        if (IsActive()) CloseUI();
    }
}
