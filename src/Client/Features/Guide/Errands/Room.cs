namespace Dravo.Client;

/// <summary>A page on which a new player has something to do.</summary>
internal sealed record Room(string Page)
{
    /// <summary>Where the city's button leads from which one comes there.</summary>
    public string Road { get; init; } = Page;

    /// <summary>Whether anything waits there.</summary>
    public Func<Outlook, bool> HasWork { get; init; } = static _ => true;

    /// <summary>What is to be pressed there; null when nothing is left.</summary>
    public required Func<Outlook, Spot?> Press { get; init; }

    public static readonly Room Mail = new("MailBoxUI") { HasWork = static _ => IsMarked("mail"), Press = static _ => "take" };

    public static readonly Room Quests = new("DailyTaskUI") { HasWork = static _ => IsMarked("actor.daily"), Press = static _ => FinishedQuest() ?? OpenBox() };

    public static readonly Room Achievements = new("AchievementUI") { HasWork = static _ => IsMarked("actor.achievement"), Press = static _ => FinishedAchievement() };

    public static readonly Room Friends = new("LotteryUI") { HasWork = static now => Invitation(now) is not null, Press = static now => Invitation(now) };

    public static readonly Room Heroes = new("HeroListUI") { HasWork = static now => now.Care.IsOfUse, Press = static now => now.Care.NextPress(now.HasGrown) };

    public static readonly Room Level = new("LevelInfoUI") { Road = "MainLineUI", Press = BeforeAFight };

    private static SceneObject Player => GlobalManager.main_actor!;

    private static bool IsMarked(string point) => Player.GetGuideController()!.IsNeedHandle(point);

    private static string? FinishedQuest() => ButtonOf(Player.GetTaskController()!.GetDailyTasks().Find(static task => task.GetString("status") == "open" && IsFinished(task)));

    private static bool IsFinished(JsonTree task) => Player.GetTaskController()!.IsCanTakeReward(task.GetString("type"));

    private static string? ButtonOf(JsonTree? task) => task is null ? null : $"task_list.{task.GetString("cur_task")}.action";

    private static string? OpenBox()
    {
        TaskController quests = Player.GetTaskController()!;
        int box = Enumerable.Range(1, TaskController.BoxCount).FirstOrDefault(box => quests.DailyIsBoxOpened(box, quests.dailyScore));
        return box > 0 ? $"BoxList.Box{box - 1}" : null;
    }

    /// <summary>First what the page in front shows, then the other pages.</summary>
    private static string? FinishedAchievement()
    {
        List<JsonTree> finished = Player.GetTaskController()!.GetAchievements("").FindAll(IsFinished);
        if (finished.Count == 0) return null;
        SceneObject screen = UIMgr.instance.FindUI("AchievementUI")!;
        return ButtonOf(finished.Find(task => screen.FindSubObjectRecursiveByPath(ButtonOf(task)!) is not null)) ?? "category." + finished[0].GetString("sub_category");
    }

    /// <summary>Whatever is free, and ten letters at once; single stamps are kept for those.</summary>
    private static string? Invitation(Outlook now)
    {
        LotteryController letters = Player.GetLotteryController()!;
        return now.HasNeverInvited || letters.IsCommonLotteryFree ? "lottery_money.buy" : !letters.IsDiamondLotteryInCD() ? "lottery_diamond.buy" : letters.HasTenStamps ? "lottery_money.buy_ten" : null;
    }

    /// <summary>Nothing where somebody has opened an old level himself: he knows what he wants there.</summary>
    private static Spot? BeforeAFight(Outlook now)
    {
        LevelsRow shown = UIMgr.instance.FindUI("LevelInfoUI")!.GetComponent<UILevelInfo>()!.Row;
        if (shown.Id != now.NextLevel?.Id) return Outlook.IsOld(shown) && !now.HasPractisedIn(shown) ? Spot.None : null;
        return shown.Id == now.ToSweep?.Id ? "MultiSweeps" : shown.Id == now.ToWin?.Id && now.IsTeamToChange ? "ChangeTeam" : "Combat";
    }
}
