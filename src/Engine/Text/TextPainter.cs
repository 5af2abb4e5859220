using Dravo.Engine.Drawing;
using Dravo.Engine.Style;
using SkiaSharp;

namespace Dravo.Engine.Text;

/// <summary>Puts the glyphs of a line into the draw list: shadow or outlines first, then the fills.</summary>
public sealed class TextPainter(TextShaper shaper, GlyphAtlas glyphs)
{
    /// <summary>Height of a capital letter, where the gradient of a title begins.</summary>
    private const float CapHeight = 0.74f;

    private static readonly SKColor ShadowColour = Colours.Hex(0x05070F).Fade(150);

    /// <summary>Pixels for one design pixel.</summary>
    public float Scale { get; set; } = 1;

    private readonly LineBreaker _breaker = new(shaper);

    public string[] Break(string text, TextStyle style, float width) => _breaker.Break(text, style, width);

    public float Measure(string line, TextStyle style)
    {
        ShapedText shaped = shaper.Shape(line, style.Weight);
        return (shaped.Width + style.Tracking * Math.Max(0, shaped.Glyphs.Length - 1)) * style.Size;
    }

    /// <summary>Drops the letters and texts of screens that were left.</summary>
    public void Forget()
    {
        _breaker.Clear();
        shaper.Clear();
        glyphs.Clear();
    }

    public void Write(DrawList list, string line, float x, float y, TextStyle style)
    {
        ShapedText shaped = shaper.Shape(line, style.Weight);
        float baseLine = MathF.Round(y * Scale);
        if (style.Outline > 0)
        {
            SKColor colour = style.OutlineColour.Fade(style.Colour.Alpha);
            WriteLayer(list, shaped, x, baseLine, style, style.Outline, colour, colour);
        }
        else if (style.Shadow)
        {
            float drop = MathF.Max(1, MathF.Round(style.Size * 0.06f * Scale));
            SKColor colour = ShadowColour.Fade(ShadowColour.Alpha * style.Colour.Alpha / 255);
            WriteLayer(list, shaped, x, baseLine + drop, style, 0, colour, colour);
        }
        WriteLayer(list, shaped, x, baseLine, style, 0, style.Colour, style.LowColour ?? style.Colour);
    }

    private void WriteLayer(
        DrawList list, ShapedText shaped, float x, float baseLine, TextStyle style, float outline, SKColor high, SKColor low)
    {
        float size = style.Size * Scale;
        float start = x * Scale;
        float capLine = baseLine - size * CapHeight;
        for (int i = 0; i < shaped.Glyphs.Length; i++)
        {
            PlacedGlyph placed = shaped.Glyphs[i];
            float left = start + (placed.X + i * style.Tracking) * size;
            Glyph glyph = glyphs.Find(placed.Face, placed.Id, size, outline * Scale, ref left);
            if (glyph.Width == 0)
            {
                continue;
            }
            var target = new Box(left + glyph.X, baseLine + MathF.Round(placed.Y * size) + glyph.Y, glyph.Width, glyph.Height);
            Tint tint = high == low
                ? high
                : new Tint(high.Mix(low, Share(target.Y)), high.Mix(low, Share(target.Bottom)));
            list.Add(SourceOf(glyph), target, tint);
        }

        float Share(float lineY) => Math.Clamp((lineY - capLine) / (baseLine - capLine), 0, 1);
    }

    private Source SourceOf(Glyph glyph)
    {
        float width = glyphs.Page.Width;
        float height = glyphs.Page.Height;
        return new Source(
            0, // letters live on the first page
            glyph.Left / width,
            glyph.Top / height,
            (glyph.Left + glyph.Width) / width,
            (glyph.Top + glyph.Height) / height);
    }
}
