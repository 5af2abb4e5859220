/*
 * Gives one piece of news from the table "notice": its text, its picture and a broadcast count.
 */
namespace Dravo.Rules;

/// <summary>News that the crier tells everybody.</summary>
[Table("notice")]
public sealed class NoticeRow : TableRow
{
    public string Name => Tree.GetString("name");
    public string Img => Tree.GetString("img");
    public int Broadtimes => Tree.GetInt("broadtimes");
    public string Text => Tree.GetString("text");
}
