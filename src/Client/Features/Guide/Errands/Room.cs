/*
 * Describes the pages to which an errand can lead a new player, and works out for each what is to
 * be clicked there next. Errands.FirstDue asks HasWork and Road before it picks an errand done at
 * home; Press then names one widget as a Spot. Nothing is remembered between calls: each answer is
 * read from the player's controllers, the open screens and the given Outlook, so a task of several
 * clicks goes on from whatever the last one changed. On the defeat screen Answers uses FromDefeat
 * instead, where a room has it.
 */
namespace Dravo.Client;

/// <summary>A page on which a new player may have something to do.</summary>
internal sealed record Room(string Page)
{
    /// <summary>Where the city's button or house leads from which one comes there.</summary>
    public string Road { get; init; } = Page;

    /// <summary>Whether anything waits there.</summary>
    public Func<Outlook, bool> HasWork { get; init; } = static _ => true;

    /// <summary>
    /// Gives one click at a time. Rooms that can run out of work answer Spot.WayOut when nothing is
    /// left.
    /// </summary>
    public required Func<Outlook, Spot> Press { get; init; }

    /// <summary>Which way a lost fight offers there, if any.</summary>
    public Func<Outlook, Spot>? FromDefeat { get; init; }

    public static readonly Room Mail = new("MailBoxUI") { HasWork = static _ => IsMarked("mail"), Press = static _ => new("take") };

    /// <summary>
    /// Finished quests come before the boxes, which are looked at only when FinishedQuest gives
    /// null.
    /// </summary>
    public static readonly Room Quests = new("DailyTaskUI") { HasWork = static _ => IsMarked("actor.daily"), Press = static _ => FinishedQuest() ?? OpenBox() };

    public static readonly Room Achievements = new("AchievementUI") { HasWork = static _ => IsMarked("actor.achievement"), Press = static _ => FinishedAchievement() };

    /// <summary>
    /// HasWork asks Invitation itself, so the room counts as having work exactly when there is a
    /// button to press.
    /// </summary>
    public static readonly Room Friends = new("LotteryUI") { HasWork = static now => Invitation(now) != Spot.WayOut, Press = Invitation, FromDefeat = static _ => new("GoToLottery") };

    public static readonly Room Heroes = new("HeroListUI") { HasWork = static now => now.Care.IsOfUse, Press = Growth, FromDefeat = static now => new(WayTo(now.Care.MostUrgent)) };

    public static readonly Room StarBoxes = new("MainLineUI") { HasWork = static _ => ReadyStarBox > 0, Press = static _ => BoxOrOut(ReadyStarBox) };

    public static readonly Room Team = Level("ChangeTeam"), Sweeps = Level("MultiSweeps"), Fight = Level("Combat");

    /// <summary>
    /// These rooms differ only in their button. HasWork keeps its default, because FirstDue judges
    /// such errands by their Level alone.
    /// </summary>
    private static Room Level(string button) => new("LevelInfoUI") { Road = "MainLineUI", Press = _ => new(button) };

    private static SceneObject Player => GlobalManager.main_actor!;

    private static MainlineController Campaign => Player.GetMainlineController()!;

    private static bool IsMarked(string point) => Player.GetGuideController()!.IsNeedHandle(point);

    private static Spot? FinishedQuest() => Player.GetTaskController()!.GetDailyTasks().Find(static task => task.GetString("status") == "open" && IsFinished(task)) is { } task ? ButtonOf(task) : null;

    private static bool IsFinished(JsonTree task) => Player.GetTaskController()!.IsCanTakeReward(task.GetString("type"));

    /// <summary>
    /// The row is named after the task's "cur_task": a value of 7 gives "task_list.7.action".
    /// </summary>
    private static Spot ButtonOf(JsonTree task) => new($"task_list.{task.GetString("cur_task")}.action");

    private static Spot OpenBox()
    {
        TaskController quests = Player.GetTaskController()!;
        // Boxes count from 1, so the 0 that FirstOrDefault gives when no box fits can't be
        // mistaken for one.
        return BoxOrOut(Enumerable.Range(1, TaskController.BoxCount).FirstOrDefault(box => quests.DailyIsBoxOpened(box, quests.dailyScore)));
    }

    /// <summary>
    /// Looks only at the area of the next level to be won; without such a level the answer is 0,
    /// which means no box.
    /// </summary>
    private static int ReadyStarBox => Campaign.NewLevel is { } next ? Campaign.ReadyAreaBox(Campaign.GetArea(next.AreaId)!) : 0;

    /// <summary>
    /// Boxes count from 1 but their widgets from 0: box 3 is "BoxList.Box2", and 0 leads out.
    /// </summary>
    private static Spot BoxOrOut(int box) => box > 0 ? new($"BoxList.Box{box - 1}") : Spot.WayOut;

    /// <summary>First what the page in front shows, then the other pages.</summary>
    private static Spot FinishedAchievement()
    {
        List<JsonTree> finished = Player.GetTaskController()!.GetAchievements("").FindAll(IsFinished);
        if (finished.Count == 0) return Spot.WayOut;
        SceneObject screen = UIMgr.instance.FindUI("AchievementUI")!;
        // A button is found only if the screen holds its row now. Otherwise the hand goes to the
        // category of the first finished achievement, and the next call can find the row there.
        return finished.ConvertAll(ButtonOf).Find(button => screen.FindSubObjectRecursiveByPath(button.Widget) is not null) ?? new("category." + finished[0].GetString("sub_category"));
    }

    /// <summary>Whatever is free, and ten letters at once; single stamps are kept for those.</summary>
    private static Spot Invitation(Outlook now)
    {
        LotteryController letters = Player.GetLotteryController()!;
        // The very first invitation is pressed even when it isn't free.
        if (now.HasNeverInvited || letters.IsCommonLotteryFree) return new("lottery_money.buy");
        if (!letters.IsDiamondLotteryInCD()) return new("lottery_diamond.buy");
        return letters.HasTenStamps ? new("lottery_money.buy_ten") : Spot.WayOut;
    }

    /// <summary>Who looks at memories already wakes them first. Then whoever can join, and one hero after the other.</summary>
    private static Spot Growth(Outlook now)
    {
        // Needs an existing HeroListUI with a hero chosen; both are taken for granted here.
        JsonTree chosen = UIMgr.instance.FindUI("HeroListUI")!.GetComponent<UIHeroList>()!.Chosen!;
        if (UIMgr.instance.IsUIActive("MemoryUI") && now.Care.CanRemember(chosen)) return new("take", "MemoryUI");
        if (Guest is { } guest) return Spot.FaceOf(guest);
        // The chosen hero is finished before the hand moves on to another face, so it doesn't jump
        // between heroes.
        if (now.Care.NeedOf(chosen) is not Need.Nothing and var need) return ButtonFor(need, chosen, now.Care);
        // When it is enough for once, only the hero who is shown is finished.
        return !now.HasGrown && now.Care.Neediest is { } next ? Spot.FaceOf(next) : Spot.WayOut;
    }

    /// <summary>Somebody whose whole invitation has been gathered.</summary>
    private static JsonTree? Guest => Player.GetHeroController()!.GetNoActivateHeros(static _ => true).Find(static hero => IsMarked($"actor.hero.{hero.Id}.activate"));

    /// <summary>
    /// Whatever is not a meal, gear or a memory goes to the skills, Need.Nothing included.
    /// </summary>
    private static string WayTo(Need need) => need switch { Need.Meal => "GoToHeroLevelUp", Need.Gear => "GoToHeroList", Need.Memory => "GoToMemory", _ => "GoToSkill" };

    private static Spot ButtonFor(Need need, JsonTree hero, TeamCare care)
    {
        if (need is Need.Meal) return new("level_up");
        if (need is Need.Gear) return new($"equip.equip_{care.LooseSlot(hero)}");
        if (need is Need.Memory) return new("FuncTab.Memory");
        // Training takes up to three clicks, one per call: open the skill tab, choose the skill,
        // then press "AddSkillMax".
        if (!UIMgr.instance.IsUIActive("SkillUI")) return new("FuncTab.Skill");
        SkillRecord skill = care.Training(hero)!;
        return new(UIMgr.instance.FindUI("SkillUI")!.GetComponent<UISkill>()!.IsChosen(skill) ? "AddSkillMax" : "skill_list." + skill.SkillId, "SkillUI");
    }
}
