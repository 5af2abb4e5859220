#pragma warning disable RS0030 // Pages for a browser.
using System.Globalization;
using System.Net;
using System.Security.Cryptography;
using System.Text;
using Dravo.Server.Http;

namespace Dravo.Server.Features;

/// <summary>
/// The page on which a player pays in the browser, in a game without a payment service. It costs nothing there, and the page says so:
/// "Pay" delivers what the player has ordered in the game, as a real gateway's report would.
/// </summary>
internal sealed class PaymentPages : Module
{
    private const string Paid = "pay";
    private const string Key = "payment_key";
    private const int LongestOrder = 4000;

    /// <summary>Settings by which a payment service proves what was paid. Where there is one, nothing is free.</summary>
    private static readonly string[] s_services = ["pay_sign_key", "channel_key", "google_public_key", "store_public_key"];

    private static readonly string s_frame = ReadFrame();

    /// <summary>How an order travels within an address.</summary>
    public static string InfoOf(string uid, string order, JsonTree product) => Uri.EscapeDataString(Convert.ToBase64String(Encoding.UTF8.GetBytes(
        Trees.Of(("actor_uid", uid), ("c_order_id", order), ("recharge_id", product.GetString("id"))).ToString())));

    [Page("pay/till")]
    private Task<string> Open(PageCall call) => Serve(call, call["info"], isGenuine: static _ => true);

    /// <summary>The same for gateways that only take what this server has signed.</summary>
    [Page("pay/gateway.do")]
    private Task<string> OpenSigned(PageCall call) => Serve(call, call["passback_params"], order =>
        call["total_amount"] == Amount(order.Product) && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(call["sign"]), Encoding.UTF8.GetBytes(Sign(order.Id, order.Product))));

    /// <summary>The same for a channel that knows no names of orders.</summary>
    [Page("pay/wap")]
    private Task<string> OpenUnnamed(PageCall call) => Serve(call, call["welmoa"], isGenuine: static _ => true);

    /// <summary>The same for the game's own platform, which asks for no page.</summary>
    [Endpoint("qarvoUserMgr/pay")]
    private async Task Pay(OpenCall call)
    {
        RequestBody told = new RequestBody(Trees.Read(call.Body.GetString("userdata", most: LongestOrder)) ?? JsonTree.Empty);
        (string role, string id) = (World.Sessions.RoleOf(call.Body.GetString("session_id")), told.GetString("c_order_id"));
        Refusal.Unless(IsFree, "s_pay_refused");
        Order? order = await World.Errands.Run(() => World.Roles.Has(role) ? OrderBook.Find(new PlayerWriter(World.Records.Get(role), World), id, null) : null);
        Refusal.Unless(order is not null && await Sales.Sell(World, order), "s_pay_refused");
    }

    [Endpoint("payMgr/getAlipayOrder")]
    private void SignOrder(PlayerCall call)
    {
        string order = call.Body.GetString("order_id");
        RechargeRow? product = Sales.Find(call.Tables, call.Body.GetString("recharge_id"));
        Refusal.Unless(product is not null && Sales.IsOrderOf(World, call.Player.Uid, order), "s_error_input");
        string sign = Sign(order, product!);
        JsonTree parameters = Trees.Of(("out_trade_no", order), ("total_amount", Amount(product!)), ("currency", product!.CurrencyType),
            ("passback_params", Uri.UnescapeDataString(InfoOf(call.Player.Uid, order, product))));
        // The second gateway wants its signature among the parameters.
        if (call.Body.GetString("pay_platform") == "alipay2") parameters["sign"] = sign;
        else call.Reply["sign"] = sign;
        call.Reply["params"] = parameters;
    }

    private bool IsFree => !s_services.Any(key => World.Setting(key).Length > 0);

    private async Task<string> Serve(PageCall call, string info, Func<Order, bool> isGenuine)
    {
        if (!IsFree) return Say(call, "s_page_no_shop");
        if (await Find(info, call["order"]) is not { } order || !isGenuine(order)) return Say(call, "s_page_unknown");
        string price = LocalPrice.Write(order.Product.Price, order.Product.Unit, call.Region);
        string thing = NameOf(order, call.Language.Name);
        if (order.IsPaid) return Say(call, "s_page_paid", thing);
        if (!order.IsOnSale) return Say(call, "s_page_sold_out");
        if (!call.IsSent) return Offer(call, thing, price, order.Id);
        if (call["answer"] != Paid) return Say(call, "s_page_cancelled");
        // Where two pages are paid at once, the other one may have been quicker.
        return await Sales.Sell(World, order) ? Say(call, "s_page_thanks", thing) : await Serve(call, info, isGenuine);
    }

    private async Task<Order?> Find(string info, string visit)
    {
        Span<byte> bytes = new byte[info.Length];
        if (!Convert.TryFromBase64String(info, bytes, out int length) || Trees.Read(Encoding.UTF8.GetString(bytes[..length])) is not { } told) return null;
        RequestBody asked = new RequestBody(told);
        try
        {
            (string uid, string id) = (asked.GetString("actor_uid"), asked.GetString("c_order_id"));
            RechargeRow? product = Sales.Find(World.Tables, asked.GetString("recharge_id"));
            return await World.Errands.Run(() => World.Roles.FindPerson(uid) is not null
                ? OrderBook.Find(new PlayerWriter(World.Records.Get(uid), World), id.Length > 0 ? id : visit, product) : null);
        }
        catch (Refusal)
        {
            return null;
        }
    }

    private string NameOf(Order order, string language) => (order.Package?.Name ?? order.Product.Name) is { Length: > 0 } name
        ? World.Content.Text(name, language) : $"{order.Product.Diamond} {World.Content.Text("s_diamond", language)}";

    private string Sign(string order, RechargeRow product) => Convert.ToHexStringLower(HMACSHA256.HashData(
        Encoding.UTF8.GetBytes(World.Settings.Key(Key)), Encoding.UTF8.GetBytes($"{order} {product.Id}")));

    private static string Amount(RechargeRow product) => product.Price.ToString("0.00", CultureInfo.InvariantCulture);

    /// <param name="title">The key of the title; its text has the same with "_text".</param>
    private string Say(PageCall call, string title, string thing = "") =>
        Frame(call, title, $"<p>{Safe(World.Content.Text(title + "_text", call.Language.Name).Replace("{0}", thing))}</p>", "");

    private string Offer(PageCall call, string thing, string price, string order) => Frame(call, "s_page_order",
        $"""<p class="thing">{Safe(thing)}</p><p class="price">{Safe(price)}</p><p class="small">{TextFor(call, "s_page_tax")}</p>""",
        $"""<form method="post"><input type="hidden" name="order" value="{Safe(order)}"><button name="answer" value="cancel">{TextFor(call, "s_page_cancel")}</button><button name="answer" value="pay" class="primary">{TextFor(call, "s_page_pay")}</button></form>""");

    private string Frame(PageCall call, string title, string text, string buttons) => s_frame.Replace("{language}", call.Language.Code)
        .Replace("{title}", TextFor(call, title)).Replace("{free}", TextFor(call, "s_page_free")).Replace("{free_text}", TextFor(call, "s_page_free_text"))
        .Replace("{buttons}", buttons).Replace("{text}", text);

    private string TextFor(PageCall call, string key) => Safe(World.Content.Text(key, call.Language.Name));

    private static string Safe(string text) => WebUtility.HtmlEncode(text);

    private static string ReadFrame()
    {
        using StreamReader file = new StreamReader(typeof(PaymentPages).Assembly.GetManifestResourceStream("PaymentPage.html")!);
        return file.ReadToEnd();
    }
}
