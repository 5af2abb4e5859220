/*
 * Reads what a castle of some type holds, with one list of items for each resource.
 */
namespace Dravo.Rules;

/// <summary>What a beaten castle holds, by its level.</summary>
[Table("castle_resource")]
public sealed class CastleResourceRow : TableRow
{
    public int Type => Tree.GetInt("type");
    public List<int> Level => Tree.GetIntList("level");
    /// <summary>
    /// One entry in three is an item id, so all four lists are built of groups of three: six
    /// entries make two groups.
    /// </summary>
    [Refers<ItemRow>(Every = 3)] public List<string> WoodItems => Tree.GetStringList("wood_items");
    [Refers<ItemRow>(Every = 3)] public List<string> WaterItems => Tree.GetStringList("water_items");
    [Refers<ItemRow>(Every = 3)] public List<string> CrystalItems => Tree.GetStringList("crystal_items");
    [Refers<ItemRow>(Every = 3)] public List<string> MoneyItems => Tree.GetStringList("money_items");
}
