/*
 * Drives the Amazon plugin by name and receives its answers as messages holding JSON. On creation
 * it asks for the user, the open purchases and the products; the product answer writes prices into
 * the recharge rows and opens payment. A fresh purchase and one found again both go to Take in the
 * base class, which holds them while the buyer's world is not there, or else sends them to the
 * server and calls Finish.
 */
namespace Dravo.Client;

public sealed class AmazonPayAdapter : StorePayAdapter
{
    private const string Store = "AmazonPurchasing";
    private const string Successful = "SUCCESSFUL";

    public static AmazonPayAdapter instance => GlobalManager.sdk_node.CheckAddComponent<AmazonPayAdapter>();

    protected override void OnCreated()
    {
        // The base registers the login listener that retries held purchases, which is needed when
        // an answer comes before a role is in the world.
        base.OnCreated();
        PhoneHost.Call(Store, "getUserData");
        PhoneHost.Call(Store, "getPurchaseUpdates", true);
        PhoneHost.Call(Store, "getProductData", new JsonTree { ["skus"] = ProductIds() }.ToString());
    }

    [Message] private void GetUserDataResponse(string text) => Log.Info($"the store knows the user ({text.Length})");

    [Message]
    private void GetProductDataResponse(string text)
    {
        JsonTree reply = JsonTree.Parse(text) ?? JsonTree.Empty;
        // Another status leaves m_state as it was, and StartPay refuses payment until it is READY.
        if (reply.GetString("status") != Successful) return;
        foreach ((string sku, object? data) in reply.GetSubJsonTree("productDataMap") ?? JsonTree.Empty)
        {
            string price = (data as JsonTree)?.GetString("price") ?? "";
            // The player reads the store's own text, while the number comes from the row's
            // diamonds: 60 diamonds give a price of 6.
            UpdateStoreLocalInfo(sku, row =>
                [("currency_type", "CNY"), ("show_price", price), ("price", (float)(row.GetInt("diamond") / 10)), ("unit", PayController.GetUnit(price))]);
        }
        m_state = PAY_ADAPTER_STATE.READY;
    }

    /// <summary>What was bought and never finished.</summary>
    [Message]
    private void GetPurchaseUpdatesResponse(string text)
    {
        JsonTree reply = JsonTree.Parse(text) ?? JsonTree.Empty;
        // The user id stands once beside the receipts, so it is copied into each purchase, where
        // AddressOf looks for it.
        foreach (JsonTree receipt in reply.GetSubJsonTreeList("receipts"))
            Take(JsonTree.Create("receiptId", receipt.GetString("receiptId"), "sku", receipt.GetString("sku"), "userId", reply.GetString("userId")));
    }

    [Message]
    private void PurchaseResponse(string text)
    {
        JsonTree purchase = JsonTree.Parse(text) ?? JsonTree.Empty;
        // A receipt id marks a payment. Without one the status is reported as an error, provided a
        // role is in the world.
        if (purchase.GetString("receiptId").Length > 0) Take(purchase);
        else Payments?.ReportPayError("amazon: " + purchase.GetString("status"), "unknown");
    }

    protected override void Buy(JsonTree order)
    {
        string product = order.GetString("recharge_id");
        // Saved before the store is called, so that BuyerOf still finds the role if the program
        // ends in between. StartPay has already replaced the id of a known row by the store's name
        // for it, which makes the key match the receipt's sku.
        World.Current.Device.Store.SetText(BuyerKey(product), order.GetString("actor_uid"));
        World.Current.Device.Store.Save();
        PhoneHost.Call(Store, "purchase", product);
    }

    protected override string ProductOf(JsonTree purchase) => purchase.GetString("sku");

    protected override string BuyerOf(JsonTree purchase) => World.Current.Device.Store.GetText(BuyerKey(ProductOf(purchase)));

    protected override string AddressOf(JsonTree purchase, string info) =>
        $"{paycb_url}?&order_id={XUtil.UrlEncode(purchase.GetString("receiptId"))}&callbackInfo={info}&sku={purchase.GetString("sku")}"
        + $"&publisher={UserPlatformMgr.instance.curPayChannelID}&amazon_user_id={XUtil.UrlEncode(purchase.GetString("userId"))}{SubPublisher}&channel={Channel}";

    protected override void Finish(JsonTree purchase) => PhoneHost.Call(Store, "notifyFulfillment", purchase.GetString("receiptId"), "FULFILLED");

    /// <summary>The store knows only whose phone it is, so the phone remembers which role has ordered a product.</summary>
    private static string BuyerKey(string product) => "amazon_buyer_" + product;
}
