using System.Runtime.InteropServices;
using Raylib_cs;

namespace Dravo.Desktop.World;

/// <summary>
/// Scenery that does not move, as a picture with depth. Figures drawn on top still disappear behind trees.
/// It is drawn at twice the size once, so its edges are smooth at no cost.
/// </summary>
public sealed partial class KeptPicture(int width, int height) : IDisposable
{
    private const int Oversampling = 2;

    // The numbers OpenGL gives to framebuffers and to what can be copied between them.
    private const uint ReadFramebuffer = 0x8CA8;
    private const uint DrawFramebuffer = 0x8CA9;
    private const uint BothFramebuffers = 0x8D40;
    private const int ColourBits = 0x4000;
    private const int DepthBits = 0x0100;

    private readonly Canvas picture = new(width, height);

    /// <param name="draw">Gets the size of the picture it draws into.</param>
    public void Render(Action<int, int> draw)
    {
        using var large = new Canvas(width * Oversampling, height * Oversampling);
        large.Draw(() => draw(large.Width, large.Height));
        picture.Draw(() =>
        {
            Rlgl.DisableColorBlend();
            large.CopyTo(0, 0, width, height);
            Rlgl.DrawRenderBatchActive();
            Rlgl.EnableColorBlend();
        });
        Copy(large, picture, DepthBits);
        Rlgl.BindFramebuffer(BothFramebuffers, 0);
    }

    /// <summary>Call while the target is open for drawing.</summary>
    public void CopyTo(Canvas target)
    {
        Copy(picture, target, ColourBits | DepthBits);
        Rlgl.EnableFramebuffer(target.Framebuffer);
    }

    public void Dispose() => picture.Dispose();

    private static void Copy(Canvas from, Canvas to, int bits)
    {
        Rlgl.BindFramebuffer(ReadFramebuffer, from.Framebuffer);
        Rlgl.BindFramebuffer(DrawFramebuffer, to.Framebuffer);
        BlitFramebuffer(0, 0, from.Width, from.Height, 0, 0, to.Width, to.Height, bits);
    }

    /// <summary>Raylib-cs 7.0.2 declares this function without its parameters.</summary>
    [LibraryImport("raylib", EntryPoint = "rlBlitFramebuffer")]
    private static partial void BlitFramebuffer(
        int fromX, int fromY, int fromWidth, int fromHeight, int toX, int toY, int toWidth, int toHeight, int bits);
}
