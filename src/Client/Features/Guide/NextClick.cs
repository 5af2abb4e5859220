namespace Dravo.Client;

/// <summary>What a new player presses next on the screen before him: the next fight, and at home first what he has earned.</summary>
public static class NextClick
{
    public const string Battlefield = "CombatUI";

    /// <summary>Levels by which a hero may be behind the player before the hand leads to the kitchen; after a defeat nobody may be.</summary>
    private const int Behind = 1;

    /// <summary>Levels that a skill has to be behind its hero before it is worth three presses; after a defeat fewer are enough.</summary>
    private const int WorthAClick = 4, WorthAfterDefeat = 2;

    /// <summary>Every so many levels a look at the heroes is due.</summary>
    private const int Stage = 4;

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
        ["MainUI"] = static () => ("MainUI", HasNeverInvited ? "Lottery" : GuideManager.instance.IsBeaten && MustGrow ? "Hero" : IsMarked("actor.achievement") ? "Target" : IsMarked("actor.daily") ? "Daily" : IsTimeToGrow ? "Hero" : "Campaign"),
        ["MailBoxUI"] = static () => ("MailBoxUI", CanPress("MailBoxUI", "take") ? "take" : "Close"),
        ["LotteryUI"] = static () => ("LotteryUI", Invitation() ?? "BackToLastUI"),
        ["DailyTaskUI"] = static () => ("DailyTaskUI", FinishedQuest() ?? OpenBox() ?? "Close"),
        ["AchievementUI"] = static () => ("AchievementUI", FinishedAchievement() ?? "Close"),
        ["MainLineUI"] = static () => Shown<UIMainline>("MainLineUI").ReadyBox is { } box ? ("MainLineUI", box) : Campaign.NextStep is { } level ? ("MainLineUI", "AreaList." + level.DungeonId) : ("SystemBar", IsAwaited || GuideManager.instance.LeadsHome ? "back" : ""),
        ["LevelMapUI"] = static () => ("LevelMapUI", NextMark() ?? "Close"),
        ["LevelInfoUI"] = static () => ("LevelInfoUI", Level.Row.Id != Campaign.NewLevel?.Id ? "" : Level.IsTeamToChange ? "ChangeTeam" : !Level.CanFight || MustGrow ? "Close" : "Combat"),
        ["AdjustTeamUI"] = static () => ("AdjustTeamUI", OtherMember() ?? "OK"),
        ["HeroListUI"] = Grow,
        ["HeroIntroUI"] = static () => ("HeroIntroUI", "activate_hero"),
        ["EquipListUI"] = static () => ("EquipListUI", Shown<UIEquipList>("EquipListUI").Best is >= 0 and var place ? $"equipList.{place}.button" : "Close"),
        ["EquipOnInfoUI"] = static () => ("EquipOnInfoUI", Shown<UIEquipOnInfo>("EquipOnInfoUI").IsOutdone ? "ChangeBtn" : ""),
        ["SimpleLevelUpUI"] = static () => ("SimpleLevelUpUI", Shown<UISimpleLevelUp>("SimpleLevelUpUI").IsHungry(EnoughLevel) ? "exp_list.0" : XScreenModalShade.screenModalShadeName),
    };

    private static SceneObject Player => GlobalManager.main_actor!;

    private static UILevelInfo Level => Shown<UILevelInfo>("LevelInfoUI");

    private static MainlineController Campaign => Player.GetMainlineController()!;

    internal static int TeamPower => Campaign.GetTeamCombatPower();

    private static List<JsonTree> Team => [.. Player.GetHeroController()!.Where(static hero => Campaign.IsInTeam(hero))];

    private static bool IsSomethingEarned => IsMarked("actor.daily") || IsMarked("actor.achievement");

    private static LotteryController Invitations => Player.GetLotteryController()!;

    private static bool HasNeverInvited => !Player.GetPropController()!.GetBool("lottery.has_invited");

    /// <summary>Worth a way of its own; what is free every few minutes can wait for one.</summary>
    private static bool IsInvitationDue => HasNeverInvited || Invitations.HasTenStamps || !Invitations.IsDiamondLotteryInCD();

    /// <summary>Whatever is free, and ten letters at once; single stamps are kept for those.</summary>
    private static string? Invitation() => HasNeverInvited || Invitations.IsCommonLotteryFree ? "lottery_money.buy"
        : !Invitations.IsDiamondLotteryInCD() ? "lottery_diamond.buy" : Invitations.HasTenStamps ? "lottery_money.buy_ten" : null;

    /// <summary>Presents lie at home, or friends could be invited.</summary>
    private static bool IsAwaited => IsSomethingEarned || HasNeverInvited;

    /// <summary>Before a new land the way leads past the house, and wherever the heroes are to grow.</summary>
    internal static bool IsHomeDue => IsTimeToGrow || (IsAwaited && Ahead is { } level && PlaceOf(level) == 0);

    /// <summary>In small portions: a little every few levels, and before foes who are far stronger.</summary>
    private static bool IsTimeToGrow => MustGrow || (CanTeamGrow && Ahead is { } level && PlaceOf(level) % Stage == 0);

    /// <summary>Nobody goes back into a lost fight as weak as he was, nor into one that he would lose.</summary>
    internal static bool MustGrow => CanTeamGrow && (GuideManager.instance.IsBeaten || (Ahead is { } level && ShareOf(level) < UILevelInfo.Outmatched));

    private static bool CanTeamGrow => !GuideManager.instance.HasGrown && Team.Exists(CanGrow);

    /// <summary>The level that is to be won next, behind the first dungeon: until then nothing holds a new player up.</summary>
    private static LevelsRow? Ahead => Campaign.NewLevel is { DungeonId: not UILevelInfo.GuidedDungeon } level ? level : null;

    private static int PlaceOf(LevelsRow level) => ConfigManager.tables.Need<DungeonsRow>(level.DungeonId).LevelIds.IndexOf(level.Id);

    /// <summary>Of the foes' power, without whom one of them is after: he will stay at home.</summary>
    private static float ShareOf(LevelsRow level)
    {
        Grudge? grudge = Grudge.In(level);
        List<JsonTree> team = Team.FindAll(hero => grudge?.IsAbout(hero) != true);
        return (float)HeroController.GetTeamCombatPower(team) / Grudge.PowerOfFoes(level, level.Level, team);
    }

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

    private static int EnoughLevel => Player.GetMainActorController()!.level - (GuideManager.instance.IsBeaten ? 0 : Behind);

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

    private static string? NextMark()
    {
        if (Campaign.NextStep is not { } level) return null;
        return Shown<UILevelMap>("LevelMapUI").DungeonID == level.DungeonId ? $"LevelList.{PlaceOf(level)}" : null;
    }

    /// <summary>Nobody where the skills go off by themselves, and after the last blow.</summary>
    private static IEnumerable<string> ReadyHeroes() =>
        GlobalManager.instance.currentBattleState is { IsTeamAutoUseActiveSkill: false, battleState: BATTLE_STATE.START }
            ? Shown<UICombatMain>(Battlefield).ReadyHeroes.Select(static hero => "SkillBtnList." + hero) : [];

    private static string? OtherMember() =>
        new TeamAdvice(UIMgr.instance.IsUIActive("LevelInfoUI") ? Level.Row : null).NextChange(UIAdjustTeam.s_team) is { } hero ? FaceOf(hero) : null;

    /// <summary>What a defeat calls for: first what helps most. The way back leads to the team. Whoever practises at home eats and dresses, too.</summary>
    private static string WayToGrow() => IsTeamToChange ? "Back"
        : Team.Exists(CanTrain) ? "GoToSkill" : Team.Exists(CanRemember) ? "GoToMemory" : Team.Exists(CanGrow) ? "GoToHeroList" : IsInvitationDue ? "GoToLottery" : "Back";

    /// <summary>Others would have fought better there.</summary>
    internal static bool IsTeamToChange => GlobalManager.instance.currentBattleState is { name: GlobalManager.SN_MAINLINE } fight
        && new TeamAdvice(ConfigManager.tables.Row<LevelsRow>(fight.LevelID)).NextChange(Campaign.team!) is not null;

    /// <summary>First whoever can join, then one hero after the other, until it is enough for once.</summary>
    private static (string Screen, string Widget) Grow()
    {
        JsonTree chosen = Shown<UIHeroList>("HeroListUI").Chosen!;
        if (Guest is { } guest && CanPress("HeroListUI", FaceOf(guest))) return ("HeroListUI", FaceOf(guest));
        if (Campaign.IsInTeam(chosen) && CanGrow(chosen)) return GrowthOf(chosen);
        return ("HeroListUI", !GuideManager.instance.HasGrown && Team.Find(CanGrow) is { } next ? FaceOf(next) : "BackToLastUI");
    }

    private static string FaceOf(JsonTree hero) => "MyHeroList." + hero.As<HeroRecord>().Id;

    /// <summary>Somebody whose whole invitation has been gathered.</summary>
    private static JsonTree? Guest => Player.GetHeroController()!.GetNoActivateHeros(static _ => true).Find(static hero => IsMarked($"actor.hero.{hero.Id}.activate"));

    /// <summary>Skills take the most presses, so they come last, but for a defeat.</summary>
    private static bool CanGrow(JsonTree hero) => NeedsCare(hero) || (CanTrain(hero) && (GuideManager.instance.IsBeaten || !Team.Exists(NeedsCare)));

    private static bool NeedsCare(JsonTree hero) => IsHungry(hero) || LooseSlot(hero) > 0 || CanRemember(hero);

    /// <summary>A meal for whoever is behind, something to wear, a memory, and skills. After a defeat the open page decides, since both are due.</summary>
    private static (string Screen, string Widget) GrowthOf(JsonTree hero)
    {
        if (IsHungry(hero)) return ("HeroListUI", "level_up");
        if (LooseSlot(hero) is > 0 and var slot) return ("HeroListUI", $"equip.equip_{slot}");
        bool isPractising = UIMgr.instance.IsUIActive("SkillUI");
        SkillRecord? skill = Training(hero);
        if (skill is null || (CanRemember(hero) && !(isPractising && GuideManager.instance.IsBeaten))) return UIMgr.instance.IsUIActive("MemoryUI") ? ("MemoryUI", "take") : ("HeroListUI", "FuncTab.Memory");
        return !isPractising ? ("HeroListUI", "FuncTab.Skill") : ("SkillUI", Shown<UISkill>("SkillUI").IsChosen(skill) ? "AddSkillMax" : "skill_list." + skill.SkillId);
    }

    private static bool IsHungry(JsonTree hero) =>
        hero.As<HeroRecord>().Level < EnoughLevel && Player.GetItemController()!.GetItemCount(ItemController.s_expFruits[0]) > 0;

    private static bool CanTrain(JsonTree hero) => Training(hero) is not null;

    /// <summary>The first of his skills that can rise by several levels.</summary>
    private static SkillRecord? Training(JsonTree hero)
    {
        PropController player = Player.GetPropController()!;
        int enough = GuideManager.instance.IsBeaten ? WorthAfterDefeat : WorthAClick;
        return player.GetInt("skill_points") < enough ? null : Player.GetSkillController()!.GetSkillList(hero)
            .Find(skill => hero.As<HeroRecord>().Level - skill.As<SkillRecord>().Level >= enough && SkillController.IsSkillCanAddPoint(hero, skill, player.GetInt("money")))?.As<SkillRecord>();
    }

    /// <summary>Where a hero wears nothing though the bag holds something for him, after a defeat also where it holds something of a higher quality; 0 if nowhere.</summary>
    private static int LooseSlot(JsonTree hero) => Player.GetEquipController()!.FindBest(hero)
        .FirstOrDefault(better => EquipController.GetEquip(hero, better.Key) is var worn && (worn.Count == 0 || (GuideManager.instance.IsBeaten && EquipController.CompaerEquip(better.Value, worn) > 0))).Key;

    private static bool CanRemember(JsonTree hero) => IsMarked($"actor.hero.{hero.As<HeroRecord>().Uid}.memory");
}
