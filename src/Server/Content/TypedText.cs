using System.Globalization;
using System.Text;

namespace Dravo.Server.Content;

/// <summary>Texts that players type: names and what they say. Others see them, so nothing in them may harm a screen.</summary>
internal static class TypedText
{
    private const int LongestName = 16;
    private const int LongestStoredName = 64;
    private const int MostMarks = 2;

    /// <summary>The name as it will be stored; refuses one that is empty, too long, unreadable or rude.</summary>
    public static string CheckName(GameWorld world, string name, string empty)
    {
        name = name.Trim();
        Refusal.When(name.Length == 0, empty);
        Refusal.When(Length(name) > LongestName || name.Length > LongestStoredName, "s_actor_name_length");
        Refusal.Unless(name.EnumerateRunes().All(IsReadable), "s_error_input");
        Refusal.When(world.BadWords.Matches(name), "s_is_bad_word_tip");
        return name;
    }

    /// <summary>In letters as people count them.</summary>
    public static int Length(string text) => new StringInfo(text).LengthInTextElements;

    /// <summary>
    /// Without signs that steer a screen instead of being read, and with no more accents on a letter than a language needs.
    /// What joins letters and pictures stays.
    /// </summary>
    public static string Clean(string text, bool keepsLines = false)
    {
        StringBuilder clean = new StringBuilder(text.Length);
        var marks = 0;
        foreach (Rune letter in text.EnumerateRunes())
        {
            UnicodeCategory kind = Rune.GetUnicodeCategory(letter);
            marks = kind is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark ? marks + 1 : 0;
            var steers = kind is UnicodeCategory.Control or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator
                || letter.Value is (>= 0x202A and <= 0x202E) or (>= 0x2060 and <= 0x206F) or 0xFEFF || letter == Rune.ReplacementChar;
            if (marks <= MostMarks && (!steers || (keepsLines && letter.Value == '\n'))) clean.Append(letter);
        }
        return clean.ToString().Trim();
    }

    /// <summary>
    /// Neither signs that nobody sees nor accents apart from their letters: with those, two names could look the same.
    /// </summary>
    private static bool IsReadable(Rune letter) => letter.Value is not (>= 0x300 and <= 0x36F) && letter != Rune.ReplacementChar
        && Rune.GetUnicodeCategory(letter) is not (UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.PrivateUse
        or UnicodeCategory.OtherNotAssigned or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator);
}
