/*
 * Reads what a skill level costs in money and skill points, and what it asks of the hero.
 */
namespace Dravo.Rules;

/// <summary>A level of a skill.</summary>
[Table("skill_levelup")]
public sealed class SkillLevelupRow : TableRow
{
    [Price] public int NeedMoney => Tree.GetInt("need_money");
    [Price] public int NeedSkillPoints => Tree.GetInt("need_skill_points");
    public int NeedHeroQualityLevel => Tree.GetInt("need_hero_quality_level");
    /// <summary>
    /// Falls back to 1 without the column.
    /// </summary>
    public int Quality => Tree.GetInt("quality", 1);
    public float Level2power => Tree.GetFloat("level2power");
}
