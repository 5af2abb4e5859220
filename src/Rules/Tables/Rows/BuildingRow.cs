namespace Dravo.Rules;

/// <summary>A level of a building in the castle: what it takes. Each building has a table of its own, which adds what it does.</summary>
public abstract class BuildingRow : TableRow
{
    public int Level => Tree.GetInt("level");
    [Price] public int WoodConsume => Tree.GetInt("wood_consume");
    [Price] public int WaterConsume => Tree.GetInt("water_consume");
    [Price] public int CrystalConsume => Tree.GetInt("crystal_consume");
    public int NeedTime => Tree.GetInt("need_time");
    public List<int> PreBuildCondition => Tree.GetIntList("pre_build_condition");
}
