#pragma warning disable RS0030 // This is the place that the ban points to.
using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Text.RegularExpressions;
using Dravo.Desktop.World3D;
using Raylib_cs;

namespace Dravo.Desktop.Window;

/// <summary>
/// The one window of the program: opening, full screen, and its one measure. Whoever draws or asks for the pointer counts in real
/// pixels, on each system and each display. Only the window's place on the desktop is told in the system's units, which are points on a Mac.
/// </summary>
public sealed partial class GameWindow : IDisposable
{
    public const int DesignWidth = 1280;
    public const int DesignHeight = 800;

    private const double CalmSeconds = 0.3;

    private static double s_resizedAt = -CalmSeconds;
    private static bool s_wasResized;

    public unsafe GameWindow(int width = DesignWidth, int height = DesignHeight, bool isHidden = false)
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        ConfigFlags flags = ConfigFlags.ResizableWindow | ConfigFlags.AlwaysRunWindow; // else a minimised window stops the whole program, the server within it too
        if (OperatingSystem.IsMacOS()) flags |= ConfigFlags.HighDpiWindow; // elsewhere windows have real pixels anyway, and this would enlarge what is drawn
        Raylib.SetConfigFlags(isHidden ? flags | ConfigFlags.HiddenWindow : flags);
        Raylib.SetTraceLogCallback(&Hear);
        Raylib.InitWindow(width, height, "Dravo");
        Raylib.SetTraceLogCallback(null);
        ProgramIcon.ShowOnWindow();
        Raylib.SetExitKey(KeyboardKey.Null); // Escape goes back by one screen
        Raylib.SetWindowMinSize(960, 600);
    }

    /// <summary>Tells the player that the system has no display, or that its graphics driver is too old. Then the program ends.</summary>
    public static Action? Refused { get; set; }

    /// <summary>Size in real pixels.</summary>
    public static (int Width, int Height) PixelSize => (Raylib.GetRenderWidth(), Raylib.GetRenderHeight());

    /// <summary>Size in the system's units.</summary>
    public static (int Width, int Height) UnitSize => (Raylib.GetScreenWidth(), Raylib.GetScreenHeight());

    /// <summary>How many of the system's units a design pixel should have, so that the game is as large as other programs.</summary>
    public static float Density => OperatingSystem.IsMacOS() ? 1 : Raylib.GetWindowScaleDPI().X;

    /// <summary>Real pixels from the lower left corner.</summary>
    public static Vector2 Pointer => ToPixels(Raylib.GetMousePosition());

    /// <summary>Real pixels from the lower left corner for a place that the system tells, counted from the upper left one.</summary>
    public static Vector2 ToPixels(Vector2 inWindow)
    {
        ((int width, int height), (int unitsWide, int unitsHigh)) = (PixelSize, UnitSize);
        return new Vector2(inWindow.X * width / unitsWide, height - (inWindow.Y * height / unitsHigh));
    }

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

    /// <summary>Opens the window for drawing; <see cref="Raylib.EndDrawing"/> shows the picture.</summary>
    public static void BeginPicture()
    {
        Raylib.BeginDrawing();
        Framebuffers.TellWindowSize();
    }

    /// <summary>What has been drawn since <see cref="BeginPicture"/>. Whoever takes it unloads it.</summary>
    public static unsafe Image ReadPicture()
    {
        Rlgl.DrawRenderBatchActive();
        (int width, int height) = PixelSize;
        return new Image { Data = Rlgl.ReadScreenPixels(width, height), Width = width, Height = height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
    }

    public static bool IsClosing => Raylib.WindowShouldClose();

    public void Dispose() => Raylib.CloseWindow();

    /// <summary>
    /// The graphics library only mentions that it has got no window, goes on, and takes the whole program down with it. So this is the
    /// last moment to say anything, and there is no way back from here.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static unsafe void Hear(int level, sbyte* text, sbyte* values)
    {
        string message = Logging.GetLogMessage((nint)text, (nint)values);
        Console.Error.WriteLine(message);
        if (!Refusal().IsMatch(message)) return;
        Refused?.Invoke();
        Environment.Exit(1);
    }

    /// <summary>
    /// The numbers: no OpenGL at all, too old a version, no fitting kind of picture, no display. 65544 is any trouble with the system, of which
    /// only that with OpenGL counts; Macs speak of others and open the window all the same.
    /// </summary>
    [GeneratedRegex("^(GLFW|PLATFORM): (Failed to |Error: (65542|65543|65545|65550|65544 Description: (GLX|WGL|NSGL|EGL):))")]
    private static partial Regex Refusal();
}
