namespace Dravo.Rules;

/// <summary>A step of a hero's quality, counted through.</summary>
[Table("level2quality")]
public sealed class QualityLevelRow : TableRow
{
    public int Quality => Tree.GetInt("quality");
    public int SubQuality => Tree.GetInt("sub_quality");
    public int QualityLevel => Tree.GetInt("quality_level");
}
