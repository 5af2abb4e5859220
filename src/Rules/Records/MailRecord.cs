using System.Diagnostics.CodeAnalysis;

namespace Dravo.Rules;

/// <summary>A letter in a player's box: its template, and over it what was written and enclosed for him.</summary>
public sealed class MailRecord : MailTemplateRow
{
    public string Uid => Tree.GetString("uid");
    public DateTime Time => Tree.GetTime("time");

    /// <summary>"taken", or empty.</summary>
    public string Status => Tree.GetString("status");

    public string MaxSkillPoints => Tree.GetString("max_skill_points");

    [return: NotNullIfNotNull(nameof(tree))]
    public static implicit operator MailRecord?(JsonTree? tree) => tree?.As<MailRecord>();
}
