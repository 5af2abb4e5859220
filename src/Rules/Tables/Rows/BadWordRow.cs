namespace Dravo.Rules;

/// <summary>Words that nobody may type.</summary>
[Table("bad_word")]
public sealed class BadWordRow : TableRow
{
    public string Words => Tree.GetString("words");
}
