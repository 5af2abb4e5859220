/*
 * Shows the next online gift, counts down to it and lets the player take it. UpdateUI reads the
 * reward from the player's record and the remaining seconds from the online controller, and
 * ShowState switches between locked and ready. Take asks the server, then closes the screen and
 * lets the rewards float up.
 */
namespace Dravo.Client;

/// <summary>The next gift for staying a while, and how long it takes.</summary>
[Screen("OnlineRewardUI")]
public sealed class UIOnlineReward : XUI
{
    private const float RewardTime = 1.5f;

    private static PropController Player => GlobalManager.main_actor!.GetPropController()!;

    [Sample]
    public static void Show() => UIMgr.instance.ShowUI("OnlineRewardUI");

    public override void OnStart()
    {
        base.OnStart();
        xButton("sure").SetListener(Take);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        UpdateUI();
    }

    [Message]
    public void UpdateUI()
    {
        xWidget<XRewardRow>("reward")!.SetRewards(Player.GetSubJsonTree("online_reward.reward"));
        xLabel("Subscripts")!.Text = Localization.Get("s_online_number", Player.GetString("online_reward.reward_id"));
        int seconds = GlobalManager.main_actor!.GetOnlineController()!.GetRewardNeedTime();
        ShowState(seconds < 1);
        // The widget counts on from the seconds read once here and unlocks the gift at the end by
        // itself.
        if (seconds >= 1) xWidget<XCountdown>("countdown")!.StartCountdown(seconds, XCountdown.MODE.H_M_S, () => ShowState(true));
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        if (!GlobalManager.isQuitting) UIMgr.instance.OnEvent("MainUI", "UpdateOnlineObjTime", null);
    }

    private void ShowState(bool isReady)
    {
        xSubObject("lock")!.SetActive(!isReady);
        xSubObject("light")!.SetActive(isReady);
        xButton("sure")!.IsInteractable = isReady;
        if (!isReady) return;
        // The countdown and the label below go by the same widget name, so the count is stopped
        // before the closing text is written.
        xWidget<XCountdown>("countdown")!.StopCountDown();
        xLabel("countdown")!.SetTextKey("s_online_reward_end");
    }

    private void Take()
    {
        // If the reward has an item list, only the items are shown. Otherwise the reward is
        // written out and parsed again, which gives a separate tree that later changes to the
        // record do not reach.
        JsonTree reward = Player.GetSubJsonTree("online_reward.reward") ?? JsonTree.Empty;
        // The record brings the next gift before the answer is heard.
        JsonTree shown = reward.GetStringList("item") is { Count: > 0 } items ? JsonTree.Create("item_list", items) : JsonTree.Parse(reward.ToString())!;
        Server.Ask("online_reward/openOnlineReward", null, () =>
        {
            CloseUI();
            UIFlowTip.FlowGetRewards(Vector3.Zero, shown, "flow_item", RewardTime, null);
        });
    }
}
