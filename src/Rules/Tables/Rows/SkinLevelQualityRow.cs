namespace Dravo.Rules;

/// <summary>The quality that a step of an outfit is shown in.</summary>
[Table("skin_level_quality")]
public sealed class SkinLevelQualityRow : TableRow
{
    public int Quality => Tree.GetInt("quality");
    public int SubQuality => Tree.GetInt("sub_quality");
}
