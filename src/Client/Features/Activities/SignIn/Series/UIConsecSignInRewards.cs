/*
 * Shows the goods of a series of sign-ins and lets them fly out on closing; m_rewards carries them
 * from OnShow to OnClose.
 */
namespace Dravo.Client;

/// <summary>The box for coming several days in a row.</summary>
[Screen("ConsecSignInRewardsUI")]
public sealed class UIConsecSignInRewards : XUI
{
    private const float RewardTime = 1.5f;

    private JsonTree m_rewards = JsonTree.Empty;

    [Sample]
    private static void OpenSample() => UIMgr.instance.ShowUI("ConsecSignInRewardsUI", JsonTree.Create("items", JsonTree.Create("5021", 2, "5020", 10)));

    public override void OnStart()
    {
        base.OnStart();
        xButton("ok").SetListener(CloseUI);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // The goods are wrapped under "items" again, because the same tree serves the row here and
        // the flight in OnClose. Missing arguments give an empty tree, not null.
        m_rewards = JsonTree.Create("items", e.ps?.GetSubJsonTree("items") ?? new JsonTree());
        xWidget<XRewardRow>("Rewards")!.SetRewards(m_rewards);
    }

    public override void OnClose(XEvent e)
    {
        base.OnClose(e);
        if (!GlobalManager.isQuitting) UIFlowTip.FlowGetRewards(Vector3.Zero, m_rewards, "flow_item", RewardTime, null);
    }
}
