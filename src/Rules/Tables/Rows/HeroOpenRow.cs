namespace Dravo.Rules;

/// <summary>Whether a hero is in the game; one without a row is.</summary>
[Table("hero_open")]
public sealed class HeroOpenRow : TableRow
{
    public bool Open => Tree.GetBool("open");
}
