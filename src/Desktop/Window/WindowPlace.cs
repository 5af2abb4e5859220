using Dravo.Engine;
using SDL;
using static SDL.SDL3;

namespace Dravo.Desktop.Window;

/// <summary>The window opens as it was left, and the first time as large as the design; always whole on a screen that is there.</summary>
internal sealed unsafe class WindowPlace
{
    private const string Key = "window";

    private readonly KeyValueStore _store;
    private readonly bool _isFirst;
    private readonly bool _isKept;
    private readonly bool _isMaximised;
    private bool _isFullScreen;
    private SDL_Rect _place;
    private string _saved = "";

    public WindowPlace(KeyValueStore store, LaunchOptions options)
    {
        _store = store;
        _place = new SDL_Rect { w = options.Width, h = options.Height };
        _isFullScreen = options.IsFullScreen;
        if (options.HasSize) return;
        _isKept = TryRead(store.GetText(Key), out int[] kept);
        _isFirst = !_isKept;
        if (!_isKept) return;
        _place = new SDL_Rect { x = kept[0], y = kept[1], w = kept[2], h = kept[3] };
        _isMaximised = kept[4] == 1;
        _isFullScreen |= kept[5] == 1;
    }

    /// <summary>Of the window when it neither fills the screen nor is maximised.</summary>
    public int Width => _place.w;

    public int Height => _place.h;

    /// <summary>Shows the window. Where it has no place yet, the system finds one: it knows on which screen the player looks.</summary>
    public void Open()
    {
        if (_isFirst) (_place.w, _place.h) = ((int)(_place.w * GameWindow.Density), (int)(_place.h * GameWindow.Density));
        SDL_DisplayID screen;
        fixed (SDL_Rect* place = &_place) screen = _isKept ? SDL_GetDisplayForRect(place) : SDL_GetDisplayForWindow(GameWindow.Handle);
        SDL_Rect room = RoomOf(screen);
        Resize(_place.w, _place.h, room);
        if (_isKept) MoveInto(room);
        ProgramIcon.ShowOn(GameWindow.Handle);
        SDL_ShowWindow(GameWindow.Handle);
        bool hasRoom = Resize(_place.w, _place.h, room); // its borders are known now
        if (_isMaximised || !hasRoom) SDL_MaximizeWindow(GameWindow.Handle);
        if (_isFullScreen) FullScreen.Set(true);
    }

    public static void ToggleFullScreen() => FullScreen.Set(!GameWindow.IsFullScreen);

    public static void Resize(int width, int height) => Resize(width, height, RoomOf(SDL_GetDisplayForWindow(GameWindow.Handle)));

    /// <summary>Call it each frame. Nobody may be asked when the program ends: the system may just end it.</summary>
    public void Follow()
    {
        if (!GameWindow.IsCalm || GameWindow.IsMinimised) return;
        if (!GameWindow.IsMaximised && !GameWindow.IsFullScreen)
        {
            int x, y;
            SDL_GetWindowPosition(GameWindow.Handle, &x, &y);
            (int width, int height) = GameWindow.UnitSize;
            _place = new SDL_Rect { x = x, y = y, w = width, h = height };
            if (_isFullScreen) MoveInto(RoomOf(SDL_GetDisplayForWindow(GameWindow.Handle))); // the screen on which it stood before may have gone
        }
        _isFullScreen = GameWindow.IsFullScreen;
        string place = $"{_place.x} {_place.y} {_place.w} {_place.h} {(GameWindow.IsMaximised ? 1 : 0)} {(GameWindow.IsFullScreen ? 1 : 0)}";
        if (place == _saved) return;
        _saved = place;
        _store.SetText(Key, place);
    }

    /// <summary>No larger than its screen: the system would obey.</summary>
    /// <returns>Whether there is room for all of it.</returns>
    private static bool Resize(int width, int height, SDL_Rect room)
    {
        int top, left, bottom, right;
        SDL_GetWindowBordersSize(GameWindow.Handle, &top, &left, &bottom, &right);
        (int mostWide, int mostHigh) = (room.w - left - right, room.h - top - bottom);
        SDL_SetWindowSize(GameWindow.Handle, Math.Min(width, mostWide), Math.Min(height, mostHigh));
        return width <= mostWide && height <= mostHigh;
    }

    /// <summary>Without the system's own bars.</summary>
    private static SDL_Rect RoomOf(SDL_DisplayID screen)
    {
        SDL_Rect room;
        return SDL_GetDisplayUsableBounds(screen, &room) ? room : new SDL_Rect { w = int.MaxValue, h = int.MaxValue };
    }

    private void MoveInto(SDL_Rect room) =>
        SDL_SetWindowPosition(GameWindow.Handle, Fit(_place.x, _place.w, room.x, room.w), Fit(_place.y, _place.h, room.y, room.h));

    private static int Fit(int start, int length, int from, int room) => Math.Clamp(start, from, from + Math.Max(0, room - length));

    private static bool TryRead(string text, out int[] numbers)
    {
        numbers = [.. text.Split(' ').Select(static word => int.TryParse(word, out int number) ? number : int.MinValue)];
        return numbers.Length == 6 && !numbers.Contains(int.MinValue) && numbers[2] > 0 && numbers[3] > 0;
    }
}
