using SkiaSharp;

namespace Dravo.Engine.Style;

public sealed partial class Pen
{
    public SKPath Rectangle(Box box) => Keep(path => path.AddRect(box.ToRect()));

    public SKPath Round(Box box, float radius) => Keep(path => path.AddRoundRect(box.ToRect(), radius, radius));

    public SKPath Circle(float x, float y, float radius) => Keep(path => path.AddCircle(x, y, radius));

    public SKPath Oval(Box box) => Keep(path => path.AddOval(box.ToRect()));

    public SKPath Diamond(float x, float y, float width, float height)
    {
        return Polygon(x, y - height, x + width, y, x, y + height, x - width, y);
    }

    /// <param name="points">x, y, x, y …</param>
    public SKPath Polygon(params float[] points)
    {
        return Keep(path =>
        {
            path.MoveTo(points[0], points[1]);
            for (int i = 2; i < points.Length; i += 2)
            {
                path.LineTo(points[i], points[i + 1]);
            }
            path.Close();
        });
    }

    /// <summary>A polygon with all corners on a circle.</summary>
    /// <param name="turn">Degrees from the top to the first corner.</param>
    public SKPath Regular(int corners, float x, float y, float radius, float turn = 0)
    {
        return Star(corners, x, y, radius, radius, turn);
    }

    /// <param name="inner">Distance of every second corner from the centre.</param>
    public SKPath Star(int points, float x, float y, float radius, float inner, float turn = 0)
    {
        int corners = inner == radius ? points : points * 2;
        var places = new float[corners * 2];
        for (int i = 0; i < corners; i++)
        {
            (float sin, float cos) = MathF.SinCos(turn * MathF.PI / 180 + i * MathF.Tau / corners);
            float distance = i % 2 == 0 ? radius : inner;
            places[i * 2] = x + sin * distance;
            places[i * 2 + 1] = y - cos * distance;
        }
        return Polygon(places);
    }

    /// <summary>Rounded at the top only, like a tab.</summary>
    public SKPath RoundTop(Box box, float radius)
    {
        using SKRoundRect shape = new SKRoundRect();
        SKPoint round = new SKPoint(radius, radius);
        shape.SetRectRadii(box.ToRect(), [round, round, SKPoint.Empty, SKPoint.Empty]);
        return Keep(path => path.AddRoundRect(shape));
    }

    /// <summary>A box with hollow corners. The inset keeps the arcs around the same centres, so that frames stay even.</summary>
    public SKPath Scooped(Box box, float radius, float inset = 0)
    {
        float arc = radius + inset;
        float start = MathF.Sqrt(MathF.Max(0, arc * arc - inset * inset));
        Box inner = box.Inset(inset);
        return Keep(path =>
        {
            void Scoop(float x, float y) => path.ArcTo(arc, arc, 0, SKPathArcSize.Small, SKPathDirection.CounterClockwise, x, y);
            path.MoveTo(box.X + start, inner.Y);
            path.LineTo(box.Right - start, inner.Y);
            Scoop(inner.Right, box.Y + start);
            path.LineTo(inner.Right, box.Bottom - start);
            Scoop(box.Right - start, inner.Bottom);
            path.LineTo(box.X + start, inner.Bottom);
            Scoop(inner.X, box.Bottom - start);
            path.LineTo(inner.X, box.Y + start);
            Scoop(box.X + start, inner.Y);
            path.Close();
        });
    }

    /// <summary>A path in the notation of SVG: "M0 0L10 0…".</summary>
    public SKPath Svg(string data)
    {
        return Keep(SKPath.ParseSvgPathData(data) ?? throw new ContentException($"This is no path: {data}"));
    }

    /// <summary>Frees the path together with this pen.</summary>
    public SKPath Keep(SKPath path)
    {
        _paths.Add(path);
        return path;
    }

    private SKPath Keep(Action<SKPath> build)
    {
        SKPath path = Keep(new SKPath());
        build(path);
        return path;
    }
}
