namespace Dravo.Rules;

/// <summary>Shops that stand side by side on one screen.</summary>
[Table("mall")]
public sealed class MallRow : TableRow
{
    [Refers<ShopRow>] public List<string> ShopList => Tree.GetStringList("shop_list");
}
