using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Dravo.Server.Http;

namespace Dravo.Server.Features;

/// <summary>
/// The address at which payments are reported, with the store's receipt. Whoever reports it, "success" means that the order is
/// delivered; any other answer is the key of a text. Prices and diamonds in a report are never believed.
/// </summary>
internal sealed class PaymentReports : Module
{
    private const string Delivered = "success";
    private const string Refused = "s_pay_refused";

    [Page("pay/callback")]
    private async Task<string> Hear(PageCall call)
    {
        try
        {
            Payment? payment = call.Has("originalJson") ? ReadGoogle(call) : call.Has("amazon_user_id") ? ReadAmazon(call) : call.Has("payment") ? ReadOneStore(call)
                : call.Has("receipt") ? ReadChannel(call["receipt"]) : call.Has("data") ? ReadNotice(call["data"]) : ReadPlatform(call);
            if (payment is not null && await Sales.Deliver(World, payment)) return Delivered;
        }
        catch (Refusal)
        {
            // Something in it was of the wrong kind.
        }
        World.Log.Event("pay: a report was refused");
        return Refused;
    }

    /// <summary>The store signs the purchase, which names its buyer.</summary>
    private Payment? ReadGoogle(PageCall call)
    {
        if (!IsSigned("google_public_key", call["originalJson"], call["sign"]) || Trees.Read(call["originalJson"]) is not { } purchase) return null;
        RequestBody bought = new RequestBody(purchase), told = Info(call["callbackInfo"]);
        string uid = told.GetString("actor_uid");
        return bought.GetString("developerPayload") == uid && bought.GetString("productId") == told.GetString("recharge_id")
            ? PaymentOf($"google {bought.GetString("orderId")}", uid, call, bought.GetString("productId")) : null;
    }

    private Payment? ReadAmazon(PageCall call) =>
        Receipt(call["order_id"]) is { } receipt && receipt.GetString("sku") == call["sku"] && receipt.GetString("userId") == call["amazon_user_id"]
            ? PaymentOf($"amazon {receipt.GetString("id")}", Info(call["callbackInfo"]).GetString("actor_uid"), call, call["sku"]) : null;

    private Payment? ReadOneStore(PageCall call)
    {
        string source = $"&actor_id={call["actor_id"]}&actor_uid={call["actor_uid"]}&order_id={call["order_id"]}&price={call["price"]}&diamond={call["diamond"]}&secret_key={World.Setting("secret_key")}";
        return IsMD5(source, call["sign"]) && (Receipt(Decode(call["payment"])) ?? Receipt(Decode(call["query"]))) is { } receipt && receipt.GetString("sku") == call["recharge_id"]
            ? PaymentOf($"onestore {receipt.GetString("id")}", call["actor_uid"], call, call["recharge_id"]) : null;
    }

    /// <summary>The game's own platform signs with a key that it shares with this server; without one nobody pays that way.</summary>
    private Payment? ReadPlatform(PageCall call)
    {
        (string key, string order, string info) = (World.Setting("pay_sign_key"), call["orderId"], call["callbackInfo"]);
        if (key.Length == 0 || !IsMD5(order + call["price"] + info + key, call["sign"]) || Trees.Read(info) is not { } record) return null;
        RequestBody told = new RequestBody(record);
        Payment? payment = told.GetString("c_order_id") == order ? PaymentOf($"platform {order}", told.GetString("actor_uid"), call, told.GetString("recharge_id")) : null;
        return payment is not null && float.TryParse(call["price"], CultureInfo.InvariantCulture, out float price) && price == payment.Product.Price ? payment : null;
    }

    /// <summary>A notice names one payment; its number is the receipt.</summary>
    private Payment? ReadNotice(string notice) =>
        Trees.Read(notice)?.GetSubJsonTreeList("entry") is [var entry, ..] ? ReadChannel(entry.GetString("id")) : null;

    /// <summary>What a channel has sealed with the key that it shares with this server. Few of them know the client's name for the order.</summary>
    private Payment? ReadChannel(string receipt)
    {
        if (ChannelProof.PaymentOf(World.Setting("channel_key"), receipt) is not { } text || Trees.Read(text) is not { } record) return null;
        RequestBody told = new RequestBody(record);
        (string proof, string uid, string order) = ($"channel {told.GetString("id")}", told.GetString("actor_uid"), told.GetString("c_order_id"));
        bool isNamed = Sales.IsOrderOf(World, uid, order);
        if (!isNamed) order = $"{uid}_{Accounts.Secrets.Digest(proof)[..12]}";
        return Sales.Find(World.Tables, told.GetString("recharge_id")) is { } row && Sales.IsOrderOf(World, uid, order)
            && record.GetInt("cents") == (int)MathF.Round(row.Price * 100) ? new Payment(proof, uid, order, row, isNamed) : null;
    }

    private Payment? PaymentOf(string proof, string uid, PageCall call, string product)
    {
        // The client's own name for the order is only for telling it what has arrived.
        string order = call["c_order_id"];
        if (!Sales.IsOrderOf(World, uid, order)) order = $"{uid}_{Accounts.Secrets.Digest(proof)[..12]}";
        return Sales.Find(World.Tables, product) is { } row && Sales.IsOrderOf(World, uid, order) ? new Payment(proof, uid, order, row) : null;
    }

    /// <summary>What a store has written and signed: Base64 of the text, a point, Base64 of the signature.</summary>
    private RequestBody? Receipt(string receipt) =>
        receipt.Split('.') is [var text, var sign] && IsSigned("store_public_key", Decode(text), sign) && Trees.Read(Decode(text)) is { } told ? new RequestBody(told) : null;

    private bool IsSigned(string key, string text, string sign)
    {
        if (World.Setting(key) is not { Length: > 0 } setting) return false;
        using RSA store = RSA.Create();
        try
        {
            store.ImportSubjectPublicKeyInfo(Convert.FromBase64String(setting), out _);
            return store.VerifyData(Encoding.UTF8.GetBytes(text), Convert.FromBase64String(sign), HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
        }
        catch (FormatException)
        {
            return false;
        }
    }

    private static bool IsMD5(string source, string sign) => CryptographicOperations.FixedTimeEquals(
        Encoding.UTF8.GetBytes(Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(source)))), Encoding.UTF8.GetBytes(sign));

    private static RequestBody Info(string text) => new(Trees.Read(Decode(text)) ?? JsonTree.Empty);

    private static string Decode(string text)
    {
        Span<byte> bytes = new byte[text.Length];
        return Convert.TryFromBase64String(text, bytes, out int length) ? Encoding.UTF8.GetString(bytes[..length]) : "";
    }
}
