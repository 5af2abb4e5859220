namespace Dravo.Client;

/// <summary>
/// The player's orders, from the click on a price until the server has delivered. The server alone decides what was paid; this
/// asks it, and keeps receipts that it hasn't accepted yet over a restart.
/// </summary>
[ActorComponent(22)]
public sealed partial class PayController : XActorBehaviour, IPayControler
{
    private const string Request = "request";
    private const string WaitVerify = "wait_verify";
    private const string PollServer = "poll_server";
    private const string Paid = "pay_ok";
    private const string Failed = "pay_fail";

    private readonly Dictionary<string, JsonTree> m_orderMap = [];
    private PlayerLocalStorageController m_localStorage = null!;

    public static int MAX_POLL_TIMES => ConfigManager.misc.MaxPollTimes;

    public static int RETRY_TIME => ConfigManager.misc.PollRetryInterval;

    private static float Now => (float)World.Current.Clock.RealTime;

    private MainActorController Player => Object.GetMainActorController()!;

    public override void OnStart()
    {
        base.OnStart();
        RechargeTable.WritePrices();
        m_localStorage = Object.GetPlayerLocalStorageController()!;
        RestoreOrders();
        StartRoutine(__ProcessOrders());
        GlobalManager.instance.eventService.SetEventListener("pay_on_success", this, OnClientPaySuccess, once: false);
        Object.GetSyncController()?.SetSlowSyncListener(this, e => e.ps.GetSubJsonTreeList("web_order").ForEach(AddWebOrder));
    }

    public void RequestPay(JsonTree sku) => RequestPay(sku, null);

    /// <summary>Payment pages sell only what the server knows to be ordered, so it hears of the order first.</summary>
    /// <param name="back">Leads whoever finds no way to pay to where he has chosen it.</param>
    internal void RequestPay(JsonTree sku, Action? back)
    {
        JsonTree order = GetReqOrder(sku);
        Server.Ask("/pay/start_pay", JsonTree.Create("sku", sku, "c_order_id", order.GetString("c_order_id")), () => StartRoutine(__RequestPay(order, back)));
    }

    /// <summary>For adapters whose platform has confirmed an order: the server looks at the receipt.</summary>
    /// <param name="get_req">The whole address at which it does.</param>
    public void RequestServerVerification(string c_order_id, string get_req)
    {
        if (GetOrder(c_order_id) is not { } order)
        {
            Log.Error("invalid order " + c_order_id);
            return;
        }
        order.SetString("get_req", get_req);
        order.SetInt("order_day", World.Current.Clock.LocalNow.DayOfYear);
        order["order_time"] = XUtil.GetUnixTimeStamp();
        __StartVerify(order);
        SaveOrders();
    }

    /// <summary>For purchases that a store reports by itself.</summary>
    /// <param name="req">Names the product as "recharge_id", by its id or by that of the store.</param>
    public void RequestServerVerification(JsonTree req, string get_req)
    {
        string id = req.GetString("recharge_id");
        if (RechargeTable.Find(id) is not { } row)
        {
            Log.Error("unknown recharge id:" + id);
            return;
        }
        JsonTree order = NewOrder(id, row);
        if (req.GetString("actor_uid") is { Length: > 0 } buyer) order.SetString("actor_uid", buyer);
        m_orderMap[order.GetString("c_order_id")] = order;
        RequestServerVerification(order.GetString("c_order_id"), get_req);
    }

    public void ReportPayError(string error, string err_code) =>
        Server.Ask("/pay/pay_error", JsonTree.Create("error", error, "error_code", err_code), AskOptions.Silent);

    /// <summary>Has the server open an order for a channel that needs one of its own.</summary>
    public void CreateEmptyOrder(JsonTree order, string orderType, Action<JsonTree> cb)
    {
        order.SetString("order_type", orderType);
        Server.Ask("/payMgr/createEmptyOrder", JsonTree.Create("order", order), reply => cb(reply.GetSubJsonTree("order") ?? JsonTree.Empty));
    }

    /// <summary>Tells which of the offered packages the next purchase is for.</summary>
    public void SetWantToBuyPackageID(string packageID, Action<JsonTree>? cb) =>
        Server.Ask("gift_package/wantToBuy", JsonTree.Create("package_id", packageID), reply => cb?.Invoke(reply));

    public void RefreshGiftPackgeByGd(Action<JsonTree>? cb) => Server.Ask("gift_package/refresh", null, reply => cb?.Invoke(reply));

    public JsonTree? GetOrder(string c_order_id) => m_orderMap.GetValueOrDefault(c_order_id);

    private JsonTree GetReqOrder(JsonTree sku)
    {
        JsonTree order = NewOrder(sku.GetString("id"), sku);
        order.SetString("publisher", UserPlatformMgr.instance.publisherName);
        order.SetString("channel", ResourceManager.clientConfig.GetString("channel"));
        order.SetString("gift_package_id", sku.GetString("gift_package_id"));
        m_orderMap[order.GetString("c_order_id")] = order;
        return order;
    }

    private JsonTree NewOrder(string recharge_id, JsonTree row) => JsonTree.Create(
        "userID", GlobalManager.instance.userInfo.GetString("userID"), "recharge_id", recharge_id, "price", row.GetFloat("price"),
        "diamond", row.GetInt("diamond"), "tag", row.GetString("tag"), "currency_type", row.GetString("currency_type"),
        "actor_uid", Player.uid, "actor_name", Player.actor_name, "nation_id", Player.nation_id,
        "c_order_id", $"{Player.uid}_{LocalUIDGenerator.NextUID()}", "name", Localization.Get(row.GetString("name")), "client_status", Request,
        "os", World.Current.Device.SystemName);

    private IEnumerator __RequestPay(JsonTree order, Action? back)
    {
        if (UserPlatformMgr.instance.currentPayAdapter is not { } adapter)
        {
            yield return StartRoutine(Object.GetAltPayController()!.PromptPay(order, AltPayController.Prompt.No_Payment, back));
            yield break;
        }
        AsyncRoutine<JsonTree> payment = this.StartRoutine<JsonTree>(adapter.StartPay(order));
        while (!payment.isOver) yield return null;
        // A mode that was chosen by itself drives the order from here on.
        if (payment.Value is not { } result) yield break;
        string error = result.GetString("error");
        switch (error)
        {
            case "ok":
                StartPoll(order);
                yield break;
            case "event_mode":
                yield break;
            case "purchase_cancelled":
                order.SetString("client_status", Failed);
                break;
            case "s_no_payment":
                yield return StartRoutine(Object.GetAltPayController()!.PromptPay(order, AltPayController.Prompt.No_Payment, back));
                break;
            default:
                UIMgr.instance.ShowMessageBox(error);
                break;
        }
        ReportPayError(error, error);
    }

    private void OnClientPaySuccess(XEvent e)
    {
        string id = e.ps.GetString("c_order_id");
        if (GetOrder(id) is { } order) StartPoll(order);
        else if (e.ps.GetString("actor_uid", Player.uid) == Player.uid) Log.Error("order not found !" + id); // whoever has left is told when he comes back
    }

    /// <summary>The server tells of orders that were paid while nobody here was asking for them.</summary>
    private void AddWebOrder(JsonTree order)
    {
        if (order.GetString("c_order_id").Length == 0) order.SetString("c_order_id", order.GetString("order_id"));
        string id = order.GetString("c_order_id");
        // One that still waits for the player's return has been paid meanwhile.
        if (GetOrder(id) is { } known && known.GetString("client_status") != Request)
        {
            Log.Info(id + " exist!");
            return;
        }
        m_orderMap.TryAdd(id, order);
        StartPoll(m_orderMap[id]);
    }

    private static void CheckOrderAnalytics(JsonTree record)
    {
        if (UserPlatformMgr.instance.IsTestAccount(""))
        {
            Log.Info(GlobalManager.instance.userInfo.GetString("userID") + " test account, no analytics");
            return;
        }
        GlobalManager.instance.eventService.FireEvent("pay_server_ok", record);
        GlobalManager.instance.eventService.FireEvent("onRechargeLimitHero", record);
    }
}

public static partial class SceneObjectComponentEx
{
    public static PayController? GetPayController(this SceneObject o) => o.GetComponent<PayController>();
}
