using Raylib_cs;

namespace Dravo.Desktop.Window;

/// <summary>The one window of the program: opening, full screen, and how many pixels a design pixel has in it.</summary>
public sealed class GameWindow : IDisposable
{
    public const int DesignWidth = 1280;
    public const int DesignHeight = 800;

    private const double CalmSeconds = 0.3;

    private static double s_resizedAt = -CalmSeconds;
    private static bool s_wasResized;

    public GameWindow(int width = DesignWidth, int height = DesignHeight, bool isHidden = false)
    {
        // The graphics library would take the whole program down with it.
        if (!HasDisplay) throw new NoWindowException();
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        ConfigFlags flags = ConfigFlags.ResizableWindow | ConfigFlags.HighDpiWindow
            | ConfigFlags.AlwaysRunWindow; // else a minimised window stops the whole program, the server within it too
        Raylib.SetConfigFlags(isHidden ? flags | ConfigFlags.HiddenWindow : flags);
        Raylib.InitWindow(width, height, "Dravo");
        if (!Raylib.IsWindowReady())
        {
            throw new NoWindowException();
        }
        ProgramIcon.ShowOnWindow();
        Raylib.SetExitKey(KeyboardKey.Null); // Escape goes back by one screen
        Raylib.SetWindowMinSize(960, 600);
    }

    public static bool HasDisplay => !OperatingSystem.IsLinux()
        || !string.IsNullOrEmpty(Environment.GetEnvironmentVariable("DISPLAY") + Environment.GetEnvironmentVariable("WAYLAND_DISPLAY"));

    /// <summary>Size in real pixels, which differs from the window's own units on displays of high density.</summary>
    public static (int Width, int Height) PixelSize => (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());

    /// <summary>The largest scale at which the whole design fits.</summary>
    public static float Scale
    {
        get
        {
            (int width, int height) = PixelSize;
            return ScaleAt(width, height);
        }
    }

    public static float ScaleAt(int width, int height) =>
        MathF.Max(0.5f, MathF.Min(width / (float)DesignWidth, height / (float)DesignHeight));

    /// <summary>
    /// Whether to paint for the window's present size: at once after a single jump, as into full screen. While an edge is dragged,
    /// what was painted has to do until the hand rests, since painting anew takes longer than a picture may.
    /// </summary>
    public static bool IsCalm { get; private set; } = true;

    /// <summary>From now on each picture waits for the screen. Before there is anything to watch, that would only make the player wait.</summary>
    public static void FollowScreen() => Raylib.SetWindowState(ConfigFlags.VSyncHint);

    /// <summary>Call it each frame.</summary>
    public static void FollowSize()
    {
        IsCalm = !s_wasResized && Raylib.GetTime() - s_resizedAt >= CalmSeconds; // a single picture may take longer than that
        s_wasResized = Raylib.IsWindowResized();
        if (s_wasResized) s_resizedAt = Raylib.GetTime();
    }

    public static bool IsClosing => Raylib.WindowShouldClose();

    public static bool IsFullScreen => Raylib.IsWindowState(ConfigFlags.BorderlessWindowMode);

    public static void ToggleFullScreen() => Raylib.ToggleBorderlessWindowed();

    public void Dispose() => Raylib.CloseWindow();
}
