/*
 * Paints small marks once as sprites and draws the dots and name plates from them. Bake registers
 * each painter under a name, and the fields find their sprites by the same names, so both must
 * change together. Stars and the level mark are only baked here. The painters work from back to
 * front: each smaller shape covers the middle of the one before and leaves a rim of it.
 */
using Dravo.Engine.Drawing;
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>Small marks on other pieces: stars, levels, red dots and name plates.</summary>
public sealed class Badges(Canvas canvas)
{
    /// <summary>
    /// Parts small stars from large ones: of the baked radii 20 stays below and 50 gets the glow,
    /// the bright rim and the wide margin. Facets are painted at both sizes.
    /// </summary>
    private const float LargestFacetStar = 24;

    private static readonly SKColor[] s_dotColours = [Colours.Hex(0xE2403A), Colours.Hex(0xBE1428)];

    private readonly Sprite _dot = canvas.Find("dot");
    private readonly Sprite _wideDot = canvas.Find("dot.wide");
    private readonly Sprite _plate = canvas.Find("plate");

    public static void Bake(RecipeBook book)
    {
        foreach (int radius in new[] { 20, 50 })
        {
            // Room for what reaches past the box, above all the glow of the large star. Empty
            // stars share the margin though they have no glow.
            float margin = radius > LargestFacetStar ? 40 : 5;
            book.Add($"star.{radius}", radius * 2, radius * 2, margin, (pen, box) => PaintStar(pen, box, true));
            book.Add($"star.{radius}.empty", radius * 2, radius * 2, margin, (pen, box) => PaintStar(pen, box, false));
        }
        book.Add("level", 34, 34, 6, PaintLevel);
        book.Add("dot", 14, 14, 5, PaintDot);
        // The last number equals the corner radius in the painter, 8 here and 13 for the plate;
        // keep them in step.
        book.AddStretchable("dot.wide", 24, 16, 5, 8, PaintWideDot);
        book.AddStretchable("plate", 40, 26, 10, 13, PaintPlate);
    }

    /// <summary>A red dot that may have room for a number.</summary>
    public void DotGround(Box box)
    {
        // The wide dot has two round ends of radius 8, so 16 is its least width. The height of the
        // box only centres the dot: 10 by 30 still gives 12 by 12.
        if (box.Width < 16) canvas.Draw(_dot, Box.Around(box.MidX, box.MidY, 12, 12));
        else canvas.StretchAcross(_wideDot, Box.Around(box.MidX, box.MidY, box.Width, 16));
    }

    /// <summary>A name plate without its name.</summary>
    public void PlateGround(Box box) => canvas.StretchAcross(_plate, box);

    private static void PaintStar(Pen pen, Box box, bool isFull)
    {
        (float x, float y, float radius) = (box.MidX, box.MidY, box.Width / 2);
        SKPath star = pen.Star(5, x, y, radius, radius / 2);
        if (isFull && radius > LargestFacetStar)
        {
            pen.Glow(star, Colours.Hex(0xFFB52E).Fade(150), radius * 0.35f);
        }
        // Drawn before the fill, which hides the inner half of the line. Radius 20 gives a width
        // of 5.2; radius 50 would give 13 and is held at 9.
        pen.Stroke(star, isFull ? Colours.Hex(0x5A2606) : Palette.Ink, Math.Clamp(radius * 0.26f, 2.2f, 9));
        if (!isFull)
        {
            pen.Fill(star, Colours.Hex(0x2A335A), Colours.Hex(0x3C4775));
            return;
        }
        if (radius > LargestFacetStar)
        {
            pen.Stroke(star, Colours.Hex(0xFFE9A0), 3);
        }
        pen.Fill(star, Colours.Hex(0xFFE8B3), Colours.Hex(0xED8616));
        SKPath inner = pen.Star(5, x, y, radius * 0.9f, radius * 0.45f);
        pen.Stroke(inner, Colours.Hex(0xFFF7C8).Fade(120), MathF.Max(0.6f, radius * 0.05f));
        PaintFacets(pen, x, y, radius);
    }

    /// <summary>Every second side of the five points lies in the shade.</summary>
    private static void PaintFacets(Pen pen, float x, float y, float radius)
    {
        for (int i = 0; i < 5; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / 5);
            (float innerSin, float innerCos) = MathF.SinCos((i + 0.5f) * MathF.Tau / 5);
            // Centre, tip and the next notch clockwise; for i = 0 the tip is straight above the
            // centre. The notch at half the radius repeats the inner radius given to the star.
            SKPath facet = pen.Polygon(
                x, y, x + sin * radius, y - cos * radius, x + innerSin * radius / 2, y - innerCos * radius / 2);
            pen.Fill(facet, Colours.Hex(0xA84A00).Fade(66));
        }
    }

    private static void PaintLevel(Pen pen, Box box)
    {
        // Builds a new path for each call, because Transform changes the path in place. The
        // hexagon starts around 0, 0 so that the stretch by 1.04 keeps it centred.
        SKPath Hexagon(float radius)
        {
            SKPath path = pen.Regular(6, 0, 0, radius);
            path.Transform(SKMatrix.CreateScaleTranslation(1.04f, 1, box.MidX, box.MidY));
            return path;
        }
        float full = box.Width / 2;
        pen.Shadow(Hexagon(full), 2, 2, 150);
        pen.Stroke(Hexagon(full), Palette.Ink, 3.5f);
        pen.Brass(Hexagon(full));
        pen.Fill(Hexagon(full - 2), Palette.BrassLine);
        pen.Fill(Hexagon(full - 2.8f), Colours.Hex(0x4A5FA8), Colours.Hex(0x1E2952));
    }

    private static void PaintDot(Pen pen, Box box)
    {
        (float x, float y, float radius) = (box.MidX, box.MidY, box.Width / 2);
        pen.Shadow(pen.Circle(x, y, radius + 1), 1, 2, 160);
        pen.Fill(pen.Circle(x, y, radius + 1.5f), Colours.Hex(0xFFF3E0));
        pen.Fill(pen.Circle(x, y, radius), s_dotColours[0], s_dotColours[1]);
        pen.Fill(pen.Circle(x - radius * 0.28f, y - radius * 0.36f, radius * 0.28f), SKColors.White.Fade(190));
    }

    private static void PaintWideDot(Pen pen, Box box)
    {
        pen.Shadow(pen.Round(box, 8), 1, 2, 160);
        // A negative inset grows the box, so a rim of 1.6 stays visible around the red.
        pen.Fill(pen.Round(box.Inset(-1.6f), 10), Colours.Hex(0xFFF3E0));
        pen.Fill(pen.Round(box, 8), s_dotColours[0], s_dotColours[1]);
    }

    private static void PaintPlate(Pen pen, Box box)
    {
        pen.Shadow(pen.Round(box, 13), 2, 4, 140);
        pen.Fill(pen.Round(box.Inset(-1.5f), 14), Palette.Ink);
        pen.Brass(pen.Round(box, 13));
        pen.Fill(pen.Round(box.Inset(1.6f), 11.5f), Colours.Hex(0x3A4A86), Colours.Hex(0x18204A));
    }
}
