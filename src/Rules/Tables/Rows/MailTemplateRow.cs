/*
 * Adds the words of a letter to the rewards inherited from GiftRow, so one row of "mail_template"
 * holds both text and gifts.
 */
namespace Dravo.Rules;

/// <summary>A letter from the game.</summary>
[Table("mail_template")]
public class MailTemplateRow : GiftRow
{
    public string Title => Tree.GetString("title");
    public string SenderName => Tree.GetString("sender_name");
    public string Text => Tree.GetString("text");
    public int PsCount => Tree.GetInt("ps_count");
    /// <summary>
    /// Numbered from 0: a count of 3 covers Ps0, Ps1 and Ps2, and Ps4 is the last.
    /// </summary>
    public string Ps0 => Tree.GetString("ps_0");
    public string Ps1 => Tree.GetString("ps_1");
    public string Ps2 => Tree.GetString("ps_2");
    public string Ps3 => Tree.GetString("ps_3");
    public string Ps4 => Tree.GetString("ps_4");
    public string Icon => Tree.GetString("icon");
}
