using System.Runtime.InteropServices;
using static Dravo.Desktop.Window.X11;
using static SDL.SDL3;

namespace Dravo.Desktop.Window.Input;

/// <summary>
/// What has to be right before the window library meets Linux' input methods. It ends the program where the player's locale isn't UTF-8, and loses Greek
/// and Russian letters where the input method that the player has chosen doesn't run.
/// </summary>
internal static partial class InputMethod
{
    private const int AllOfLocale = 6;
    private const int Encoding = 14;
    private const string Choice = "@im=";

    private static string? Wanted =>
        Environment.GetEnvironmentVariable("XMODIFIERS") is { } set && set.StartsWith(Choice, StringComparison.Ordinal) ? set[Choice.Length..] : null;

    /// <summary>Call it before the library begins.</summary>
    public static void Prepare()
    {
        SDL_SetHint(SDL_HINT_IME_IMPLEMENTED_UI, "composition"u8); // the field shows what is being composed
        if (!OperatingSystem.IsLinux()) return;
        _ = Environment.GetEnvironmentVariables(); // .NET keeps what the player has set; only the system's libraries hear of what follows
        SpeakUtf8();
        ForgetIfAbsent();
    }

    private static void SpeakUtf8()
    {
        string? before = Marshal.PtrToStringUTF8(setlocale(AllOfLocale, null));
        bool isFine = setlocale(AllOfLocale, "") != 0 && Marshal.PtrToStringUTF8(nl_langinfo(Encoding)) == "UTF-8";
        setlocale(AllOfLocale, before);
        if (!isFine) setenv("LC_ALL", "C.UTF-8", 1);
    }

    /// <returns>The window of the service that the player has chosen; 0 if it doesn't run.</returns>
    public static nint FindService(nint display) =>
        Wanted is { } name && XInternAtom(display, $"@server={name}", 1) is not 0 and var service ? XGetSelectionOwner(display, service) : 0;

    private static void ForgetIfAbsent()
    {
        if (Wanted is null) return;
        try
        {
            nint display = XOpenDisplay(0);
            if (display == 0) return;
            if (FindService(display) == 0) setenv("XMODIFIERS", "@im=none", 1);
            _ = XCloseDisplay(display);
        }
        catch (DllNotFoundException)
        {
            // A system with Wayland alone.
        }
    }

    [LibraryImport("libc", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint setlocale(int category, string? locale);

    [LibraryImport("libc")]
    private static partial nint nl_langinfo(int item);

    [LibraryImport("libc", StringMarshalling = StringMarshalling.Utf8)]
    private static partial int setenv(string name, string value, int overwrite);
}
