namespace Dravo.Rules;

/// <summary>How much an awakening adds, by the stars.</summary>
[Table("hero_awake_grow")]
public sealed class HeroAwakeGrowRow : TableRow
{
    public float Grow => Tree.GetFloat("grow");
}
