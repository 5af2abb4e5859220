using System.Runtime.InteropServices;
using HarfBuzzSharp;
using SkiaSharp;

namespace Dravo.Engine.Text;

/// <summary>One font file, ready for HarfBuzz (which letters stand where) and for Skia (what they look like).</summary>
public sealed class FontFace : IDisposable
{
    private static readonly uint[] s_colourTables = [.. new[] { "CBDT", "COLR", "sbix", "SVG " }.Select(static name => (uint)Tag.Parse(name))];

    private readonly Blob _data;
    private readonly Face _face;

    public FontFace(SKTypeface typeface)
    {
        Typeface = typeface;
        HasColours = typeface.GetTableTags().Intersect(s_colourTables).Any();
        SKStreamAsset stream = typeface.OpenStream(out int index);
        _data = Read(stream);
        _face = new Face(_data, (uint)index);
        Shaper = new Font(_face);
        Shaper.SetFunctionsOpenType();
    }

    /// <summary>Skia has font files mapped; to copy the 20 MB of an East Asian one would be seen.</summary>
    private static Blob Read(SKStreamAsset stream)
    {
        int length = stream.Length;
        if (stream.GetMemoryBase() is var mapped && mapped != 0) return new Blob(mapped, length, MemoryMode.ReadOnly, stream.Dispose);
        using (stream)
        {
            nint memory = Marshal.AllocHGlobal(length);
            return new Blob(memory, stream.Read(memory, length), MemoryMode.ReadOnly, () => Marshal.FreeHGlobal(memory));
        }
    }

    public SKTypeface Typeface { get; }

    public Font Shaper { get; }

    /// <summary>Its signs are pictures in colours of their own.</summary>
    public bool HasColours { get; }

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
