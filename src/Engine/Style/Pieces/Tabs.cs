/*
 * Draws the grounds of tabs and chips, each in an idle and an active form. Bake registers four
 * recipes that call the Paint methods; the constructor finds the sprites by the same names, and
 * Ground and ChipGround pick one by isActive and stretch it to the caller's box.
 */
using Dravo.Engine.Drawing;
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>Tabs change the page below them; chips filter the list below them.</summary>
public sealed class Tabs(Canvas canvas)
{
    private const float Radius = 9;

    private readonly Sprite _idle = canvas.Find("tab.idle");
    private readonly Sprite _active = canvas.Find("tab.active");
    private readonly Sprite _chip = canvas.Find("chip");
    private readonly Sprite _activeChip = canvas.Find("chip.active");

    public static void Bake(RecipeBook book)
    {
        book.AddStretchable("tab.idle", 40, 36, 3, 13, (pen, box) => PaintTab(pen, box, false));
        // Baked 5 higher than the idle tab, 41 against 36, the same difference that Ground makes
        // between the drawn boxes.
        book.AddStretchable("tab.active", 40, 41, 3, 13, (pen, box) => PaintTab(pen, box, true));
        book.AddStretchable("chip", 32, 32, 7, 11, (pen, box) => PaintChip(pen, box, false));
        book.AddStretchable("chip.active", 32, 32, 7, 11, (pen, box) => PaintChip(pen, box, true));
    }

    /// <summary>One tab without its title. The active one stands out by five pixels.</summary>
    public void Ground(Box box, bool isActive)
    {
        // Only the upper edge moves, because the height loses what Y gains. With Y 100 and height
        // 36, an idle tab covers 102 to 136 and an active one 97 to 136.
        float rise = isActive ? -3 : 2;
        canvas.Stretch(isActive ? _active : _idle, new Box(box.X, box.Y + rise, box.Width, box.Height - rise));
    }

    /// <summary>The brass edge on which tabs stand.</summary>
    public void Edge(Box box) => canvas.Fill(box, new Tint(Palette.BrassLight, Palette.Brass));

    public void ChipGround(Box box, bool isActive) => canvas.Stretch(isActive ? _activeChip : _chip, box);

    private static void PaintTab(Pen pen, Box box, bool isActive)
    {
        SKPath outline = pen.RoundTop(box, Radius);
        // Inset by 1.7 at the left, top and right only: the height loses 1.7 just once, so the
        // body runs down to the lower edge and no rim closes it there.
        SKPath body = pen.RoundTop(new Box(box.X + 1.7f, box.Y + 1.7f, box.Width - 3.4f, box.Height - 1.7f), Radius - 1);
        pen.Stroke(outline, Palette.Ink, 3);
        if (isActive)
        {
            pen.Brass(outline);
            pen.Fill(body, Colours.Hex(0x5A70BC), Colours.Hex(0x2F3D73));
            pen.Fill(body, Colours.Hex(0xFFE6A6).Fade(74), Colours.Hex(0xFFE6A6).Fade(0));
        }
        else
        {
            pen.Fill(outline, Colours.Hex(0x5467A4), Colours.Hex(0x2C3867));
            pen.Fill(body, Colours.Hex(0x2A3664), Colours.Hex(0x1B2447));
        }
    }

    private static void PaintChip(Pen pen, Box box, bool isActive)
    {
        SKPath outline = pen.Round(box, 8);
        pen.Shadow(outline, 2, 3, 110);
        // Reaches 1.5 beyond the outline and is painted first, so the fills below leave it visible
        // as a dark rim.
        pen.Fill(pen.Round(box.Inset(-1.5f), 9), Palette.Ink);
        if (isActive)
        {
            pen.Brass(outline);
            pen.Fill(pen.Round(box.Inset(2), 6.5f), Colours.Hex(0x6478C8), Colours.Hex(0x35458A));
        }
        else
        {
            pen.Fill(outline, Colours.Hex(0x5467A4), Colours.Hex(0x2C3867));
            pen.Fill(pen.Round(box.Inset(1.2f), 6.5f), Colours.Hex(0x2A3664), Colours.Hex(0x1B2447));
        }
    }
}
