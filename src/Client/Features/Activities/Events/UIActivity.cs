using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>All that is on, and what it brings.</summary>
[Screen("ActivityUI")]
public sealed class UIActivity : XUI
{
    private const string GiftCode = "9";
    private const int DaysOfLasting = 360;

    private List<JsonTree> m_actList = [];
    private JsonTree? m_selected;

    public UIActivity() => isNeedGoBack = true;

    [Road("ActivityUI")]
    [Sample]
    public static void Show() => ShowSub("");

    /// <summary>Opens the screen at one of them.</summary>
    public static void ShowSub(string actId) => GlobalManager.main_actor!.GetActivityController()!
        .SyncAllActivity(_ => UIMgr.instance.ShowUI("ActivityUI", JsonTree.Create("actId", actId)));

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_actList = GlobalManager.main_actor!.GetActivityController()!.GetSortedActivityList()
            .FindAll(static record => !record.GetBool("hide_on_ui") && ActivityController.IsOpen(record));
        string wanted = e.ps?.GetString("actId") ?? "";
        m_selected = m_actList.Find(record => record.GetString("id") == wanted) ?? m_actList.FirstOrDefault();
        if (m_selected is not null) View(m_selected);
        UpdateUI();
    }

    [Message]
    public void UpdateUI()
    {
        xWidget<XList>("activity_list")!.Fill(m_actList, FillEntry);
        xSubObject("content_area")!.SetActive(m_selected is not null);
        if (m_selected is not null) ShowContent(m_selected);
    }

    private void FillEntry(Widget entry, JsonTree record)
    {
        entry.Object.Name = record.GetString("id");
        entry.GetWidget<Label>("name")!.SetTextKey(record.GetString("name"));
        entry.Object.ShowGuidePoint(!record.GetBool("viewed"));
        entry.IsSelected = ReferenceEquals(record, m_selected);
        entry.Object.SetListener(() => Choose(record));
    }

    private void Choose(JsonTree record)
    {
        m_selected = record;
        View(record);
        UpdateUI();
        if (record.GetString("type") == GiftCode) UIMgr.instance.ShowUI("RedeemUI");
    }

    private static void View(JsonTree record)
    {
        if (record.GetBool("viewed")) return;
        record.SetBool("viewed", true);
        Server.Ask("/activity/viewActivity", JsonTree.Create("activity_id", record.GetString("id")), AskOptions.Silent);
    }

    private void ShowContent(JsonTree record)
    {
        DateTime start = record.GetTime("start_time"), end = record.GetTime("end_time");
        bool isLasting = (end - start).TotalDays > DaysOfLasting;
        xLabel("title_text")!.SetTextKey(record.GetString("name"));
        xLabel("desc")!.SetTextKey(record.GetString("desc"));
        xLabel("time_desc")!.Text = isLasting ? Localization.Get("s_open") : $"{Day(start)} - {Day(end)}";
        xSubObject("rest")!.SetActive(!isLasting);
        if (!isLasting) xWidget<XCountdown>("countdown")!.StartCountdown((int)(end - GlobalManager.serverUTCTime).TotalSeconds, XCountdown.MODE.D_H_M_S);

        List<string> reward = record.GetStringList("reward");
        List<(string Goal, string Reward)> steps = [.. Enumerable.Range(0, reward.Count / 2).Select(i => (reward[2 * i], reward[2 * i + 1]))];
        xWidget<XList>("reward_layout")!.Fill(steps, (row, step) =>
        {
            row.GetWidget<Label>("goal")!.Text = GoalText(record, step.Goal);
            row.GetWidget<XRewardRow>("rewards")!.SetRewards(RewardOf(record, step.Reward));
            row.GetWidget<SpriteWidget>("done")!.Object.SetActive(int.TryParse(step.Goal, CultureInfo.InvariantCulture, out int goal) && record.GetInt("value") >= goal);
        });
    }

    private static string Day(DateTime time) => time.ToString("yyyy-MM-dd HH:mm", CultureInfo.InvariantCulture);

    private static string GoalText(JsonTree record, string goal) => (ACTIVITY_TYPE)record.GetInt("type") switch
    {
        ACTIVITY_TYPE.LEVEL_UP => string.Format(Localization.Get("s_act_levelup_reward"), goal),
        ACTIVITY_TYPE.LOGIN_REWARD or ACTIVITY_TYPE.LOGIN_REWARD_BY_TIMES => string.Format(Localization.Get("s_act_login_reward"), goal),
        ACTIVITY_TYPE.LEVEL_WIN_COUNT => string.Format(Localization.Get(record.GetString("name") + "_goal"), goal),
        _ => goal,
    };

    private static JsonTree? RewardOf(JsonTree record, string id) => record.GetSubJsonTree("mail_reward." + id) ?? ConfigManager.GetConfig("mail_template", id);
}
