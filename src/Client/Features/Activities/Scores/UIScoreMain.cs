/*
 * Shows the contests of a given id list and the details of the one selected. OnShow fills the
 * selector from the activity controller and loads the first known contest; a tap, a new day or a
 * countdown that has run out loads again through Load. The server's answer goes into m_act, which
 * UpdateUI and its helpers draw from, so a change of state has to replace m_act and then call
 * UpdateUI. A failed load closes the page.
 */
namespace Dravo.Client;

/// <summary>Contests: what the player or his guild has collected, the gifts on the way, and the place among the others.</summary>
[Screen("ScoreMainUI")]
public sealed class UIScoreMain : XUI
{
    private const int OfGuilds = 6;

    private List<string> m_actList = [];
    /// <summary>
    /// Null from the start of a showing until the first answer; UpdateUI hides the content
    /// meanwhile and stops there.
    /// </summary>
    private ActivityRecord? m_act;

    public UIScoreMain()
    {
        isNeedGoBack = true;
        modal = MODAL_TYPE.MODAL_WITH_DARK;
    }

    public static void Show(List<string> act_list) => UIMgr.instance.ShowUI("ScoreMainUI", JsonTree.Create("act_list", act_list));

    [Sample]
    private static void OpenSample() => Show(["walk"]);

    /// <summary>Texts about a guild or about the player himself.</summary>
    internal static string TextFor(ActivityRecord act, string guild, string player) => Localization.Get(act.ScoreType == OfGuilds ? guild : player);

    /// <summary>
    /// RankNo counts from 0, so 0 is shown as "1"; a negative one gives the text instead of a
    /// place.
    /// </summary>
    internal static string RankText(ActivityRecord act) => act.RankNo is >= 0 and var rank ? $"{rank + 1}" : Localization.Get("s_temporary_have_rank");

    public override void OnStart()
    {
        base.OnStart();
        xButton("rankList").SetListener(() =>
        {
            if (m_act!.StartTime <= GlobalManager.serverUTCTime) UIScoreRank.Show(m_act);
            else UIMgr.instance.ShowMessage("s_activity_is_not_open");
        });
        xButton("rankReward").SetListener(() => UIScoreRankReward.Show(m_act!));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_actList = e.ps.GetStringList("act_list");
        // Cleared before drawing, so that the contest of an earlier showing is not seen while the
        // new one loads.
        m_act = null;
        UpdateActivityList();
        UpdateUI();
    }

    /// <summary>One that is over can be looked at for a while, and then no more.</summary>
    public override void OnNewDay()
    {
        if (m_act is not null) Load(m_act.Id);
    }

    private void UpdateActivityList()
    {
        ActivityController activities = GlobalManager.main_actor!.GetActivityController()!;
        // Ids that the controller does not know give null and are dropped, so the list can be
        // shorter than act_list or empty; if it is empty, nothing is loaded.
        List<JsonTree> known = [.. m_actList.Select(activities.GetActivity).OfType<JsonTree>()];
        xWidget<XList>("activity_list")!.Fill(known, (entry, act) =>
        {
            entry.Object.Name = act.As<ActivityRecord>().Id;
            entry.GetWidget<Label>("name")!.SetTextKey(act.As<ActivityRecord>().Name);
            entry.Object.FindSubObjectRecursive("open")!.SetActive(act.As<ActivityRecord>().Status == "running");
            entry.Object.SetListener(() => Load(act.As<ActivityRecord>().Id));
        });
        if (known.Count > 0) Load(known[0].GetString("id"));
    }

    private void Load(string id) => Ask("activity/getActivityShowInfo", JsonTree.Create("id", id), reply =>
    {
        m_act = reply;
        UpdateUI();
    }, Leave);

    private void Leave(string why)
    {
        UIMgr.instance.ShowMessage(why);
        CloseUI();
    }

    private void UpdateUI()
    {
        foreach (Widget entry in xWidget<XList>("activity_list")!) entry.IsSelected = entry.Object.Name == m_act?.Id;
        xSubObject("content_area")!.SetActive(m_act is not null);
        if (m_act is null) return;
        xLabel("desc")!.SetTextKey(m_act.Desc);
        xLabel("integration")!.Text = TextFor(m_act, "s_union_cur_score", "s_cur_score");
        xLabel("intergration_value")!.SetInt(m_act.Ps0);
        xLabel("rank")!.Text = TextFor(m_act, "s_union_cur_rank", "s_cur_rank");
        xLabel("rank_value")!.Text = RankText(m_act);
        ShowTime();
        ShowSteps();
    }

    private void ShowTime()
    {
        string status = m_act!.Status;
        DateTime now = GlobalManager.serverUTCTime, start = m_act.StartTime;
        // A running contest counts down to its end, a shown one with its start ahead to that
        // start. In any other case the end is set to now, so the rest and its countdown stay off.
        bool isAhead = status == "showing" && start > now;
        (string text, DateTime end) = status == "running" ? ("s_act_over", m_act.EndTime) : isAhead ? ("s_act_start", start) : ("s_contest_over", now);
        xLabel("time")!.Text = status is "running" or "showing" ? Localization.Get(text) : "";
        xSubObject("rest")!.SetActive(end > now);
        // What then begins or ends is not in the answer that is shown here.
        if (end > now) xWidget<XCountdown>("countdown")!.StartCountdown(end, XCountdown.MODE.D_H_M_S, () => Load(m_act.Id));
    }

    private void ShowSteps()
    {
        int score = m_act!.Ps0;
        // What was not taken until the end has come by mail.
        bool isOver = m_act.Status != "running" && m_act.EndTime <= GlobalManager.serverUTCTime;
        // The list holds need and reward key in turn: "100", "a", "300", "b" becomes step 1 at 100
        // with "a" and step 2 at 300 with "b". A last entry without a partner is dropped. The
        // number, from 1, also names the taken flag and is the index sent by Take.
        List<(int Number, int Need, string Reward)> steps = [.. m_act.ScoreReward.Chunk(2).Where(static pair => pair.Length == 2)
            .Select(static (pair, i) => (i + 1, int.Parse(pair[0], CultureInfo.InvariantCulture), pair[1]))];
        xWidget<XList>("reward_list")!.Fill(steps, (row, step) =>
        {
            row.GetWidget<Label>("name")!.Text = Localization.Get("s_rank_reward_take_state", step.Number);
            row.GetWidget<XRewardRow>("reward_layout")!.SetRewards(m_act.Tree.GetSubJsonTree("score_mail_reward." + step.Reward));
            Label count = row.GetWidget<Label>("count")!;
            count.Text = WidgetEx.Share(score, step.Need);
            count.TextColour = score < step.Need ? XColorTable.NameToColor("red") : null;
            Button take = row.GetWidget<Button>("receive")!;
            bool isTaken = m_act.Tree.GetBool($"reward_{step.Number}_take_state");
            bool canTake = !isTaken && !isOver && score >= step.Need;
            take.SetTextKey(isTaken ? "s_taken" : "s_take");
            // Stays pressable below the needed score, unlike what the style suggests, so that Take
            // can answer with "s_no_gain".
            take.IsInteractable = !isTaken && !isOver;
            take.Object.GetComponent<Widget>()!.Style = canTake ? "button.primary.small" : "button.ghost.small";
            take.Object.ShowGuidePoint(canTake);
            take.SetListener(() => Take(step.Number, step.Need));
        });
    }

    private void Take(int number, int need)
    {
        if (m_act!.Ps0 < need)
        {
            UIMgr.instance.ShowMessage("s_no_gain");
            return;
        }
        Ask("activity/takeActivtiyReward", JsonTree.Create("id", m_act.Id, "index", number), reply =>
        {
            UIFlowTip.FlowGetRewards(Vector3.Zero, reply.GetSubJsonTree("reward"), "flow_item", 1.5f, null);
            // The answer brings the contest's new state, so no second request is needed before
            // drawing.
            m_act = reply.GetSubJsonTree("info");
            UpdateUI();
        });
    }
}
