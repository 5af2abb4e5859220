using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>White shapes that other pieces tint, and the weave that covers large surfaces.</summary>
public static class Patterns
{
    public const float WeaveSize = 28;

    /// <summary>Where the "fade" sprite becomes solid. It goes on a little, so that two of them meet without a gap.</summary>
    public const float FadeLength = 64;

    /// <summary>Several repeats in one sprite, so that a window needs fewer rectangles.</summary>
    private const int WeaveRepeats = 4;

    public static void Bake(RecipeBook book)
    {
        book.Add("weave", WeaveSize * WeaveRepeats, WeaveSize * WeaveRepeats, 0, PaintWeave);
        book.Add("fill.diamond", 16, 16, 1, (pen, box) => pen.Fill(pen.Diamond(8, 8, 8, 8), SKColors.White));
        book.Add("light", 64, 64, 0, (pen, box) => pen.Light(pen.Rectangle(box), 32, 32, 32, SKColors.White));
        book.Add("light.above", 64, 64, 0, PaintLightFromAbove);
        book.AddStretchable("fill", 24, 24, 1, 10, (pen, box) => pen.Fill(pen.Round(box, 8), SKColors.White));
        book.AddStretchable("fill.capsule", 40, 32, 1, 16, (pen, box) => pen.Fill(pen.Round(box, 16), SKColors.White));
        book.Add("solid", 8, 8, 0, (pen, box) => pen.Fill(pen.Rectangle(box), SKColors.White));
        book.Add("fade", FadeLength + 4, 4, 0, PaintFade);
    }

    /// <summary>A lattice of thin diamonds with a dot in each; strong enough to be felt, not seen.</summary>
    public static void PaintWeave(Pen pen, Box box)
    {
        const float half = WeaveSize / 2;
        pen.Within(pen.Rectangle(box), () =>
        {
            for (float y = 0; y <= box.Height; y += half)
            {
                bool isOdd = (int)(y / half) % 2 == 1;
                for (float x = isOdd ? half : 0; x <= box.Width; x += WeaveSize)
                {
                    pen.Stroke(pen.Polygon(x, y, x + half, y + half), SKColors.White.Fade(8), 1);
                    pen.Stroke(pen.Polygon(x, y, x - half, y + half), SKColors.White.Fade(8), 1);
                    pen.Fill(pen.Diamond(x + half, y, 2.5f, 2.5f), SKColors.White.Fade(14));
                }
            }
        });
    }

    private static void PaintFade(Pen pen, Box box)
    {
        Stop[] stops = new[] { new Stop(0, SKColors.White.Fade(0)), new Stop(1, SKColors.White) };
        pen.Fill(pen.Rectangle(box), new SKPoint(0, 0), new SKPoint(FadeLength, 0), stops);
    }

    /// <summary>The soft light on the upper half of buttons. It fades before it reaches their round corners.</summary>
    private static void PaintLightFromAbove(Pen pen, Box box)
    {
        SKMatrix frame = SKMatrix.CreateScaleTranslation(0.55f, 1.3f, 32, -16);
        pen.Within(frame, () => pen.Light(pen.Circle(0, 0, 64), 0, 0, 64, SKColors.White));
    }
}
