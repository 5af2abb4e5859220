namespace Dravo.Server.Players;

/// <summary>Purchases whose price and limit depend on how often they were made today, and draws by weight.</summary>
internal static class Counted
{
    /// <summary>
    /// Pays diamonds for one more purchase of a counted kind and counts it. The price is the column's value for the number
    /// of earlier purchases, the limit that of the player's VIP level.
    /// </summary>
    /// <returns>The price row, for what else it says.</returns>
    public static BuyResourceRow BuyCounted(this PlayerWriter player, string counter, string priceColumn, string limitColumn, float discount = 1)
    {
        int bought = player.Int(counter);
        Refusal.Unless(bought < (player.Tables.Row<VipRow>(player.Int("vip_level"))?.Tree.GetInt(limitColumn, 0) ?? 0), "s_buy_times_used_up");
        BuyResourceRow row = Prices.RowAfter(player.Tables, bought)!;
        player.Pay("diamond", Prices.Discounted(row.Tree.GetInt(priceColumn, 0), discount));
        player.AddToday(counter);
        player.Did("buy", of: counter);
        return row;
    }

    /// <summary>
    /// The same for tries, which only those pay for who have none left: a page of yesterday doesn't show those that the new day has brought.
    /// </summary>
    /// <param name="left">How many the player has.</param>
    public static BuyResourceRow BuyTries(this PlayerWriter player, int left, string counter, string priceColumn, string limitColumn)
    {
        Refusal.When(left > 0, "s_tries_left");
        return player.BuyCounted(counter, priceColumn, limitColumn);
    }

    /// <summary>Adds tries that were paid for to those of the day.</summary>
    public static void AddBoughtTries(this PlayerWriter player, string path, int count)
    {
        player.Add(path, count);
        player.Add(BoughtOf(path), count);
    }

    /// <summary>A new day brings its tries. What was bought and not used comes on top; the free ones are used first.</summary>
    public static void RenewTries(this PlayerWriter player, string path, int daily)
    {
        int kept = Math.Min(player.Int(path), player.Int(BoughtOf(path)));
        if (kept > 0) player.Set(BoughtOf(path), kept);
        else player.Remove(BoughtOf(path));
        player.Set(path, Math.Max(player.Int(path), daily + kept));
    }

    private static string BoughtOf(string path) => $"{PlayerWriter.Hidden}.bought.{path}";

    /// <summary>Draws one entry from a list of item, count and weight in turn; null when the weights add up to nothing.</summary>
    /// <param name="dice">By default those of the world.</param>
    public static (string Id, int Count)? Draw(this PlayerWriter player, IReadOnlyList<string> triples, Dice? dice = null)
    {
        int all = 0;
        for (int i = 2; i < triples.Count; i += 3) all += int.Parse(triples[i]);
        if (all <= 0) return null;
        int ticket = (dice ?? player.World.Dice).Below(all);
        for (int i = 2; ; i += 3)
        {
            ticket -= int.Parse(triples[i]);
            if (ticket < 0) return (triples[i - 2], int.Parse(triples[i - 1]));
        }
    }

    /// <summary>Gives so many draws from a group of items; returns what came, item and count in turn, equal ones together.</summary>
    public static List<string> DrawItems(this PlayerWriter player, ItemGroupRow group, int draws)
    {
        Dictionary<string, int> found = [];
        for (; draws > 0; draws--)
        {
            (string item, int count) = player.Draw(group.Items) ?? throw new InvalidDataException($"item_group '{group.Id}' is empty");
            found[item] = checked(found.GetValueOrDefault(item) + count);
        }
        foreach ((string item, int count) in found) player.GiveItem(item, count);
        return found.SelectMany(static one => (string[])[one.Key, $"{one.Value}"]).ToList();
    }
}
