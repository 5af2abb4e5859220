namespace Dravo.Rules;

/// <summary>A level of the building that gathers resources.</summary>
[Table("nature_temple")]
public sealed class NatureTempleRow : BuildingRow
{
    public int GetWood => Tree.GetInt("get_wood");
    public int GetWater => Tree.GetInt("get_water");
    public int GetCrystal => Tree.GetInt("get_crystal");
}
