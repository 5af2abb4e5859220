/*
 * Keeps the hub's boxes of current activities. Each source works out its own Slot and gives it to
 * SetSlot, which changes m_slots and fills the list widget from it again. UpdateActivityList
 * starts all sources: the gift for staying and the ranking are set at once from data already held,
 * thanks and contests may have to wait for a server's answer. A clock that runs out calls its
 * source again, which then replaces or removes the box. ShowActivityPush stands apart and runs
 * once, from OnStart.
 */
namespace Dravo.Client;

/// <summary>What is on just now, as up to four boxes in a fixed order: a contest of spenders, thanks for spending, the next gift for staying, contests.</summary>
public sealed partial class UIMain
{
    /// <summary>
    /// The numbers are more than labels: m_slots sorts by them, which gives the order on screen,
    /// and ChangeBox uses them as the names of the box objects.
    /// </summary>
    public enum SHOW_ACTIVITY_LIST { ACTIVITY_RANK = 1, ACTIVITY_CONSUME = 2, ACTIVITY_ONLINE = 3, ACTIVITY_SCORE_RANK = 4 }

    private const string Running = "running";

    /// <summary>
    /// Holds only what is shown; a kind without an entry has no box.
    /// </summary>
    private readonly SortedDictionary<SHOW_ACTIVITY_LIST, Slot> m_slots = [];

    /// <param name="End">When its clock stands at zero; none for what needs no clock.</param>
    private sealed record Slot(string Icon, string Text, Action Open, DateTime? End = null);

    private static ActivityController? Activities => GlobalManager.main_actor?.GetActivityController();

    [Message] public void OnGetOnlineReward() => UpdateOnlineObjTime();

    [Message] public void UpdateOnline() => UpdateOnlineObjTime();

    [Message]
    public void UpdateOnlineObjTime()
    {
        // Before the online controller has started, the box is left as it is, not removed.
        if (GlobalManager.main_actor?.GetOnlineController() is not { isStarted: true } online) return;
        // The end is worked out from server time: 90 seconds still needed at 12:00:00 give
        // 12:01:30. With 0 seconds needed the end is now, and ChangeBox shows the text to take the
        // gift instead of a clock.
        SetSlot(SHOW_ACTIVITY_LIST.ACTIVITY_ONLINE, online.onlineStatus == "finish" ? null
            : new Slot("command:Gift", "s_take", UIOnlineReward.Show, GlobalManager.serverUTCTime.AddSeconds(online.GetRewardNeedTime())));
    }

    /// <summary>Each answer changes its own box only, so it does not matter in which order they come.</summary>
    [Message]
    public void UpdateActivityList()
    {
        if (Activities is not { isStarted: true } activities) return;
        activities.UpdateActModel(xSubObject("act_area")!);
        UpdateOnlineObjTime();

        // Only the first match gets the box. It has to be marked as running, be open, and be of
        // one of the two ranking types.
        JsonTree? ranking = activities.activityList.Values.OfType<JsonTree>().FirstOrDefault(static one => one.GetString("status") == Running && ActivityController.IsOpen(one)
            && (ACTIVITY_TYPE)one.GetInt("type") is ACTIVITY_TYPE.RECHARGE_RANK or ACTIVITY_TYPE.CONSUME_DIAMOND_RANK);
        SetSlot(SHOW_ACTIVITY_LIST.ACTIVITY_RANK, ranking is null ? null
            : new Slot("command:TrophyVariant", "s_rank_list", () => UIActivityRank.Show(ranking.GetString("type"), ranking)));

        // The box shows the first activity of the answer. An empty list or a failed request takes
        // the box away; until the answer comes, the old one stays.
        Ask("activity/getRunningActivityListByTag", JsonTree.Create("tag", 1), reply => SetSlot(SHOW_ACTIVITY_LIST.ACTIVITY_CONSUME,
                reply.GetSubJsonTreeList("list") is [{ } first, ..] ? new Slot("command:HandHeart", "s_hub_thanks", () => UIConsumptionActivity.Show(first)) : null),
            _ => SetSlot(SHOW_ACTIVITY_LIST.ACTIVITY_CONSUME, null), AskOptions.Silent | AskOptions.Beside);
        UpdateScoreRank();
    }

    /// <summary>
    /// Needs the activity controller, which UpdateActivityList has checked before it calls. The
    /// clock of the contest box leads here too.
    /// </summary>
    private void UpdateScoreRank()
    {
        List<string> contests = [.. Activities!.activityList.Values.OfType<JsonTree>()
            .Where(static one => ActivityController.IsOpen(one) && one.GetInt("type") == (int)ACTIVITY_TYPE.SCORE_RANK).Select(static one => one.GetString("id"))];
        // One box stands for all open contests and hands their ids to the window together. Without
        // an end_time in the answer it has no clock and shows its text.
        if (contests.Count == 0) SetSlot(SHOW_ACTIVITY_LIST.ACTIVITY_SCORE_RANK, null);
        else Ask("activity/getActivityMinEndTimeByType", JsonTree.Create("type", (int)ACTIVITY_TYPE.SCORE_RANK), reply => SetSlot(SHOW_ACTIVITY_LIST.ACTIVITY_SCORE_RANK,
                new Slot("command:FlagCheckered", "s_score_rank", () => UIScoreMain.Show(contests), reply.HaveProperty("end_time") ? reply.GetTime("end_time") : null)),
            _ => SetSlot(SHOW_ACTIVITY_LIST.ACTIVITY_SCORE_RANK, null), AskOptions.Silent | AskOptions.Beside);
    }

    private void SetSlot(SHOW_ACTIVITY_LIST kind, Slot? slot)
    {
        // Removing what is not there changes nothing, so the list need not be filled again.
        if (slot is null && !m_slots.ContainsKey(kind)) return;
        if (slot is null) m_slots.Remove(kind);
        else m_slots[kind] = slot;
        xWidget<XList>("activityList")!.Fill(m_slots, (box, one) => ChangeBox(box, one.Key, one.Value));
    }

    /// <summary>
    /// Runs for all boxes whenever one slot changes, so it must set everything a box shows and rely
    /// on nothing from the last filling.
    /// </summary>
    private void ChangeBox(Widget box, SHOW_ACTIVITY_LIST kind, Slot slot)
    {
        box.Object.Name = $"{(int)kind}";
        box.Object.SetListener(slot.Open);
        box.GetWidget<SpriteWidget>("Bg")!.SetSpriteName(slot.Icon);
        XCountdown time = box.GetWidget<XCountdown>("countdown")!;
        // An end that equals server time already counts as reached. Only the gift for staying and
        // the contests ever carry an end, so two callbacks are enough.
        if (slot.End is not { } end || end <= GlobalManager.serverUTCTime) ShowReady();
        // A machine that slept has not waited for its gift.
        else time.StartCountdown(end, kind == SHOW_ACTIVITY_LIST.ACTIVITY_ONLINE ? UpdateOnlineObjTime : UpdateScoreRank);

        void ShowReady()
        {
            // The clock and the label sit on the same "countdown" object; a clock still running
            // would write over the text.
            time.StopCountDown();
            box.GetWidget<Label>("countdown")!.SetTextKey(slot.Text);
        }
    }

    /// <summary>Once a day the host points at something, until the player has followed him.</summary>
    private void ShowActivityPush()
    {
        // The day is kept on the device under a key made from the player's uid. It is not written
        // here but passed on to UIActivityPush, so an answer without an activity leaves the
        // question open for the next start.
        int day = GlobalManager.gameDate.DayOfYear;
        if (World.Current.Device.Store.GetInt(UIActivityPush.KeyOf(m_uid)) == day) return;
        Ask("activity/getRunningRecommendActivity", null, reply =>
        {
            if (reply.GetSubJsonTree("act") is { Count: > 0 } act) UIActivityPush.Show(act, day);
        }, options: AskOptions.Silent);
    }
}
