using Dravo.Engine.Drawing;
using Dravo.Engine.Text;
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>What somebody on the scene says: dark letters on paper, so that nobody takes it for a command.</summary>
public sealed class Balloons(Canvas canvas)
{
    private const float TailHeight = 14;

    private static readonly SKColor PaperTop = Colours.Hex(0xFFFDF4);
    private static readonly SKColor PaperBottom = Colours.Hex(0xF3E3C0);

    public static readonly TextStyle Words = TextRole.Name with { Size = 15, Colour = Colours.Hex(0x3A2418), Shadow = false };

    private readonly Sprite _paper = canvas.Find("balloon");
    private readonly Sprite _tail = canvas.Find("balloon.tail");
    private readonly Sprite _tailAbove = canvas.Find("balloon.tail.above");

    public static void Bake(RecipeBook book)
    {
        book.AddStretchable("balloon", 48, 40, 8, 17, PaintPaper);
        book.Add("balloon.tail", 24, TailHeight, 4, PaintTail);
        book.Add("balloon.tail.above", 24, TailHeight, 4, (pen, box) =>
            pen.Within(SKMatrix.CreateScale(1, -1, 0, box.Height / 2), () => PaintTail(pen, box)));
    }

    /// <param name="speakerX">The tail points there.</param>
    /// <param name="isBelow">The speaker stands above the balloon.</param>
    public void Ground(Box box, float speakerX, bool isBelow = false)
    {
        canvas.Stretch(_paper, box);
        float x = Math.Clamp(speakerX, box.X + 30, MathF.Max(box.X + 30, box.Right - 30)) - 12;
        if (isBelow)
        {
            canvas.Draw(_tailAbove, x, box.Y - TailHeight + 2.6f);
        }
        else
        {
            canvas.Draw(_tail, x, box.Bottom - 2.6f);
        }
    }

    /// <summary>A balloon as large as its words, above a point such as a head.</summary>
    public void Say(TextBlock words, float x, float y)
    {
        var box = new Box(x - words.Width / 2 - 16, y - TailHeight - words.Height - 16, words.Width + 32, words.Height + 16);
        Ground(box, x);
        canvas.Write(words, box.X + 16, box.Y + 8);
    }

    private static void PaintPaper(Pen pen, Box box)
    {
        SKPath outline = pen.Round(box, 15);
        pen.Shadow(outline, 3, 4, 140);
        pen.Stroke(outline, Palette.Ink, 4);
        pen.Stroke(outline, Palette.Brass, 1.6f);
        pen.Fill(pen.Round(box.Inset(0.6f), 14.5f), PaperTop, PaperBottom);
    }

    /// <summary>It opens the lower rim of the paper; its tip leans to one side as if drawn by hand.</summary>
    private static void PaintTail(Pen pen, Box box)
    {
        SKPath edge = pen.Svg("M2 1.6C7 4 9 8 9 13C13 10 18 6 22 1.6");
        pen.Within(pen.Rectangle(new Box(-4, 1.8f, 34, 20)), () => pen.Stroke(edge, Palette.Ink, 4));
        pen.Within(pen.Rectangle(new Box(-4, 0, 34, 20)), () =>
        {
            pen.Stroke(edge, Palette.Brass, 1.6f);
            pen.Fill(pen.Svg("M2.6 0L21.4 0L21 1.8C17 6 13 9.6 9.8 11.8C9.8 8 7.6 4 3 1.8Z"), PaperBottom);
        });
    }
}
