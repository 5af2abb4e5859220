namespace Dravo.Client;

/// <summary>The jumps that tasks offer: to a screen, a level, a shop or a purchase.</summary>
public sealed partial class MainActorController
{
    /// <summary>The task of rating the game.</summary>
    private const string RatingTask = "600";

    /// <summary>Seconds that a player gets to rate the game before the task counts.</summary>
    private const float RatingTime = 10;

    public void ExecuteAction(JsonTree action) => StartRoutine(ExecuteActionAsync(action));

    /// <param name="action">{"open_ui"} or {"cmd", "param_1"}.</param>
    public IEnumerator ExecuteActionAsync(JsonTree action)
    {
        string screen = action.GetString("open_ui");
        if (screen == "WorldMapUI" && UIMgr.instance.IsUIActive(screen)) UIMgr.instance.CloseUI("DailyTaskUI");
        else if (screen.Length > 0) yield return StartRoutine(UIMgr.instance.ShowUIAsync(screen, action));
        else if (action.GetString("cmd") is { Length: > 0 } command) yield return StartRoutine(Run(command, action.GetString("param_1")));
    }

    private IEnumerator Run(string command, string parameter)
    {
        switch (command)
        {
            case "unionMine":
                if (gid.Length == 0) UIMgr.instance.ShowUI("GuildListUI");
                else UIMgr.instance.ShowUI("GuildMainUI", JsonTree.Create("sub_ui", "BtnMine"));
                break;
            case "worldMap": UIMgr.instance.ShowUI("WorldMapUI"); break;
            case "level":
                if (Object.GetMainlineController() is { } mainline) yield return StartRoutine(mainline.ShowLevelUIAsync(parameter, false));
                break;
            case "babel": UIMgr.instance.ShowUI("BabelUI"); break;
            case "buy_stamina": BuyStamina(); break;
            case "buy_energy": BuyEnergy(); break;
            case "shop": UIShop.ShowShop(parameter, ""); break;
            case "rate":
                PlatformHelper.OpenAppInStore();
                yield return new WaitSeconds(RatingTime);
                Object.GetComponent<TaskController>()?.IncTaskProgress(RatingTask, null);
                break;
        }
    }
}
