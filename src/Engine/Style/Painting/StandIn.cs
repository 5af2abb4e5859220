/*
 * Paints a striped plate with a name on it, which Sprites uses as the recipe for names it cannot
 * resolve.
 */
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>What is shown where a picture is missing: striped like a packing note, with its name.</summary>
public static class StandIn
{
    private const int MostLetters = 12;

    public static void Paint(Pen pen, Box box, string name)
    {
        SKPath frame = pen.Round(box.Inset(1), MathF.Min(6, box.Height / 4));
        pen.Fill(frame, Colours.Hex(0x7A3FC0));
        pen.Within(frame, () =>
        {
            // Stripes lean right by the full height, so they start that far left to cover the
            // upper left corner too.
            for (float x = -box.Height; x < box.Width; x += 14)
            {
                pen.Fill(pen.Polygon(x, box.Height, x + 7, box.Height, x + 7 + box.Height, 0, x + box.Height, 0), Colours.Hex(0x5A2A98));
            }
        });
        pen.Stroke(frame, Colours.Hex(0xFFD34A), 1.5f);
        string[] lines = name.Length <= MostLetters ? [name] : [name[..MostLetters], name[MostLetters..]];
        for (int i = 0; i < lines.Length; i++)
        {
            // Two lines sit 5.5 above and below the middle, one exactly on it; Write squeezes a
            // long rest into the width.
            pen.Write(lines[i], box.MidX, box.MidY + (i - (lines.Length - 1) / 2f) * 11, 10, SKColors.White, box.Width - 6);
        }
    }
}
