namespace Dravo.Server.Features;

/// <summary>
/// Packages that are sold for money: one of each price a day. An order says which one is meant, and brings it when the payment is there,
/// whatever is offered by then.
/// </summary>
internal sealed class GiftPackages : Module
{
    private const string Offers = "gift_package.package";

    /// <summary>Those that are sold once in a life and have been.</summary>
    private const string Had = $"{PlayerWriter.Hidden}.gift_package.had";

    /// <summary>How often each was bought today, whatever is on sale meanwhile.</summary>
    private const string Today = $"{PlayerWriter.Hidden}.gift_package.today";

    /// <summary>Those that may come again and again, by their price.</summary>
    private List<List<GiftPackageRow>> ByPrice => field ??= World.Tables.Rows<GiftPackageRow>().Where(static row => !row.Once)
        .GroupBy(static row => row.PriceType).OrderBy(static same => same.Key).Select(static same => same.ToList()).ToList();

    private List<GiftPackageRow> ForNewcomers => field ??= World.Tables.Rows<GiftPackageRow>().Where(static row => row.Once).ToList();

    public override void Prepare(PlayerWriter player)
    {
        if (!player.Has(Offers)) Draw(player);
    }

    public override void StartDay(PlayerWriter player)
    {
        player.Remove(Today);
        Draw(player);
    }

    /// <summary>Whether somebody may have a package of this price once more.</summary>
    public static bool IsLeft(PlayerWriter player, RechargeRow product, string id) =>
        player.Tables.Row<GiftPackageRow>(id) is { } row && $"{row.PriceType}" == product.GiftPackagePriceType && IsLeft(player, row);

    public static bool IsOffered(PlayerWriter player, string id) => PlaceOf(player, id) is not null;

    /// <summary>What comes with a payment, which always brings a package of its price: the one that was ordered, else the one on sale.</summary>
    public static JsonTree Take(PlayerWriter player, RechargeRow product, string id)
    {
        List<GiftPackageRow> same = player.Tables.Rows<GiftPackageRow>().Where(row => $"{row.PriceType}" == product.GiftPackagePriceType).ToList();
        GiftPackageRow bought = same.Find(row => row.Id == id) ?? same.Find(row => PlaceOf(player, row.Id) is not null) ?? same[^1];
        if (bought.Once) player.Set($"{Had}.{bought.Id}", true);
        player.Add($"{Today}.{bought.Id}", 1);
        if (PlaceOf(player, bought.Id) is { } place)
        {
            player.Set($"{place}.buy", true);
            player.Add($"{place}.buy_times", 1);
        }
        return Trees.Of(("money", bought.Money), ("diamond", bought.Diamond), ("item_list", bought.Items));
    }

    [Endpoint("gift_package/wantToBuy")]
    private void Choose(PlayerCall call)
    {
        string id = call.Body.GetString("package_id");
        Refusal.Unless(PlaceOf(call.Player, id) is not null && World.Tables.Row<GiftPackageRow>(id) is { } row && IsLeft(call.Player, row), "s_error_input");
    }

    [Endpoint("gift_package/refresh")]
    private void Renew(PlayerCall call)
    {
        call.Player.TakeItems(World.Tables.Misc.RefreshGiftPackageItems);
        Draw(call.Player);
    }

    [TesterCommand("refreshGiftPackage")]
    private void DrawAnew(PlayerCall call) => Draw(call.Player);

    private static bool IsLeft(PlayerWriter player, GiftPackageRow row) =>
        row.Once ? !player.Bool($"{Had}.{row.Id}") : player.Int($"{Today}.{row.Id}") < Math.Max(1, row.DailyBuyTimes);

    private static string? PlaceOf(PlayerWriter player, string id) =>
        player.Keys(Offers).Find(key => player.Text($"{Offers}.{key}.id") == id) is { } key ? $"{Offers}.{key}" : null;

    /// <summary>One of each price by chance, after the one for newcomers. What is on sale now comes last, so that a bell brings something new.</summary>
    private void Draw(PlayerWriter player)
    {
        List<GiftPackageRow> offers = ForNewcomers.FindAll(row => !player.Bool($"{Had}.{row.Id}"));
        HashSet<string> onSale = player.Keys(Offers).Select(key => player.Text($"{Offers}.{key}.id")).ToHashSet();
        foreach (List<GiftPackageRow> same in ByPrice)
        {
            List<GiftPackageRow> others = same.FindAll(row => !onSale.Contains(row.Id));
            if (others.Count == 0) others = same;
            offers.Add(others[World.Dice.Below(others.Count)]);
        }
        JsonTree drawn = new JsonTree();
        foreach ((int i, GiftPackageRow row) in offers.Index())
        {
            JsonTree offer = row.Tree.CopyTrees();
            int bought = player.Int($"{Today}.{row.Id}");
            (offer["buy"], offer["buy_times"]) = (bought > 0, bought);
            drawn[$"{i + 1}"] = offer;
        }
        player.Set(Offers, drawn);
    }
}
