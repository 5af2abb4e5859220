namespace Dravo.Rules;

/// <summary>What members of the platform's club get.</summary>
public static class YellowGifts
{
    /// <summary>Whoever has no level yet counts as a beginner. Of two rows for one level the later one holds.</summary>
    public static List<string> Daily(GameTables tables, int level) =>
        tables.Rows<YellowDailyRow>().LastOrDefault(row => row.Level == Math.Max(level, 1))?.Reward ?? [];
}
