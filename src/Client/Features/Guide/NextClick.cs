namespace Dravo.Client;

/// <summary>What a new player presses next on the screen before him: the next fight, and at home first what he has earned.</summary>
public static partial class NextClick
{
    public const string Battlefield = "CombatUI";

    private static readonly Dictionary<string, Func<(string Screen, string Widget)>> s_steps = new()
    {
        ["MessageBox"] = static () => ("MessageBox", UIMgr.instance.IsUIActive("SkillUI") && Shown<UISkill>("SkillUI").IsAsking ? "btnList.0" : ""),
        ["HeroDialogUI"] = static () => ("HeroDialogUI", "NextBtn"),
        ["GuideDialogUI"] = static () => ("GuideDialogUI", "GoOn"),
        [Battlefield] = static () => (Battlefield, ReadyHeroes().FirstOrDefault("")),
        ["LevelCombatSuccessUI"] = static () => ("LevelCombatSuccessUI", "Back"),
        ["LevelCombatFailUI"] = static () => ("LevelCombatFailUI", WayToGrow()),
        ["LevelUpUI"] = static () => ("LevelUpUI", XScreenModalShade.screenModalShadeName),
        ["HeroQualityLevelupUI"] = static () => ("HeroQualityLevelupUI", XScreenModalShade.screenModalShadeName),
        ["FetterChangeUI"] = static () => ("FetterChangeUI", XScreenModalShade.screenModalShadeName),
        ["NewFunctionUI"] = static () => ("NewFunctionUI", "OK"),
        ["GetHeroUI"] = static () => ("GetHeroUI", "Close"),
        ["BoxRewardUI"] = static () => ("BoxRewardUI", "OK"),
        ["TakeBabelBigBoxRewardUI"] = static () => ("TakeBabelBigBoxRewardUI", CanPress("TakeBabelBigBoxRewardUI", "OK") ? "OK" : "Close"),
        ["DailyBoxUI"] = static () => ("DailyBoxUI", "btn"),
        ["MainUI"] = static () => ("MainUI", AtHome()),
        ["MailBoxUI"] = static () => ("MailBoxUI", CanPress("MailBoxUI", "take") ? "take" : "Close"),
        ["LotteryUI"] = static () => ("LotteryUI", Invitation() ?? "BackToLastUI"),
        ["DailyTaskUI"] = static () => ("DailyTaskUI", FinishedQuest() ?? OpenBox() ?? "Close"),
        ["AchievementUI"] = static () => ("AchievementUI", FinishedAchievement() ?? "Close"),
        ["MainLineUI"] = OverTheLand,
        ["LevelMapUI"] = static () => ("LevelMapUI", NextMark() ?? "Close"),
        ["LevelInfoUI"] = static () => ("LevelInfoUI", BeforeAFight()),
        ["AdjustTeamUI"] = static () => ("AdjustTeamUI", OtherMember() ?? "OK"),
        ["HeroListUI"] = Grow,
        ["HeroIntroUI"] = static () => ("HeroIntroUI", "activate_hero"),
        ["EquipListUI"] = static () => ("EquipListUI", Shown<UIEquipList>("EquipListUI").Best is >= 0 and var place ? $"equipList.{place}.button" : "Close"),
        ["EquipOnInfoUI"] = static () => ("EquipOnInfoUI", Shown<UIEquipOnInfo>("EquipOnInfoUI").IsOutdone ? "ChangeBtn" : ""),
        ["SweepsLevelRewardUI"] = static () => ("SweepsLevelRewardUI", AfterSweeps()),
        ["SimpleLevelUpUI"] = static () => ("SimpleLevelUpUI", Feeding()),
    };

    private static SceneObject Player => GlobalManager.main_actor!;

    private static UILevelInfo Level => Shown<UILevelInfo>("LevelInfoUI");

    private static MainlineController Campaign => Player.GetMainlineController()!;

    internal static bool IsInFirstLands => GlobalManager.main_actor?.GetMainlineController()?.NewLevel is { } next && next.AreaId == ConfigManager.tables.Rows<LevelsRow>().First().AreaId;

    /// <summary>Presents and friends may wait for the next time at home, unless old levels would have to be played instead.</summary>
    private static bool HasTime => !GuideHand.instance.HadItsPortion || Practice is not null;

    private static bool IsSomethingEarned => HasTime && (IsMarked("mail") || IsMarked("actor.daily") || IsMarked("actor.achievement"));

    private static LotteryController Invitations => Player.GetLotteryController()!;

    private static bool HasNeverInvited => !Player.GetPropController()!.GetBool("lottery.has_invited");

    /// <summary>Worth a way of its own; what is free every few minutes can wait for one.</summary>
    private static bool IsInvitationDue => HasNeverInvited || Invitations.HasTenStamps || !Invitations.IsDiamondLotteryInCD();

    /// <summary>Whatever is free, and ten letters at once; single stamps are kept for those.</summary>
    private static string? Invitation() => HasNeverInvited || Invitations.IsCommonLotteryFree ? "lottery_money.buy"
        : !Invitations.IsDiamondLotteryInCD() ? "lottery_diamond.buy" : Invitations.HasTenStamps ? "lottery_money.buy_ten" : null;

    /// <summary>Presents lie at home, or friends could be invited.</summary>
    private static bool IsAwaited => IsSomethingEarned || HasNeverInvited;

    /// <summary>Whoever comes to a new land wants to see it. After its first fight the way leads past the house, and wherever the heroes are to grow.</summary>
    internal static bool IsHomeDue => IsTimeToGrow || (IsAwaited && Ahead is { } level && PlaceOf(level) == 1);

    private static int PlaceOf(LevelsRow level) => ConfigManager.tables.Need<DungeonsRow>(level.DungeonId).LevelIds.IndexOf(level.Id);

    /// <summary>Every new player comes by here; what else he opens he may read in peace.</summary>
    public static bool IsOnTheWay(string screen) => s_steps.ContainsKey(screen);

    /// <returns>A screen and a widget of it that can be pressed now; null where there is none.</returns>
    public static (string Screen, string Widget)? On(string screen)
    {
        // Where there is something to write, the way out would be the wrong advice.
        if (!IsOnTheWay(screen) && UIMgr.instance.FindUI(screen)?.GetComponentInChildren<InputField>() is not null) return null;
        (string Screen, string Widget)[] ways = s_steps.TryGetValue(screen, out Func<(string Screen, string Widget)>? find) ? [find(), (screen, "BackToLastUI")] : [(screen, "BackToLastUI"), (screen, "Close"), ("SystemBar", "back")];
        return ways.Cast<(string Screen, string Widget)?>().FirstOrDefault(static way => CanPress(way!.Value.Screen, way.Value.Widget));
    }

    /// <summary>Whether the hand still points at what comes next: a hero may fall meanwhile, or the server's answer be late.</summary>
    public static bool IsDue(string screen, string widget) => screen == Battlefield ? ReadyHeroes().Contains(widget) : On(screen)?.Widget == widget;

    private static bool CanPress(string screen, string widget) =>
        widget.Length > 0 && UIMgr.instance.FindUI(screen)?.FindSubObjectRecursiveByPath(widget) is { ActiveInHierarchy: true } found && found.GetComponentInChildren<Button>()?.IsInteractable != false;

    private static T Shown<T>(string screen) where T : XUI => UIMgr.instance.FindUI(screen)!.GetComponent<T>()!;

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

    private static string AtHome() => HasNeverInvited ? "Lottery" : GuideHand.instance.IsBeaten && MustGrow ? "Hero"
        : IsSomethingEarned ? IsMarked("mail") ? "mail_box" : InColumn(IsMarked("actor.daily") ? "Daily" : "Target")
        : IsInvitationDue && HasTime ? "Lottery" : IsTimeToGrow ? "Hero" : IsWorn ? "" : "Campaign";

    private static LevelsRow? NextFight => Campaign.NextStep is { } level && CanFight(level) ? level : null;

    /// <summary>Stamina or tries are used up, so that there is nothing to hurry for.</summary>
    private static bool IsWorn => Campaign.NextStep is { } level && !CanFight(level);

    /// <summary>Two buttons of the hub can be folded away, and then the arrow that brings them back is next.</summary>
    private static string InColumn(string button) => Shown<UIMain>("MainUI").xWidget<XUIPopupController>("Basic")!.isShown ? button : "Basic";

    private static (string Screen, string Widget) OverTheLand() => Shown<UIMainline>("MainLineUI").ReadyBox is { } box ? ("MainLineUI", box)
        : NextFight is { } level ? ("MainLineUI", "AreaList." + level.DungeonId) : ("SystemBar", IsAwaited || IsWorn || GuideHand.instance.LeadsHome ? "back" : "");

    private static string? NextMark()
    {
        if (NextFight is not { } level) return null;
        return Shown<UILevelMap>("LevelMapUI").DungeonID == level.DungeonId ? $"LevelList.{PlaceOf(level)}" : null;
    }

    internal static bool IsFightDue => BeforeAFight() == "Combat";

    /// <summary>Nothing where somebody has opened an old level himself: he knows what he wants there.</summary>
    private static string BeforeAFight() => Level.Row.Id == Practice?.Id ? CanSweep(Level.Row) ? "MultiSweeps" : "Combat"
        : Level.Row.Id != Campaign.NewLevel?.Id ? GuideHand.instance.HasPractised ? "Close" : ""
        : Practice is not null || !Level.CanFight ? "Close" : Level.IsTeamToChange ? "ChangeTeam" : MustGrow ? "Close" : "Combat";

    /// <summary>Nobody where the skills go off by themselves, and after the last blow.</summary>
    private static IEnumerable<string> ReadyHeroes() =>
        GlobalManager.instance.currentBattleState is { IsTeamAutoUseActiveSkill: false, battleState: BATTLE_STATE.START }
            ? Shown<UICombatMain>(Battlefield).ReadyHeroes.Select(static hero => "SkillBtnList." + hero) : [];

    private static string? OtherMember() =>
        new TeamAdvice(UIMgr.instance.IsUIActive("LevelInfoUI") ? Level.Row : null).NextChange(UIAdjustTeam.s_team) is { } hero ? FaceOf(hero) : null;
}
