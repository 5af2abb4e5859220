namespace Dravo.Rules;

/// <summary>When a feature is open to a player, by its row of the table "feature".</summary>
public static class FeatureLimits
{
    /// <summary>A feature without a row is open.</summary>
    public static bool IsOpen(JsonTree? row, int level, int nobility) =>
        row is null || (!row.GetBool("is_close", false) && nobility >= row.GetInt("need_nobility", 0) && IsLevelReached(row, level));

    /// <summary>One number is the first level; two are the first one and the first beyond.</summary>
    public static bool IsLevelReached(JsonTree row, int level)
    {
        List<int> bounds = row.GetIntList("limit_level");
        return level >= bounds.FirstOrDefault() && (bounds.Count != 2 || level < bounds[1]);
    }
}
