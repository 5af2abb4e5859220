using Dravo.Engine.Style;
using Dravo.Engine.Text;

namespace Dravo.Engine.Drawing;

/// <summary>Places baked sprites and texts. Everything is given in design pixels; only this class knows the real ones.</summary>
public sealed partial class Canvas(DrawList list, SpriteAtlas atlas, TextPainter text)
{
    private readonly Sprite _solid = atlas.Find("solid");

    public DrawList List => list;

    public float Scale => atlas.Scale;

    /// <summary>A white spot, taken from the middle of a sprite where all neighbours are white too.</summary>
    public Source Solid => SourceOf(_solid, 3, 3, 5, 5);

    public Sprite Find(string name) => atlas.Find(name);

    /// <summary>The whole sprite at its own size.</summary>
    public void Draw(Sprite sprite, float x, float y, Tint? tint = null)
    {
        Draw(sprite, new Box(x, y, sprite.Width, sprite.Height), tint);
    }

    /// <summary>The whole sprite, scaled to a box. Its margin lies outside.</summary>
    public void Draw(Sprite sprite, Box box, Tint? tint = null)
    {
        sprite = atlas.SharpFor(sprite, box.Width);
        float x = sprite.Margin * box.Width / sprite.Width;
        float y = sprite.Margin * box.Height / sprite.Height;
        Box target = new Box(Snap(box.X) - x, Snap(box.Y) - y, box.Width + x * 2, box.Height + y * 2);
        Add(sprite, 0, 0, sprite.Width + sprite.Margin * 2, sprite.Height + sprite.Margin * 2, target, tint ?? Tint.None);
    }

    /// <summary>Part of a sprite, for progress and cooldowns.</summary>
    public void Draw(Sprite sprite, Box box, SpriteFill fill, Tint? tint = null)
    {
        if (fill.IsRadial)
        {
            sprite = atlas.SharpFor(sprite, box.Width);
            DrawWedge(SourceOf(sprite, sprite.Margin, sprite.Margin, sprite.Width + sprite.Margin, sprite.Height + sprite.Margin), box, fill, tint);
            return;
        }
        PushClip(fill.PartOf(box));
        if (sprite.IsStretchable)
        {
            Stretch(sprite, box, tint);
        }
        else
        {
            Draw(sprite, box, tint);
        }
        PopClip();
    }

    /// <summary>Fills a box; corners keep their shape, the middle stretches.</summary>
    public void Stretch(Sprite sprite, Box box, Tint? tint = null)
    {
        // In a box smaller than its borders the corners shrink.
        float shrink = MathF.Min(1, MathF.Min(box.Width / 2 / sprite.Recipe.BorderX, box.Height / 2 / sprite.Recipe.BorderY));
        Stretch(sprite, box, tint ?? Tint.None, shrink, sprite.Recipe.BorderX, sprite.Recipe.BorderY);
    }

    /// <summary>Fills a box with rounded ends: the sprite is scaled to the height, only the middle stretches.</summary>
    public void StretchAcross(Sprite sprite, Box box, Tint? tint = null)
    {
        float size = box.Height / sprite.Height;
        Stretch(sprite, box, tint ?? Tint.None, size, sprite.Recipe.BorderX, sprite.Height / 2);
    }

    /// <summary>Fills a box with copies of a pattern.</summary>
    public void Repeat(Sprite sprite, Box box, Tint? tint = null)
    {
        PushClip(box);
        for (float y = box.Y; y < box.Bottom; y += sprite.Height)
        {
            for (float x = box.X; x < box.Right; x += sprite.Width)
            {
                Draw(sprite, x, y, tint);
            }
        }
        PopClip();
    }

    /// <summary>A plain rectangle.</summary>
    public void Fill(Box box, Tint tint)
    {
        (float left, float top) = (Snap(box.X), Snap(box.Y));
        Box target = new Box(left, top, Snap(box.Right) - left, Snap(box.Bottom) - top);
        list.Add(Solid, Scaled(target), tint);
    }

    /// <summary>Any convex shape, whose corners are shares of the box, clockwise.</summary>
    public void FillShape(Box box, ReadOnlySpan<System.Numerics.Vector2> corners, Tint tint) => list.AddShape(Solid, Scaled(box), corners, tint);

    /// <summary>Part of a sprite, given in design pixels from the corner of its margin.</summary>
    public void Add(Sprite sprite, float left, float top, float right, float bottom, Box target, Tint tint)
    {
        list.Add(SourceOf(sprite, left, top, right, bottom), Scaled(target), tint);
    }

    public Source SourceOf(Sprite sprite, float left, float top, float right, float bottom)
    {
        SpritePlace place = sprite.Place ?? atlas.Place(sprite);
        return new Source(
            place.Page,
            place.U + left * place.PerPixelU,
            place.V + top * place.PerPixelV,
            place.U + right * place.PerPixelU,
            place.V + bottom * place.PerPixelV);
    }

    /// <summary>Edges between two screen pixels would look blurred.</summary>
    public float Snap(float value) => MathF.Round(value * Scale) / Scale;

    public Box Scaled(Box box) => new(box.X * Scale, box.Y * Scale, box.Width * Scale, box.Height * Scale);

    private void Stretch(Sprite sprite, Box box, Tint tint, float size, float borderX, float borderY)
    {
        float margin = sprite.Margin;
        (float left, float right) = (Snap(box.X), Snap(box.Right));
        (float top, float bottom) = (Snap(box.Y), Snap(box.Bottom));

        // Snapping may have made the box a pixel smaller; overlapping corners would show as a cross.
        float cornerX = MathF.Min(borderX * size, (right - left) / 2);
        float cornerY = MathF.Min(borderY * size, (bottom - top) / 2);
        ReadOnlySpan<float> xs = [left - margin * size, left + cornerX, right - cornerX, right + margin * size];
        ReadOnlySpan<float> ys = [top - margin * size, top + cornerY, bottom - cornerY, bottom + margin * size];
        ReadOnlySpan<float> us =
            [0, margin + borderX, margin + sprite.Width - borderX, sprite.Width + margin * 2];
        ReadOnlySpan<float> vs =
            [0, margin + borderY, margin + sprite.Height - borderY, sprite.Height + margin * 2];
        for (int row = 0; row < 3; row++)
        {
            float from = Math.Clamp((ys[row] - top) / box.Height, 0, 1);
            float to = Math.Clamp((ys[row + 1] - top) / box.Height, 0, 1);
            Tint part = tint.Top == tint.Bottom ? tint : tint.Part(from, to);
            for (int column = 0; column < 3; column++)
            {
                Box cell = new Box(xs[column], ys[row], xs[column + 1] - xs[column], ys[row + 1] - ys[row]);
                bool isHole = sprite.Recipe.IsHollow && row == 1 && column == 1;
                if (!isHole && cell.Width > 0.01f && cell.Height > 0.01f)
                {
                    Add(sprite, us[column], vs[row], us[column + 1], vs[row + 1], cell, part);
                }
            }
        }
    }
}
