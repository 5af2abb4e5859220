using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Dravo.Desktop.Window;

/// <summary>
/// Fills the screen on which the window stands. Under X11 the window manager is asked for it, as by a key of its own: SDL knows of a single screen
/// there, for <see cref="GameWindow"/> has a reason, and would take the window to the first.
/// </summary>
internal static unsafe partial class FullScreen
{
    private const int ClientMessage = 33;
    private const nint ForWindowManager = 0x180000;

    public static void Set(bool isFull)
    {
        SDL_PropertiesID window = SDL_GetWindowProperties(GameWindow.Handle);
        nint display = SDL_GetPointerProperty(window, SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);
        if (display == 0)
        {
            SDL_SetWindowFullscreen(GameWindow.Handle, isFull);
            return;
        }
        Message message = new Message
        {
            Type = ClientMessage,
            Window = (nint)SDL_GetNumberProperty(window, SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0),
            Kind = XInternAtom(display, "_NET_WM_STATE", 0),
            Format = 32,
            Action = isFull ? 1 : 0,
            State = XInternAtom(display, "_NET_WM_STATE_FULLSCREEN", 0),
            Source = 1,
        };
        _ = XSendEvent(display, XDefaultRootWindow(display), 0, ForWindowManager, &message);
        _ = XFlush(display);
    }

    [StructLayout(LayoutKind.Explicit, Size = 192)]
    private struct Message
    {
        [FieldOffset(0)] public int Type;
        [FieldOffset(32)] public nint Window;
        [FieldOffset(40)] public nint Kind;
        [FieldOffset(48)] public int Format;
        [FieldOffset(56)] public nint Action;
        [FieldOffset(64)] public nint State;
        [FieldOffset(80)] public nint Source;
    }

    [LibraryImport("libX11.so.6", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, int onlyIfExists);

    [LibraryImport("libX11.so.6")]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport("libX11.so.6")]
    private static partial int XSendEvent(nint display, nint window, int propagates, nint mask, Message* message);

    [LibraryImport("libX11.so.6")]
    private static partial int XFlush(nint display);
}
