namespace Dravo.Rules;

/// <summary>A page of help.</summary>
[Table("help")]
public sealed class HelpRow : TableRow
{
    [Text] public string Title => Tree.GetString("title");
    [Text] public string Desc => Tree.GetString("desc");
}
