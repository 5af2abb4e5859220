/*
 * Takes a client's orders as far as payment and passes on what has been delivered. Start checks a
 * wish and enters it in OrderBook; Open checks an order that is paid elsewhere and answers with
 * its data, on request also with the payment page and its QR code. Sales writes deliveries under
 * Sales.News: LookIn adds them to a sync and leaves them there, while Tell hands them out and
 * removes them.
 */
using Dravo.Server.Content;
using QRCoder;

namespace Dravo.Server.Features;

/// <summary>What the game's client tells and asks about its orders. None of it proves a payment.</summary>
internal sealed class Orders : Module
{
    private const string WithCode = "wx_qrcode";

    public override void LookIn(PlayerCall call, JsonTree news)
    {
        if (Untold(call.Player) is { Count: > 0 } orders) news["web_order"] = orders;
    }

    [Endpoint("pay/start_pay")]
    private void Start(PlayerCall call)
    {
        RequestBody wish = call.Body.GetSubJsonTree("sku");
        (string id, string package) = (call.Body.GetString("c_order_id"), wish.GetString("gift_package_id"));
        RechargeRow product = Sales.Find(call.Tables, wish.GetString("id")) ?? throw new Refusal("s_error_input");
        // An empty id passes; any other must begin with the player's uid and an underscore, as
        // IsOrderOf demands.
        Refusal.Unless(id.Length == 0 || Sales.IsOrderOf(World, call.Player.Uid, id), "s_error_input");
        Refusal.Unless(Sales.IsOnSale(call.Player, product, package), "s_bought");
        Refusal.Unless(product.GiftPackagePriceType.Length == 0 || GiftPackages.IsOffered(call.Player, package), "s_error_input");
        OrderBook.Enter(call.Player, id, product, package);
        World.Log.Event($"pay: {call.Player.Uid} wants {product.Id}");
    }

    [Endpoint("pay/pay_error")]
    private void NoteError(PlayerCall call) => World.Log.Client($"pay: {call.Player.Uid} {Short(call, "error_code")}: {Short(call, "error")}");

    /// <summary>Tells each delivered order once. An error is the answer as long as there is nothing to tell.</summary>
    [Endpoint("pay/queryOrderResult")]
    private void Tell(PlayerCall call)
    {
        List<object?> orders = Untold(call.Player);
        Refusal.When(orders.Count == 0, "s_pay_nothing_yet");
        call.Reply["rewards"] = orders;
        // Comes last, because a refusal above must leave the record alone; once it is gone, LookIn
        // stops repeating these orders too.
        call.Player.Remove(Sales.News);
    }

    /// <summary>An order that is paid elsewhere: by a code for the camera of a phone, which leads to the payment page.</summary>
    [Endpoint("payMgr/createEmptyOrder")]
    private void Open(PlayerCall call)
    {
        RequestBody order = call.Body.GetSubJsonTree("order");
        (string? id, RechargeRow? product) = (order.GetString("c_order_id"), Sales.Find(call.Tables, order.GetString("recharge_id")));
        Refusal.Unless(product is not null && Sales.IsOrderOf(World, call.Player.Uid, id), "s_error_input");
        // IsOrderOf has proved that the id begins with the uid and "_", so the slice stays in
        // range: for uid "42", "42_a7" gives the prepay_id "a7".
        JsonTree answer = Trees.Of(("order_id", id), ("c_order_id", id), ("recharge_id", product!.Id), ("actor_uid", call.Player.Uid), ("price", product.Price), ("prepay_id", id[(call.Player.Uid.Length + 1)..]));
        if (order.GetString("order_type") == WithCode)
        {
            string address = ServerConfiguration.Fill(World.Setting("wx_pay_page"), call.Body.SentTo);
            // InfoOf has already escaped its text for an address, so escaping it here again would
            // spoil it.
            string page = $"{address}?info={PaymentPages.InfoOf(call.Player.Uid, id, product!)}";
            answer["page"] = page;
            answer["cells"] = Cells(page);
        }
        call.Reply["order"] = answer;
    }

    private static List<object?> Cells(string text)
    {
        using QRCodeGenerator generator = new QRCodeGenerator();
        using QRCodeData code = generator.CreateQrCode(text, QRCodeGenerator.ECCLevel.M);
        // One list for each row of the code, with 1 for a dark module and 0 for a light one.
        return code.ModuleMatrix.ConvertAll(static object? (row) => row.Cast<bool>().Select(static object? (dark) => dark ? 1 : 0).ToList());
    }

    private static List<object?> Untold(PlayerWriter player) => player.Tree(Sales.News) is { } news ? news.Values.Where(static one => one is not null).ToList() : [];

    private static string Short(PlayerCall call, string member) => call.Body.GetLine(member, 200);
}
