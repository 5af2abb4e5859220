namespace Dravo.Rules;

/// <summary>Something that a hero says.</summary>
[Table("hero_speak")]
public sealed class HeroSpeakRow : TableRow
{
    public string Desc => Tree.GetString("desc");
}
