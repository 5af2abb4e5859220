/*
 * Offers the first active product that has a non-zero Mcard and a name, or hides the button when
 * there is none; UpdateUI runs this, so a change in the payment history does too.
 */
namespace Dravo.Client;

/// <summary>The month card that can be bought just now.</summary>
public sealed partial class UIMain
{
    private void RechargeMcard()
    {
        SceneObject button = xSubObject("mcard")!;
        RechargeRow? card = GlobalManager.main_actor?.GetPayController()?.GetActiveSkuList().Find(static row => row.Mcard != 0 && row.Name.Length > 0);
        button.SetActive(card is not null);
        if (card is null) return;
        button.GetWidget<Label>("mcard_lable")!.SetTextKey(card.Name);
        button.SetListener(() => UIRechargeDetails.GetActivityListAndShow(card));
    }
}
