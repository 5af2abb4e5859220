/*
 * Takes the place of the phone's side of the Google Play, Amazon and OneStore plugins. The game's
 * calls arrive in Call, and answers go back through PhoneHost.Send as messages to the plugin's
 * object. A purchase only sets Asked; when the test calls Pay, the sale is signed and reported.
 * Google and Amazon sales stay in a list until the game finishes them, and inventory queries
 * repeat that list, as after a restart of the game.
 */
using System.Security.Cryptography;
using System.Text;
using Dravo.Server;

namespace Dravo.Tests.Payments;

/// <summary>A phone with three stores that sell whatever they are asked for. The test decides when the player agrees to pay.</summary>
internal sealed class StorePhone : IPhoneHost, IDisposable
{
    private const string Sdk = "/Root/Sdk";
    private const string OneStore = $"{Sdk}/OneStoreIapManager";

    /// <summary>
    /// Made anew for each phone, so receipts only verify against this phone's PublicKey.
    /// </summary>
    private readonly RSA _key = RSA.Create(2048);
    private readonly List<JsonTree> _unfinished = [];
    /// <summary>
    /// Numbers the sales of all three stores, which keeps their order and receipt ids apart.
    /// </summary>
    private int _sold;
    /// <summary>
    /// The latest OneStore receipt, empty until something is sold there. That store has no part in
    /// the list of unfinished purchases.
    /// </summary>
    private string _lastReceipt = "";

    /// <summary>
    /// Registers itself as the one current host, so a second phone would displace the first until
    /// either is disposed.
    /// </summary>
    public StorePhone() => PhoneHost.Current = this;

    public string PublicKey => Convert.ToBase64String(_key.ExportSubjectPublicKeyInfo());

    /// <summary>What the player is asked to pay for.</summary>
    public Action? Asked { get; private set; }

    public int Unfinished => _unfinished.Count;

    /// <summary>How often somebody wanted to finish what was finished already.</summary>
    public int Refused { get; private set; }

    /// <summary>
    /// Needs an open question: without a preceding purchase call Asked is null and this throws.
    /// Afterwards the question is gone, so each one is paid once.
    /// </summary>
    public void Pay()
    {
        Asked!();
        Asked = null;
    }

    public object? Call(string target, string method, params ReadOnlySpan<object?> arguments)
    {
        // Missing and null arguments both become empty text, so the cases below needn't check the
        // count.
        string first = arguments.Length > 0 ? arguments[0]?.ToString() ?? "" : "", second = arguments.Length > 1 ? arguments[1]?.ToString() ?? "" : "";
        // Calls that aren't listed do nothing and return null.
        switch ($"{target}.{method}")
        {
            case "GooglePlayBilling.init": Tell("billingSupportedEvent", ""); break;
            case "GooglePlayBilling.queryInventory": Tell("queryInventorySucceededEvent", Inventory(first)); break;
            // Nothing is sold yet. The sale waits in Asked, which lets a test cancel or delay it.
            case "GooglePlayBilling.purchaseProduct": Asked = () => SellGoogle(first, second); break;
            case "GooglePlayBilling.consumeProduct": Finish("productId", first, "consumePurchaseSucceededEvent"); break;
            case "AmazonPurchasing.getProductData": Tell("GetProductDataResponse", Trees.Of(("status", "SUCCESSFUL"), ("productDataMap", new JsonTree()))); break;
            case "AmazonPurchasing.getPurchaseUpdates": Tell("GetPurchaseUpdatesResponse", Trees.Of(("userId", "reader"), ("receipts", _unfinished.ToList<object?>()))); break;
            case "AmazonPurchasing.purchase": Asked = () => SellAmazon(first); break;
            case "AmazonPurchasing.notifyFulfillment": Finish("receiptId", first, ""); break;
            case "IapManager.InitPlugin": return true;
            // The product is the second argument here. The receipt is kept, as a later
            // CommandRequest is answered with the same one.
            case "IapManager.PaymentRequest": Asked = () => PhoneHost.Send(OneStore, "PurchaseComplete", _lastReceipt = Receipt(second, "")); break;
            case "IapManager.CommandRequest": PhoneHost.Send(OneStore, "CommandComplete", _lastReceipt); break;
        }
        return null;
    }

    public void Dispose()
    {
        PhoneHost.Current = null;
        // All clients of a process share the tables, and the prices of this phone are not for the next one.
        ConfigManager.UnloadConfig("recharge");
        _key.Dispose();
    }

    private void SellGoogle(string product, string buyer)
    {
        // The number rises here and is only read in the next line, so both ids agree: the first
        // sale is GPA.1 in the signed text and beside it. The signature covers this exact text,
        // which therefore travels unchanged as originalJson.
        string text = Trees.Of(("orderId", $"GPA.{++_sold}"), ("productId", product), ("developerPayload", buyer)).ToString();
        Sell("purchaseSucceededEvent", Trees.Of(("orderId", $"GPA.{_sold}"), ("productId", product), ("originalJson", text), ("signature", Sign(text)), ("packageName", "dravo"), ("purchaseToken", "token+/=")));
    }

    /// <summary>
    /// The user inside the receipt is the same "reader" that the response and the purchase updates
    /// name.
    /// </summary>
    private void SellAmazon(string product) => Sell("PurchaseResponse", Trees.Of(("receiptId", Receipt(product, "reader")), ("sku", product), ("userId", "reader")));

    private void Sell(string message, JsonTree purchase)
    {
        // Listed before the message goes out, so that a game which finishes the purchase in reply
        // will find it.
        _unfinished.Add(purchase);
        Tell(message, purchase);
    }

    /// <summary>
    /// Removes the first unfinished purchase whose key has this value. Finishing the same one again
    /// finds nothing and raises Refused, unless the product was bought twice. An empty message
    /// means that the store sends no confirmation.
    /// </summary>
    private void Finish(string key, string value, string message)
    {
        JsonTree? purchase = _unfinished.Find(one => one.GetString(key) == value);
        if (purchase is null)
        {
            Refused++;
            return;
        }
        _unfinished.Remove(purchase);
        if (message.Length > 0) Tell(message, purchase);
    }

    /// <summary>
    /// The form is Base64 of the JSON text, a dot, and the signature of the text itself, not of its
    /// Base64. Each call uses up a sale number.
    /// </summary>
    private string Receipt(string product, string user)
    {
        string text = Trees.Of(("id", $"{++_sold}"), ("sku", product), ("userId", user)).ToString();
        return $"{Convert.ToBase64String(Encoding.UTF8.GetBytes(text))}.{Sign(text)}";
    }

    private string Sign(string text) => Convert.ToBase64String(_key.SignData(Encoding.UTF8.GetBytes(text), HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1));

    /// <summary>
    /// Offers every product asked for at the same price; 4990000 millionths are the 4.99 of the
    /// text. The purchases are a copy of the list, with everything not yet consumed.
    /// </summary>
    private JsonTree Inventory(string asked) => Trees.Of(("purchases", _unfinished.ToList<object?>()), ("products", JsonTree.Parse(asked)!.GetStringList("skus")
        .ConvertAll(static object? (sku) => Trees.Of(("productId", sku), ("price", "4,99 €"), ("priceCurrencyCode", "EUR"), ("priceAmountMicros", 4990000L)))));

    private static void Tell(string message, JsonTree content) => Tell(message, content.ToString());

    private static void Tell(string message, string text) => PhoneHost.Send(Sdk, message, text);
}
