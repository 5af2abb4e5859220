namespace Dravo.Client;

/// <summary>To copy for a pop-up that shows what was won.</summary>
[Screen("SampleRewardUI")]
public sealed class UISampleReward : XUI
{
    public UISampleReward() => holdsNews = true;

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        xLabel("reason")!.Text = Localization.Get("s_reward_reason");
        xWidget<XRewardRow>("rewards")!.SetRewards(e.ps?.GetSubJsonTree("rewards"));
        xButton("ok").SetListener(CloseUI);
    }
}
