/*
 * Lets the game call Xlib directly, either over SDL's own connection or over one from
 * XOpenDisplay, which is separate and is closed with XCloseDisplay. Window and Display are read
 * anew from SDL's properties at each use and give 0 where SDL is not running on X11. Events come
 * in through XPending and XNextEvent and are told apart by Event.Type; those going out are filled
 * into an Event, passed to XSendEvent and pushed out by XFlush.
 */
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Dravo.Desktop.Window;

/// <summary>What has to be said to Linux' X server beside the window library. Nobody speaks to it where <see cref="Window"/> is 0.</summary>
internal static unsafe partial class X11
{
    public const int KeyPress = 2;
    public const int KeyRelease = 3;
    public const int FocusIn = 9;
    public const int FocusOut = 10;
    public const int DestroyNotify = 17;
    public const int ClientMessage = 33;

    /// <summary>The game's window, if it stands on an X server.</summary>
    public static nint Window => (nint)SDL_GetNumberProperty(SDL_GetWindowProperties(GameWindow.Handle), SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0);

    /// <summary>The window library's connection.</summary>
    public static nint Display => SDL_GetPointerProperty(SDL_GetWindowProperties(GameWindow.Handle), SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);

    /// <summary>Its members hang on <see cref="Type"/>.</summary>
    [StructLayout(LayoutKind.Explicit, Size = 192)]
    public struct Event
    {
        [FieldOffset(0)] public int Type;
        [FieldOffset(32)] public nint Window;

        // A message.
        [FieldOffset(40)] public nint Kind;
        /// <summary>
        /// Bits per item of the message, 8, 16 or 32. With 32, Xlib still keeps each item in a long
        /// of 8 bytes here, so items 0, 1 and 3 lie at 56, 64 and 80.
        /// </summary>
        [FieldOffset(48)] public int Format;
        [FieldOffset(56)] public nint Action;
        [FieldOffset(64)] public nint State;
        /// <summary>
        /// Covers the bytes of Held and KeyCode too, so set only the members that belong to Type.
        /// </summary>
        [FieldOffset(80)] public nint Source;

        // A key.
        [FieldOffset(40)] public nint Root;
        [FieldOffset(80)] public int Held;
        [FieldOffset(84)] public int KeyCode;
        [FieldOffset(88)] public int IsOnSameScreen;
    }

    /// <summary>
    /// A name of 0 takes the server from the DISPLAY variable; the result is 0 if none answers.
    /// </summary>
    [LibraryImport("libX11.so.6")]
    public static partial nint XOpenDisplay(nint name);

    [LibraryImport("libX11.so.6")]
    public static partial int XCloseDisplay(nint display);

    [LibraryImport("libX11.so.6")]
    public static partial nint XDefaultRootWindow(nint display);

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    public static partial nint XInternAtom(nint display, string name, int onlyIfExists);

    [LibraryImport("libX11.so.6")]
    public static partial nint XGetSelectionOwner(nint display, nint selection);

    [LibraryImport("libX11.so.6")]
    public static partial int XSelectInput(nint display, nint window, nint events);

    [LibraryImport("libX11.so.6")]
    public static partial int XPending(nint display);

    /// <summary>
    /// Waits until an event comes; ask XPending first where the thread must not stand still. It may
    /// write a whole Event, so pass room for one.
    /// </summary>
    [LibraryImport("libX11.so.6")]
    public static partial int XNextEvent(nint display, Event* e);

    [LibraryImport("libX11.so.6")]
    public static partial byte XKeysymToKeycode(nint display, nint sign);

    [LibraryImport("libX11.so.6")]
    public static partial int XLookupString(Event* key, nint text, int room, nint* sign, nint status);

    [LibraryImport("libX11.so.6")]
    public static partial int XSendEvent(nint display, nint window, int propagates, nint listeners, Event* e);

    [LibraryImport("libX11.so.6")]
    public static partial int XFlush(nint display);
}
