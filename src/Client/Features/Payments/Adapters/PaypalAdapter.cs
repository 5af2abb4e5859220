/*
 * Opens a payment page in the browser and treats the player's return to the game as the sign to
 * start asking the server. StartPay keeps the order and raises m_wait_back, and OnApplicationFocus
 * fires "pay_on_success" for it once.
 */
namespace Dravo.Client;

/// <summary>Sends the player to a payment page in his browser and asks the server when he is back.</summary>
public sealed class PaypalAdapter : XSmartBehaviour, IPayAdapter
{
    /// <summary>
    /// Only one order is kept: a later StartPay replaces it.
    /// </summary>
    private JsonTree m_order = JsonTree.Empty;
    private bool m_wait_back;

    public static PaypalAdapter instance => GlobalManager.sdk_node.CheckAddComponent<PaypalAdapter>();

    public IEnumerator StartPay(JsonTree order)
    {
        m_order = order;
        string page = PayInfo.Address("paypal_pay_page");
        if (page.Length == 0)
        {
            Log.Error("pay_page is null!");
            yield break;
        }
        // Raised only when there is a page to open; until then a change of focus means nothing.
        m_wait_back = true;
        PayInfo.OpenPage($"{page}?info={PayInfo.Encode(JsonTree.Create(
            "actor_uid", order.GetString("actor_uid"), "c_order_id", order.GetString("c_order_id"), "recharge_id", order.GetString("recharge_id")))}");
        yield return JsonTree.Create("error", "event_mode");
    }

    protected override void OnApplicationFocus(bool hasFocus)
    {
        if (!hasFocus || !m_wait_back) return;
        Log.Info("paypal back and poll");
        // Lowered before the event, so later changes of focus don't report the same order again.
        m_wait_back = false;
        OnPayReturn();
    }

    private void OnPayReturn() => GlobalManager.instance.eventService.FireEvent("pay_on_success", m_order);
}
