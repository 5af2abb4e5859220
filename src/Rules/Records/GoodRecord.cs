using System.Diagnostics.CodeAnalysis;

namespace Dravo.Rules;

/// <summary>What a shop offers: the row of the thing, and over it how many for which price.</summary>
public sealed class GoodRecord : ItemRow
{
    public int Amount => Tree.GetInt("count");
    public string Group => Tree.GetString("group");
    public string Currency => Tree.GetString("currency");
    public int CurrencyId => Tree.GetInt("currency");
    public int TotalPrice => Tree.GetInt("total_price");
    public float Discount => Tree.GetFloat("discount", 1);
    public bool Sold => Tree.GetBool("sold");

    [return: NotNullIfNotNull(nameof(tree))]
    public static implicit operator GoodRecord?(JsonTree? tree) => tree?.As<GoodRecord>();
}
