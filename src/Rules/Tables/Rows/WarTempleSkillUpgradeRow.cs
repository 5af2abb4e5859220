/*
 * Reads what a drill's level requires in drills, building level, time and resources.
 */
namespace Dravo.Rules;

/// <summary>A level of a drill.</summary>
[Table("war_temple_skill_upgrade")]
public sealed class WarTempleSkillUpgradeRow : TableRow
{
    /// <summary>
    /// Drill ids stand at positions 0, 2, 4 and so on; NamedBy passes over what follows each.
    /// </summary>
    [Refers<WarTempleSkillRow>(Every = 2)] public List<string> PreId => Tree.GetStringList("pre_id");
    public int NeedBuildingLevel => Tree.GetInt("need_building_level");
    public int NeedTime => Tree.GetInt("need_time");
    [Price] public int CostWood => Tree.GetInt("cost_wood");
    [Price] public int CostWater => Tree.GetInt("cost_water");
    [Price] public int CostCrystal => Tree.GetInt("cost_crystal");
}
