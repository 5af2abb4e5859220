using Dravo.Desktop.Window;

namespace Dravo.Desktop.Shots;

/// <summary>What the command line asks for: <c>[NAME …] DIR [--size 1920x1080] [--long-texts] [--contrast]</c>.</summary>
public sealed record ShotOrder(IReadOnlyList<string> Names, string Folder, int Width, int Height, bool HasLongTexts, bool MeasuresContrast = false)
{
    public const string Usage = "./shots [NAME ...] DIR [--size 1920x1080] [--long-texts] [--contrast]   saves pictures of screens and sheets; without names all of them";

    /// <returns>Null if the words make no order.</returns>
    public static ShotOrder? Read(IEnumerable<string> words)
    {
        List<string> rest = [.. words];
        bool hasLongTexts = rest.Remove("--long-texts");
        bool measuresContrast = rest.Remove("--contrast");
        (int Width, int Height)? size = (GameWindow.DesignWidth, GameWindow.DesignHeight);
        int option = rest.IndexOf("--size");
        if (option >= 0)
        {
            size = LaunchOptions.ReadSize(rest.ElementAtOrDefault(option + 1));
            rest.RemoveRange(option, Math.Min(2, rest.Count - option));
        }
        bool hasUnknown = rest.Exists(static word => word.StartsWith('-'));
        return size == null || hasUnknown || rest.Count == 0 ? null : new ShotOrder(rest[..^1], rest[^1], size.Value.Width, size.Value.Height, hasLongTexts, measuresContrast);
    }
}
