using System.Runtime.InteropServices;
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>The pixels of one texture, with colours multiplied by alpha. Several threads may paint into separate parts.</summary>
/// <param name="freeTop">The first row below the sprites.</param>
public sealed unsafe class Page(int width, int height, int freeTop) : IDisposable
{
    private const int BytesPerPixel = 4;

    private byte* _pixels = (byte*)NativeMemory.AllocZeroed((nuint)width * (nuint)height * BytesPerPixel);

    public int Width => width;

    public int Height => height;

    public int FreeTop => freeTop;

    public nint Pixels => (nint)_pixels;

    public ReadOnlySpan<byte> Rows(int top, int bottom) => new(_pixels + (nint)top * width * BytesPerPixel, (bottom - top) * width * BytesPerPixel);

    /// <summary>Rows that changed since the last upload.</summary>
    public (int Top, int Bottom) Changed { get; private set; } = (0, height);

    /// <summary>A surface over a part of the page. What is painted outside of it is cut off.</summary>
    public SKSurface OpenPart(int left, int top, int partWidth, int partHeight)
    {
        SKImageInfo info = new SKImageInfo(partWidth, partHeight, SKColorType.Rgba8888, SKAlphaType.Premul);
        nint start = Pixels + (top * width + left) * BytesPerPixel;
        return SKSurface.Create(info, start, width * BytesPerPixel);
    }

    /// <summary>Takes over a part of another page.</summary>
    public void Copy(Page from, int fromX, int fromY, int toX, int toY, int partWidth, int partHeight)
    {
        for (int row = 0; row < partHeight; row++)
        {
            byte* source = from._pixels + ((nint)(fromY + row) * from.Width + fromX) * BytesPerPixel;
            byte* target = _pixels + ((nint)(toY + row) * width + toX) * BytesPerPixel;
            NativeMemory.Copy(source, target, (nuint)(partWidth * BytesPerPixel));
        }
    }

    /// <summary>Pictures that are drawn smaller than painted need their smaller copies made again.</summary>
    public bool NeedsMipmaps { get; private set; }

    public void MarkChanged(int top, int bottom, bool needsMipmaps = false)
    {
        NeedsMipmaps |= needsMipmaps;
        Changed = Changed.Top == Changed.Bottom
            ? (top, bottom)
            : (Math.Min(Changed.Top, top), Math.Max(Changed.Bottom, bottom));
    }

    public void MarkUploaded()
    {
        Changed = (0, 0);
        NeedsMipmaps = false;
    }

    public void Dispose()
    {
        NativeMemory.Free(_pixels);
        _pixels = null;
    }
}
