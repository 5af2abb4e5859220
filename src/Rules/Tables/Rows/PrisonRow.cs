namespace Dravo.Rules;

/// <summary>A level of the prison.</summary>
[Table("prison")]
public sealed class PrisonRow : BuildingRow
{
    public int CaptiveMaxNum => Tree.GetInt("captive_max_num");
    public int CaptiveKeepTime => Tree.GetInt("captive_keep_time");
}
