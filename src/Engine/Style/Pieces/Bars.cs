/*
 * Draws horizontal meters by laying prepared sprites over each other. Bake registers a trough for
 * each baked height and a fill for each hue and height, and the field initialisers look the same
 * names up on the canvas, so the name patterns in both places have to stay alike. Draw chooses the
 * baked height nearest in size, then paints the trough, the pale rest, the clipped fill and the
 * text in that order.
 */
using Dravo.Engine.Drawing;
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>
/// A value serves as an index into s_hues and into the fills, and its name is part of the sprite
/// names, so order, colours and names change together.
/// </summary>
public enum BarHue
{
    Health,
    LowHealth,
    Enemy,
    Rage,
    Experience,
}

/// <summary>Health, rage, experience and progress.</summary>
public sealed class Bars(Canvas canvas)
{
    private const float MaxRadius = 7;

    private static readonly int[] s_heights = [7, 12, 18];

    private static readonly SKColor[] s_hues =
        [Palette.Health, Palette.LowHealth, Palette.Enemy, Palette.Rage, Palette.Experience];

    private readonly Sprite[] _troughs = Array.ConvertAll(s_heights, height => canvas.Find($"bar.{height}"));

    /// <summary>
    /// Hue runs in the outer loop and height in the inner one, so a fill lies at hue * 3 + size:
    /// Enemy at the middle height is 2 * 3 + 1 = 7.
    /// </summary>
    private readonly Sprite[] _fills = (
        from hue in Enum.GetNames<BarHue>()
        from height in s_heights
        select canvas.Find($"bar.{hue}.{height}")).ToArray();

    private readonly Sprite _fade = canvas.Find("fade");

    public static void Bake(RecipeBook book)
    {
        foreach (int height in s_heights)
        {
            float radius = RadiusOf(height);
            book.AddStretchable($"bar.{height}", 32, height, 3, radius, PaintTrough);
            foreach (BarHue hue in Enum.GetValues<BarHue>())
            {
                SKColor colour = s_hues[(int)hue];
                book.AddStretchable($"bar.{hue}.{height}", 32, height, 0, radius, (pen, box) => PaintFill(pen, box, colour));
            }
        }
    }

    /// <param name="value">0 to 1.</param>
    /// <param name="lost">Where the bar stood before the last blow; a pale rest shows what is gone.</param>
    public void Draw(Box box, float value, BarHue hue, string? text = null, float lost = 0)
    {
        // Index into s_heights: a bar 8 high takes the sprite of 7, one of 12 that of 12, and from
        // 16 on that of 18.
        int size = box.Height < 9 ? 0 : box.Height < 16 ? 1 : 2;
        canvas.StretchAcross(_troughs[size], box);
        if (lost > value)
        {
            // With a width of 200, a value of 0.5 and lost at 0.7, the rest begins 100 from the
            // left and is 40 wide.
            Box rest = new Box(box.X + box.Width * value, box.Y, box.Width * (lost - value), box.Height);
            canvas.Fill(rest, Palette.LostHealth.Fade(170));
        }
        if (value > 0)
        {
            DrawFill(_fills[(int)hue * s_heights.Length + size], box, value);
        }
        if (text != null)
        {
            float letters = Math.Clamp(box.Height * 0.8f, 11, 13);
            TextStyle style = TextRole.Number with { Size = letters, Colour = SKColors.White, Outline = 1.3f };
            canvas.Write(text, box.MidX, box.MidY + letters * 0.36f, style, 0.5f);
        }
    }

    private void DrawFill(Sprite sprite, Box box, float value)
    {
        Box filled = box with { Width = box.Width * value };
        // The sprite is stretched over the full box and then cut, because squeezing it into the
        // filled part would distort its rounded ends.
        canvas.PushClip(filled);
        canvas.StretchAcross(sprite, box);
        canvas.PopClip();
        if (value < 0.98f)
        {
            // The tip may not be wider than the fill, or it would stick out to the left of a
            // nearly empty bar.
            float tip = MathF.Min(8, filled.Width);
            canvas.Draw(_fade, new Box(filled.Right - tip, box.Y, tip, box.Height), SKColors.White.Fade(190));
        }
    }

    /// <summary>
    /// Heights 7, 12 and 18 give 3.5, 6 and 7: low bars end in half circles.
    /// </summary>
    private static float RadiusOf(float height) => MathF.Min(height / 2, MaxRadius);

    private static void PaintTrough(Pen pen, Box box)
    {
        float radius = RadiusOf(box.Height);
        pen.Fill(pen.Round(box.Inset(-2), radius + 2), Palette.Ink.Fade(235));
        pen.Stroke(pen.Round(box.Inset(-1), radius + 1), Palette.BrassLight.Fade(105), 1);
        pen.Fill(pen.Round(box, radius), Colours.Hex(0x060814), Colours.Hex(0x1A2140));
    }

    private static void PaintFill(Pen pen, Box box, SKColor hue)
    {
        SKPath outline = pen.Round(box, RadiusOf(box.Height));
        pen.Fill(
            outline,
            new SKPoint(0, 0),
            new SKPoint(0, box.Height),
            new Stop(0, hue.Lighter(0.42f)),
            new Stop(0.45f, hue),
            new Stop(1, hue.Darker(0.32f)));
        Box gloss = new Box(0, box.Height * 0.12f, box.Width, box.Height * 0.3f);
        pen.Within(outline, () => pen.Fill(pen.Rectangle(gloss), SKColors.White.Fade(110), SKColors.White.Fade(30)));
    }
}
