namespace Dravo.Rules;

/// <summary>A level of the wall.</summary>
[Table("city_wall")]
public sealed class CityWallRow : TableRow
{
    public int Level => Tree.GetInt("level");
    public int WoodConsume => Tree.GetInt("wood_consume");
    public int WaterConsume => Tree.GetInt("water_consume");
    public int CrystalConsume => Tree.GetInt("crystal_consume");
    public int NeedTime => Tree.GetInt("need_time");
    public List<int> PreBuildCondition => Tree.GetIntList("pre_build_condition");
    public float DmgDecr => Tree.GetFloat("dmg_decr");
}
