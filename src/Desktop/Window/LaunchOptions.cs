using Dravo.Engine;
using Dravo.Rules;

namespace Dravo.Desktop.Window;

/// <summary>What the command line says about starting the game.</summary>
/// <param name="Server">Address of another server; null starts one inside this process.</param>
/// <param name="HasSize">The size was asked for; else the window opens as it was left.</param>
/// <param name="Data">Folder of the player's records and settings.</param>
/// <param name="Testers">User names that may use the tester's console; "*" stands for everybody.</param>
/// <param name="Phone">How a simulated phone behaves, on which the game then runs; null for a plain desktop.</param>
public sealed record LaunchOptions(Uri? Server, int Width, int Height, bool IsFullScreen, string Data, IReadOnlyCollection<string> Testers, JsonTree? Phone = null, bool HasSize = false)
{
    public const string Usage = """
        ./play [--server URL] [--window 1280x800] [--full-screen] [--data FOLDER] [--testers NAMES] [--phone SCRIPT]
          --server       play on another server instead of the one inside the program
          --window       size of the window at the start, in place of the last one; F11 or Alt+Enter switches to full screen and back
          --data         where records and settings are kept
          --testers      for development: who may use the console that gives items, levels and time, such as "ann,ben" or "*"
          --phone        for development: play as on a phone that answers as the script says; see content/phones
        """;

    private static string DefaultData => Device.DefaultDataFolder;

    /// <returns>Null if the words make no sense.</returns>
    public static LaunchOptions? Read(IReadOnlyList<string> words)
    {
        LaunchOptions options = new LaunchOptions(null, GameWindow.DesignWidth, GameWindow.DesignHeight, false, DefaultData, []);
        for (int i = 0; i < words.Count; i++)
        {
            string? value = i + 1 < words.Count ? words[i + 1] : null;
            switch (words[i])
            {
                case "--full-screen":
                    options = options with { IsFullScreen = true };
                    break;
                case "--server" when Uri.TryCreate(value, UriKind.Absolute, out Uri? url) && url.Scheme is "http" or "https":
                    options = options with { Server = url };
                    i++;
                    break;
                case "--window" when ReadSize(value) is { } size:
                    options = options with { Width = size.Width, Height = size.Height, HasSize = true };
                    i++;
                    break;
                case "--data" when value != null:
                    options = options with { Data = Path.GetFullPath(value) };
                    i++;
                    break;
                case "--testers" when value != null:
                    options = options with { Testers = value.Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries) };
                    i++;
                    break;
                case "--phone" when File.Exists(value):
                    options = options with { Phone = WrittenFile.Read(value, value) };
                    i++;
                    break;
                default:
                    return null;
            }
        }
        return options;
    }

    /// <summary>Reads a size like "1920x1080".</summary>
    public static (int Width, int Height)? ReadSize(string? text)
    {
        string[] sides = text?.Split('x') ?? [];
        return sides.Length == 2 && int.TryParse(sides[0], out int width) && int.TryParse(sides[1], out int height) && width > 0 && height > 0
            ? (width, height)
            : null;
    }
}
