namespace Dravo.Client;

public enum PAY_ADAPTER_STATE { NOT_INITED = 0, INITING = 1, READY = 2, PURCHASING = 3, PURCHASE_OVER = 4, INIT_ERROR = 5 }

/// <summary>A way to pay.</summary>
public interface IPayAdapter
{
    /// <summary>
    /// Yields a result with "error": "ok", "purchase_cancelled", "s_no_payment", a text for the player, or "event_mode": then
    /// the adapter fires "pay_on_success" with the same order once it may have been paid.
    /// </summary>
    IEnumerator StartPay(JsonTree order);
}

/// <summary>Takes purchases from screens.</summary>
public interface IPayControler
{
    /// <param name="sku">A row of "recharge".</param>
    void RequestPay(JsonTree sku);
}

public static class PayError
{
    /// <summary>Event on the player when he has cancelled a purchase in the store, with the order as "pay_req".</summary>
    public const string google_pay_user_cancel = "google_pay_user_cancel";
}
