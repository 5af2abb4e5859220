using Dravo.Engine.Style;

namespace Dravo.Engine.Drawing;

public sealed partial class Canvas
{
    /// <summary>Smooth enough for the largest round frame; its rim covers the edge.</summary>
    private const int CircleCorners = 48;

    private static readonly Vector2 s_middle = new(0.5f, 0.5f);

    private static readonly Box s_wholeTexture = new(0, 0, 1, 1);

    /// <summary>A picture from outside of the atlas: a view of the 3D world or pixels made at run time.</summary>
    /// <param name="part">Which part of it is shown, 0 to 1 from its upper left corner; all of it if null.</param>
    public void Draw(Texture texture, Box box, Box? part = null, Tint? tint = null)
    {
        list.Add(SourceOf(texture, part ?? s_wholeTexture), Scaled(box), tint ?? Tint.None);
    }

    /// <summary>A part that may reach over the edges of the texture: there the picture begins anew.</summary>
    public void Repeat(Texture texture, Box box, Box part, Tint? tint = null)
    {
        (float width, float height) = (box.Width / part.Width, box.Height / part.Height);
        PushClip(box);
        for (float y = box.Y - (part.Y - MathF.Floor(part.Y)) * height; y < box.Bottom; y += height)
        {
            for (float x = box.X - (part.X - MathF.Floor(part.X)) * width; x < box.Right; x += width)
            {
                Draw(texture, new Box(x, y, width, height), tint: tint);
            }
        }
        PopClip();
    }

    /// <summary>Part of a texture, cut to a circle or an oval.</summary>
    public void DrawRound(Texture texture, Box box, Box? part = null, Tint? tint = null)
    {
        Source source = SourceOf(texture, part ?? s_wholeTexture);
        Vector2 last = OnCircle(0);
        for (int i = 1; i <= CircleCorners; i += 2)
        {
            (Vector2 next, Vector2 afterNext) = (OnCircle(i), OnCircle(i + 1));
            list.AddShape(source, Scaled(box), [s_middle, last, next, afterNext], tint ?? Tint.None);
            last = afterNext;
        }

        static Vector2 OnCircle(int corner)
        {
            (float sin, float cos) = MathF.SinCos(corner * MathF.Tau / CircleCorners);
            return s_middle + new Vector2(sin, -cos) / 2;
        }
    }

    private Source SourceOf(Texture texture, Box part)
    {
        int page = list.PageOf(texture);
        return texture.IsBottomUp
            ? new Source(page, part.X, 1 - part.Y, part.Right, 1 - part.Bottom)
            : new Source(page, part.X, part.Y, part.Right, part.Bottom);
    }

    /// <summary>A sector of a sprite that grows like the hand of a clock.</summary>
    private void DrawWedge(Source source, Box box, SpriteFill fill, Tint? tint)
    {
        const float firstCorner = 0.125f;
        float amount = Math.Clamp(fill.Amount, 0, 1);
        for (float from = 0; from < amount;)
        {
            // A piece ends at the next corner of the box or where the hand stands.
            float corner = (MathF.Floor((from + firstCorner) * 4 + 0.001f) + 1) / 4 - firstCorner;
            float to = MathF.Min(amount, corner);
            (Vector2 start, Vector2 end) = (OnEdge(from), OnEdge(to));
            list.AddShape(source, Scaled(box), [s_middle, start, end], tint ?? Tint.None);
            from = to;
        }

        Vector2 OnEdge(float turn)
        {
            (float sin, float cos) = MathF.SinCos(turn * MathF.Tau);
            float reach = 0.5f / MathF.Max(MathF.Abs(sin), MathF.Abs(cos));
            return s_middle + new Vector2(fill.From == FillFrom.Clockwise ? sin : -sin, -cos) * reach;
        }
    }
}
