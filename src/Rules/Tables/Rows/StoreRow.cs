/*
 * Reads three capacities; columns that BuildingRow declares count as well, since TableColumn.Of
 * takes inherited ones.
 */
namespace Dravo.Rules;

/// <summary>A level of the storehouse.</summary>
[Table("store")]
public sealed class StoreRow : BuildingRow
{
    public int WoodCapacity => Tree.GetInt("wood_capacity");
    public int WaterCapacity => Tree.GetInt("water_capacity");
    public int CrystalCapacity => Tree.GetInt("crystal_capacity");
}
