namespace Dravo.Rules;

/// <summary>A level of the prison.</summary>
[Table("prison")]
public sealed class PrisonRow : TableRow
{
    public int Level => Tree.GetInt("level");
    public int WoodConsume => Tree.GetInt("wood_consume");
    public int WaterConsume => Tree.GetInt("water_consume");
    public int CrystalConsume => Tree.GetInt("crystal_consume");
    public int NeedTime => Tree.GetInt("need_time");
    public List<int> PreBuildCondition => Tree.GetIntList("pre_build_condition");
    public int CaptiveMaxNum => Tree.GetInt("captive_max_num");
    public int CaptiveKeepTime => Tree.GetInt("captive_keep_time");
}
