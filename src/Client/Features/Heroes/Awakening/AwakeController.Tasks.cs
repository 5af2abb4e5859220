namespace Dravo.Client;

/// <summary>Deeds that wake a hero: at most one is under way.</summary>
public sealed partial class AwakeController
{
    public enum AWAKE_TASK_TYPE { MAINLINE = 1, MIRROR = 2 }

    private const int UsualLevel = 65;

    private PropController Properties => Object.GetPropController()!;

    public string GetCurrentTaskID() => Properties.GetString("awake.current_task_id");

    /// <summary>How far a task is.</summary>
    public JsonTree? GetTaskProp(string taskID) => Properties.GetSubJsonTree("awake." + taskID);

    /// <summary>The task of an owned hero at his present star.</summary>
    public JsonTree? GetCurrentTaskCfg(string heroUID) => Object.GetHeroController()!.GetHeroByUID(heroUID) is { } hero ? GetCurrentTaskCfgByID(hero.GetString("id")) : null;

    public JsonTree? GetCurrentTaskCfgByID(string heroID)
    {
        int star = Object.GetHeroController()!.GetHeroByID(heroID) is { } hero ? HeroController.GetHeroStar(hero) : ConfigManager.GetConfig("object", heroID)?.GetInt("star") ?? 0;
        return Tables.Rows("hero_awake_task").FirstOrDefault(task => task.GetString("hero_id") == heroID && task.GetInt("star") == star);
    }

    /// <summary>The player's level from which a hero has tasks.</summary>
    public static int GetNeedLevelByHero(string heroID) =>
        Tables.Rows("hero_awake_task").FirstOrDefault(task => task.GetString("hero_id") == heroID)?.GetInt("need_level") ?? UsualLevel;

    public static string DescribeTask(JsonTree task) => task.GetString("type") != nameof(AWAKE_TASK_TYPE.MAINLINE)
        ? Localization.Get("s_awake_mirror_task_desc")
        : string.Format(Localization.Get("s_awake_mainline_task_desc"), MainlineController.GetLevelName(task.GetString("mainline_level_id")),
            Localization.Get(ConfigManager.GetConfig("object", task.GetString("hero_id"))?.GetString("name2") ?? ""));

    public static void SetCurrentTaskID(string taskID, StdCallbackFunc done) => Server.Ask("/awake/setCurrentTask", JsonTree.Create("task_id", taskID), () => done());

    public static void QuitCurrentTask(StdCallbackFunc done) => Server.Ask("/awake/quitCurrentTask", new JsonTree(), () => done());

    /// <summary>The star that a finished task has earned.</summary>
    public static void DoAwake(string heroUID, StdCallbackFunc done) => Server.Ask("/awake/doAwake", JsonTree.Create("hero_uid", heroUID), () => done());
}
