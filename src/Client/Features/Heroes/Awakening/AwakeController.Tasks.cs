namespace Dravo.Client;

/// <summary>Deeds that wake a hero: at most one is under way.</summary>
public sealed partial class AwakeController
{
    public enum AWAKE_TASK_TYPE { MAINLINE = 1, MIRROR = 2 }

    private const int UsualLevel = 65;

    private PropController Properties => Object.GetPropController()!;

    public string GetCurrentTaskID() => Properties.GetString("awake.current_task_id");

    /// <summary>Whom the task under way is about; empty without one.</summary>
    public string GetHeroIDByCurrentTaskID() => ConfigManager.tables.Row<HeroAwakeTaskRow>(GetCurrentTaskID())?.HeroId ?? "";

    /// <summary>How far a task is.</summary>
    public JsonTree? GetTaskProp(string taskID) => Properties.GetSubJsonTree("awake." + taskID);

    /// <summary>The task of an owned hero at his present star.</summary>
    public HeroAwakeTaskRow? GetCurrentTaskCfg(string heroUID) => Object.GetHeroController()!.GetHeroByUID(heroUID)?.As<HeroRecord>() is { } hero ? GetCurrentTaskCfgByID(hero.Id) : null;

    public HeroAwakeTaskRow? GetCurrentTaskCfgByID(string heroID) => GetCanAwakeHeroCfgList().Find(task => task.HeroId == heroID);

    /// <summary>The tasks that wait for heroes at their present stars, or at those they would come with.</summary>
    public List<HeroAwakeTaskRow> GetCanAwakeHeroCfgList() => [.. Tables.Rows<HeroAwakeTaskRow>().Where(task => task.Star == Object.GetHeroController()!.GetHeroStar(task.HeroId))];

    /// <summary>The player's level from which a hero has tasks.</summary>
    public static int GetNeedLevelByHero(string heroID) =>
        Tables.Rows<HeroAwakeTaskRow>().FirstOrDefault(task => task.HeroId == heroID)?.NeedLevel ?? UsualLevel;

    public static string DescribeTask(HeroAwakeTaskRow task) => task.Type != nameof(AWAKE_TASK_TYPE.MAINLINE)
        ? Localization.Get("s_awake_mirror_task_desc")
        : Localization.Get("s_awake_mainline_task_desc", MainlineController.GetLevelName(task.MainlineLevelId),
            Localization.Get(ConfigManager.tables.Row<ObjectRow>(task.HeroId)?.Name2 ?? ""));

    public static void SetCurrentTaskID(string taskID, Action done) => Server.Ask("/awake/setCurrentTask", JsonTree.Create("task_id", taskID), () => done());

    public static void QuitCurrentTask(Action done) => Server.Ask("/awake/quitCurrentTask", new JsonTree(), () => done());

    /// <summary>Whether the task of a hero's present star is finished, so that the next one costs nothing.</summary>
    private bool HasEarnedStar(HeroRecord hero) => Tables.Rows<HeroAwakeTaskRow>()
        .Any(task => task.HeroId == hero.Id && task.Star == HeroController.GetHeroStar(hero) && GetTaskProp(task.Id)?.GetBool("done") == true);

    /// <summary>The star that a finished task has earned.</summary>
    public static void DoAwake(string heroUID, Action done) => Server.Ask("/awake/doAwake", JsonTree.Create("hero_uid", heroUID), () => done());
}
