namespace Dravo.Rules;

/// <summary>A level of the building where healing is made.</summary>
[Table("blood_pool")]
public sealed class BloodPoolRow : TableRow
{
    public int Level => Tree.GetInt("level");
    public int WoodConsume => Tree.GetInt("wood_consume");
    public int WaterConsume => Tree.GetInt("water_consume");
    public int CrystalConsume => Tree.GetInt("crystal_consume");
    public int NeedTime => Tree.GetInt("need_time");
    public List<int> PreBuildCondition => Tree.GetIntList("pre_build_condition");
    public float Produce => Tree.GetFloat("produce");
}
