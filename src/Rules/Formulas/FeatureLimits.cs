namespace Dravo.Rules;

/// <summary>When a feature is open to a player, by its row of the table "feature".</summary>
public static class FeatureLimits
{
    /// <summary>A feature without a row is open.</summary>
    public static bool IsOpen(FeatureRow? row, int level, int nobility) =>
        row is null || (!row.IsClose && nobility >= row.NeedNobility && IsLevelReached(row, level));

    /// <summary>One number is the first level; two are the first one and the first beyond.</summary>
    public static bool IsLevelReached(FeatureRow row, int level)
    {
        List<int> bounds = row.LimitLevel;
        return level >= bounds.FirstOrDefault() && (bounds.Count != 2 || level < bounds[1]);
    }
}
