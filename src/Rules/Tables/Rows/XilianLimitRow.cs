namespace Dravo.Rules;

/// <summary>How far rehearsals lead, by the level of the hero.</summary>
[Table("xilian_limit")]
public sealed class XilianLimitRow : TableRow
{
    public List<int> LevelRange => Tree.GetIntList("level_range");
    public int AttackMax => Tree.GetInt("attack_max");
    public int PhysicalDefenseMax => Tree.GetInt("physical_defense_max");
    public int MagicalDefenseMax => Tree.GetInt("magical_defense_max");
    [Price] public float CostFactor => Tree.GetFloat("cost_factor");
}
