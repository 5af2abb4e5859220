/*
 * Opens the shop and the details page as a sample player and leaves each on screen for its
 * picture.
 */
using Dravo.Engine.Shots;

namespace Dravo.Client;

/// <summary>Pictures of what a screen's own sample doesn't show.</summary>
public static class PaymentShots
{
    [Shot("recharge-vip")]
    public static IEnumerator VipRights()
    {
        yield return SamplePlayer.Enter(SamplePlayer.Middle);
        UIRechargeShop.Show();
        yield return new WaitSeconds(1);
        yield return Press("vip_rights");
        for (int i = 0; i < 4; i++) yield return Press("next_vip_btn");
    }

    [Shot("recharge-card")]
    public static IEnumerator MonthCard()
    {
        yield return SamplePlayer.Enter(SamplePlayer.Middle);
        // The page opens only once the server has answered with the activities, so the wait after
        // this call has to cover the reply as well.
        UIRechargeDetails.GetActivityListAndShow(RechargeTable.Find("card")!);
        yield return new WaitSeconds(1);
    }

    private static IEnumerator Press(string button) => PlayerHand.Click(PlayerHand.Find("RechargeShopUI", button));
}
