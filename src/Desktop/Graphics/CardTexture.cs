using Silk.NET.OpenGL;

namespace Dravo.Desktop.Graphics;

/// <summary>How a texture looks where its points don't fall on those of the picture.</summary>
public enum Smoothness
{
    /// <summary>Each point stays a rectangle.</summary>
    None,

    Even,

    /// <summary>Also when it is drawn much smaller: it has smaller copies of itself.</summary>
    AtAnySize,
}

/// <summary>A picture that shaders look at: red, green, blue and alpha of each point.</summary>
public sealed unsafe class CardTexture : IDisposable
{
    private readonly Smoothness _smoothness;

    /// <param name="isEndless">It begins anew beyond its edges.</param>
    public CardTexture(int width, int height, ReadOnlySpan<byte> pixels, Smoothness smoothness, bool isEndless = false)
        : this(width, height, smoothness, isEndless ? TextureWrapMode.Repeat : TextureWrapMode.ClampToEdge)
    {
        fixed (byte* data = pixels) Gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)width, (uint)height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, data);
        if (smoothness == Smoothness.AtAnySize) Shrink();
    }

    /// <summary>For a canvas to draw into.</summary>
    internal CardTexture(int width, int height, bool isDepth) : this(width, height, isDepth ? Smoothness.None : Smoothness.Even, TextureWrapMode.ClampToEdge)
    {
        if (isDepth) Gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.DepthComponent24, (uint)width, (uint)height, 0, PixelFormat.DepthComponent, PixelType.UnsignedInt, null);
        else Gl.TexImage2D(TextureTarget.Texture2D, 0, InternalFormat.Rgba8, (uint)width, (uint)height, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
    }

    private CardTexture(int width, int height, Smoothness smoothness, TextureWrapMode wrap)
    {
        (Width, Height, _smoothness) = (width, height, smoothness);
        Number = Gl.GenTexture();
        CardState.ChooseTexture(Number);
        Set(TextureParameterName.TextureWrapS, (int)wrap);
        Set(TextureParameterName.TextureWrapT, (int)wrap);
        Set(TextureParameterName.TextureMagFilter, smoothness == Smoothness.None ? (int)TextureMagFilter.Nearest : (int)TextureMagFilter.Linear);
        Set(TextureParameterName.TextureMinFilter, smoothness switch
        {
            Smoothness.None => (int)TextureMinFilter.Nearest,
            Smoothness.Even => (int)TextureMinFilter.Linear,
            _ => (int)TextureMinFilter.LinearMipmapLinear,
        });
    }

    public int Width { get; }

    public int Height { get; }

    /// <summary>0 for one that was disposed of: a shader may still have it among its settings.</summary>
    internal uint Number { get; private set; }

    private static GL Gl => GraphicsCard.Api;

    /// <summary>Puts new points in the place of some rows.</summary>
    public void Update(int top, int rows, ReadOnlySpan<byte> pixels)
    {
        FinishedPictures.KeepLast();
        CardState.ChooseTexture(Number);
        fixed (byte* data = pixels) Gl.TexSubImage2D(TextureTarget.Texture2D, 0, 0, top, (uint)Width, (uint)rows, PixelFormat.Rgba, PixelType.UnsignedByte, data);
    }

    /// <summary>Makes its smaller copies anew.</summary>
    public void Shrink()
    {
        CardState.ChooseTexture(Number);
        Gl.GenerateMipmap(TextureTarget.Texture2D);
        if (_smoothness != Smoothness.AtAnySize) Set(TextureParameterName.TextureMinFilter, (int)TextureMinFilter.LinearMipmapNearest); // looking at two costs the processor twice as much
    }

    public void Dispose()
    {
        CardState.ForgetTexture(Number);
        Gl.DeleteTexture(Number);
        Number = 0;
    }

    private static void Set(TextureParameterName name, int value) => Gl.TexParameter(TextureTarget.Texture2D, name, value);
}
