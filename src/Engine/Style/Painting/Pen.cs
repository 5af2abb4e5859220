using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>A colour at a place of a gradient, 0 to 1.</summary>
public readonly record struct Stop(float Place, SKColor Colour);

/// <summary>
/// Paints with SkiaSharp in the few ways this style needs. Used while baking only; the running game draws sprites.
/// Paths made by a pen belong to it and are freed with it.
/// </summary>
public sealed partial class Pen(SKCanvas canvas) : IDisposable
{
    private readonly List<SKPath> _paths = [];

    public SKCanvas Canvas => canvas;

    public void Dispose()
    {
        foreach (SKPath path in _paths)
        {
            path.Dispose();
        }
    }

    public void Fill(SKPath path, SKColor colour)
    {
        using SKPaint paint = CreatePaint();
        paint.Color = colour;
        canvas.DrawPath(path, paint);
    }

    /// <summary>A gradient from the top of the path to its bottom.</summary>
    public void Fill(SKPath path, SKColor top, SKColor bottom)
    {
        SKRect bounds = path.Bounds;
        Fill(path, new SKPoint(0, bounds.Top), new SKPoint(0, bounds.Bottom), new Stop(0, top), new Stop(1, bottom));
    }

    public void Fill(SKPath path, SKPoint from, SKPoint to, params Stop[] stops)
    {
        using SKShader shader = SKShader.CreateLinearGradient(from, to, ColoursOf(stops), PlacesOf(stops), SKShaderTileMode.Clamp);
        Fill(path, shader);
    }

    public void Fill(SKPath path, SKShader shader)
    {
        using SKPaint paint = CreatePaint();
        paint.Shader = shader;
        canvas.DrawPath(path, paint);
    }

    /// <summary>Light that fades away from a point.</summary>
    public void Light(SKPath path, float x, float y, float radius, SKColor colour)
    {
        using SKShader shader = SKShader.CreateRadialGradient(
            new SKPoint(x, y), radius, [colour, colour.WithAlpha(0)], SKShaderTileMode.Clamp);
        Fill(path, shader);
    }

    public void Stroke(SKPath path, SKColor colour, float width)
    {
        using SKPaint paint = CreateStroke(width);
        paint.Color = colour;
        canvas.DrawPath(path, paint);
    }

    /// <summary>A stroke with a gradient from the top of the path to its bottom.</summary>
    public void Stroke(SKPath path, SKColor top, SKColor bottom, float width)
    {
        SKRect bounds = path.Bounds;
        using SKShader shader = SKShader.CreateLinearGradient(
            new SKPoint(0, bounds.Top), new SKPoint(0, bounds.Bottom + 0.1f), [top, bottom], SKShaderTileMode.Clamp);
        using SKPaint paint = CreateStroke(width);
        paint.Shader = shader;
        canvas.DrawPath(path, paint);
    }

    /// <summary>Fills the path, or makes it a line if it has a width. Light falls from the upper left.</summary>
    public void Paint(SKPath path, Surface surface, float lineWidth = 0)
    {
        if (lineWidth > 0)
        {
            Stroke(path, surface.Lit, surface.Shaded, lineWidth);
            return;
        }
        SKRect bounds = path.Bounds;
        SKPoint from = new SKPoint(bounds.Left + bounds.Width * 0.3f, bounds.Top);
        SKPoint to = new SKPoint(bounds.Left + bounds.Width * 0.6f, bounds.Bottom);
        Fill(path, from, to, new Stop(0, surface.Lit), new Stop(1, surface.Shaded));
    }

    public void Glow(SKPath path, SKColor colour, float blur, float down = 0)
    {
        using SKMaskFilter filter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, blur);
        using SKPaint paint = CreatePaint();
        paint.Color = colour;
        paint.MaskFilter = filter;
        canvas.Save();
        canvas.Translate(0, down);
        canvas.DrawPath(path, paint);
        canvas.Restore();
    }

    public void Shadow(SKPath path, float down, float blur, int alpha) => Glow(path, Palette.Shadow.Fade(alpha), blur, down);

    /// <summary>The polished metal that frames everything.</summary>
    /// <param name="slant">How far the shine leans, in heights; 0 for sprites whose middle is repeated.</param>
    public void Brass(SKPath path, float slant = 0.25f)
    {
        SKRect bounds = path.Bounds;
        Fill(
            path,
            new SKPoint(bounds.Left, bounds.Top),
            new SKPoint(bounds.Left + bounds.Height * slant, bounds.Bottom),
            new Stop(0, Palette.BrassHighlight),
            new Stop(0.12f, Palette.BrassLight),
            new Stop(0.42f, Palette.Brass),
            new Stop(0.72f, Palette.BrassDark),
            new Stop(0.9f, Palette.Brass),
            new Stop(1, Colours.Hex(0x9A6329)));
    }

    /// <summary>The shining frame of a quality, from corner to corner of its box.</summary>
    public void Frame(SKPath path, Box box, QualityColours colours) => Fill(
        path,
        new SKPoint(0, 0),
        new SKPoint(box.Right, box.Bottom),
        new Stop(0, colours.Light),
        new Stop(0.35f, colours.Mid),
        new Stop(0.8f, colours.Dark),
        new Stop(1, colours.Mid));

    /// <summary>Paints inside a path only.</summary>
    public void Within(SKPath clip, Action paint)
    {
        canvas.Save();
        canvas.ClipPath(clip, SKClipOperation.Intersect, antialias: true);
        paint();
        canvas.Restore();
    }

    /// <summary>Paints in another frame, for example mirrored or at another size.</summary>
    public void Within(SKMatrix frame, Action paint)
    {
        canvas.Save();
        canvas.Concat(in frame);
        paint();
        canvas.Restore();
    }

    private static SKPaint CreatePaint() => new() { IsAntialias = true };

    private static SKPaint CreateStroke(float width) => new()
    {
        IsAntialias = true,
        Style = SKPaintStyle.Stroke,
        StrokeWidth = width,
        StrokeJoin = SKStrokeJoin.Round,
        StrokeCap = SKStrokeCap.Round,
    };

    private static SKColor[] ColoursOf(Stop[] stops) => Array.ConvertAll(stops, stop => stop.Colour);

    private static float[] PlacesOf(Stop[] stops) => Array.ConvertAll(stops, stop => stop.Place);
}
