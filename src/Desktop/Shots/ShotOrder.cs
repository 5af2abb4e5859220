/*
 * Turns the words of the command line into one order, or null if they make none. Options are taken
 * out of a copy of the words wherever they stand, so that what is left can be read by place: names
 * first, the folder last.
 */
using Dravo.Desktop.Window;
using Dravo.Rules;

namespace Dravo.Desktop.Shots;

/// <summary>What the command line asks for: <c>[NAME …] DIR [--size 1920x1080] [--language de] [--long-texts] [--contrast]</c>.</summary>
public sealed record ShotOrder(IReadOnlyList<string> Names, string Folder, int Width, int Height, bool HasLongTexts, bool MeasuresContrast, Language Language)
{
    public const string Usage = "./shots [NAME ...] DIR [--size 1920x1080] [--language de] [--long-texts] [--contrast]   saves pictures of screens and sheets; without names all of them";

    /// <returns>Null if the words make no order.</returns>
    public static ShotOrder? Read(IEnumerable<string> words)
    {
        List<string> rest = [.. words];
        bool hasLongTexts = rest.Remove("--long-texts");
        bool measuresContrast = rest.Remove("--contrast");
        (int Width, int Height)? size = (GameWindow.DesignWidth, GameWindow.DesignHeight);
        if (TakeValue(rest, "--size") is { } wantedSize) size = LaunchOptions.ReadSize(wantedSize);
        string code = TakeValue(rest, "--language") ?? Languages.EnglishCode;
        Language? language = Languages.All.FirstOrDefault(known => known.Code == code);
        // Must follow the removals above, which take only the first match: a word that still
        // starts with a dash is an unknown option or a repeated one.
        bool hasUnknown = rest.Exists(static word => word.StartsWith('-'));
        // From "city map out" come the names city and map and the folder out; "out" alone gives no
        // names.
        return size == null || language == null || hasUnknown || rest.Count == 0 ? null
            : new ShotOrder(rest[..^1], rest[^1], size.Value.Width, size.Value.Height, hasLongTexts, measuresContrast, language);
    }

    /// <returns>Null if the option isn't there.</returns>
    private static string? TakeValue(List<string> words, string option)
    {
        int at = words.IndexOf(option);
        if (at < 0) return null;
        string value = words.ElementAtOrDefault(at + 1) ?? "";
        // An option at the very end has no value after it, so only one word is removed then.
        words.RemoveRange(at, Math.Min(2, words.Count - at));
        return value;
    }
}
