/*
 * Bakes the portrait ring and the plus as stacked discs, large to small, so that a visible band is
 * what the next disc leaves uncovered; Plus draws the second sprite, found by its baked name.
 */
using Dravo.Engine.Drawing;
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>Round brass frames: the ring of portraits and the small plus beside a currency.</summary>
public sealed class Medals(Canvas canvas)
{
    private readonly Sprite _plus = canvas.Find("plus");

    public static void Bake(RecipeBook book)
    {
        book.Add("portrait.ring", 96, 96, 16, PaintRing);
        book.Add("plus", 24, 24, 1, PaintPlus);
    }

    /// <summary>The small green button that gets more of something.</summary>
    public void Plus(Box box) => canvas.Draw(_plus, box);

    private static void PaintRing(Pen pen, Box box)
    {
        (float x, float y, float radius) = (box.MidX, box.MidY, box.Width / 2);
        pen.Canvas.ClipPath(pen.Circle(x, y, radius - 7), SKClipOperation.Difference, antialias: true);
        pen.Shadow(pen.Circle(x, y, radius), 4, 6, 170);
        pen.Fill(pen.Circle(x, y, radius + 2), Palette.Ink);
        pen.Brass(pen.Circle(x, y, radius));
        pen.Stroke(pen.Circle(x, y, radius - 1), SKColors.White.Fade(90), 1);
        pen.Fill(pen.Circle(x, y, radius - 5), Palette.BrassLine);
        pen.Fill(pen.Circle(x, y, radius - 6), Palette.Ink);
    }

    private static void PaintPlus(Pen pen, Box box)
    {
        (float x, float y) = (box.MidX, box.MidY);
        pen.Fill(pen.Circle(x, y, 12.5f), Palette.Ink);
        pen.Brass(pen.Circle(x, y, 11.5f));
        // The brass stays visible as a rim from 9.6 to 11.5.
        pen.Fill(pen.Circle(x, y, 9.6f), Colours.Hex(0x8FE06B), Colours.Hex(0x2F8C3E));
        pen.Fill(pen.Round(Box.Around(x, y, 11, 2.8f), 1), SKColors.White);
        pen.Fill(pen.Round(Box.Around(x, y, 2.8f, 11), 1), SKColors.White);
    }
}
