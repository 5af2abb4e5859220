/*
 * Wraps a raylib render texture that lives on the graphics card from the constructor until
 * Dispose. Draw fills it, then CopyTo, Texture or Save hand the result on; all need raylib's
 * window to be open.
 */
using System.Numerics;
using Raylib_cs;

namespace Dravo.Desktop.World;

/// <summary>A picture to draw into, with depth.</summary>
public sealed class Canvas : IDisposable
{
    private readonly RenderTexture2D target;

    public Canvas(int width, int height)
    {
        Width = width;
        Height = height;
        target = Raylib.LoadRenderTexture(width, height);
        Raylib.SetTextureFilter(target.Texture, TextureFilter.Bilinear);
        // Without this, smoothing at the border would mix in colour from the opposite edge.
        Raylib.SetTextureWrap(target.Texture, TextureWrap.Clamp);
    }

    public int Width { get; }

    public int Height { get; }

    public uint Framebuffer => target.Id;

    public Texture2D Texture => target.Texture;

    /// <summary>
    /// Don't nest these: EndTextureMode goes back to the window, not to an outer canvas.
    /// </summary>
    public void Draw(Action draw)
    {
        Raylib.BeginTextureMode(target);
        draw();
        Raylib.EndTextureMode();
    }

    /// <summary>Draws this picture over the whole of what is being drawn now.</summary>
    public void CopyTo(float x, float y, float width, float height)
    {
        // Fills just the given rectangle, stretching if its size differs.
        var source = new Rectangle(0, 0, Width, -Height); // pictures on the card stand on their heads
        Raylib.DrawTexturePro(Texture, source, new Rectangle(x, y, width, height), Vector2.Zero, 0, Color.White);
    }

    public void Save(string path)
    {
        Image image = Raylib.LoadImageFromTexture(Texture);
        Raylib.ImageFlipVertical(ref image);
        // Drops the alpha channel, so see-through places are saved opaque.
        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8);
        Raylib.ExportImage(image, path);
        Raylib.UnloadImage(image);
    }

    public void Dispose() => Raylib.UnloadRenderTexture(target);
}
