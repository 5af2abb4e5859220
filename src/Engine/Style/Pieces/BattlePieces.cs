/*
 * Registers the sprites that battles need and holds their painters. Bake only hands each painter
 * over with a name and a size; the drawing happens when the recipe book calls it. The three rage
 * pieces share the size 110 and derive their stroke from RingWidth in the same way, so that
 * trough, ring and glow lie exactly on each other.
 */
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>What only battles need: the clock's plate, the ring that tells a fighter's rage, and the places of a line-up.</summary>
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
        book.Add("place", 66, 32, 8, static (pen, box) => PaintPlace(pen, box, isTaken: false));
        book.Add("place.taken", 66, 32, 14, static (pen, box) => PaintPlace(pen, box, isTaken: true));
    }

    /// <summary>It hangs from the upper edge of the screen.</summary>
    private static void PaintClock(Pen pen, Box box)
    {
        // A larger inset draws in the sides and lifts the lower edge, while the upper edge stays
        // at -8, above the box. A negative inset gives the dark rim.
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
        // A stroke spreads to both sides of its line: radius 55 - 3.5 - 1 = 50.5 covers 47 to 54
        // and leaves one pixel of ink outside. PaintRing and PaintReady use the same radius.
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
        // Keeps the glow out of the middle, inside radius 55 - 7 - 2 = 46. The clip stays on for
        // the rest of the painter, but the ring begins at 47 and is not cut.
        pen.Canvas.ClipPath(pen.Circle(box.MidX, box.MidY, box.Width / 2 - RingWidth - 2), SKClipOperation.Difference, antialias: true);
        // The same glow is laid on three times to make it denser.
        for (int i = 0; i < 3; i++) pen.Glow(circle, Colours.Hex(0xFFB52E), 13);
        pen.Glow(circle, Colours.Hex(0xFFE9A0), 5);
        pen.Stroke(pen.Circle(box.MidX, box.MidY, box.Width / 2 - RingWidth / 2 - 1), Colours.Hex(0xFFF8DC), Colours.Hex(0xFFC84A), RingWidth);
    }

    /// <summary>A round plate that lies flat; that of a fighter is of brass and shines.</summary>
    private static void PaintPlace(Pen pen, Box box, bool isTaken)
    {
        const float thickness = 5;
        // The upper face leaves 5 pixels below it for the side of the plate. Inset 4 in 66 by 32
        // gives a face at (4, 2), 58 wide and 23 high.
        SKPath Top(float inset) => pen.Oval(new Box(inset, inset * 0.5f, box.Width - inset * 2, box.Height - thickness - inset));
        if (isTaken) pen.Glow(pen.Oval(box), Colours.Hex(0x6FC3FF).Fade(200), 6);
        else pen.Shadow(pen.Oval(box), 2, 3, 130);
        pen.Fill(pen.Oval(box.Inset(-1)), Palette.Ink);
        pen.Fill(pen.Oval(new Box(0, thickness, box.Width, box.Height - thickness)), isTaken ? Palette.BrassDark : Colours.Hex(0x1A2350));
        if (isTaken) pen.Brass(Top(0));
        else pen.Fill(Top(0), Colours.Hex(0x8CA0E4), Colours.Hex(0x5669B4));
        pen.Fill(Top(isTaken ? 4 : 2), isTaken ? Colours.Hex(0x2F7FD6) : Colours.Hex(0x33447F), isTaken ? Colours.Hex(0x8FD6FF) : Colours.Hex(0x4A5EA8));
    }
}
