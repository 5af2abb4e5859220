namespace Dravo.Rules;

/// <summary>How often tips of a kind are shown.</summary>
[Table("tip_category")]
public sealed class TipCategoryRow : TableRow
{
    public string TType => Tree.GetString("t_type");
    public int Prob => Tree.GetInt("prob");
}
