/*
 * Runs the page of daily quests: a list with one action per quest, a bar for the day's points, the
 * boxes and the server clock. UpdateUI redraws all of it and ends in UpdateAchievement, which
 * redraws just the points and boxes and is also called by message after a box was opened. Changes
 * of stamina or energy and taken rewards come in through Refresh, which does nothing while the
 * page is closed.
 */
namespace Dravo.Client;

/// <summary>The quests of the day, and the three boxes that their points open.</summary>
[Screen("DailyTaskUI")]
public sealed class UIDailyTask : XUI
{
    private TaskController m_taskCtrl = null!;

    public UIDailyTask() => isNeedGoBack = true;

    public override void OnStart()
    {
        base.OnStart();
        m_taskCtrl = GlobalManager.main_actor!.GetTaskController()!;
        Repeat(1, ShowTime);
        for (int n = 0; n < TaskController.BoxCount; n++)
        {
            // A copy per pass: the listener would otherwise see the loop variable after its last
            // step and open the same number for each box. Widget "Box0" stands for box 1.
            int box = n + 1;
            xSubObject($"BoxList/Box{n}")!.SetListener(() => UIDailyBox.Show(box));
        }
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        foreach (string amount in (ReadOnlySpan<string>)["stamina", "energy"])
            GlobalManager.main_actor!.GetPropController()!.SetPropertyChangeEventListener(amount, this, _ => Refresh());
        UpdateUI();
    }

    /// <summary>Whoever has the page open at that hour begins with an orderly list, too.</summary>
    public override void OnNewDay()
    {
        // Comes before the base call, so that a refill it leads to no longer keeps the old places.
        xWidget<XList>("task_list")!.ForgetPlaces();
        base.OnNewDay();
    }

    [Message]
    public void UpdateUI()
    {
        xWidget<XList>("task_list")!.FillSteadily(m_taskCtrl.GetDailyTasks(), static task => task.GetString("type"), FillRow);
        ShowTime();
        xLabel("new_at")!.Text = Localization.Get("s_daily_new_at", XDateEx.ToShortTimeString(GlobalManager.todayResetTime.UtcDateTime));
        UpdateAchievement();
    }

    /// <summary>The points of the day and the boxes.</summary>
    [Message]
    public void UpdateAchievement()
    {
        int score = m_taskCtrl.dailyScore, most = m_taskCtrl.GetBoxNeedScore(TaskController.BoxCount);
        xLabel("AdventureExp")!.Text = WidgetEx.Share(score, most);
        xWidget<XSmoothSlideBar>("StarProcessBar")!.SetTargetValue(Math.Min(1, score / (float)most), true);
        for (int n = 0; n < TaskController.BoxCount; n++)
        {
            XBox chest = xWidget<XBox>($"BoxList/Box{n}")!;
            chest.SetBoxOpen(m_taskCtrl.DailyBoxStatus(n + 1));
            chest.SetHighlight(m_taskCtrl.DailyIsBoxOpened(n + 1, score));
            xLabel($"BoxList/need{n}")!.SetInt(m_taskCtrl.GetBoxNeedScore(n + 1));
        }
    }

    private void ShowTime() => xLabel("server_time_area/server_time_desc")!.Text = GlobalManager.serverLocalTime.ToString("g", LocalizationMgr.Habits);

    private void Refresh()
    {
        if (IsActive()) UpdateUI();
    }

    private void FillRow(Widget row, JsonTree task)
    {
        QuestRow step = TaskController.StepOf(task)!;
        bool isNow = TaskController.IsRightTime(step), isOpen = task.GetString("status") == "open";
        // A finished quest outside its hours still counts as done: it keeps the "s_take" text but
        // gets no action, which ShowAction turns into a button that can't be pressed.
        bool isDone = TaskController.IsDone(task, step) && m_taskCtrl.IsAvailTimesEnough(task);
        row.ShowStep(step, !isNow ? Localization.Get("s_not_right_time") : CounterOf(task, step));
        row.GetWidget<Label>("name")!.SetTextKey(step.Name);
        row.GetWidget<Label>("desc")!.Text = TaskController.FormatDesc(step.Desc, task, step);
        row.GetWidget<SpriteWidget>("finish")!.Object.SetActive(!isOpen || (isDone && isNow && task.GetInt("value") >= 1));
        row.Alpha = isOpen ? 1 : 0.75f;
        if (!isOpen) row.ShowAction("s_taken", false, null);
        else if (isDone) row.ShowAction("s_take", isNow, isNow ? (Action)(() => m_taskCtrl.TakeTaskReward(task, Refresh)) : null);
        else row.ShowAction("s_goto", false, () => TaskController.GotoTask(task, step));
    }

    private static string CounterOf(JsonTree task, QuestRow step)
    {
        // With a target, progress is capped: a value of 5 for a target of 3 counts as 3. Without
        // one, the available times stand against their maximum, and with neither the counter stays
        // empty.
        if (step.TargetValue is > 0 and var target) return WidgetEx.Share(Math.Min(target, task.GetInt("value")), target);
        return task.GetInt("max_avail_times") is > 0 and var days ? WidgetEx.Share(task.GetInt("avail_times"), days) : "";
    }
}
