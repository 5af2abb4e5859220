namespace Dravo.Client;

/// <summary>The jumps that tasks offer: to a screen, a level, a shop or a purchase. Each is a road.</summary>
public sealed partial class MainActorController
{
    /// <summary>The task of rating the game.</summary>
    private const string RatingTask = "600";

    /// <summary>Seconds that a player gets to rate the game before the task counts.</summary>
    private const float RatingTime = 10;

    private static MainActorController Mine => GlobalManager.main_actor!.GetMainActorController()!;

    public void ExecuteAction(JsonTree action) => StartRoutine(ExecuteActionAsync(action));

    /// <param name="action">{"open_ui"} or {"cmd", "param_1"}.</param>
    public IEnumerator ExecuteActionAsync(JsonTree action)
    {
        string road = action.GetString("open_ui") is { Length: > 0 } screen ? screen : action.GetString("cmd");
        if (road == "WorldMapUI" && UIMgr.instance.IsUIActive(road)) UIMgr.instance.CloseUI("DailyTaskUI");
        else if (road.Length > 0) yield return StartRoutine(Roads.OpenAsync(road, action));
    }

    [Road("buy_stamina")] private static void OpenStamina() => Mine.BuyStamina();

    [Road("buy_energy")] private static void OpenEnergy() => Mine.BuyEnergy();

    [Road("rate")]
    private static IEnumerator Rate()
    {
        PlatformHelper.OpenAppInStore();
        yield return new WaitSeconds(RatingTime);
        GlobalManager.main_actor?.GetTaskController()?.IncTaskProgress(RatingTask, null);
    }
}
