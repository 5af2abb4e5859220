namespace Dravo.Server;

/// <summary>Purchases whose price and limit depend on how often they were made today, and draws by weight.</summary>
internal sealed partial class PlayerCall
{
    public const int LargestTeam = 6;

    /// <summary>
    /// Pays diamonds for one more purchase of a counted kind and counts it. The price is the column's value for the number
    /// of earlier purchases, the limit that of the player's VIP level.
    /// </summary>
    /// <returns>The price row, for what else it says.</returns>
    public JsonTree BuyCounted(string counter, string priceColumn, string limitColumn, float discount = 1)
    {
        var bought = Player.Int(counter);
        Refusal.Unless(bought < (Tables.Row("vip", Player.Int("vip_level"))?.GetInt(limitColumn, 0) ?? 0), "s_buy_times_used_up");
        JsonTree row = Prices.RowAfter(Tables, bought)!;
        Pay("diamond", Prices.Discounted(row.GetInt(priceColumn, 0), discount));
        Player.Add(counter, 1);
        return row;
    }

    /// <summary>Draws one entry from a list of item, count and weight in turn; null when the weights add up to nothing.</summary>
    public (string Id, int Count)? Draw(IReadOnlyList<string> triples)
    {
        var all = 0;
        for (var i = 2; i < triples.Count; i += 3) all += int.Parse(triples[i]);
        if (all <= 0) return null;
        var ticket = World.Dice.Below(all);
        for (var i = 2; ; i += 3)
        {
            ticket -= int.Parse(triples[i]);
            if (ticket < 0) return (triples[i - 2], int.Parse(triples[i - 1]));
        }
    }
}
