using System.Numerics;
using Dravo.Engine;
using Raylib_cs;

namespace Dravo.Desktop.Window;

/// <summary>The window opens as it was left, and the first time as large as the design; always whole on a screen that is there.</summary>
internal sealed class WindowPlace
{
    private const string Key = "window";
    private const double SecondsBetweenLooks = 1; // asking for the screens takes the system a while

    private readonly KeyValueStore _store;
    private readonly bool _isAsked;
    private bool _isFirst = true;
    private DesktopArea? _kept;
    private DesktopArea? _filled;
    private double _lookedAt;
    private bool _isMaximised;
    private bool _isFullScreen;

    public WindowPlace(KeyValueStore store, LaunchOptions options)
    {
        _store = store;
        (Width, Height, _isFullScreen, _isAsked) = (options.Width, options.Height, options.IsFullScreen, options.HasSize);
        if (_isAsked || !TryRead(store.GetText(Key), out int[] kept)) return;
        _isFirst = false;
        _kept = new DesktopArea(kept[0], kept[1], kept[2], kept[3]);
        (Width, Height) = (kept[2], kept[3]);
        _isMaximised = kept[4] == 1;
        _isFullScreen |= kept[5] == 1;
    }

    /// <summary>Of the window when it neither fills the screen nor is maximised.</summary>
    public int Width { get; private set; }

    public int Height { get; private set; }

    private static bool IsFullScreen => Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);

    /// <summary>Call it when the window has opened.</summary>
    public void Restore()
    {
        if (!_isAsked) Settle();
        if (_isFullScreen) ToggleFullScreen();
        else if (_isMaximised) Raylib.MaximizeWindow();
    }

    public void ToggleFullScreen()
    {
        if (IsFullScreen)
        {
            Raylib.ToggleBorderlessWindowed();
            Settle(); // its screen may have gone or shrunk meanwhile
            if (_isMaximised) Raylib.MaximizeWindow();
            return;
        }
        if (Raylib.IsWindowMaximized()) Raylib.RestoreWindow(); // else it stays behind the system's bars
        Raylib.ToggleBorderlessWindowed();
        Raylib.ClearWindowState(ConfigFlags.TopmostWindow); // else no other program can come before the game
    }

    /// <summary>Call it each frame.</summary>
    public void Follow()
    {
        if (Raylib.IsWindowMinimized()) return;
        _isFullScreen = IsFullScreen;
        if (_isFullScreen) FillScreen();
        else _filled = null;
        if (_isFullScreen) return;
        _isMaximised = Raylib.IsWindowMaximized();
        if (_isMaximised) return;
        Vector2 corner = Raylib.GetWindowPosition();
        (Width, Height) = GameWindow.UnitSize;
        _kept = new DesktopArea((int)corner.X, (int)corner.Y, Width, Height);
    }

    public void Keep()
    {
        if (_kept is { } kept) _store.SetText(Key, $"{kept.X} {kept.Y} {kept.Width} {kept.Height} {(_isMaximised ? 1 : 0)} {(_isFullScreen ? 1 : 0)}");
    }

    /// <summary>What has no room on its screen is maximised there: only the system knows all its bars.</summary>
    private void Settle()
    {
        DesktopArea[] screens = [.. Enumerable.Range(0, Raylib.GetMonitorCount()).Select(ScreenAt)];
        DesktopArea own = _kept is { } kept ? screens.FirstOrDefault(screen => screen.HasMiddleOf(kept)) : default;
        if (own.Width == 0 || !own.Holds(_kept!.Value))
        {
            float density = GameWindow.Density;
            if (_isFirst && !_isAsked) (Width, Height) = ((int)(Width * density), (int)(Height * density));
            DesktopArea place = (own.Width > 0 ? own : ScreenAt(Raylib.GetCurrentMonitor())).PlaceFor(Width, Height, density);
            _isMaximised |= place.Width < Width || place.Height < Height;
            _kept = place;
        }
        _isFirst = false;
        PutBack();
    }

    /// <summary>The screen that the game fills may change its size, or be unplugged.</summary>
    private void FillScreen()
    {
        if (_filled is not null && Raylib.GetTime() - _lookedAt < SecondsBetweenLooks) return;
        _lookedAt = Raylib.GetTime();
        DesktopArea screen = ScreenAt(Raylib.GetCurrentMonitor());
        if (screen == _filled) return;
        if (_filled is not null)
        {
            Raylib.SetWindowSize(screen.Width, screen.Height);
            Raylib.SetWindowPosition(screen.X, screen.Y);
        }
        _filled = screen;
    }

    private void PutBack()
    {
        if (_kept is not { } kept) return;
        (Width, Height) = (kept.Width, kept.Height);
        Raylib.SetWindowSize(Width, Height); // also when it has opened: Windows cuts down what is larger than the screen, and tells nobody
        Raylib.SetWindowPosition(kept.X, kept.Y);
    }

    private static DesktopArea ScreenAt(int number)
    {
        Vector2 at = Raylib.GetMonitorPosition(number);
        return new DesktopArea((int)at.X, (int)at.Y, Raylib.GetMonitorWidth(number), Raylib.GetMonitorHeight(number));
    }

    private static bool TryRead(string text, out int[] numbers)
    {
        numbers = [.. text.Split(' ').Select(static word => int.TryParse(word, out int number) ? number : int.MinValue)];
        return numbers.Length == 6 && !numbers.Contains(int.MinValue) && numbers[2] > 0 && numbers[3] > 0;
    }
}
