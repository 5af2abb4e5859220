using Material.Icons;
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>Small signs for classes, elements and ranks.</summary>
public static class Emblems
{
    private const int StepsOfQuality = 5;

    /// <summary>A white sign on a round stone.</summary>
    public static void PaintOrb(Pen pen, Box box, MaterialIconKind command, SKColor hue)
    {
        (float x, float y, float radius) = (box.MidX, box.MidY, box.Width / 2);
        pen.Shadow(pen.Circle(x, y, radius), 2, 2, 150);
        pen.Fill(pen.Circle(x, y, radius + 2), Palette.Ink);
        pen.Brass(pen.Circle(x, y, radius));
        pen.Fill(pen.Circle(x, y, radius - 3), Palette.BrassLine);
        SKPath face = pen.Circle(x, y, radius - 4);
        pen.Fill(face, hue.Lighter(0.15f), hue.Darker(0.5f));
        pen.Light(face, x, y - radius * 0.6f, radius * 1.1f, hue.Lighter(0.5f).Fade(140));
        float size = box.Width * 0.62f;
        SymbolStyle style = new SymbolStyle(SKColors.White, hue.Lighter(0.75f), hue.Darker(0.75f));
        pen.Within(SKMatrix.CreateTranslation(x - size / 2, y - size / 2), () => CommandPainter.Paint(pen, command, (int)size, style));
    }

    /// <summary>A cream sign that fills the frame of a skill with its hue.</summary>
    public static void PaintSign(Pen pen, Box box, MaterialIconKind command, SKColor hue)
    {
        const float share = 0.56f;
        SKPath ground = ContentFrames.Outline(pen, box, FrameShape.Skill, 4);
        pen.Fill(ground, hue.Darker(0.12f), hue.Darker(0.62f));
        pen.Light(ground, box.MidX, box.Y + box.Height * 0.2f, box.Width * 0.5f, hue.Lighter(0.4f).Fade(110));
        float size = box.Width * share;
        pen.Within(SKMatrix.CreateTranslation(box.MidX - size / 2, box.MidY - size / 2), () => CommandPainter.Paint(pen, command, (int)size, SymbolStyle.Cream));
    }

    /// <summary>A shield whose colour rises with the rank, with a star for each step between two colours and a crown at the top ranks.</summary>
    public static void PaintCrest(Pen pen, Box box, int rank)
    {
        Quality quality = (Quality)Math.Clamp(rank / StepsOfQuality, 0, (int)Quality.Gold);
        QualityColours colours = QualityColours.Of(quality);
        SKPath shield = pen.Svg("M24 3C30 7 37 8 43 7L43 24C43 35 35 42 24 47C13 42 5 35 5 24L5 7C11 8 18 7 24 3Z");
        pen.Shadow(shield, 2, 2, 150);
        pen.Stroke(shield, Palette.Ink, 5);
        pen.Brass(shield);
        pen.Within(SKMatrix.CreateScale(0.84f, 0.84f, box.MidX, box.MidY), () =>
        {
            pen.Fill(shield, colours.Mid.Lighter(0.1f), colours.Dark);
            pen.Within(shield, () => pen.Fill(pen.Polygon(24, 0, 48, 0, 48, 48, 24, 48), SKColors.Black.Fade(36)));
        });
        int stars = rank % StepsOfQuality + 1;
        for (int i = 0; i < stars; i++)
        {
            // One in the middle, the others around it.
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / stars);
            float reach = stars == 1 ? 0 : 8.5f;
            SKPath star = pen.Star(5, 24 + sin * reach, 22 - cos * reach, stars == 1 ? 10 : 5.6f, stars == 1 ? 5 : 2.8f);
            pen.Stroke(star, colours.Dark.Darker(0.6f), 2);
            pen.Fill(star, Palette.BrassHighlight, Palette.BrassLight);
        }
    }
}
