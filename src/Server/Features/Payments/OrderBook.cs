namespace Dravo.Server.Features;

/// <summary>Something that a role has ordered in the game.</summary>
/// <param name="Package">The gift package that was chosen for this price, where the product is one.</param>
/// <param name="IsOnSale">Whether this role can still have it.</param>
internal sealed record Order(string Uid, string Id, RechargeRow Product, GiftPackageRow? Package, bool IsPaid, bool IsOnSale);

/// <summary>
/// What a role has ordered in the game. The payment page sells nothing else, and each order once. Where a store takes the money, the book
/// still knows which package was meant.
/// </summary>
internal static class OrderBook
{
    private const string Place = $"{PlayerWriter.Hidden}.orders";

    /// <summary>Whoever still has an older page open orders again.</summary>
    private const int Most = 30;

    /// <param name="id">A wish without a name belongs to the next order of its product that somebody pays.</param>
    public static void Enter(PlayerWriter player, string id, RechargeRow product, string package)
    {
        if (id.Length == 0) id = Unnamed(product);
        else if (player.Has($"{Place}.{id}")) return;
        player.MakeRoom(Place, id, Most);
        player.Set($"{Place}.{id}", Trees.Of(("recharge_id", product.Id), ("package", package)));
    }

    /// <param name="product">For a channel that knows no names of orders: the last one of this product that is still open.</param>
    public static Order? Find(PlayerWriter player, string id, RechargeRow? product)
    {
        if (id.Length == 0 && product is not null) id = LastOf(player, product);
        if (id.Length == 0 || player.Tree($"{Place}.{PlaceOf(player, id, product)}") is not { } order || Sales.Find(player.Tables, order.GetString("recharge_id")) is not { } ordered) return null;
        string package = order.GetString("package");
        return new Order(player.Uid, id, ordered, player.Tables.Row<GiftPackageRow>(package), order.GetBool("paid"), Sales.IsOnSale(player, ordered, package));
    }

    /// <summary>Notes a payment, and tells which package it is for. Few stores know the name of the order: then it was the last one of this product.</summary>
    public static string Close(PlayerWriter player, string id, RechargeRow product)
    {
        if (player.Text($"{Place}.{id}.recharge_id") != product.Id) id = LastOf(player, product);
        if (id.Length == 0) return "";
        player.Set($"{Place}.{id}.paid", true);
        return player.Text($"{Place}.{id}.package");
    }

    private static string Unnamed(RechargeRow product) => "wish_" + product.Id;

    private static string PlaceOf(PlayerWriter player, string id, RechargeRow? product) =>
        product is null || player.Has($"{Place}.{id}") || !Sales.IsOrderOf(player.World, player.Uid, id) ? id : Unnamed(product);

    private static string LastOf(PlayerWriter player, RechargeRow product) =>
        player.Keys(Place).FindLast(key => player.Text($"{Place}.{key}.recharge_id") == product.Id && !player.Bool($"{Place}.{key}.paid")) ?? "";
}
