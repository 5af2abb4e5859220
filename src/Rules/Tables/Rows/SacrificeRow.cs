/*
 * Reads the price of a level in three resources, and the strength it gives, from the row's tree.
 */
namespace Dravo.Rules;

/// <summary>A level of the comforts that strengthen all heroes.</summary>
[Table("sacrifice")]
public sealed class SacrificeRow : TableRow
{
    [Price] public int CostWood => Tree.GetInt("cost_wood");
    [Price] public int CostWater => Tree.GetInt("cost_water");
    [Price] public int CostCrystal => Tree.GetInt("cost_crystal");
    public int MaxHp => Tree.GetInt("max_hp");
    /// <summary>
    /// A float, so MissedIn lets an empty text pass here, which it refuses for the int columns.
    /// </summary>
    public float Attack => Tree.GetFloat("attack");
    public int PhysicalDefense => Tree.GetInt("physical_defense");
    public int MagicalDefense => Tree.GetInt("magical_defense");
}
