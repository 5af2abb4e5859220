/*
 * Keeps the player's tasks by type and decides from each one's current step what is listed, what
 * is open and what can be taken. The tree comes from the "tasks" property, and the limits of a
 * step are checked against the player's level, vip level and the server's clock.
 * CheckIsHasTaskFinish turns all this into red prompts whenever level, tasks or the hour change.
 * Rewards and progress are asked of the server, while GotoTask runs the action that leads to the
 * task's place.
 */
namespace Dravo.Client;

public enum TASK_CATEGORY { ACHIEVEMENT = 1, DAILY_TASK = 2 }

/// <summary>
/// The player's quests and achievements. The server counts; this decides what is listed, open and finished, and leads to the
/// place where something is done.
/// </summary>
[ActorComponent(21)]
public sealed class TaskController : XActorBehaviour
{
    public const int BoxCount = 3;

    private const string Open = "open";
    /// <summary>
    /// Task types whose progress is reported from here, when a share or an invitation has
    /// succeeded.
    /// </summary>
    private const int TaskOfSharing = 500;
    private const int TaskOfInviting = 510;
    private const float RewardTime = 1.5f;

    private JsonTree m_tasks = JsonTree.Empty;
    private PropController m_propCtrl = null!;
    private GuideController? m_guideCtrl;
    /// <summary>
    /// The server's hour at the last check, by which SmartUpdate sees that a new one has begun.
    /// </summary>
    private int m_hour;

    private static MainActorController Player => GlobalManager.main_actor!.GetMainActorController()!;

    public int dailyScore => m_propCtrl.GetInt("daily_active.score");

    public override void OnStart()
    {
        base.OnStart();
        m_propCtrl = Object.GetPropController()!;
        m_guideCtrl = Object.GetGuideController();
        m_tasks = m_propCtrl.GetSubJsonTree("tasks") ?? JsonTree.Empty;
        m_propCtrl.SetPropertyChangeEventListener("level", this, _ => CheckIsHasTaskFinish());
        m_propCtrl.SetPropertyChangeEventListener("tasks", this, _ => CheckIsHasTaskFinish());
        // The controllers and the tasks must be in place before this first check, since it reads
        // them all.
        CheckIsHasTaskFinish();
        m_hour = GlobalManager.serverLocalTime.Hour;
        StartSmartUpdate();
        // With once: false the listener stays, so each further share is counted too.
        Object.GetEventController()!.SetEventListener("fb_share_ok", this, static _ => CountOutside(TaskOfSharing), once: false);
        Object.GetEventController()!.SetEventListener("fb_invite_ok", this, static _ => CountOutside(TaskOfInviting), once: false);
    }

    /// <summary>Some quests can be finished at certain hours only.</summary>
    public override void SmartUpdate()
    {
        int hour = GlobalManager.serverLocalTime.Hour;
        if (hour == m_hour) return;
        m_hour = hour;
        CheckIsHasTaskFinish();
        // An open list has to be drawn again, as tasks may have come or gone with the hour.
        UIMgr.instance.OnEvent("DailyTaskUI", "UpdateUI", null);
    }

    public static bool IsActorQualified(QuestRow task_cfg) => QuestLimits.IsQualified(task_cfg, Player.level, Player.vip_level);

    public static bool IsRightWeekDay(QuestRow task_cfg) =>
        QuestLimits.IsRightWeekDay(task_cfg.OpenWeekDay, GlobalManager.serverLocalTime);

    public static bool IsRightTime(QuestRow task_cfg) => QuestLimits.IsRightTime(task_cfg, GlobalManager.serverLocalTime);

    /// <summary>A quest with fixed hours is listed an hour before.</summary>
    public static bool IsRightShowTime(QuestRow task_cfg) => QuestLimits.IsRightTime(task_cfg, GlobalManager.serverLocalTime, early: 1);

    /// <summary>
    /// Wider than the lists: a task that is not open passes too, as long as it is not "over".
    /// </summary>
    public static bool IsTaskCanShow(JsonTree task) => StepOf(task) is { } step && IsActorQualified(step) && task.GetString("status") != "over"
        && IsRightWeekDay(step) && IsRightShowTime(step);

    /// <summary>The row of the step at which a task is.</summary>
    public static QuestRow? StepOf(JsonTree task) => ConfigManager.tables.Row<QuestRow>(task.GetString("cur_task"));

    public static bool IsDone(JsonTree task, QuestRow step) => task.GetInt("value") >= step.TargetValue;

    public JsonTree? GetTask(string task_type)
    {
        if (m_tasks.GetSubJsonTree(task_type) is not { } task) return null;
        // The row of the type is attached as prototype at the first access and kept afterwards.
        // Reach tasks through this method and not through m_tasks, or they may still lack it.
        task.prototype ??= ConfigManager.tables.Row<QuestTypeRow>(task_type);
        return task;
    }

    /// <summary>
    /// A MaxAvailTimes of 0, or a type without a row, means no limit. Otherwise avail_times must
    /// still be above 0.
    /// </summary>
    public bool IsAvailTimesEnough(JsonTree task) =>
        (ConfigManager.tables.Row<QuestTypeRow>(task.GetString("type"))?.MaxAvailTimes ?? 0) == 0 || task.GetInt("avail_times") > 0;

    public bool IsTaskOpen(string task_type) => IsOpenToday(task_type, out _, out QuestRow step) && IsRightTime(step);

    public bool IsCanTakeReward(string task_type) =>
        IsOpenToday(task_type, out JsonTree task, out QuestRow step) && IsRightTime(step) && IsAvailTimesEnough(task) && IsDone(task, step);

    /// <summary>
    /// Neither the hour nor the progress is asked here, unlike in IsCanTakeReward, so this also
    /// holds for a task that is still to be done today.
    /// </summary>
    public bool IsCanTakeRewardToday(string task_type) => IsOpenToday(task_type, out JsonTree task, out _) && IsAvailTimesEnough(task);

    /// <summary>
    /// A missing task gives null, and null &gt; 0 is false, so it counts as not bought.
    /// </summary>
    public bool IsBoughtMonthCard() => GetTask(QuestTypeRow.MonthCard)?.GetInt("avail_times") > 0;
    public bool IsBoughtSuperMonthCard() => GetTask(QuestTypeRow.SuperMonthCard)?.GetInt("avail_times") > 0;
    /// <summary>
    /// True also for a card that was never bought.
    /// </summary>
    public bool IsMonthCardUsedUp() => !IsBoughtMonthCard();
    public bool IsSuperMonthCardUsedUp() => !IsBoughtSuperMonthCard();

    /// <summary>
    /// Closed tasks stay in the list and are sorted to its end.
    /// </summary>
    public List<JsonTree> GetDailyTasks() => GetTaskShowList(TASK_CATEGORY.DAILY_TASK, "1", isSort: true, includeClosed: true);

    public List<JsonTree> GetAchievements(string sub_category) => GetTaskShowList(TASK_CATEGORY.ACHIEVEMENT, sub_category, isSort: true, includeClosed: false);

    /// <summary>Whether a group has nothing more to be done, on no level.</summary>
    public bool HasAchieved(string sub_category) => !m_tasks.GetKeysArray().Select(GetTask).OfType<JsonTree>().Any(task => StepOf(task) is { NeedFacebook: false }
        && task.GetInt("category") == (int)TASK_CATEGORY.ACHIEVEMENT && task.GetString("sub_category") == sub_category && task.GetString("status") == Open);

    public List<JsonTree> GetAllAchievements() => GetTaskShowList(TASK_CATEGORY.ACHIEVEMENT, "", isSort: true, includeClosed: true);

    public List<JsonTree> GetTaskShowList(TASK_CATEGORY category, string sub_category, bool isSort, bool includeClosed)
    {
        // An empty sub_category stands for every group. The super month card is listed only once
        // one of the two cards is bought. Since the show time begins an hour early, being listed
        // does not mean that a task can be done yet.
        List<JsonTree> shown = [.. m_tasks.GetKeysArray().Select(GetTask).OfType<JsonTree>().Where(task => StepOf(task) is { } step
            && !step.NeedFacebook
            && (step.TaskType != QuestTypeRow.SuperMonthCard || IsBoughtMonthCard() || IsBoughtSuperMonthCard())
            && task.GetInt("category") == (int)category && IsActorQualified(step)
            && (includeClosed || task.GetString("status") == Open)
            && (sub_category.Length == 0 || task.GetString("sub_category") == sub_category)
            && IsRightWeekDay(step) && IsRightShowTime(step))];
        if (isSort) SortTasks(shown);
        return shown;
    }

    /// <summary>What can be taken first, what was taken last.</summary>
    public static void SortTasks(List<JsonTree> list)
    {
        // The keys are floats, lowest first: finished tasks, finished ones with avail_times, open
        // ones by ShowOrder, then all that are not open. The step of 512 is wide enough to survive
        // near int.MinValue, where adding 1 to a float would be lost. Equal keys keep their order,
        // as OrderBy is stable.
        List<JsonTree> sorted = [.. list.OrderBy(static task =>
        {
            if (task.GetString("status") != Open) return int.MaxValue;
            if (StepOf(task) is not { } step) return 0f;
            return IsDone(task, step) ? int.MinValue + (task.HaveProperty("avail_times") ? 512f : 0) : step.ShowOrder / 100;
        })];
        // The sorted tasks are already a list of their own; a lazy query would find nothing after
        // this.
        list.Clear();
        list.AddRange(sorted);
    }

    public int GetBoxNeedScore(int box_id) =>
        QuestLimits.NeededScore(ConfigManager.tables.Row<DailyActiveRewardRow>(box_id), Player.level, m_propCtrl.GetInt($"daily_active.box.{box_id}.score"));

    /// <summary>
    /// True once the box is used up, which closes it for DailyIsBoxOpened.
    /// </summary>
    public bool DailyBoxStatus(int index) => m_propCtrl.GetBool($"daily_active.box.{index}.status");

    /// <summary>Whether a box can be opened now.</summary>
    public bool DailyIsBoxOpened(int index, int cur) => cur >= GetBoxNeedScore(index) && !DailyBoxStatus(index);

    public static string GetLevelName(string level_id) => Localization.Get(MainlineController.GetLevelName(level_id));

    /// <summary>What a step asks for, with its level or number.</summary>
    public static string FormatDesc(string desc, JsonTree task, QuestRow task_cfg)
    {
        int target = task_cfg.TargetValue;
        string format = Localization.Get(desc);
        // Fixed hours win over the type: such a text gets its two hours and neither a level nor a
        // number.
        if (task_cfg.OpenTime is [var from, var to]) return Localization.Fill(format, LocalizationMgr.FormatServerHours([from]), LocalizationMgr.FormatServerHours([to]));
        // Type "3" fills in level and number, the next four the level alone, and all others the
        // number alone.
        return task.GetString("type") switch
        {
            "3" => Localization.Fill(format, GetLevelName(task_cfg.TargetId), target),
            "1" or "7" or "8" or "9" => Localization.Fill(format, GetLevelName(task_cfg.TargetId)),
            _ => Localization.Fill(format, target),
        };
    }

    public void CheckIsHasTaskFinish()
    {
        if (m_guideCtrl is null) return;
        // The list already holds tasks that begin within the hour, so the exact time is checked
        // again.
        bool daily = GetTaskShowList(TASK_CATEGORY.DAILY_TASK, "1", isSort: false, includeClosed: false)
            .Exists(task => StepOf(task) is { } step && IsDone(task, step) && IsAvailTimesEnough(task) && IsRightTime(step));
        // Boxes count from 1. One that can be opened lights the same prompt as a finished task.
        m_guideCtrl.SetRedPromptState("actor.daily", daily || Enumerable.Range(1, BoxCount).Any(box => DailyIsBoxOpened(box, dailyScore)));
        // A group without a running achievement has nothing to show any more.
        ILookup<string, JsonTree> running = GetTaskShowList(TASK_CATEGORY.ACHIEVEMENT, "", isSort: false, includeClosed: false).ToLookup(static task => task.GetString("sub_category"));
        // The groups come from closed achievements as well, so that a prompt is also put out. A
        // group missing from the lookup yields an empty sequence, and Any makes it false.
        foreach (string group in GetAllAchievements().Select(static task => task.GetString("sub_category")).Distinct())
            m_guideCtrl.SetRedPromptState("actor.achievement." + group, running[group].Any(static task => IsDone(task, StepOf(task)!)));
    }

    public void TakeTaskReward(JsonTree task, Action? cb)
    {
        // Worked out before the request, from the step the task is at now; when the answer comes,
        // cur_task may name another one. A step without a row gives null.
        JsonTree? reward = StepOf(task) is { } step ? QuestRewards.For(ConfigManager.tables, step, Player.level) : null;
        Server.Ask("/task/takeReward", JsonTree.Create("task_type", task.GetString("type")), () =>
        {
            UIFlowTip.FlowGetRewards(Vector3.Zero, reward, "flow_item", RewardTime, null);
            cb?.Invoke();
            m_guideCtrl?.OnGetTaskRewards();
        });
    }

    public void IncTaskProgress(string task_type, Action? cb) =>
        Server.Ask("/task/inc_task_progress", JsonTree.Create("task_type", task_type), () => cb?.Invoke());

    /// <summary>Leads the player to where the task is done.</summary>
    public static void GotoTask(JsonTree task, QuestRow task_cfg)
    {
        // A static method has no routines of its own, so the main actor's controller runs it.
        TaskController controller = GlobalManager.main_actor!.GetTaskController()!;
        controller.StartRoutine(GotoTaskAsync(task, task_cfg));
    }

    /// <summary>Takes all that can be taken, then follows the way of each quest.</summary>
    public override IEnumerator Test()
    {
        // Copied into a list first, because the rewards taken below may change m_tasks while the
        // routine waits.
        List<JsonTree> tasks = [.. m_tasks.GetKeysArray().Select(GetTask).OfType<JsonTree>().Where(IsTaskCanShow)];
        foreach (JsonTree task in tasks.Where(task => IsCanTakeReward(task.GetString("type"))))
        {
            Log.Info("test take reward");
            TakeTaskReward(task, null);
            yield return new WaitSeconds(0.1f);
        }
        foreach (JsonTree task in tasks.Where(static task => task.GetSubJsonTree("action_script") is not null && StepOf(task) is not null))
        {
            Log.Info("test " + StepOf(task)!.Id);
            // Each way starts from the city, so that the place where the last one ended has no
            // influence.
            yield return StartRoutine(GlobalManager.instance.GotoStateAsync(GlobalManager.SN_CITY, new JsonTree()));
            yield return StartRoutine(GotoTaskAsync(task, StepOf(task)!));
        }
        yield return StartRoutine(GlobalManager.instance.GotoStateAsync(GlobalManager.SN_CITY, new JsonTree()));
    }

    private static IEnumerator GotoTaskAsync(JsonTree task, QuestRow task_cfg)
    {
        if (task.GetSubJsonTree("action_script") is not { } script)
        {
            Log.Error("action_stript is null" + task_cfg.Id);
            yield break;
        }
        JsonTree action = JsonTree.Create("open_ui", script.GetString("open_ui"), "cmd", script.GetString("cmd"));
        if (script.GetString("param_1") is { Length: > 0 } param) action.SetString("param_1", param);
        // Written second on purpose of order: with "5" in the script and "12" as TargetId, param_1
        // is "12". Without a TargetId the script's own value stays.
        if (task_cfg.TargetId is { Length: > 0 } target) action.SetString("param_1", target);
        yield return Player.StartRoutine(Player.ExecuteActionAsync(action));
    }

    private bool IsOpenToday(string task_type, out JsonTree task, out QuestRow step)
    {
        // Both results are filled even on failure, with an empty tree and an empty row, so they
        // are never null. Use them only when the answer is true. The week day is checked here, the
        // hour is left to the callers.
        task = GetTask(task_type) ?? JsonTree.Empty;
        step = StepOf(task) ?? new();
        return task.Count > 0 && step.Tree.Count > 0 && IsActorQualified(step) && task.GetString("status") != "over" && IsRightWeekDay(step);
    }

    private static void CountOutside(int task_type) => Server.Ask("/task/incTaskProgress", JsonTree.Create("task_type", task_type));
}

public static partial class SceneObjectComponentEx
{
    public static TaskController? GetTaskController(this SceneObject o) => o.GetComponent<TaskController>();
}
