using Dravo.Engine.Drawing;
using Dravo.Engine.Style;
using SkiaSharp;

namespace Dravo.Engine.Text;

/// <summary>Puts the glyphs of a line into the draw list: shadow or outlines first, then the fills.</summary>
/// <param name="solid">A white spot of the atlas, for lines under the text.</param>
public sealed class TextPainter(TextShaper shaper, GlyphAtlas glyphs, Func<Source> solid)
{
    /// <summary>Height of a capital letter, where the gradient of a title begins.</summary>
    private const float CapHeight = 0.74f;

    private static readonly SKColor s_shadowColour = Colours.Hex(0x05070F).Fade(150);

    private static readonly MarkedText s_noMarkup = new("", []);

    private readonly TextLayouter _layouter = new(shaper);

    /// <summary>Pixels for one design pixel.</summary>
    public float Scale { get; set; } = 1;

    public TextBlock Lay(string markup, TextStyle style, TextRoom room) => _layouter.Lay(markup, style, room);

    public float Measure(string line, TextStyle style)
    {
        ShapedText shaped = shaper.Shape(line, style.Weight);
        return (shaped.Width + style.Tracking * Math.Max(0, shaped.Glyphs.Length - 1)) * style.Size;
    }

    /// <summary>Drops the letters and texts of screens that were left.</summary>
    public void Forget()
    {
        shaper.Clear();
        glyphs.Clear();
    }

    public void Write(DrawList list, string line, float x, float y, TextStyle style)
    {
        Write(list, new PlacedLine(shaper.Shape(line, style.Weight), 0, x, y, 0), style, s_noMarkup, int.MaxValue);
    }

    /// <param name="letters">How many letters are shown, for texts that seem to be typed.</param>
    public void Write(DrawList list, TextBlock block, float x, float y, int letters)
    {
        for (int i = 0; i < block.Lines.Count; i++)
        {
            PlacedLine line = block.Lines[i];
            Write(list, line with { X = x + line.X, BaseLine = y + line.BaseLine }, block.Style, block.Text, letters);
        }
    }

    private void Write(DrawList list, PlacedLine line, TextStyle style, MarkedText text, int letters)
    {
        line = line with { BaseLine = MathF.Round(line.BaseLine * Scale) };
        if (style.Outline > 0)
        {
            WriteLayer(list, line, style with { Colour = style.OutlineColour.Fade(style.Colour.Alpha), LowColour = null }, style.Outline, s_noMarkup, letters, isBehind: true);
        }
        else if (style.Shadow)
        {
            float drop = MathF.Max(1, MathF.Round(style.Size * 0.06f * Scale));
            SKColor colour = s_shadowColour.Fade(s_shadowColour.Alpha * style.Colour.Alpha / 255);
            WriteLayer(list, line with { BaseLine = line.BaseLine + drop }, style with { Colour = colour, LowColour = null }, 0, s_noMarkup, letters, isBehind: true);
        }
        WriteLayer(list, line, style, 0, text, letters);
    }

    /// <param name="line">Its base line is given in pixels.</param>
    /// <param name="isBehind">A shadow or an outline; what lies before it keeps its own colours where it has some.</param>
    private void WriteLayer(DrawList list, PlacedLine line, TextStyle style, float outline, MarkedText text, int letters, bool isBehind = false)
    {
        float size = style.Size * Scale;
        float start = line.X * Scale;
        PlacedGlyph[] placed = line.Shaped.Glyphs;
        for (int i = 0; i < placed.Length; i++)
        {
            int letter = line.Start + placed[i].Letter;
            if (letter >= letters)
            {
                continue;
            }
            float left = start + (placed[i].X + i * style.Tracking) * size;
            TextSpan span = text.Spans.Count == 0 ? default : text.SpanAt(letter);
            SKColor high = span.Colour is { } marked ? Inks.Of(marked).Fade(marked.Alpha * style.Colour.Alpha / 255) : style.Colour;
            if (span.IsUnderlined)
            {
                float next = i + 1 < placed.Length ? placed[i + 1].X : line.Shaped.Width;
                float width = (next - placed[i].X + style.Tracking) * size;
                Box rule = new Box(left, line.BaseLine + MathF.Round(size * 0.12f), width, MathF.Max(1, MathF.Round(size * 0.06f)));
                list.Add(solid(), rule, high);
            }
            Glyph glyph = glyphs.Find(placed[i].Face, placed[i].Id, size, outline * Scale, ref left);
            if (glyph.Width > 0)
            {
                Box target = new Box(left + glyph.X, line.BaseLine + MathF.Round(placed[i].Y * size) + glyph.Y, glyph.Width, glyph.Height);
                Tint tint = placed[i].Face.HasColours && !isBehind ? SKColors.White.WithAlpha(high.Alpha)
                    : style.LowColour is { } low && span.Colour == null ? Gradient(high, low, target, line.BaseLine, size) : high;
                list.Add(SourceOf(glyph), target, tint);
            }
        }
    }

    /// <summary>From the top of the capitals to the base line.</summary>
    private static Tint Gradient(SKColor high, SKColor low, Box target, float baseLine, float size)
    {
        float capLine = baseLine - size * CapHeight;
        float Share(float y) => Math.Clamp((y - capLine) / (baseLine - capLine), 0, 1);
        return new Tint(high.Mix(low, Share(target.Y)), high.Mix(low, Share(target.Bottom)));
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
