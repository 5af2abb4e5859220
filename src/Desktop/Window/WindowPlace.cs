using Dravo.Engine;
using SDL;
using static SDL.SDL3;

namespace Dravo.Desktop.Window;

/// <summary>The window opens as it was left, and the first time as large as the design; always whole on a screen that is there.</summary>
internal sealed unsafe class WindowPlace
{
    private const string Key = "window";
    private const SDL_WindowFlags Maximised = SDL_WindowFlags.SDL_WINDOW_MAXIMIZED, FullScreen = SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;

    private readonly KeyValueStore _store;
    private readonly bool _isAsked;
    private readonly bool _isFirst;
    private readonly SDL_WindowFlags _wanted;
    private SDL_Rect _kept;
    private string _saved = "";

    public WindowPlace(KeyValueStore store, LaunchOptions options)
    {
        _store = store;
        _kept = new SDL_Rect { x = (int)SDL_WINDOWPOS_CENTERED, y = (int)SDL_WINDOWPOS_CENTERED, w = options.Width, h = options.Height };
        if (options.IsFullScreen) _wanted = FullScreen;
        _isAsked = options.HasSize;
        if (_isAsked) return;
        _isFirst = !TryRead(store.GetText(Key), out int[] kept);
        if (_isFirst) return;
        _kept = new SDL_Rect { x = kept[0], y = kept[1], w = kept[2], h = kept[3] };
        if (kept[4] == 1) _wanted |= Maximised;
        if (kept[5] == 1) _wanted |= FullScreen;
    }

    /// <summary>Of the window when it neither fills the screen nor is maximised.</summary>
    public int Width => _kept.w;

    public int Height => _kept.h;

    /// <summary>Call it when the window has opened.</summary>
    public void Restore()
    {
        if (_isFirst) (_kept.w, _kept.h) = ((int)(_kept.w * GameWindow.Density), (int)(_kept.h * GameWindow.Density));
        bool isWhole = _isAsked || Put(_kept);
        if (!isWhole || (_wanted & Maximised) != 0) SDL_MaximizeWindow(GameWindow.Handle); // only the system knows all its bars
        if ((_wanted & FullScreen) != 0) SDL_SetWindowFullscreen(GameWindow.Handle, true);
    }

    public static void ToggleFullScreen()
    {
        bool isFull = (GameWindow.State & FullScreen) != 0;
        SDL_SetWindowFullscreen(GameWindow.Handle, !isFull);
    }

    /// <summary>The game asks for another size.</summary>
    public static void Resize(int width, int height) => Put(new SDL_Rect { x = (int)SDL_WINDOWPOS_CENTERED, y = (int)SDL_WINDOWPOS_CENTERED, w = width, h = height });

    /// <summary>Call it each frame. Nobody may be asked when the program ends: the system may just end it.</summary>
    public void Follow()
    {
        SDL_WindowFlags state = GameWindow.State;
        if (!GameWindow.IsCalm || (state & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) return;
        if ((state & (Maximised | FullScreen)) == 0)
        {
            int x, y;
            SDL_GetWindowPosition(GameWindow.Handle, &x, &y);
            (int width, int height) = GameWindow.UnitSize;
            _kept = new SDL_Rect { x = x, y = y, w = width, h = height };
        }
        string place = $"{_kept.x} {_kept.y} {_kept.w} {_kept.h} {((state & Maximised) != 0 ? 1 : 0)} {((state & FullScreen) != 0 ? 1 : 0)}";
        if (place == _saved) return;
        _saved = place;
        _store.SetText(Key, place);
    }

    /// <summary>Puts the window there, or as near as its screen has room for it.</summary>
    /// <returns>False if it had to be made smaller.</returns>
    private static bool Put(SDL_Rect place)
    {
        SDL_Rect room;
        int top, left, bottom, right;
        bool isNew = place.x == (int)SDL_WINDOWPOS_CENTERED;
        SDL_DisplayID screen = isNew ? SDL_GetDisplayForWindow(GameWindow.Handle) : SDL_GetDisplayForRect(&place);
        if (!SDL_GetDisplayUsableBounds(screen, &room)) return true;
        SDL_GetWindowBordersSize(GameWindow.Handle, &top, &left, &bottom, &right);
        (room.x, room.y, room.w, room.h) = (room.x + left, room.y + top, room.w - left - right, room.h - top - bottom);
        (int width, int height) = (Math.Min(place.w, room.w), Math.Min(place.h, room.h));
        int x = isNew ? room.x + ((room.w - width) / 2) : Math.Clamp(place.x, room.x, room.x + room.w - width);
        int y = isNew ? room.y + ((room.h - height) / 2) : Math.Clamp(place.y, room.y, room.y + room.h - height);
        SDL_SetWindowSize(GameWindow.Handle, width, height);
        SDL_SetWindowPosition(GameWindow.Handle, x, y);
        return width == place.w && height == place.h;
    }

    private static bool TryRead(string text, out int[] numbers)
    {
        numbers = [.. text.Split(' ').Select(static word => int.TryParse(word, out int number) ? number : int.MinValue)];
        return numbers.Length == 6 && !numbers.Contains(int.MinValue) && numbers[2] > 0 && numbers[3] > 0;
    }
}
