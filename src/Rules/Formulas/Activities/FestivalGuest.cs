namespace Dravo.Rules;

/// <summary>The guest of a festival, who grows with every draw. The larger he is, the more the best players get.</summary>
public static class FestivalGuest
{
    private static readonly string[] s_amounts = ["diamond", "money", "honor"];

    public static ActLotteryGrowRow? RowOf(GameTables tables, int level) => tables.Rows<ActLotteryGrowRow>().FirstOrDefault(row => row.Level == level);

    /// <summary>What a place brings while the guest is at that level. Halves go to the even neighbour.</summary>
    public static JsonTree Scaled(GameTables tables, JsonTree reward, int level)
    {
        double factor = 1 + Math.Round((double)(RowOf(tables, level)?.AddPercent ?? 0), 4);
        int Grown(int amount) => (int)Math.Round(amount * factor, MidpointRounding.ToEven);
        JsonTree scaled = new();
        foreach (string amount in s_amounts)
            if (reward.GetInt(amount) is not 0 and int count) scaled[amount] = Grown(count);
        List<string> items = reward.GetStringList("item_list");
        scaled["item_list"] = items.Select((part, i) => i % 2 == 0 ? part : $"{Grown(int.Parse(part, System.Globalization.CultureInfo.InvariantCulture))}").ToList();
        return scaled;
    }
}
