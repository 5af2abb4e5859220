/*
 * Reads a currency's icon, its name and the property it is tied to.
 */
namespace Dravo.Rules;

/// <summary>What prices are paid in.</summary>
[Table("currency")]
public sealed class CurrencyRow : TableRow
{
    public string Icon => Tree.GetString("icon");
    public string Property => Tree.GetString("property");
    public string Name => Tree.GetString("name");
}
