namespace Dravo.Rules;

/// <summary>What enchanting costs by the quality of the piece.</summary>
[Table("enchant_cost")]
public sealed class EnchantCostRow : TableRow
{
    [Price] public float Factor => Tree.GetFloat("factor");
    public int MaxEnchantLevel => Tree.GetInt("max_enchant_level");
}
