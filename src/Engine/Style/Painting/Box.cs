using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>A place on the screen in design pixels.</summary>
public readonly record struct Box(float X, float Y, float Width, float Height)
{
    public float Right => X + Width;

    public float Bottom => Y + Height;

    public float MidX => X + Width / 2;

    public float MidY => Y + Height / 2;

    public static Box Around(float x, float y, float width, float height) => new(x - width / 2, y - height / 2, width, height);

    /// <summary>The same box, smaller by <paramref name="edge"/> on each side; larger if it is negative.</summary>
    public Box Inset(float edge) => new(X + edge, Y + edge, Width - edge * 2, Height - edge * 2);

    public Box Move(float x, float y) => this with { X = X + x, Y = Y + y };

    public Box Intersect(Box other)
    {
        float left = MathF.Max(X, other.X);
        float top = MathF.Max(Y, other.Y);
        float width = MathF.Min(Right, other.Right) - left;
        float height = MathF.Min(Bottom, other.Bottom) - top;
        return new Box(left, top, MathF.Max(0, width), MathF.Max(0, height));
    }

    public SKRect ToRect() => new(X, Y, Right, Bottom);
}
