using System.Numerics;
using Raylib_cs;

namespace Dravo.Desktop.World3D;

/// <summary>A picture to draw into, with depth. Its texture stands on its head, as the graphics library paints it.</summary>
public sealed class Canvas : IDisposable
{
    private readonly RenderTexture2D _target;

    public Canvas(int width, int height)
    {
        (Width, Height) = (width, height);
        _target = Raylib.LoadRenderTexture(width, height);
        Raylib.SetTextureFilter(_target.Texture, TextureFilter.Bilinear);
        Raylib.SetTextureWrap(_target.Texture, TextureWrap.Clamp);
    }

    public int Width { get; }

    public int Height { get; }

    public uint Framebuffer => _target.Id;

    public Texture2D Texture => _target.Texture;

    public void Open() => Raylib.BeginTextureMode(_target);

    public static void Close()
    {
        Raylib.EndTextureMode();
        Framebuffers.TellWindowSize();
    }

    /// <summary>Draws this picture over the whole of what is being drawn now.</summary>
    public void CopyTo(float width, float height, float alpha = 1)
    {
        Rectangle source = new Rectangle(0, 0, Width, -Height);
        Raylib.DrawTexturePro(Texture, source, new Rectangle(0, 0, width, height), Vector2.Zero, 0, Raylib.Fade(Color.White, alpha));
    }

    /// <summary>Draws this picture over another one, with a shader if one is given, and without mixing the two.</summary>
    public void CopyTo(Canvas other, ShaderProgram? shader = null)
    {
        other.Open();
        Rlgl.DisableColorBlend();
        shader?.Begin();
        CopyTo(other.Width, other.Height);
        if (shader is not null) ShaderProgram.End();
        Rlgl.DrawRenderBatchActive();
        Rlgl.EnableColorBlend();
        Close();
    }

    /// <summary>Red, green, blue and alpha of each pixel, from the top.</summary>
    public unsafe byte[] Read(int width, int height)
    {
        Image image = Raylib.LoadImageFromTexture(Texture);
        Raylib.ImageFlipVertical(ref image);
        Raylib.ImageResize(ref image, width, height);
        Raylib.ImageFormat(ref image, PixelFormat.UncompressedR8G8B8A8);
        byte[] pixels = new ReadOnlySpan<byte>(image.Data, width * height * 4).ToArray();
        Raylib.UnloadImage(image);
        return pixels;
    }

    public void Dispose() => Raylib.UnloadRenderTexture(_target);
}
