using System.Runtime.InteropServices;
using Dravo.Desktop.Window;
using Raylib_cs;

namespace Dravo.Desktop.World3D;

/// <summary>Copies between pictures of the graphics card.</summary>
internal static partial class Framebuffers
{
    public const int Colour = 0x4000;
    public const int Depth = 0x0100;

    // The numbers OpenGL gives to the ends of a copy.
    private const uint Read = 0x8CA8;
    private const uint Draw = 0x8CA9;
    private const uint Both = 0x8D40;

    /// <summary>Leaves the target open.</summary>
    public static void Copy(uint from, uint to, int width, int height, int what) => Scale(from, to, (width, height), (width, height), what);

    public static void Scale(uint from, uint to, (int Width, int Height) size, (int Width, int Height) target, int what)
    {
        Rlgl.BindFramebuffer(Read, from);
        Rlgl.BindFramebuffer(Draw, to);
        Blit(0, 0, size.Width, size.Height, 0, 0, target.Width, target.Height, what);
        Rlgl.BindFramebuffer(Both, to);
    }

    /// <summary>
    /// What is drawn into the window from now on counts in its pixels. Raylib 5.5 remembers the size of the last picture, and on a Mac it
    /// counts in points.
    /// </summary>
    public static void TellWindowSize()
    {
        FinishedPictures.KeepLast();
        (int width, int height) = GameWindow.PixelSize;
        SetWidth(width);
        SetHeight(height);
        Rlgl.MatrixMode(MatrixMode.Projection);
        Rlgl.LoadIdentity();
        Rlgl.Ortho(0, width, height, 0, 0, 1);
        Rlgl.MatrixMode(MatrixMode.ModelView);
        Rlgl.LoadIdentity();
    }

    [LibraryImport("raylib", EntryPoint = "rlSetFramebufferWidth")]
    private static partial void SetWidth(int width);

    [LibraryImport("raylib", EntryPoint = "rlSetFramebufferHeight")]
    private static partial void SetHeight(int height);

    /// <summary>Raylib-cs 7.0.2 declares this function without its parameters.</summary>
    [LibraryImport("raylib", EntryPoint = "rlBlitFramebuffer")]
    private static partial void Blit(
        int fromX, int fromY, int fromWidth, int fromHeight, int toX, int toY, int toWidth, int toHeight, int bits);
}
