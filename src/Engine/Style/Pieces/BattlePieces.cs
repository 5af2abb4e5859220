using Dravo.Engine.Drawing;
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>What only the screen over a battle needs: the plate of the clock and the ring that tells a fighter's rage.</summary>
public static class BattlePieces
{
    private const float RingWidth = 7;

    /// <summary>Painted only when a battle shows them.</summary>
    public static void Bake(RecipeBook book)
    {
        book.Add("battle.clock", 156, 54, 8, PaintClock);
        book.Add("rage.trough", 110, 110, 6, PaintTrough);
        book.Add("rage.ring", 110, 110, 0, PaintRing);
        book.Add("rage.ready", 110, 110, 34, PaintReady);
    }

    /// <summary>It hangs from the upper edge of the screen.</summary>
    private static void PaintClock(Pen pen, Box box)
    {
        SKPath Plate(float inset) => pen.Polygon(inset, -8, box.Width - inset, -8, box.Width - 16 - inset * 0.7f, box.Height - inset, 16 + inset * 0.7f, box.Height - inset);
        pen.Shadow(Plate(0), 3, 5, 150);
        pen.Fill(Plate(-1.5f), Palette.Ink);
        pen.Brass(Plate(0));
        pen.Fill(Plate(3), Palette.BrassLine);
        pen.Fill(Plate(4), Colours.Hex(0x2D3A6C), Colours.Hex(0x141A38));
    }

    private static void PaintTrough(Pen pen, Box box)
    {
        float radius = box.Width / 2;
        pen.Shadow(pen.Circle(box.MidX, box.MidY, radius), 2, 4, 160);
        pen.Fill(pen.Circle(box.MidX, box.MidY, radius), Palette.Ink);
        pen.Stroke(pen.Circle(box.MidX, box.MidY, radius - RingWidth / 2 - 1), Colours.Hex(0x2A3158), RingWidth);
    }

    private static void PaintRing(Pen pen, Box box)
    {
        float radius = box.Width / 2 - RingWidth / 2 - 1;
        pen.Stroke(pen.Circle(box.MidX, box.MidY, radius), Colours.Hex(0xFFE08A), Palette.Rage, RingWidth);
        pen.Stroke(pen.Circle(box.MidX, box.MidY, radius + 1.5f), SKColors.White.Fade(90), 1.6f);
    }

    private static void PaintReady(Pen pen, Box box)
    {
        SKPath circle = pen.Circle(box.MidX, box.MidY, box.Width / 2);
        pen.Canvas.ClipPath(pen.Circle(box.MidX, box.MidY, box.Width / 2 - RingWidth - 2), SKClipOperation.Difference, antialias: true);
        for (int i = 0; i < 3; i++) pen.Glow(circle, Colours.Hex(0xFFB52E), 13);
        pen.Glow(circle, Colours.Hex(0xFFE9A0), 5);
        pen.Stroke(pen.Circle(box.MidX, box.MidY, box.Width / 2 - RingWidth / 2 - 1), Colours.Hex(0xFFF8DC), Colours.Hex(0xFFC84A), RingWidth);
    }
}
