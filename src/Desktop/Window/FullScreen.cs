using static Dravo.Desktop.Window.X11;
using static SDL.SDL3;

namespace Dravo.Desktop.Window;

/// <summary>
/// Fills the screen on which the window stands. Under X11 the window manager is asked for it, as by a key of its own: SDL knows of a single screen
/// there, for <see cref="GameWindow"/> has a reason, and would take the window to the first.
/// </summary>
internal static unsafe class FullScreen
{
    private const nint ForWindowManager = 0x180000;

    public static void Set(bool isFull)
    {
        nint display = Display;
        if (display == 0)
        {
            SDL_SetWindowFullscreen(GameWindow.Handle, isFull);
            return;
        }
        Event message = new Event
        {
            Type = ClientMessage,
            Window = X11.Window,
            Kind = XInternAtom(display, "_NET_WM_STATE", 0),
            Format = 32,
            Action = isFull ? 1 : 0,
            State = XInternAtom(display, "_NET_WM_STATE_FULLSCREEN", 0),
            Source = 1,
        };
        _ = XSendEvent(display, XDefaultRootWindow(display), 0, ForWindowManager, &message);
        _ = XFlush(display);
    }
}
