using System.ComponentModel;
using System.Diagnostics;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Dravo.Client;
using Dravo.Engine;
using Dravo.Rules;

namespace Dravo.Desktop.Window;

/// <summary>What the player has to know when the game can't start: on the console, and where nobody reads one, in a window of the system.</summary>
internal static partial class LastWord
{
    private const string Title = "Dravo";
    private const uint ErrorIcon = 0x10;

    private static readonly TimeSpan s_briefly = TimeSpan.FromSeconds(1);

    /// <summary>Who double-clicks the program within its archive gets this one file taken out, without any texts.</summary>
    private const string NoTexts = "Dravo's files aren't beside the program. Unpack the whole archive first, then start Dravo in its folder.";

    /// <summary>Says a text in the player's language; the game itself may not have got as far as reading texts.</summary>
    /// <param name="data">The player's folder, which knows his language.</param>
    public static void Say(string data, string key, params object?[] fillings)
    {
        string text = Find(data, key);
        Say(text.Length > 0 ? string.Format(text, fillings) : NoTexts);
    }

    public static void Say(string text)
    {
        Console.Error.WriteLine(text);
        if (!Console.IsErrorRedirected) return;
        if (OperatingSystem.IsWindows())
        {
            _ = MessageBox(0, text, Title, ErrorIcon);
            return;
        }
        foreach (string[] command in OperatingSystem.IsMacOS() ? MacCommands(text) : LinuxCommands(text))
        {
            if (TryStart(command)) return;
        }
    }

    private static string Find(string data, string key)
    {
        string code = LocalizationMgr.ShortCodeOf(LocalizationMgr.WantedLanguage(new Device(data)));
        try
        {
            return GameTexts.Read(ContentFolder.Path, code).GetString(key, "");
        }
        catch (TypeInitializationException)
        {
            return ""; // there is no content folder
        }
    }

    private static string[][] MacCommands(string text) =>
        [["osascript", "-e", "on run argv", "-e", $"display alert \"{Title}\" message (item 1 of argv) as critical", "-e", "end run", text]];

    /// <summary>Each desktop brings one of them.</summary>
    private static string[][] LinuxCommands(string text) =>
    [
        ["zenity", "--error", "--no-markup", "--title", Title, "--text", text],
        ["kdialog", "--title", Title, "--error", text],
        ["notify-send", Title, text],
        ["xmessage", "-center", BreakLines(text)],
    ];

    /// <summary>This oldest of them shows each line as long as it is, even beyond the screen.</summary>
    private static string BreakLines(string text) => LineOfText().Replace(text, "$1\n").TrimEnd();

    [GeneratedRegex(@"(.{1,80})(?:\s+|$)")]
    private static partial Regex LineOfText();

    private static bool TryStart(string[] command)
    {
        try
        {
            using Process? shown = Process.Start(command[0], command[1..]);
            return shown is not null && !(shown.WaitForExit(s_briefly) && shown.ExitCode != 0); // else it has no desktop to show it on
        }
        catch (Win32Exception)
        {
            return false; // there is no such program
        }
    }

    [LibraryImport("user32.dll", EntryPoint = "MessageBoxW", StringMarshalling = StringMarshalling.Utf16)]
    private static partial int MessageBox(nint owner, string text, string title, uint kind);
}
