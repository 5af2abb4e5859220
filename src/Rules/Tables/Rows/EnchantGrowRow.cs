/*
 * Reads what a level of enchantment costs and the share it adds.
 */
namespace Dravo.Rules;

/// <summary>A level of enchantment.</summary>
[Table("enchant_grow")]
public sealed class EnchantGrowRow : TableRow
{
    public int EnchantLevel => Tree.GetInt("enchant_level");
    public int NeedEnergy => Tree.GetInt("need_energy");
    /// <summary>
    /// A price with a fraction, like the factor in enchant_cost, so whoever charges it has to
    /// settle on whole coins.
    /// </summary>
    [Price] public float CostMoney => Tree.GetFloat("cost_money");
    [Refers<ItemRow>(Every = 2, IsPrice = true)] public List<string> NeedItem => Tree.GetStringList("need_item");
    public float EnchantAddPercent => Tree.GetFloat("enchant_add_percent");
}
