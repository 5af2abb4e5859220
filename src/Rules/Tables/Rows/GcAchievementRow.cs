namespace Dravo.Rules;

/// <summary>An achievement of a phone's own service.</summary>
[Table("gc_achievements")]
public sealed class GcAchievementRow : TableRow
{
    /// <summary>What it counts, such as "level".</summary>
    public string Type => Tree.GetString("type");

    public string GgsId => Tree.GetString("ggs_id");
}
