/*
 * Gives three units for shortening large numbers in one language, from "locale_num". Unit1 belongs
 * with Unit1Val, and so on.
 */
namespace Dravo.Rules;

/// <summary>How a language writes large numbers.</summary>
[Table("locale_num")]
public sealed class LocaleNumRow : TableRow
{
    public string Unit1 => Tree.GetString("unit_1");
    public string Unit2 => Tree.GetString("unit_2");
    public string Unit3 => Tree.GetString("unit_3");
    /// <summary>
    /// Being an int, a unit's value cannot exceed 2,147,483,647.
    /// </summary>
    public int Unit1Val => Tree.GetInt("unit_1_val");
    public int Unit2Val => Tree.GetInt("unit_2_val");
    public int Unit3Val => Tree.GetInt("unit_3_val");
    public int Precision => Tree.GetInt("precision");
}
