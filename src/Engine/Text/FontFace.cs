using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;

namespace Dravo.Engine.Text;

/// <summary>One font file, ready for HarfBuzz (which letters stand where) and for Skia (what they look like).</summary>
public sealed class FontFace : IDisposable
{
    private readonly Blob _data;
    private readonly Face _face;

    public FontFace(SKTypeface typeface)
    {
        Typeface = typeface;
        using SKStreamAsset stream = typeface.OpenStream(out int index);
        nint memory = Marshal.AllocHGlobal(stream.Length);
        int length = stream.Read(memory, stream.Length);
        _data = new Blob(memory, length, MemoryMode.ReadOnly, () => Marshal.FreeHGlobal(memory));
        _face = new Face(_data, (uint)index);
        Shaper = new Font(_face);
        Shaper.SetFunctionsOpenType();
    }

    public SKTypeface Typeface { get; }

    public Font Shaper { get; }

    public float UnitsPerEm => _face.UnitsPerEm;

    public bool Covers(int character) => Typeface.GetGlyph(character) != 0;

    public void Dispose()
    {
        Shaper.Dispose();
        _face.Dispose();
        _data.Dispose();
        Typeface.Dispose();
    }
}
