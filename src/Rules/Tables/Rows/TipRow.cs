/*
 * Reads a tip's texts and its kind, which ties it to a row of tip_category.
 */
namespace Dravo.Rules;

/// <summary>A tip for the loading screen.</summary>
[Table("tip")]
public sealed class TipRow : TableRow
{
    [Refers<TipCategoryRow>] public string TType => Tree.GetString("t_type");
    public string Name => Tree.GetString("name");
    public string Desc => Tree.GetString("desc");
    public string Icon => Tree.GetString("icon");
}
