namespace Dravo.Client;

/// <summary>What screens of single activities share.</summary>
internal static class RunningActivity
{
    private const int DaysOfLasting = 360;

    /// <summary>Asks for an activity as it is now; one that is over is told and not opened.</summary>
    public static void Ask(JsonTree known, Action<JsonTree> open) => Server.Ask("activity/getActivityShowInfo", JsonTree.Create("id", known.GetString("id")), reply =>
    {
        if (reply.GetString("status") == "running") open(reply);
        else UIMgr.instance.ShowMessage("s_activity_is_over");
    });

    /// <summary>The time that is left. Then nothing on the activity's own page can be used any more, and the list takes its place.</summary>
    public static void CountDown(XUI page, ActivityRecord act) => page.xWidget<XCountdown>("countdown")!.StartCountdown(act.EndTime, XCountdown.MODE.D_H_M_S, () =>
    {
        if (!page.IsActive()) return;
        page.CloseUI();
        UIMgr.instance.ShowMessage("s_activity_is_over");
        UIActivity.Show();
    });

    /// <summary>For windows over an activity's page: they close when it ends.</summary>
    public static bool IsOn(string id) => GlobalManager.main_actor?.GetActivityController()?.IsActivityOpen(id) == true;

    public static bool IsLasting(ActivityRecord act) => (act.EndTime - act.StartTime).TotalDays > DaysOfLasting;

    public static string PeriodOf(ActivityRecord act) => IsLasting(act) ? Localization.Get("s_open") : $"{Day(act.StartTime)} - {Day(act.EndTime)}";

    /// <summary>The reward of that key: the activity's own, else that of a letter.</summary>
    public static JsonTree? RewardOf(ActivityRecord act, string key) => act.Tree.GetSubJsonTree("mail_reward." + key) ?? ConfigManager.tables.Row<MailTemplateRow>(key);

    private static string Day(DateTime time) => LocalizationMgr.FormatMoment(time, "g");
}
