/*
 * Reads how an outfit is listed and shown; the table name skinList has to keep its capital, as
 * TableClasses compares names exactly.
 */
namespace Dravo.Rules;

/// <summary>An outfit.</summary>
[Table("skinList")]
public sealed class SkinListRow : TableRow
{
    public int Order => Tree.GetInt("order");
    public string Name => Tree.GetString("name");
    public string Icon => Tree.GetString("icon");
    public string SkinResPath => Tree.GetString("skin_res_path");
    public int StarLevel => Tree.GetInt("star_level");
}
