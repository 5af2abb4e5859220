/*
 * Bakes title ribbons in three hues and three heights, and draws them at any sufficient width.
 * Paint makes a straight sprite of two tails, a band and a short middle that can repeat. Ground
 * picks the sprite and widens the box by the tails; DrawBand then places both ends unchanged and
 * fills the gap with slanted copies of the middle. EndOf ties the two sides together: it tells
 * Paint where shading must stop and DrawBand where to cut. The light comes from Patterns.Bake.
 */
using Dravo.Engine.Drawing;
using SkiaSharp;

namespace Dravo.Engine.Style;

public enum RibbonHue
{
    Crimson,
    Azure,
    Verdant,
}

/// <summary>
/// The velvet band that carries titles. It is baked straight; while drawing, its middle is cut into strips
/// that bend it upwards, so one sprite serves every width.
/// </summary>
public sealed class Ribbons(Canvas canvas)
{
    /// <summary>
    /// One repeat of the weave, so neighbouring strips continue its pattern.
    /// </summary>
    private const float StripWidth = Patterns.WeaveSize;
    private const float Tail = 0.62f;
    private const float TailDrop = 0.2f;
    private const float Bow = 0.05f;

    /// <summary>How far a tail reaches behind the band, in its own lengths.</summary>
    private const float Hidden = 1.55f;

    private static readonly int[] s_heights = [42, 54, 80];

    /// <summary>
    /// In the order of RibbonHue, whose values index this array; a new hue needs an entry at the
    /// same place.
    /// </summary>
    private static readonly SKColor[] s_hues = [Palette.Crimson, Palette.Azure, Palette.Verdant];

    /// <summary>
    /// Hue first, height second, to fit the index in Ground.
    /// </summary>
    private readonly Sprite[] _sprites = (
        from hue in Enum.GetNames<RibbonHue>()
        from height in s_heights
        select canvas.Find($"ribbon.{hue}.{height}")).ToArray();

    private readonly Sprite _light = canvas.Find("light");

    public static void Bake(RecipeBook book)
    {
        foreach (RibbonHue name in Enum.GetValues<RibbonHue>())
        {
            foreach (int height in s_heights)
            {
                SKColor hue = s_hues[(int)name];
                // Two ends and a single strip. For a height of 54, EndOf is about 65.9 and the
                // sprite about 159.8 wide.
                float width = EndOf(height) * 2 + StripWidth;
                float fullHeight = height * (1 + TailDrop);
                book.Add($"ribbon.{name}.{height}", width, fullHeight, 16, (pen, box) => Paint(pen, box.Width, height, hue));
            }
        }
    }

    /// <summary>A ribbon without a title, whose band fills the box. It is drawn in the nearest height that there is.</summary>
    public void Ground(Box box, RibbonHue hue)
    {
        // Limits halfway between the baked heights. A box 60 high gets the ribbon of 54: the
        // height of the box only selects and is not stretched to.
        int size = box.Height < 48 ? 0 : box.Height < 67 ? 1 : 2;
        float height = s_heights[size];
        float left = canvas.Snap(box.X - height * Tail);
        DrawBand(_sprites[(int)hue * s_heights.Length + size], left, canvas.Snap(box.Y), box.Width + height * Tail * 2, height);
        canvas.Draw(_light, Box.Around(box.MidX, box.Y + height * 0.45f, box.Width * 0.7f, height * 0.8f), SKColors.White.Fade(34));
    }

    /// <summary>From the tip of a tail to where the band may stretch: past the tail's shadow.</summary>
    private static float EndOf(float height) => height * Tail * Hidden + 14;

    private void DrawBand(Sprite sprite, float x, float y, float width, float height)
    {
        // Source positions count from the outer edge of the margin, so it is added to the end and,
        // twice, to the full size.
        float end = EndOf(height) + sprite.Margin;
        float full = sprite.Height + sprite.Margin * 2;
        float spriteWidth = sprite.Width + sprite.Margin * 2;
        float top = y - sprite.Margin;
        float middle = x - sprite.Margin + end;
        // Has to stay positive, or the ends overlap. At height 54 that takes a box wider than
        // about 65.
        float middleWidth = width + sprite.Margin * 2 - end * 2;
        canvas.Add(sprite, 0, 0, end, full, new Box(x - sprite.Margin, top, end, full), Tint.None);
        canvas.Add(sprite, spriteWidth - end, 0, spriteWidth, full, new Box(middle + middleWidth, top, end, full), Tint.None);

        // A box 300 wide at height 54 leaves about 235 for the middle: 8 strips of 29.4, each
        // slightly stretched from 28.
        int strips = Math.Max(1, (int)MathF.Round(middleWidth / StripWidth));
        Source source = canvas.SourceOf(sprite, end, 0, end + StripWidth, full);
        for (int i = 0; i < strips; i++)
        {
            float left = middle + middleWidth * i / strips;
            Box strip = new Box(left, top - Lift(i), middleWidth / strips, full);
            // The right edge of a strip uses the lift that the next one has on its left, so no
            // steps appear. The list takes scaled coordinates, hence the factor on this height
            // too.
            canvas.List.AddSlanted(source, canvas.Scaled(strip), (top - Lift(i + 1)) * canvas.Scale, Tint.None);
        }

        float Lift(int edge)
        {
            // A parabola: 0 at both outer edges, where the straight ends join, and height * Bow in
            // the middle, 2.7 for a height of 54. A single strip stays straight.
            float place = edge / (float)strips;
            return height * Bow * 4 * place * (1 - place);
        }
    }

    private static void Paint(Pen pen, float width, float height, SKColor hue)
    {
        PaintTail(pen, height, hue);
        // Mirrors the left tail about the middle of the sprite, as x becomes width - x. Both tails
        // come before the band, which hides their inner parts.
        pen.Within(SKMatrix.CreateScaleTranslation(-1, 1, width, 0), () => PaintTail(pen, height, hue));

        Box band = new Box(height * Tail, 0, width - height * Tail * 2, height);
        SKPath outline = pen.Rectangle(band);
        pen.Shadow(outline, 4, 5, 150);
        pen.Stroke(outline, Palette.Ink, 4);
        pen.Brass(outline, slant: 0);
        pen.Fill(pen.Rectangle(band.Inset(2.5f)), Palette.BrassLine);
        SKPath velvet = pen.Rectangle(band.Inset(3.5f));
        pen.Fill(
            velvet,
            new SKPoint(0, 0),
            new SKPoint(0, height),
            new Stop(0, hue.Lighter(0.16f)),
            new Stop(0.45f, hue),
            new Stop(1, hue.Darker(0.45f)));
        pen.Within(velvet, () => Patterns.PaintWeave(pen, new Box(0, 0, width, height)));

        // The ends turn away from the light.
        float shade = (EndOf(height) - height * Tail) / band.Width;
        pen.Fill(
            velvet,
            new SKPoint(band.X, 0),
            new SKPoint(band.Right, 0),
            new Stop(0, SKColors.Black.Fade(90)),
            new Stop(shade, SKColors.Black.Fade(0)),
            new Stop(1 - shade, SKColors.Black.Fade(0)),
            new Stop(1, SKColors.Black.Fade(90)));
    }

    /// <summary>The left tail, and the fold where it goes behind the band.</summary>
    private static void PaintTail(Pen pen, float height, SKColor hue)
    {
        float tip = height * Tail;
        float drop = height * TailDrop;
        float hidden = tip * Hidden;
        // The third point is the notch, at 0.38 of the visible tail and half its height. The right
        // side runs on to hidden, beneath the band.
        SKPath tail = pen.Polygon(hidden, drop, 0, drop, tip * 0.38f, drop + height / 2, 0, drop + height, hidden, drop + height);
        pen.Shadow(tail, 3, 4, 130);
        pen.Stroke(tail, Palette.Ink, 4);
        pen.Fill(tail, hue.Darker(0.18f), hue.Darker(0.45f));
        pen.Within(tail, () =>
        {
            pen.Fill(pen.Rectangle(new Box(0, drop + 3, hidden, 1.6f)), Palette.BrassLight.Fade(170));
            pen.Fill(pen.Rectangle(new Box(0, drop + height - 4.6f, hidden, 1.6f)), Palette.BrassLight.Fade(130));
        });
        // This dark triangle joins the lower edge of the band to the lower tail, so the cloth
        // seems to turn back.
        pen.Fill(pen.Polygon(tip, height, hidden, height, hidden, height + drop), hue.Darker(0.78f));
    }
}
