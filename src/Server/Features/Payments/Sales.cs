using Dravo.Server.Accounts;
using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>Something that was paid for.</summary>
/// <param name="Proof">Tells this payment from all others, also when it is reported again or in another way.</param>
/// <param name="Uid">The role that gets it.</param>
/// <param name="Order">The name that the role's client has for the order.</param>
/// <param name="Product">A row of "recharge"; price and contents come from there and never from outside.</param>
/// <param name="IsNamed">The client knows the order by this name.</param>
internal sealed record Payment(string Proof, string Uid, string Order, RechargeRow Product, bool IsNamed = true);

/// <summary>Delivers what was paid for: once, whoever reports the payment and however often.</summary>
internal static class Sales
{
    /// <summary>What the client has not heard of yet, by order.</summary>
    public const string News = $"{PlayerWriter.Hidden}.paid";

    private const int LongestOrder = 80;

    /// <summary>What was delivered is there, also when nobody has asked about it for long.</summary>
    private const int MostUntold = 50;

    private static readonly Dictionary<int, string> s_cards = new() { [1] = QuestTypeRow.MonthCard, [2] = QuestTypeRow.SuperMonthCard };

    /// <summary>A product by its id, or by the name under which a store sells it.</summary>
    public static RechargeRow? Find(GameTables tables, string id) =>
        id.Length == 0 ? null : tables.Rows<RechargeRow>().FirstOrDefault(row => row.Id == id) ?? tables.Rows<RechargeRow>().FirstOrDefault(row => row.Tag == id);

    /// <summary>The role that got it; null when nothing was delivered for this proof.</summary>
    public static string? TakerOf(GameWorld world, string proof)
    {
        (string book, string page) = PlaceOf(proof);
        lock (world.Gate) return world.Records.Get($"shared:{book}").Tree.GetString(page) is { Length: > 0 } uid ? uid : null;
    }

    /// <summary>False when the proof belongs to somebody else. Whoever has got it already gets nothing more.</summary>
    public static async Task<bool> Deliver(GameWorld world, Payment payment)
    {
        if (TakerOf(world, payment.Proof) is { } taker) return taker == payment.Uid;
        bool isTheirs = true;
        await world.Transactions.RunOutside(call =>
        {
            (string book, string page) = PlaceOf(payment.Proof);
            RecordWriter paid = call.Shared(book);
            isTheirs = paid.Text(page, payment.Uid) == payment.Uid;
            if (paid.Has(page)) return;
            paid.Set(page, payment.Uid);
            Give(call.Other(payment.Uid), payment);
        });
        return isTheirs;
    }

    /// <summary>Delivers an order from the book; false when it was paid meanwhile or is sold out.</summary>
    public static async Task<bool> Sell(GameWorld world, Order order)
    {
        bool isSold = false;
        await world.Transactions.RunOutside(call =>
        {
            PlayerWriter player = call.Other(order.Uid);
            isSold = OrderBook.Find(player, order.Id, order.Product) is { IsPaid: false, IsOnSale: true };
            if (isSold) Give(player, new Payment("", order.Uid, order.Id, order.Product));
        });
        return isSold;
    }

    /// <summary>Whether somebody can buy it now, which only matters before he pays.</summary>
    public static bool IsOnSale(PlayerWriter player, RechargeRow product, string package) =>
        (product.BuyTimes is not (> 0 and var most) || TimesBought(player, product) < most)
            && (product.GiftPackagePriceType.Length == 0 || GiftPackages.IsLeft(player, product, package));

    /// <summary>Only a role of this server can be given something, and its orders bear its name.</summary>
    public static bool IsOrderOf(GameWorld world, string uid, string order)
    {
        lock (world.Gate)
            return world.Roles.FindPerson(uid) is not null && order.Length <= LongestOrder && order.StartsWith($"{uid}_", StringComparison.Ordinal)
                && order.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter is '_' or '-');
    }

    private static (string Book, string Page) PlaceOf(string proof)
    {
        string digest = Secrets.Digest(proof);
        return ($"paid:{digest[..2]}", digest);
    }

    private static void Give(PlayerWriter player, Payment payment)
    {
        RechargeRow product = payment.Product;
        (string id, int diamonds) = (product.Id, product.Diamond);
        float thanks = player.Tables.Row<VipRow>(player.Int("vip_level"))?.GiftDiamond ?? 0;
        int extra = (int)MathF.Round(thanks * diamonds);
        extra += (int)(diamonds * (Activities.FactorOf(player, ACTIVITY_TYPE.RECHARGE_DOUBLE) - 1));
        // Whoever buys it for the first time on such a day still has his second gift before him.
        if (product.AlwaysGive == 1 || player.Int($"pay.history.{id}.times") == 0 || Activities.TakeFirstGift(player, id)) extra += product.GiftDiamond;

        player.Set($"pay.history.{id}", Trees.Of(("times", TimesBought(player, product) + 1), ("version", product.Version)));
        player.Add("pay.history.times", 1);
        player.Add("recharge_diamond", diamonds);
        if (s_cards.TryGetValue(product.Mcard, out string? card)) Quests.AddCard(player, card);
        JsonTree goods = Trees.Of(("diamond", diamonds + extra), ("vip_exp", diamonds), ("item_list", product.ItemList));
        string package = OrderBook.Close(player, payment.Order, product);
        if (product.GiftPackagePriceType.Length > 0) goods = Rewards.Sum(goods, GiftPackages.Take(player, product, package));
        player.GiveReward(goods);
        JsonTree news = Trees.Of((payment.IsNamed ? "c_order_id" : "order_id", payment.Order), ("recharge_id", id), ("price", product.Price), ("currency_type", product.CurrencyType));
        news.Replace(goods);
        player.MakeRoom(News, payment.Order, MostUntold);
        player.Set($"{News}.{payment.Order}", news);
        player.Did(Deeds.Recharged, diamonds, id);
    }

    private static int TimesBought(PlayerWriter player, RechargeRow product)
    {
        string path = $"pay.history.{product.Id}";
        return player.Int($"{path}.version") == product.Version ? player.Int($"{path}.times") : 0;
    }
}
