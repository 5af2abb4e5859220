namespace Dravo.Rules;

/// <summary>An achievement that a store's own service counts.</summary>
[Table("gc_achievements")]
public sealed class GcAchievementsRow : TableRow
{
    /// <summary>What counts, such as "level".</summary>
    public string Type => Tree.GetString("type");

    /// <summary>Its name at the service.</summary>
    public string GgsId => Tree.GetString("ggs_id");
}
