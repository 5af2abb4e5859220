/*
 * Opens a gateway's payment page with parameters that the server has signed. StartPay sends the
 * order through CallPaymentRequest and at once yields "event_mode"; when the reply comes, the page
 * is opened and "pay_on_success" is fired. The two adapters differ only in the gateway's setting
 * and in how QueryOf places the signature, and both build the query with Join.
 */
namespace Dravo.Client;

/// <summary>Pays on a page of a gateway that takes only what the game's server has signed.</summary>
public abstract class GatewayPayAdapter : XSmartBehaviour, IPayAdapter
{
    /// <summary>The setting that names the gateway.</summary>
    protected abstract string Gateway { get; }

    /// <summary>The signed address' parameters.</summary>
    protected abstract string QueryOf(JsonTree parameters, string sign);

    public IEnumerator StartPay(JsonTree order)
    {
        CallPaymentRequest(order);
        // The reply is not awaited here, so the caller learns how the order goes on from events
        // alone.
        yield return JsonTree.Create("error", "event_mode");
    }

    /// <summary>
    /// Only values pass through the writer; keys are written as they are, in the order of GetKeys.
    /// </summary>
    protected static string Join(JsonTree parameters, Func<string, string, string> write) =>
        string.Join("&", parameters.GetKeys().Select(key => $"{key}={write(key, parameters.GetString(key))}"));

    private void CallPaymentRequest(JsonTree order)
    {
        string id = order.GetString("recharge_id");
        // Without a known product and a player in the game nothing is asked of the server.
        if (RechargeTable.Find(id) is not { } row || GlobalManager.main_actor is not { } player) return;
        JsonTree config = ResourceManager.serverConfig;
        string publisher = UserPlatformMgr.instance.publisherName;
        JsonTree user = JsonTree.Create("recharge_id", id, "actor_uid", player.GetMainActorController()!.uid, "publisher_name", publisher,
            "userID", GlobalManager.instance.userInfo.GetString("userID"), "channel", ResourceManager.clientConfig.GetString("channel"));
        // A platform named in the order goes before the one in the server's settings;
        // AltPayController names it for "alipay". The price is sent as a whole number, so 0.99
        // becomes 1.
        JsonTree body = JsonTree.Create(
            "pay_platform", order.GetString("pay_platform") is { Length: > 0 } platform ? platform : config.GetString("pay_platform"),
            "publisher_name", publisher, "pay_cb_url", config.GetString("pay_cb_url"), "order_id", order.GetString("c_order_id"), "recharge_id", id,
            "name", Localization.Get(row.Name), "price", (int)MathF.Round(row.Price), "user_data", PayInfo.Encode(user));
        Server.Ask("/payMgr/getAlipayOrder", body, reply =>
        {
            PayInfo.OpenPage($"{PayInfo.Address(Gateway)}?{QueryOf(reply.GetSubJsonTree("params") ?? JsonTree.Empty, reply.GetString("sign"))}");
            // Means only that the page was opened and may now lead to a payment, not that money
            // has arrived.
            GlobalManager.instance.eventService.FireEvent("pay_on_success", order);
        });
    }
}

/// <summary>The gateway for phones: the signature comes last.</summary>
public sealed class AliPayAdapter : GatewayPayAdapter
{
    public static AliPayAdapter instance => GlobalManager.sdk_node.CheckAddComponent<AliPayAdapter>();

    protected override string Gateway => "alipay_gateway";

    /// <summary>
    /// The signature is appended as it came, after values that are encoded.
    /// </summary>
    protected override string QueryOf(JsonTree parameters, string sign) => Join(parameters, static (_, value) => XUtil.UrlEncode(value)) + "&sign=" + sign;
}

/// <summary>The open gateway: the signature is one of the parameters.</summary>
public sealed class AliPay2Adapter : GatewayPayAdapter
{
    public static AliPay2Adapter instance => GlobalManager.sdk_node.CheckAddComponent<AliPay2Adapter>();

    protected override string Gateway => "alipay2_gateway";

    /// <summary>
    /// The signature already stands among the parameters and keeps its form while the others are
    /// encoded; the separate argument plays no part.
    /// </summary>
    protected override string QueryOf(JsonTree parameters, string sign) => Join(parameters, static (key, value) => key == "sign" ? value : XUtil.UrlEncode(value));
}
