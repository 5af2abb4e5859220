/*
 * Gives the title and text of a help page from "help".
 */
namespace Dravo.Rules;

/// <summary>A page of help.</summary>
[Table("help")]
public sealed class HelpRow : TableRow
{
    public string Title => Tree.GetString("title");
    public string Desc => Tree.GetString("desc");
}
