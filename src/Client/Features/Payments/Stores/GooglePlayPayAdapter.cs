/*
 * Drives the Google Play billing plugin by name and receives its answers as messages. After init,
 * billingSupportedEvent asks for the inventory, whose answer hands over open purchases, writes the
 * prices and sets READY, without which StartPay refuses. Purchases from the inventory, a sale or a
 * consume event meet in TakeOnce, which drops repeats before the base class sends them to the
 * server and calls Finish. The order begun last is kept for Describe and for the event that
 * follows a cancelled payment.
 */
namespace Dravo.Client;

public sealed class GooglePlayPayAdapter : StorePayAdapter
{
    private const string Store = "GooglePlayBilling";
    private const string TestProduct = "android.test.purchased";
    private const string Cancelled = "1005";

    /// <summary>
    /// Order ids already given to Take while this component lives. The base class retries held
    /// purchases through Take itself, so an id in here does not block them.
    /// </summary>
    private readonly HashSet<string> m_taken = [];
    private JsonTree? m_cur_order_req;

    public static GooglePlayPayAdapter instance => GlobalManager.sdk_node.CheckAddComponent<GooglePlayPayAdapter>();

    private static JsonTree Config => ResourceManager.serverConfig;

    protected override void OnCreated()
    {
        base.OnCreated();
        PhoneHost.Call(Store, "init", Config.GetString("google_public_key"));
        if (Config.GetBool("debug")) PhoneHost.Call(Store, "enableLogging", true);
    }

    [Message] private void billingSupportedEvent(string _) => PhoneHost.Call(Store, "queryInventory", new JsonTree { ["skus"] = ProductIds() }.ToString());

    [Message]
    private void billingNotSupportedEvent(string error)
    {
        Log.Info("billing not supported: " + error);
        m_state = PAY_ADAPTER_STATE.INIT_ERROR;
    }

    /// <summary>Tells the prices, and what was bought and never finished.</summary>
    [Message]
    private void queryInventorySucceededEvent(string text)
    {
        JsonTree inventory = JsonTree.Parse(text) ?? JsonTree.Empty;
        // With no role in the world these are held by Take until one logs in.
        inventory.GetSubJsonTreeList("purchases").ForEach(TakeOnce);
        foreach (JsonTree product in inventory.GetSubJsonTreeList("products"))
        {
            string price = product.GetString("price");
            // The amount comes in millionths: 4990000 becomes 4.99. Dividing by a double keeps the
            // fraction.
            UpdateStoreLocalInfo(product.GetString("productId"), _ =>
            [
                ("currency_type", product.GetString("priceCurrencyCode")), ("show_price", price), ("unit", PayController.GetUnit(price)),
                ("price", (float)(product.GetInt64("priceAmountMicros") / 1000000.0)),
            ]);
        }
        // Set after the loop, so payment opens when the prices are in the rows. A failed query
        // leaves the state alone, and StartPay goes on refusing.
        m_state = PAY_ADAPTER_STATE.READY;
    }

    [Message] private void queryInventoryFailedEvent(string error) => Log.Info("the store lists nothing: " + error);

    [Message] private void purchaseSucceededEvent(string purchase) => TakeOnce(JsonTree.Parse(purchase));

    /// <summary>A purchase that was finished by somebody else still has to be delivered.</summary>
    [Message] private void consumePurchaseSucceededEvent(string purchase) => TakeOnce(JsonTree.Parse(purchase));

    [Message]
    private void purchaseFailedEvent(string text)
    {
        JsonTree failure = JsonTree.Parse(text) ?? JsonTree.Empty;
        string error = failure.GetString("error");
        // The code is looked for anywhere in the error text. A cancellation is both reported and,
        // if the role that ordered is still here, fired as an event with the order.
        bool isCancelled = error.Contains(Cancelled);
        // Nobody is asked to pay for somebody who has left.
        if (isCancelled && GlobalManager.main_actor.IsAlive() && m_cur_order_req?.GetString("actor_uid") == GlobalManager.main_actor.GetMainActorController()!.uid)
            GlobalManager.main_actor.GetEventController()!.FireEvent(PayError.google_pay_user_cancel, JsonTree.Create("pay_req", m_cur_order_req));
        Payments?.ReportPayError($"error: {error}, response: {failure.GetString("response")}", isCancelled ? PayError.google_pay_user_cancel : "unknown");
    }

    [Message] private void consumePurchaseFailedEvent(string error) => Payments?.ReportPayError("consumePurchaseFailed: " + error, "unknown");

    protected override void Buy(JsonTree order)
    {
        m_cur_order_req = order;
        // In test mode the store is asked for the test product, whatever was ordered.
        string product = Config.GetBool("google_pay_test_mode") ? TestProduct : order.GetString("recharge_id");
        PhoneHost.Call(Store, "purchaseProduct", product, GlobalManager.main_actor!.GetMainActorController()!.uid, "");
    }

    protected override string ProductOf(JsonTree purchase) => purchase.GetString("productId");

    /// <summary>
    /// Empty if the JSON does not parse or holds no payload; Take then names the role now in the
    /// world as buyer.
    /// </summary>
    protected override string BuyerOf(JsonTree purchase) => JsonTree.Parse(purchase.GetString("originalJson"))?.GetString("developerPayload") ?? "";

    protected override void Describe(JsonTree record)
    {
        // Null until Buy has run, so a purchase found again before that goes to the server without
        // a gift_package_id.
        if (m_cur_order_req is not null) record.SetString("gift_package_id", m_cur_order_req.GetString("gift_package_id"));
    }

    protected override string AddressOf(JsonTree purchase, string info) =>
        $"{paycb_url}?&orderId={purchase.GetString("orderId")}&callbackInfo={info}&originalJson={XUtil.UrlEncode(purchase.GetString("originalJson"))}"
        + $"&sign={XUtil.UrlEncode(purchase.GetString("signature"))}&SKU={purchase.GetString("productId")}&packageName={purchase.GetString("packageName")}"
        + $"&token={XUtil.UrlEncode(purchase.GetString("purchaseToken"))}&publisher={UserPlatformMgr.instance.publisherName}&channel={Channel}{SubPublisher}";

    /// <summary>
    /// Success comes back as consumePurchaseSucceededEvent, where m_taken already knows the order
    /// id and stops a second delivery.
    /// </summary>
    protected override void Finish(JsonTree purchase) => PhoneHost.Call(Store, "consumeProduct", purchase.GetString("productId"));

    /// <summary>The store tells of a purchase when it is made or found again, and once more when it is finished.</summary>
    private void TakeOnce(JsonTree? purchase)
    {
        // Add returns false for an id it holds, so an order told at the sale and again when
        // consumed reaches Take once. Text that did not parse arrives as null and is dropped.
        if (purchase is not null && m_taken.Add(purchase.GetString("orderId"))) Take(purchase);
    }
}
