/*
 * Keeps numbered places with one package each, under "res_exchange.package" in the player's
 * record. Renew runs when the player is prepared and whenever the client looks in, but changes
 * something only once the stored time has come; it then draws a new offer for every place that
 * isn't locked. Buying, locking and unlocking all look up the place by the id of its offer.
 */
namespace Dravo.Server.Features;

/// <summary>The Spare Shelf: a few packages for coins and building materials. What the player locks stays when the others change.</summary>
internal sealed class SpareShelf : Module
{
    /// <summary>
    /// Names the item group that offers are drawn from, and the shop in the deed of a purchase.
    /// </summary>
    public const string Stock = "spare_shelf";

    /// <summary>
    /// A package costs nine tenths of its worth.
    /// </summary>
    private const double Share = 0.9;

    private static readonly string[] s_payments = ["money", "wood", "water", "crystal"];

    public override void Prepare(PlayerWriter player) => Renew(player);

    public override void LookIn(PlayerCall call, JsonTree news) => Renew(call.Player);

    [Endpoint("res_exchange/exchange")]
    private void Exchange(PlayerCall call)
    {
        string path = Find(call);
        JsonTree offer = call.Player.Tree(path)!;
        Refusal.When(offer.GetBool("buy", false), "s_shop_sold_out");
        call.Player.Pay(offer.GetString("need_res.res"), offer.GetInt("need_res.count", 0));
        call.Player.GiveItems(offer.GetStringList("items"));
        call.Player.Set($"{path}.buy", true);
        // A sold package must not stay locked, or Renew would pass over its place from then on.
        call.Player.Set($"{path}.lock", false);
        call.Player.Did("shop.buy", of: Stock);
    }

    [Endpoint("res_exchange/lockPackage")]
    private void Lock(PlayerCall call) => SetLock(call, true);

    [Endpoint("res_exchange/unlockPackage")]
    private void Unlock(PlayerCall call) => SetLock(call, false);

    private static void SetLock(PlayerCall call, bool isLocked)
    {
        string path = Find(call);
        // Keeps a sold package from being locked, which would hold its place at the next renewal.
        Refusal.When(call.Player.Bool($"{path}.buy"), "s_shop_sold_out");
        call.Player.Set($"{path}.lock", isLocked);
    }

    /// <summary>Each offer has an id of its own, so that nobody pays for what has taken its place.</summary>
    private static string Find(PlayerCall call)
    {
        call.Player.RequireFeature("MaterialShopUI");
        string id = call.Body.GetString("id");
        string? place = call.Player.Keys("res_exchange.package").Find(place => call.Player.Text($"res_exchange.package.{place}.id") == id);
        Refusal.When(place is null, "s_error_input");
        return $"res_exchange.package.{place}";
    }

    private static void Renew(PlayerWriter player)
    {
        // A player without a stored time counts as long overdue and gets his first offers at once.
        if (player.Time("res_exchange.next_refresh_time", DateTime.MinValue) > player.Now) return;
        player.Set("res_exchange.next_refresh_time", Renewal.Next(player.World.Clock, SpareOffers.Hours));
        // Goes up with each renewal and becomes part of the ids: the seventh renewal gives place 2
        // the id "7-2", which no earlier offer had.
        int number = player.Add($"{PlayerWriter.Hidden}.spare_shelf", 1);
        for (int place = 1; place <= SpareOffers.Count; place++)
            if (!player.Bool($"res_exchange.package.{place}.lock") && Draw(player, $"{number}-{place}") is { } offer) player.Set($"res_exchange.package.{place}", offer);
    }

    private static JsonTree? Draw(PlayerWriter player, string id)
    {
        // When nothing can be drawn, Renew leaves the old offer in its place.
        if (player.Draw(NewThings(player)) is not var (item, count)) return null;
        // Below level 26 the choice is among the first entry only, which is money.
        string payment = s_payments[player.World.Dice.Below(player.Int("level") < 26 ? 1 : s_payments.Length)];
        int level = player.Int("level");
        // Turns the worth in diamonds into an amount of the payment. Ten pieces worth 2 diamonds
        // each, paid in something worth 0.01, cost 0.9 * 10 * 2 / 0.01 = 1,800.
        double price = Share * count * player.Tables.InDiamonds(item, level) / player.Tables.InDiamonds(payment, level);
        return Trees.Of(("id", id), ("name", player.Tables.Need<ItemRow>(item).Name), ("items", new List<string> { item, $"{count}" }),
            ("need_res", Trees.Of(("res", payment), ("count", Math.Max(1, ShopStock.Neat(price))))), ("buy", false), ("lock", false));
    }

    /// <summary>Nothing lies there twice, as long as there are enough things.</summary>
    private static List<string> NewThings(PlayerWriter player)
    {
        // Includes the offer that is about to be replaced, so a place doesn't get the same thing
        // twice running while others are left.
        HashSet<string> there = player.Keys("res_exchange.package").Select(place => player.Texts($"res_exchange.package.{place}.items").FirstOrDefault("")).ToHashSet();
        List<string> things = player.Tables.Need<ItemGroupRow>(Stock).Items;
        // Each has three entries, of which the first is the thing itself.
        return things.Where((_, i) => !there.Contains(things[i - i % 3])).ToList() is { Count: > 0 } others ? others : things;
    }
}
