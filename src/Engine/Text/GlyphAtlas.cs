using System.Diagnostics.CodeAnalysis;
using Dravo.Engine.Style;
using SkiaSharp;

namespace Dravo.Engine.Text;

/// <summary>A letter form at one size. All numbers are pixels.</summary>
/// <param name="X">From the pen's place to the left edge of the picture.</param>
/// <param name="Y">From the base line down to the upper edge; mostly negative.</param>
/// <param name="Left">Place in the page; <paramref name="Top"/> likewise.</param>
public sealed record Glyph(int X, int Y, int Width, int Height, int Left, int Top);

/// <summary>
/// Glyphs are painted when they are first drawn, because nobody can know which sizes and languages a game will show.
/// Outlines are glyphs of their own: a whole text draws its outlines first, or they would cut into neighbours.
/// </summary>
public sealed class GlyphAtlas
{
    /// <summary>Small letters are kept in variants, each shifted by a quarter pixel; else their gaps look uneven.</summary>
    private const int Phases = 4;

    private const float LargestPhasedSize = 34;
    private const int Padding = 1;

    private static readonly Glyph s_nothing = new(0, 0, 0, 0, 0, 0);

    private readonly Dictionary<Key, Glyph> _glyphs = [];
    private ShelfPacker _packer;

    private readonly record struct Key(FontFace Face, ushort Id, int Size, int Phase, int Outline);

    /// <param name="page">Letters share the page of the sprites, so that both are drawn in one call.</param>
    public GlyphAtlas(Page page) => MoveTo(page);

    public Page Page { get; private set; }

    /// <summary>There was no room for a letter. Clear and draw everything again.</summary>
    public bool IsFull { get; private set; }

    public int Count => _glyphs.Count;

    /// <summary>Wipes the page, too: whoever draws a letter larger than it is takes in what lies around it.</summary>
    public void Clear()
    {
        using (SKSurface surface = Page.OpenPart(0, Page.FreeTop, Page.Width, Page.Height - Page.FreeTop)) surface.Canvas.Clear();
        Page.MarkChanged(Page.FreeTop, Page.Height);
        MoveTo(Page);
    }

    /// <summary>All letters are painted again, at the sizes that are drawn from now on.</summary>
    [MemberNotNull(nameof(_packer), nameof(Page))]
    public void MoveTo(Page page)
    {
        Page = page;
        _glyphs.Clear();
        _packer = new ShelfPacker(page.Width, page.Height - page.FreeTop);
        IsFull = false;
    }

    /// <summary>Finds the picture of a letter.</summary>
    /// <param name="x">Where it shall stand; moves to the whole pixel where the picture must be drawn.</param>
    public Glyph Find(FontFace face, ushort id, float size, float outline, ref float x)
    {
        int phases = size <= LargestPhasedSize ? Phases : 1;
        int steps = (int)MathF.Round(x * phases);
        int pixel = (int)MathF.Floor(steps / (float)phases);
        int phase = steps - pixel * phases;
        x = pixel;

        Key key = new Key(face, id, (int)(size * 8), phase, (int)(outline * 8));
        if (!_glyphs.TryGetValue(key, out Glyph? glyph))
        {
            glyph = Paint(key, size, outline, phase / (float)phases);
            _glyphs.Add(key, glyph);
        }
        return glyph;
    }

    private Glyph Paint(Key key, float size, float outline, float shift)
    {
        using SKFont font = new SKFont(key.Face.Typeface, size)
        {
            Subpixel = true,
            Hinting = SKFontHinting.None,
            Edging = SKFontEdging.Antialias,
        };
        using SKPath? path = font.GetGlyphPath(key.Id);
        SKRect bounds = path?.Bounds ?? default;
        if (bounds.IsEmpty && outline == 0) bounds = PictureOf(font, key.Id);
        if (bounds.IsEmpty) return s_nothing; // a space
        path?.Transform(SKMatrix.CreateTranslation(shift, 0));
        bounds.Offset(shift, 0);
        bounds.Inflate(outline, outline);
        bounds.Bottom += outline;
        SKRectI box = SKRectI.Ceiling(bounds, outwards: true);
        if (!_packer.TryPlace(box.Width + Padding, box.Height + Padding, out int left, out int top))
        {
            IsFull = true;
            return s_nothing;
        }
        top += Page.FreeTop;
        using (SKSurface surface = Page.OpenPart(left, top, box.Width, box.Height))
        {
            surface.Canvas.Translate(-box.Left, -box.Top);
            if (outline > 0)
            {
                PaintOutline(surface.Canvas, path!, outline);
            }
            else
            {
                PaintFill(surface.Canvas, font, key.Id, shift);
            }
        }
        Page.MarkChanged(top, top + box.Height);
        return new Glyph(box.Left, box.Top, box.Width, box.Height, left, top);
    }

    /// <summary>Many fonts with colours hold pictures in place of outlines.</summary>
    private static SKRect PictureOf(SKFont font, ushort id)
    {
        font.GetGlyphWidths([id], out SKRect[] bounds);
        return bounds[0];
    }

    /// <summary>White, because the colour comes with the vertices. Heavier below, as if lit from above.</summary>
    private static void PaintOutline(SKCanvas canvas, SKPath path, float width)
    {
        using SKPaint paint = new SKPaint
        {
            IsAntialias = true,
            Color = SKColors.White,
            Style = SKPaintStyle.StrokeAndFill,
            StrokeWidth = width * 2,
            StrokeJoin = SKStrokeJoin.Round,
        };
        canvas.DrawPath(path, paint);
        canvas.Translate(0, width * 0.6f);
        canvas.DrawPath(path, paint);
    }

    /// <summary>As text and not as a path: Skia then strengthens thin strokes, and small letters stay readable.</summary>
    private static void PaintFill(SKCanvas canvas, SKFont font, ushort id, float shift)
    {
        using SKPaint paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        using SKTextBlobBuilder builder = new SKTextBlobBuilder();
        builder.AddRun([id], font, new SKPoint(0, 0));
        using SKTextBlob? letter = builder.Build();
        canvas.DrawText(letter, shift, 0, paint);
    }
}
