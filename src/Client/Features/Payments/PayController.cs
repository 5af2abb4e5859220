namespace Dravo.Client;

/// <summary>The player's orders.</summary>
[ActorComponent(22)]
public sealed class PayController : XActorBehaviour
{
    /// <summary>Has the server of a payment platform confirm an order. There are no pending orders yet.</summary>
    public void RequestServerVerification(string c_order_id, string url) => Log.Info("invalid order " + c_order_id);
}

public static partial class SceneObjectComponentEx
{
    public static PayController? GetPayController(this SceneObject o) => o.GetComponent<PayController>();
}
