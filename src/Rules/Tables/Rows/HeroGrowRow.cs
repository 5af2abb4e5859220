namespace Dravo.Rules;

/// <summary>A level of a hero.</summary>
[Table("hero_grow")]
public sealed class HeroGrowRow : TableRow
{
    public int Level => Tree.GetInt("level");
    public int NeedExp => Tree.GetInt("need_exp");
}
