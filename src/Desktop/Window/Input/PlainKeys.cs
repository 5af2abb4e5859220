using SDL;
using static Dravo.Desktop.Window.X11;

namespace Dravo.Desktop.Window.Input;

/// <summary>A key as the X server tells it, for the time when the window library can't read any: Latin letters, and whatever else the game has a use for.</summary>
internal static unsafe class PlainKeys
{
    // As the X server calls them.
    private const nint Backspace = 0xFF08;
    private const nint Escape = 0xFF1B;
    private const nint Home = 0xFF50;
    private const nint Numbers = 0xFF80;
    private const nint F1 = 0xFFBE;
    private const nint Delete = 0xFFFF;

    /// <summary>From <see cref="Home"/> on.</summary>
    private static readonly SDL_Keycode[] s_moves = [SDL_Keycode.SDLK_HOME, SDL_Keycode.SDLK_LEFT, SDL_Keycode.SDLK_UP, SDL_Keycode.SDLK_RIGHT, SDL_Keycode.SDLK_DOWN];

    public static SDL_KeyboardEvent Read(Event* e)
    {
        nint sign;
        _ = XLookupString(e, 0, 0, &sign, 0);
        SDL_Keymod shift = (e->Held & 1) != 0 ? SDL_Keymod.SDL_KMOD_LSHIFT : 0;
        SDL_Keymod control = (e->Held & 4) != 0 ? SDL_Keymod.SDL_KMOD_LCTRL : 0;
        SDL_Keymod alt = (e->Held & 8) != 0 ? SDL_Keymod.SDL_KMOD_LALT : 0;
        bool isDown = e->Type == KeyPress;
        return new SDL_KeyboardEvent { type = isDown ? SDL_EventType.SDL_EVENT_KEY_DOWN : SDL_EventType.SDL_EVENT_KEY_UP, down = isDown, key = Find(sign), mod = shift | control | alt };
    }

    private static SDL_Keycode Find(nint sign) => sign switch
    {
        < 0x100 => (SDL_Keycode)sign,
        Delete or (>= Backspace and <= Escape) or (>= Numbers and < F1) => (SDL_Keycode)(sign & 0x7F), // called by what they write
        >= Home and < Home + 5 => s_moves[(int)(sign - Home)],
        Home + 7 => SDL_Keycode.SDLK_END,
        >= F1 and < F1 + 12 => (SDL_Keycode)((nint)SDL_Keycode.SDLK_F1 + sign - F1),
        _ => SDL_Keycode.SDLK_UNKNOWN,
    };
}
