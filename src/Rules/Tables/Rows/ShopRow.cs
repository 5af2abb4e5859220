/*
 * Reads a shop's opening levels, currencies, refresh plan and goods groups from its row.
 */
namespace Dravo.Rules;

/// <summary>A shop and how it renews its shelves.</summary>
[Table("shop")]
public sealed class ShopRow : TableRow
{
    public string Name => Tree.GetString("name");
    public int OpenLevel => Tree.GetInt("open_level");
    public int VipOpenLevel => Tree.GetInt("vip_open_level");
    [Refers<CurrencyRow>] public int Currency => Tree.GetInt("currency");
    public List<int> RefreshTime => Tree.GetIntList("refresh_time");
    [Price] public List<int> RefreshCost => Tree.GetIntList("refresh_cost");
    [Refers<CurrencyRow>] public string RefreshCurrency => Tree.GetString("refresh_currency");
    /// <summary>
    /// Reads 1 where the row has no points.
    /// </summary>
    public float Points => Tree.GetFloat("points", 1);
    /// <summary>
    /// Group ids stand at positions 0, 3, 6 and so on; NamedBy skips the two members after each.
    /// </summary>
    [Refers<ItemGroupRow>(Every = 3)] public List<string> IgGroup => Tree.GetStringList("ig_group");
    [Refers<CurrencyRow>] public List<int> IgCurrency => Tree.GetIntList("ig_currency");
}
