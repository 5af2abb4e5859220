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
            for (float x = -box.Height; x < box.Width; x += 14)
            {
                pen.Fill(pen.Polygon(x, box.Height, x + 7, box.Height, x + 7 + box.Height, 0, x + box.Height, 0), Colours.Hex(0x5A2A98));
            }
        });
        pen.Stroke(frame, Colours.Hex(0xFFD34A), 1.5f);
        using var font = new SKFont(SKTypeface.Default, 10);
        using var paint = new SKPaint { IsAntialias = true, Color = SKColors.White };
        string[] lines = name.Length <= MostLetters ? [name] : [name[..MostLetters], name[MostLetters..]];
        for (int i = 0; i < lines.Length; i++)
        {
            float width = MathF.Max(1, font.MeasureText(lines[i]));
            font.ScaleX = MathF.Min(1, (box.Width - 6) / width);
            float y = box.MidY + 4 + (i - (lines.Length - 1) / 2f) * 11;
            pen.Canvas.DrawText(lines[i], box.MidX, y, SKTextAlign.Center, font, paint);
            font.ScaleX = 1;
        }
    }
}
