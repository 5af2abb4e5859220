using System.Diagnostics;
using System.Numerics;
using Dravo.Desktop.Graphics;
using Dravo.Desktop.Window.Input;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Dravo.Desktop.Window;

/// <summary>
/// The one window of the program: opening, and its one measure. Whoever draws or asks for the pointer counts in real pixels, on each
/// system and each display. Only the window's place on the desktop is told in the system's units, which are points on some.
/// </summary>
public sealed unsafe class GameWindow : IDisposable
{
    public const int DesignWidth = 1280;
    public const int DesignHeight = 800;

    private const int LeastWidth = 960;
    private const int LeastHeight = 600;

    private static readonly TimeSpan s_calm = TimeSpan.FromSeconds(0.3);

    private static SDL_Window* s_window;
    private static SDL_GLContextState* s_context;
    private static (int Width, int Height) s_size;
    private static long s_resizedAt;

    /// <summary>Nobody sees it until its place is known.</summary>
    /// <param name="isHidden">Nobody will ever look at it: it needs no display, and gives only pictures.</param>
    public GameWindow(int width = DesignWidth, int height = DesignHeight, bool isHidden = false)
    {
        Prepare(isHidden);
        Check(SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO));
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_WindowFlags flags = SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY | SDL_WindowFlags.SDL_WINDOW_HIDDEN;
        s_window = SDL_CreateWindow("Dravo", width, height, flags);
        Check(s_window is not null);
        s_context = SDL_GL_CreateContext(s_window);
        Check(s_context is not null);
        GraphicsCard.Open(static name => SDL_GL_GetProcAddress(name));
        SDL_GL_SetSwapInterval(0);
        float density = SDL_GetWindowPixelDensity(s_window); // a small screen of high density has fewer units than that
        SDL_SetWindowMinimumSize(s_window, (int)(Math.Min(width, LeastWidth) / density), (int)(Math.Min(height, LeastHeight) / density));
        s_size = PixelSize;
    }

    /// <summary>Size in real pixels.</summary>
    public static (int Width, int Height) PixelSize
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(s_window, &width, &height);
            return (width, height);
        }
    }

    /// <summary>Size in the system's units.</summary>
    public static (int Width, int Height) UnitSize
    {
        get
        {
            int width, height;
            SDL_GetWindowSize(s_window, &width, &height);
            return (width, height);
        }
    }

    /// <summary>How many of the system's units a design pixel should have, so that the game is as large as other programs.</summary>
    public static float Density => SDL_GetWindowDisplayScale(s_window) / SDL_GetWindowPixelDensity(s_window);

    internal static SDL_Window* Handle => s_window;

    public static bool HasFocus => Is(SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) && !InputService.IsElsewhere;

    public static bool IsMinimised => Is(SDL_WindowFlags.SDL_WINDOW_MINIMIZED);

    public static bool IsMaximised => Is(SDL_WindowFlags.SDL_WINDOW_MAXIMIZED);

    public static bool IsFullScreen => Is(SDL_WindowFlags.SDL_WINDOW_FULLSCREEN);

    /// <summary>Real pixels from the lower left corner for a place that the system tells, counted from the upper left one.</summary>
    public static Vector2 ToPixels(Vector2 inWindow)
    {
        ((int width, int height), (int unitsWide, int unitsHigh)) = (PixelSize, UnitSize);
        return new Vector2(inWindow.X * width / unitsWide, height - (inWindow.Y * height / unitsHigh));
    }

    /// <summary>The other way round.</summary>
    public static Vector2 ToUnits(Vector2 pixels)
    {
        ((int width, int height), (int unitsWide, int unitsHigh)) = (PixelSize, UnitSize);
        return new Vector2(pixels.X * unitsWide / width, (height - pixels.Y) * unitsHigh / height);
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
    public static void FollowScreen() => SDL_GL_SetSwapInterval(1);

    /// <summary>Call it each frame.</summary>
    public static void FollowSize()
    {
        (int, int) size = PixelSize;
        bool isNew = size != s_size;
        IsCalm = !isNew && (s_resizedAt == 0 || Stopwatch.GetElapsedTime(s_resizedAt) >= s_calm); // a single picture may take longer than that
        if (isNew) (s_size, s_resizedAt) = (size, Stopwatch.GetTimestamp());
    }

    /// <summary>Opens the window for drawing; <see cref="EndPicture"/> shows the picture.</summary>
    public static void BeginPicture()
    {
        (int width, int height) = PixelSize;
        GraphicsCard.BeginPicture(width, height);
    }

    public static void EndPicture() => SDL_GL_SwapWindow(s_window);

    /// <summary>The player has left; what is still to be put away needs no window.</summary>
    public static void Hide() => SDL_HideWindow(s_window);

    public void Dispose()
    {
        if (InputService.HasEnded) return; // closing a window is told to it as well, and the system will close this one with the program
        SDL_GL_DestroyContext(s_context);
        SDL_DestroyWindow(s_window);
        s_window = null;
        s_context = null;
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO); // sound ends by itself, beside the game
    }

    private static bool Is(SDL_WindowFlags state) => (SDL_GetWindowFlags(s_window) & state) != 0;

    private static void Prepare(bool isHidden)
    {
        // Others paint already: their library and the card's driver, which the window loads, can wait for each other for ever (Wine 8).
        if (OperatingSystem.IsWindows()) _ = SKImageInfo.PlatformColorType;
        InputMethod.Prepare();
        SDL_SetAppMetadata("Dravo", null, "dravo"); // as task bars and volume controls name it
        SDL_SetHint("SDL_VIDEO_X11_XINPUT2", "0"); // else each click of a slow moment counts twice
        SDL_SetHint("SDL_VIDEO_X11_XRANDR", "0"); // else the program ends when a screen comes back that the game has filled
        SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1"u8);
        SDL_SetHint(SDL_HINT_KEYCODE_OPTIONS, "hide_numpad,french_numbers,latin_letters"u8); // the keys beside the others do what is printed on them
        if (isHidden && OperatingSystem.IsLinux()) SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
    }

    private static void Check(bool isFine)
    {
        if (isFine) return;
        NoWindow refused = new NoWindow(SDL_GetError());
        SDL_DestroyWindow(s_window); // it would stand there, empty, beside the message
        throw refused;
    }
}
