using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Dravo.Client;
using Dravo.Engine;
using Dravo.Rules;
using SDL;
using static SDL.SDL3;

namespace Dravo.Desktop.Window;

/// <summary>What the player has to know when the game can't start: on the console, and where nobody reads one, in a window of the system.</summary>
internal static unsafe partial class LastWord
{
    private const char LastOfLatin = '\u024f';
    private const uint ErrorIcon = 0x10;

    /// <summary>Who double-clicks the program within its archive gets this one file taken out, without any texts.</summary>
    private const string NoTexts = "Dravo's files aren't beside the program. Unpack the whole archive first, then start Dravo in its folder.";

    /// <summary>Says a text in the player's language; the game itself may not have got as far as reading texts.</summary>
    /// <param name="data">The player's folder, which knows his language.</param>
    public static void Say(string data, string key, params object?[] fillings)
    {
        string text = Find(LocalizationMgr.ShortCodeOf(LocalizationMgr.WantedLanguage(new Device(data))), key);
        // The plainest of Linux' message windows knows no other letters.
        if (OperatingSystem.IsLinux() && text.Any(static sign => char.IsLetter(sign) && sign > LastOfLatin)) text = $"{Find(Languages.EnglishCode, key)}\n\n{text}";
        Say(text.Length > 0 ? string.Format(text, fillings) : NoTexts);
    }

    public static void Say(string text)
    {
        Console.Error.WriteLine(text);
        try
        {
            GameWindow.Hide(); // nothing more comes in it
            if (Console.IsErrorRedirected) SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, "Dravo", BreakLines(text), null);
        }
        catch (DllNotFoundException)
        {
            // The window library isn't beside the program, either.
            if (OperatingSystem.IsWindows()) _ = MessageBox(0, text, "Dravo", ErrorIcon);
        }
    }

    private static string Find(string code, string key)
    {
        try
        {
            return GameTexts.Read(ContentFolder.Path, code).GetString(key, "");
        }
        catch (TypeInitializationException)
        {
            return ""; // there is no content folder
        }
        catch (GameDataException)
        {
            return "{0}"; // the texts are what is broken
        }
    }

    /// <summary>Some of these windows show each line as long as it is, even beyond the screen.</summary>
    private static string BreakLines(string text) => LineOfText().Replace(text, "$1\n").TrimEnd();

    [GeneratedRegex(@"(.{1,70})(?:[ \t]+|$)", RegexOptions.Multiline)]
    private static partial Regex LineOfText();

    [LibraryImport("user32.dll", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint owner, string text, string title, uint kind);
}
