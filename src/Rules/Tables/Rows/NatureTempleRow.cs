namespace Dravo.Rules;

/// <summary>A level of the building that gathers resources.</summary>
[Table("nature_temple")]
public sealed class NatureTempleRow : TableRow
{
    public int Level => Tree.GetInt("level");
    public int WoodConsume => Tree.GetInt("wood_consume");
    public int WaterConsume => Tree.GetInt("water_consume");
    public int CrystalConsume => Tree.GetInt("crystal_consume");
    public int NeedTime => Tree.GetInt("need_time");
    public List<int> PreBuildCondition => Tree.GetIntList("pre_build_condition");
    public int GetWood => Tree.GetInt("get_wood");
    public int GetWater => Tree.GetInt("get_water");
    public int GetCrystal => Tree.GetInt("get_crystal");
}
