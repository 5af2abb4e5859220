/*
 * Bakes and draws the surfaces and lines inside windows. Bake registers cards, wells and pills;
 * the constructor finds them by name, together with fade, diamond and fill from Patterns.Bake. A
 * card is normally two sprites, a rim and a white body tinted on the spot, while Line and Wing
 * both build on DrawLine. Only sprites are kept, so the order of calls alone decides what lies on
 * top.
 */
using Dravo.Engine.Drawing;
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>What stands inside a window: raised cards, sunken wells, pills and ruled headings.</summary>
public sealed class Panels(Canvas canvas)
{
    private const float Radius = 10;

    private readonly Sprite _card = canvas.Find("card");
    private readonly Sprite _selectedCard = canvas.Find("card.selected");
    private readonly Sprite _wholeCard = canvas.Find("card.whole");
    private readonly Sprite _cardBody = canvas.Find("card.body");
    private readonly Sprite _well = canvas.Find("well");
    private readonly Sprite _pill = canvas.Find("pill");
    private readonly Sprite _fade = canvas.Find("fade");
    private readonly Sprite _diamond = canvas.Find("fill.diamond");
    private readonly Sprite _fill = canvas.Find("fill");

    public static void Bake(RecipeBook book)
    {
        book.AddFrame("card", 40, 40, 8, 14, (pen, box) => PaintCard(pen, box, false));
        // The selected card asks for 22 where the plain one has 8, as its glow reaches further out
        // than the shadow.
        book.AddFrame("card.selected", 40, 40, 22, 14, (pen, box) => PaintCard(pen, box, true));
        book.AddStretchable("card.whole", 40, 40, 8, 14, (pen, box) =>
        {
            PaintCard(pen, box, false);
            pen.Fill(pen.Round(box.Inset(1), Radius - 1), Palette.CardTop, Palette.CardBottom);
        });
        // White, because Card multiplies in its own colours: a selected card gets a lighter top
        // from the same sprite.
        book.AddStretchable("card.body", 40, 40, 1, 14, (pen, box) => pen.Fill(pen.Round(box, Radius - 1.5f), SKColors.White));
        book.AddStretchable("well", 40, 40, 2, 14, PaintWell);
        book.AddStretchable("pill", 48, 34, 8, 17, PaintPill);
    }

    public void Card(Box box, bool isSelected = false)
    {
        if (canvas.IsFaded && !isSelected)
        {
            // The rim under the body would show through.
            canvas.Stretch(_wholeCard, box);
            return;
        }
        canvas.Stretch(isSelected ? _selectedCard : _card, box);
        SKColor top = isSelected ? Palette.CardTop.Lighter(0.1f) : Palette.CardTop;
        // The body follows the rim and leaves 1 unit of it visible, or 2.5 when selected, so that
        // the brass shows.
        canvas.Stretch(_cardBody, box.Inset(isSelected ? 2.5f : 1), new Tint(top, Palette.CardBottom));
    }

    public void Well(Box box) => canvas.Stretch(_well, box);

    /// <summary>A dark lozenge for a number or a short line, also on top of the scene.</summary>
    public void Pill(Box box) => canvas.StretchAcross(_pill, box);

    /// <summary>Every second row of a list gets this light ground.</summary>
    public void RowLight(Box box) => canvas.Stretch(_fill, box, Palette.RowLight.Fade(20));

    /// <summary>A thin brass line that fades at both ends.</summary>
    public void Line(float x, float y, float width)
    {
        // Both halves are solid where they meet in the middle, and fade outwards.
        DrawLine(x, y, width / 2, false);
        DrawLine(x + width / 2, y, width / 2, true);
    }

    /// <summary>One half of a heading's line with its diamond, beside a title that is written by somebody else.</summary>
    public void Wing(Box box, bool fadesRight)
    {
        // The diamond sits at the end where the line is solid. In a box from 0 to 100 that fades
        // right, it covers 0 to 8 and the line runs from 9 to 100; otherwise the line ends at 91
        // and the diamond is centred on 96.
        float diamond = fadesRight ? box.X + 4 : box.Right - 4;
        DrawLine(fadesRight ? box.X + 9 : box.X, box.MidY, box.Width - 9, fadesRight);
        canvas.Draw(_diamond, Box.Around(diamond, box.MidY, 8, 8), Palette.BrassLight);
    }

    /// <summary>Brass round a picture of the world.</summary>
    /// <returns>The room for the picture.</returns>
    public Box Frame(Box box, float width)
    {
        // Three filled boxes, each over the last. With a width of 6 there are 2 units of ink
        // outside, 5 of brass and 1 of ink, then the picture. The width must exceed 1, or no brass
        // is left.
        canvas.Fill(box.Inset(-2), Palette.Ink);
        canvas.Fill(box, new Tint(Palette.BrassLight, Palette.BrassDark));
        canvas.Fill(box.Inset(width - 1), Palette.Ink);
        return box.Inset(width);
    }

    private void DrawLine(float x, float y, float width, bool fadesRight)
    {
        // The sprite is clear at 0 and solid at FadeLength. To fade right, its source runs
        // backwards from 64 to 0, which mirrors it without a second sprite.
        float from = fadesRight ? Patterns.FadeLength : 0;
        // Snapping keeps the thin line sharp, and the minimum of 1 keeps it from vanishing when
        // 1.5 snaps to nothing.
        Box line = new Box(x, canvas.Snap(y - 0.75f), width, MathF.Max(1, canvas.Snap(1.5f)));
        canvas.Add(_fade, from, 1, Patterns.FadeLength - from, 3, line, Palette.BrassLight.Fade(200));
    }

    private static void PaintCard(Pen pen, Box box, bool isSelected)
    {
        SKPath outline = pen.Round(box, Radius);
        if (isSelected)
        {
            pen.Glow(outline, Palette.SelectionGlow.Fade(190), 7);
        }
        pen.Shadow(outline, 3, 3, 110);
        pen.Fill(pen.Round(box.Inset(-1), Radius + 1), Palette.Ink.Fade(220));
        if (isSelected)
        {
            pen.Brass(outline);
        }
        else
        {
            pen.Fill(outline, Palette.CardRimTop, Palette.CardRimBottom);
        }
    }

    private static void PaintWell(Pen pen, Box box)
    {
        SKPath hole = pen.Round(box, Radius);
        // The same shape one unit lower: the hole covers the rest, and a light lip remains below
        // its bottom edge.
        pen.Fill(pen.Round(box.Move(0, 1), Radius), Palette.RowLight.Fade(42));
        pen.Fill(hole, Palette.WellTop.Fade(180), Palette.WellBottom.Fade(150));
        pen.Within(hole, () =>
        {
            // This box lies above the hole and overlaps it by 1. Clipped to the hole, only its
            // soft lower edge is seen, as a shadow falling in from the top; the 6 extra units at
            // the sides keep its ends out of sight.
            Box above = new Box(box.X - 6, box.Y - 12, box.Width + 12, 13);
            pen.Glow(pen.Rectangle(above), Palette.Shadow.Fade(150), 3);
        });
    }

    private static void PaintPill(Pen pen, Box box)
    {
        // Half the height as radius makes the ends half circles; at the baked height of 34 that is
        // 17, the border given in Bake.
        SKPath outline = pen.Round(box, box.Height / 2);
        pen.Shadow(outline, 2, 3, 100);
        pen.Fill(outline, Colours.Hex(0x0C1126).Fade(210), Colours.Hex(0x1E274C).Fade(210));
        pen.Stroke(pen.Round(box.Inset(0.5f), box.Height / 2), Palette.BrassLight.Fade(130), 1.1f);
    }
}
