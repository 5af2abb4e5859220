namespace Dravo.Server.Players;

/// <summary>Which features a role may use already.</summary>
internal static class OpenFeatures
{
    public static bool IsFeatureOpen(this PlayerWriter player, string feature) =>
        FeatureLimits.IsOpen(player.Tables.Row<FeatureRow>(feature), player.Int("level"), player.Int("arena.nobility"));

    /// <summary>Refuses the request when the feature is closed, or when the role's level or nobility is too low for it.</summary>
    public static void RequireFeature(this PlayerWriter player, string feature) =>
        Refusal.Unless(player.IsFeatureOpen(feature), "s_feature_no_open", feature);
}
