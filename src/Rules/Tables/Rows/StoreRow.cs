namespace Dravo.Rules;

/// <summary>A level of the storehouse.</summary>
[Table("store")]
public sealed class StoreRow : TableRow
{
    public int Level => Tree.GetInt("level");
    public int WoodConsume => Tree.GetInt("wood_consume");
    public int WaterConsume => Tree.GetInt("water_consume");
    public int CrystalConsume => Tree.GetInt("crystal_consume");
    public int NeedTime => Tree.GetInt("need_time");
    public List<int> PreBuildCondition => Tree.GetIntList("pre_build_condition");
    public int WoodCapacity => Tree.GetInt("wood_capacity");
    public int WaterCapacity => Tree.GetInt("water_capacity");
    public int CrystalCapacity => Tree.GetInt("crystal_capacity");
}
