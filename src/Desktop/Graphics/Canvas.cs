using Silk.NET.OpenGL;
using SkiaSharp;

namespace Dravo.Desktop.Graphics;

[Flags]
public enum CanvasParts
{
    Colour = 1,

    /// <summary>How far away each point is.</summary>
    Depth = 2,
}

/// <summary>A picture to draw into: the window, or one that shaders can look at later. Its first row is the lowest.</summary>
public sealed unsafe class Canvas : IDisposable
{
    private readonly CardTexture? _texture;
    private readonly uint _depth;
    private PictureArea? _place;

    /// <param name="parts">One that has nothing but depth shows this as its texture.</param>
    public Canvas(int width, int height, CanvasParts parts = CanvasParts.Colour | CanvasParts.Depth)
    {
        (Width, Height) = (width, height);
        Framebuffer = Gl.GenFramebuffer();
        _texture = new CardTexture(width, height, isDepth: parts == CanvasParts.Depth);
        CardState.OpenFramebuffer(Framebuffer);
        FramebufferAttachment place = parts == CanvasParts.Depth ? FramebufferAttachment.DepthAttachment : FramebufferAttachment.ColorAttachment0;
        Gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, place, TextureTarget.Texture2D, _texture.Number, 0);
        if (parts == CanvasParts.Depth)
        {
            Gl.DrawBuffer(DrawBufferMode.None);
            Gl.ReadBuffer(ReadBufferMode.None);
        }
        else if (parts.HasFlag(CanvasParts.Depth))
        {
            _depth = Gl.GenRenderbuffer();
            Gl.BindRenderbuffer(RenderbufferTarget.Renderbuffer, _depth);
            Gl.RenderbufferStorage(RenderbufferTarget.Renderbuffer, InternalFormat.DepthComponent24, (uint)width, (uint)height);
            Gl.FramebufferRenderbuffer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, RenderbufferTarget.Renderbuffer, _depth);
        }
    }

    private Canvas() { }

    /// <summary>What the player sees after this picture.</summary>
    public static Canvas Window { get; } = new();

    public int Width { get; private set; }

    public int Height { get; private set; }

    /// <summary>
    /// Where the whole of what is drawn lies, seen from here. This may be only a part of it: then the rest lies beyond the edges.
    /// </summary>
    public PictureArea Place { get => _place ?? new PictureArea(0, 0, Width, Height); set => _place = value; }

    /// <summary>What has been drawn. The window has none.</summary>
    public CardTexture Texture => _texture!;

    internal uint Framebuffer { get; }

    private static GL Gl => GraphicsCard.Api;

    internal void Follow(int width, int height) => (Width, Height) = (width, height);

    /// <summary>Fills it with one colour, and with nothing in sight.</summary>
    public void Clear(float red = 0, float green = 0, float blue = 0, float alpha = 1)
    {
        CardState.Open(this);
        CardState.Use(new DrawMode(Mixing.None, Depth.Kept));
        Gl.ClearColor(red, green, blue, alpha);
        Gl.Clear(ClearBufferMask.ColorBufferBit | ClearBufferMask.DepthBufferBit);
    }

    /// <summary>Copies this picture over another one, which may have another size.</summary>
    /// <param name="place">Where it goes there, if it is only a part of that one.</param>
    public void CopyTo(Canvas other, CanvasParts parts = CanvasParts.Colour, PictureArea? place = null)
    {
        PictureArea target = place ?? other.Place;
        CardState.Use(default); // a limit would hold for copies, too
        CardState.OpenBoth(Framebuffer, other.Framebuffer);
        bool isSameSize = (Width, Height) == (target.Width, target.Height);
        if (isSameSize) Copy(target, parts, BlitFramebufferFilter.Nearest);
        else
        {
            if (parts.HasFlag(CanvasParts.Colour)) Copy(target, CanvasParts.Colour, BlitFramebufferFilter.Linear);
            if (parts.HasFlag(CanvasParts.Depth)) Copy(target, CanvasParts.Depth, BlitFramebufferFilter.Nearest); // nothing else is allowed
        }
    }

    /// <summary>Whoever takes the picture disposes of it.</summary>
    public SKBitmap Read()
    {
        SKBitmap picture = new SKBitmap(new SKImageInfo(Width, Height, SKColorType.Rgba8888, this == Window ? SKAlphaType.Opaque : SKAlphaType.Premul));
        CardState.OpenFramebuffer(Framebuffer);
        FinishedPictures.KeepLast();
        Gl.ReadPixels(0, 0, (uint)Width, (uint)Height, PixelFormat.Rgba, PixelType.UnsignedByte, (void*)picture.GetPixels());
        TurnOver(picture.GetPixelSpan(), picture.RowBytes);
        return picture;
    }

    public void Dispose()
    {
        CardState.ForgetFramebuffer(Framebuffer);
        Gl.DeleteFramebuffer(Framebuffer);
        if (_depth != 0) Gl.DeleteRenderbuffer(_depth);
        _texture?.Dispose();
    }

    private void Copy(PictureArea target, CanvasParts parts, BlitFramebufferFilter filter)
    {
        ClearBufferMask what = (parts.HasFlag(CanvasParts.Colour) ? ClearBufferMask.ColorBufferBit : 0) | (parts.HasFlag(CanvasParts.Depth) ? ClearBufferMask.DepthBufferBit : 0);
        Gl.BlitFramebuffer(0, 0, Width, Height, target.X, target.Y, target.X + target.Width, target.Y + target.Height, what, filter);
    }

    private static void TurnOver(Span<byte> pixels, int rowBytes)
    {
        Span<byte> kept = new byte[rowBytes];
        int rows = pixels.Length / rowBytes;
        for (int i = 0; i < rows / 2; i++)
        {
            Span<byte> upper = pixels.Slice(i * rowBytes, rowBytes), lower = pixels.Slice((rows - 1 - i) * rowBytes, rowBytes);
            upper.CopyTo(kept);
            lower.CopyTo(upper);
            kept.CopyTo(lower);
        }
    }
}
