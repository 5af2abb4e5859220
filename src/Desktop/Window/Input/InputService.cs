using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static Dravo.Desktop.Window.X11;
using static SDL.SDL3;

namespace Dravo.Desktop.Window.Input;

/// <summary>
/// Under X11 an input method is a program of its own, and may end or begin anew while the game runs. The window library (SDL of June 2026) knows only
/// the one that it has met first, and dies of the next word to it.
/// </summary>
internal static unsafe partial class InputService
{
    private const nint BirthAndDeath = 0x20000;
    private const nint Pause = 0xFF13;

    private static nint s_display; // a connection of its own, on which nothing else is heard
    private static bool s_hasEnded;

    /// <summary>Nothing may be said to it any more.</summary>
    public static bool HasEnded
    {
        get
        {
            Event e;
            while (s_display != 0 && !s_hasEnded && XPending(s_display) > 0)
            {
                _ = XNextEvent(s_display, &e);
                s_hasEnded = e.Type == DestroyNotify;
            }
            return s_hasEnded;
        }
    }

    /// <summary>The player has gone to another window, and only this has heard of it.</summary>
    public static bool IsElsewhere { get; private set; }

    /// <summary>Call it when the window has opened.</summary>
    public static void Watch()
    {
        if (s_display != 0 || X11.Window == 0) return;
        nint display = XOpenDisplay(0);
        if (display == 0) return;
        nint service = InputMethod.FindService(display);
        if (service == 0)
        {
            _ = XCloseDisplay(display);
            return;
        }
        s_display = display;
        _ = XSelectInput(display, service, BirthAndDeath);
        _ = XFlush(display);
        SDL_SetX11EventHook(&Filter, 0);
    }

    /// <summary>
    /// Some input methods show a word in a window of their own, tell nothing of it and hand it over at the next key. So this presses one that means
    /// nothing. It comes back behind the word.
    /// </summary>
    /// <returns>False where there is nobody to ask.</returns>
    public static bool AskForWord()
    {
        if (s_display == 0 || HasEnded) return false;
        Event key = new Event { Window = X11.Window, Root = XDefaultRootWindow(s_display), KeyCode = XKeysymToKeycode(s_display, Pause), IsOnSameScreen = 1 };
        foreach (int type in (ReadOnlySpan<int>)[KeyPress, KeyRelease])
        {
            key.Type = type;
            _ = XSendEvent(s_display, key.Window, 1, type == KeyPress ? 1 : 2, &key);
        }
        _ = XFlush(s_display);
        return true;
    }

    /// <summary>The window library would tell the input method of each key and each change of focus. Once that has ended, the game hears of them from here.</summary>
    /// <returns>0 keeps something from the window library.</returns>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static byte Filter(nint unused, Event* e)
    {
        if (e->Type is not (KeyPress or KeyRelease or FocusIn or FocusOut)) return 1;
        if (!HasEnded)
        {
            if (e->Type == FocusOut) SystemInput.KeepWord();
            if (e->Type == KeyPress && e->KeyCode == 0) LetWordPass();
            return 1;
        }
        SDL_Event told = default;
        if (e->Type is KeyPress or KeyRelease) told.key = PlainKeys.Read(e);
        else
        {
            IsElsewhere = e->Type == FocusOut;
            told.type = (uint)(IsElsewhere ? SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST : SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED);
        }
        SDL_PushEvent(&told);
        return 0;
    }

    /// <summary>
    /// Control or Alt makes an input method hand its word over. The window library holds that key for pressed already, and takes no letters together with
    /// a command: whoever looked at another window by Alt+Tab, or copied all by Ctrl+A, would lose the last syllable. The key itself comes behind the word.
    /// </summary>
    private static void LetWordPass() => SDL_SetModState(SDL_GetModState() & ~(SDL_Keymod.SDL_KMOD_CTRL | SDL_Keymod.SDL_KMOD_ALT));

    [LibraryImport("SDL3")]
    private static partial void SDL_SetX11EventHook(delegate* unmanaged[Cdecl]<nint, Event*, byte> hook, nint data);
}
