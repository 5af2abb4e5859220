using Dravo.Engine.Ui;

namespace Dravo.Client;

/// <summary>What is on just now, as boxes beside the buttons: today the next gift for staying a while.</summary>
public sealed partial class UIMain
{
    [Message] public void OnGetOnlineReward() => UpdateOnlineObjTime();

    [Message] public void UpdateOnline() => UpdateOnlineObjTime();

    [Message]
    public void UpdateOnlineObjTime()
    {
        if (GlobalManager.main_actor?.GetOnlineController() is not { isStarted: true } online || xSubObject("activityList/3") is not { } box) return;
        box.SetActive(online.onlineStatus != "finish");
        XCountdown time = box.GetComponentInChildren<XCountdown>(includeInactive: true)!;
        int seconds = online.GetRewardNeedTime();
        if (seconds < 1) ShowReady();
        else time.StartCountdown(seconds, XCountdown.MODE.M_S, ShowReady);
        box.ShowGuidePoint(seconds < 1);

        void ShowReady()
        {
            time.StopCountDown();
            box.GetWidget<Label>("countdown")!.SetTextKey("s_take");
            box.ShowGuidePoint(true);
        }
    }
}
