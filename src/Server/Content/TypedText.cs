using System.Globalization;
using System.Text;

namespace Dravo.Server.Content;

/// <summary>Texts that players type: names and what they say. Others see them, so nothing in them may harm a screen.</summary>
internal static class TypedText
{
    public const int LongestName = 16;
    private const int LongestStoredName = 64;
    private const int MostMarks = 2;

    /// <summary>A family of four, whose pictures are joined to one.</summary>
    private const int LongestLetter = 11;

    /// <summary>Where screens expect a name they also take the key of a text, which begins like this.</summary>
    private const string TextKey = "s_";

    /// <summary>
    /// The name as it will be stored, whoever or whatever bears it. Refuses one that is empty, too long, unreadable or rude, or that a
    /// screen would read as markup, as the key of a text or as somebody who speaks for the game.
    /// </summary>
    /// <param name="empty">What is said when there is none.</param>
    /// <param name="language">In which the one who names plays.</param>
    public static string CheckName(GameWorld world, string name, string empty, string language)
    {
        name = string.Join(' ', name.Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries));
        Refusal.When(name.Length == 0, empty);
        Refusal.When(Length(name) > LongestName || name.Length > LongestStoredName, "s_actor_name_length");
        Refusal.Unless(name.EnumerateRunes().All(IsReadable) && Clean(name) == name && !name.StartsWith(TextKey, StringComparison.OrdinalIgnoreCase), "s_name_letters");
        Refusal.When(world.BadWords.Matches(name, language), "s_is_bad_word_tip");
        // "rage" is the key of a text, too.
        Refusal.When(world.Content.IsTextKey(name) || world.Content.Senders.Exists(sender => NameLook.AreAlike(sender, name)), "s_actor_name_taken");
        return name;
    }

    /// <summary>
    /// What somebody has written, without signs that nobody reads. Refuses more letters, as people count them, and letters without an end.
    /// </summary>
    public static string Read(RequestBody body, string name, int letters, bool keepsLines = false)
    {
        string text = Clean(body.GetString(name, most: letters * LongestLetter), keepsLines);
        Refusal.When(Length(text) > letters, "s_error_input");
        return text;
    }

    /// <summary>What somebody reads who looks at a text: without signs that nobody sees, and with plain letters for dressed-up ones.</summary>
    public static string Seen(string text) =>
        string.Concat(text.EnumerateRunes().Where(static letter => !IsInvisible(letter)).Select(NameLook.Undress));

    /// <summary>In letters as people count them.</summary>
    public static int Length(string text) => new StringInfo(text).LengthInTextElements;

    /// <summary>
    /// Without signs that steer a screen instead of being read, and with no more accents on a letter than a language needs.
    /// What joins letters and pictures stays, unless there are none.
    /// </summary>
    public static string Clean(string text, bool keepsLines = false)
    {
        StringBuilder clean = new StringBuilder(text.Length);
        int marks = 0;
        foreach (Rune letter in text.EnumerateRunes())
        {
            UnicodeCategory kind = Rune.GetUnicodeCategory(letter);
            marks = kind is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark ? marks + 1 : 0;
            bool steers = kind is UnicodeCategory.Control or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator
                || letter.Value is (>= 0x202A and <= 0x202E) or (>= 0x2060 and <= 0x206F) or 0xFEFF || letter == Rune.ReplacementChar;
            if (marks <= MostMarks && (!steers || (keepsLines && letter.Value == '\n'))) clean.Append(letter);
        }
        text = clean.ToString().Trim();
        return string.IsNullOrWhiteSpace(Seen(text)) ? "" : text;
    }

    /// <summary>
    /// Neither signs that nobody sees nor accents apart from their letters: with those, two names could look the same.
    /// </summary>
    private static bool IsReadable(Rune letter) => letter.Value is not ((>= 0x300 and <= 0x36F) or '[') && letter != Rune.ReplacementChar && !IsInvisible(letter)
        && (letter.Value == ' ' || Rune.GetUnicodeCategory(letter) is not (UnicodeCategory.PrivateUse or UnicodeCategory.OtherNotAssigned or UnicodeCategory.SpaceSeparator));

    // The single ones are blanks that count as letters, marks or pictures.
    private static bool IsInvisible(Rune letter) => letter.Value is 0x034F or 0x115F or 0x1160 or 0x17B4 or 0x17B5 or 0x2800 or 0x3164 or 0xFFA0
        || Rune.GetUnicodeCategory(letter) is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator or UnicodeCategory.ParagraphSeparator;
}
