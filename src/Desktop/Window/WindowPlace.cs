using System.Numerics;
using Dravo.Engine;
using Raylib_cs;

namespace Dravo.Desktop.Window;

/// <summary>The window opens as it was left.</summary>
internal sealed class WindowPlace
{
    private const string Key = "window";

    private readonly KeyValueStore _store;
    private (int X, int Y)? _corner;
    private bool _isMaximised;
    private bool _isFullScreen;

    public WindowPlace(KeyValueStore store, LaunchOptions options)
    {
        _store = store;
        (Width, Height, _isFullScreen) = (options.Width, options.Height, options.IsFullScreen);
        if (options.HasSize || !TryRead(store.GetText(Key), out int[] kept)) return;
        (_corner, Width, Height) = ((kept[0], kept[1]), kept[2], kept[3]);
        _isMaximised = kept[4] == 1;
        _isFullScreen |= kept[5] == 1;
    }

    /// <summary>Of the window when it neither fills the screen nor is maximised.</summary>
    public int Width { get; private set; }

    public int Height { get; private set; }

    /// <summary>Call it when the window has opened. A screen that isn't there any more leaves the place to the system.</summary>
    public void Restore()
    {
        if (_corner is { } corner && IsOnScreen(corner.X + Width / 2, corner.Y + Height / 2)) Raylib.SetWindowPosition(corner.X, corner.Y);
        if (_isMaximised) Raylib.MaximizeWindow();
        if (_isFullScreen) GameWindow.ToggleFullScreen();
    }

    /// <summary>Call it each frame.</summary>
    public void Follow()
    {
        if (Raylib.IsWindowMinimized()) return;
        (_isMaximised, _isFullScreen) = (Raylib.IsWindowMaximized(), GameWindow.IsFullScreen);
        if (_isMaximised || _isFullScreen) return;
        Vector2 corner = Raylib.GetWindowPosition();
        (_corner, Width, Height) = (((int)corner.X, (int)corner.Y), Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
    }

    public void Keep()
    {
        if (_corner is { } corner) _store.SetText(Key, $"{corner.X} {corner.Y} {Width} {Height} {(_isMaximised ? 1 : 0)} {(_isFullScreen ? 1 : 0)}");
    }

    private static bool TryRead(string text, out int[] numbers)
    {
        numbers = [.. text.Split(' ').Select(static word => int.TryParse(word, out int number) ? number : int.MinValue)];
        return numbers.Length == 6 && !numbers.Contains(int.MinValue) && numbers[2] > 0 && numbers[3] > 0;
    }

    private static bool IsOnScreen(int x, int y)
    {
        for (int i = 0; i < Raylib.GetMonitorCount(); i++)
        {
            Vector2 at = Raylib.GetMonitorPosition(i);
            if (x >= at.X && y >= at.Y && x < at.X + Raylib.GetMonitorWidth(i) && y < at.Y + Raylib.GetMonitorHeight(i)) return true;
        }
        return false;
    }
}
