namespace Dravo.Client;

public enum PAY_ADAPTER_STATE { NOT_INITED = 0, INITING = 1, READY = 2, PURCHASING = 3, PURCHASE_OVER = 4, INIT_ERROR = 5 }

/// <summary>A way to pay.</summary>
public interface IPayAdapter
{
    /// <summary>Yields a result with "error": "ok", "purchase_cancelled", "event_mode" (told later by an event) or a text.</summary>
    IEnumerator StartPay(JsonTree order);
}
