/*
 * Registers the recipes for hero pictures in a RecipeBook. Bake adds a ground and a frame for each
 * quality, then one shade, stage, set of rays and pedestal. The painters keep no state; they work
 * from the pen and box they are given, and later strokes cover earlier ones.
 */
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>What pictures of heroes stand on: grounds and frames in the colours of quality, and a lit stage.</summary>
public static class HeroPictures
{
    private const float Radius = 7;

    public static void Bake(RecipeBook book)
    {
        foreach (Quality quality in Enum.GetValues<Quality>())
        {
            QualityColours colours = QualityColours.Of(quality);
            book.AddStretchable($"picture.{quality}", 32, 96, 0, 10, (pen, box) =>
                pen.Fill(pen.Round(box, Radius), colours.Mid.Lighter(0.1f), colours.Dark.Darker(0.35f)));
            book.AddFrame($"picture.frame.{quality}", 32, 32, 2, 10, (pen, box) =>
            {
                pen.Stroke(pen.Round(box, Radius), colours.Mid, 2.4f);
                // The 2.4 stroke reaches 1.2 outside its outline, so this thin light line runs
                // along its outer edge.
                pen.Stroke(pen.Round(box.Inset(-1.2f), Radius + 1), colours.Light.Fade(150), 0.8f);
            });
        }
        SKColor shade = Colours.Hex(0x0A0E22);
        book.AddStretchable("picture.shade", 32, 36, 0, 10, (pen, box) => pen.Fill(pen.Round(box, Radius), shade.Fade(0), shade.Fade(200)));
        book.AddStretchable("stage", 40, 160, 1, 14, PaintStage);
        book.Add("stage.rays", 330, 330, 0, PaintRays);
        book.Add("stage.pedestal", 200, 56, 24, PaintPedestal);
    }

    private static void PaintStage(Pen pen, Box box)
    {
        pen.Fill(pen.Round(box, 10), Colours.Hex(0x3E52A8), Colours.Hex(0x141A3C));
        pen.Stroke(pen.Round(box, 10), Palette.BrassLight.Fade(90), 1.2f);
    }

    private static void PaintRays(Pen pen, Box box)
    {
        (float x, float y) = (box.MidX, box.Height * 0.88f);
        for (int i = 0; i < 9; i++)
        {
            // Negative angles point up, as y grows downwards. Rays start 14.4 degrees above the
            // horizontal and step by 18.9, so the ninth starts at 165.6.
            float angle = -MathF.PI * (0.08f + i * 0.105f);
            (float sin, float cos) = MathF.SinCos(angle);
            (float nextSin, float nextCos) = MathF.SinCos(angle - 0.16f);
            SKPath ray = pen.Polygon(x, y, x + 600 * cos, y + 600 * sin, x + 600 * nextCos, y + 600 * nextSin);
            pen.Light(ray, x, y, 360, SKColors.White.Fade(44));
        }
    }

    private static void PaintPedestal(Pen pen, Box box)
    {
        Box top = new Box(0, 0, box.Width, 46);
        pen.Shadow(pen.Oval(top), 8, 8, 160);
        // The side is the top's oval moved down by 10, so 46 + 10 fills the height of 56. The
        // brass top must follow, to cover all but the lower rim.
        pen.Fill(pen.Oval(top.Move(0, 10)), Colours.Hex(0x6A4020), Colours.Hex(0x3A2010));
        pen.Brass(pen.Oval(top));
        pen.Fill(pen.Oval(new Box(8, 4, box.Width - 16, 38)), Colours.Hex(0x2A3670), Colours.Hex(0x5A70C0));
    }
}
