/*
 * Draws temporary layers over other things: a dimmed screen, a focus ring, a cooldown and a
 * waiting wheel. Bake registers the sprites that the constructor finds by name, except the plain
 * fill, which Patterns.Bake supplies. The drawing methods hold no state between calls; the caller
 * passes opacity, beat, rest or seconds anew and so drives the animation. They paint over what is
 * already there, so call them after the things they cover.
 */
using System.Numerics;
using Dravo.Engine.Drawing;
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>What lies over other things for a while: the shade below a window, focus, cooldowns and waiting.</summary>
public sealed class Overlays(Canvas canvas)
{
    private readonly Sprite _focus = canvas.Find("focus");
    private readonly Sprite _spinner = canvas.Find("spinner");
    private readonly Sprite _hub = canvas.Find("spinner.hub");
    private readonly Sprite _vignette = canvas.Find("vignette");
    private readonly Sprite _fill = canvas.Find("fill");

    public static void Bake(RecipeBook book)
    {
        book.AddFrame("focus", 40, 40, 14, 14, PaintFocus);
        book.Add("spinner", 64, 64, 8, PaintSpinner);
        book.Add("spinner.hub", 26, 26, 4, PaintHub);
        book.Add("vignette", 160, 100, 0, PaintVignette);
    }

    /// <summary>Dims everything below a window, more towards the edges of the screen.</summary>
    public void Shade(Box screen, float opacity = Motion.ShadeOpacity)
    {
        // Negative insets enlarge the box, so no bright seam shows at the edges of the screen. At
        // opacity 1 the even layer has an alpha of 235 and the vignette up to 200.
        canvas.Fill(screen.Inset(-2), Palette.ScreenShade.Fade((int)(opacity * 235)));
        canvas.Draw(_vignette, screen.Inset(-4), Palette.Shadow.Fade((int)(opacity * 200)));
    }

    /// <summary>Around what the keyboard acts on.</summary>
    /// <param name="beat">0 to 1; see <see cref="Motion.Pulse"/>.</param>
    public void Focus(Box box, float beat = 1) => canvas.Stretch(_focus, box.Inset(-3), SKColors.White.Fade(150 + (int)(105 * beat)));

    /// <summary>The part of an icon that still has to wait lies in the dark.</summary>
    /// <param name="rest">0 to 1.</param>
    public void Cooldown(Box box, float rest, string? text = null)
    {
        // Text is independent of the dark part: with a rest of 0 a given text is still written.
        if (rest > 0)
        {
            canvas.Draw(_fill, box, new SpriteFill(FillFrom.CounterClockwise, rest), Colours.Hex(0x060918).Fade(190));
        }
        if (text != null)
        {
            float size = MathF.Max(12, box.Height * 0.38f);
            TextStyle style = TextRole.Number with { Size = size, Colour = SKColors.White, Outline = 1.6f };
            // The y is a baseline, so it goes below the middle by about half the height of a
            // digit. A box 50 high gives size 19 and a shift of 6.84.
            canvas.Write(text, box.MidX, box.MidY + size * 0.36f, style, 0.5f, box.Width);
        }
    }

    /// <summary>A brass wheel that turns while the player waits.</summary>
    public void Spinner(float x, float y, float radius, float seconds)
    {
        // The turn is in radians about the wheel's own centre, so one round takes about 1.85
        // seconds. The hub is drawn after PopFrame and therefore stands still; push and pop must
        // stay paired.
        canvas.PushFrame(Matrix3x2.CreateRotation(seconds * 3.4f, new Vector2(x, y)));
        canvas.Draw(_spinner, Box.Around(x, y, radius * 2, radius * 2));
        canvas.PopFrame();
        canvas.Draw(_hub, Box.Around(x, y, radius * 0.82f, radius * 0.82f));
    }

    private static void PaintFocus(Pen pen, Box box)
    {
        SKPath outline = pen.Round(box, 12);
        // Cuts out the inside, so that the glow does not veil the focused thing. Of the strokes,
        // only the inner 1.6 units and the outer half remain.
        pen.Canvas.ClipPath(pen.Round(box.Inset(1.6f), 10.5f), SKClipOperation.Difference, antialias: true);
        pen.Glow(outline, Palette.SelectionGlow.Fade(220), 4);
        pen.Stroke(outline, Palette.Ink.Fade(200), 4.4f);
        pen.Stroke(outline, Palette.BrassHighlight, 2.2f);
    }

    /// <summary>Eight studs on a ring; the first ones shine, the last ones are nearly out.</summary>
    private static void PaintSpinner(Pen pen, Box box)
    {
        const int studs = 8;
        float reach = box.Width / 2 - 6;
        pen.Stroke(pen.Circle(box.MidX, box.MidY, reach), Palette.Ink.Fade(150), 6);
        pen.Stroke(pen.Circle(box.MidX, box.MidY, reach), Palette.BrassDark.Fade(170), 2.4f);
        for (int i = 0; i < studs; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / studs);
            (float x, float y) = (box.MidX + sin * reach, box.MidY - cos * reach);
            // Brightness rises with i, clockwise from the top: 1/8 for the first stud, 1 for the
            // last. As the wheel turns clockwise, the brightest stud leads and the others trail
            // it. Only the last three pass 0.7 and glow.
            float light = (i + 1f) / studs;
            float size = 4 + 3 * light;
            if (light > 0.7f)
            {
                pen.Glow(pen.Diamond(x, y, size, size), Palette.SelectionGlow.Fade((int)(200 * light)), 3);
            }
            pen.Fill(pen.Diamond(x, y, size + 2, size + 2), Palette.Ink);
            pen.Fill(pen.Diamond(x, y, size, size), Palette.BrassHighlight.Darker(0.75f - 0.75f * light), Palette.Brass.Darker(0.75f - 0.75f * light));
        }
    }

    private static void PaintHub(Pen pen, Box box)
    {
        pen.Fill(pen.Diamond(box.MidX, box.MidY, 13, 13), Palette.Ink);
        pen.Brass(pen.Diamond(box.MidX, box.MidY, 11, 11));
        pen.Fill(pen.Diamond(box.MidX, box.MidY, 7, 7), Palette.Ruby.Lighter(0.35f), Palette.Ruby.Darker(0.35f));
        // A pale facet on the upper left quarter of the ruby; its 7 must match the half width of
        // the diamond above.
        pen.Fill(pen.Polygon(box.MidX, box.MidY - 7, box.MidX, box.MidY, box.MidX - 7, box.MidY), SKColors.White.Fade(110));
    }

    /// <summary>
    /// The gradient radius is 99.2 and its inner half stays clear. The middle of the top edge, 50
    /// away, is barely touched, the sides at 80 reach about 61 percent and the corners about 90. It
    /// is white so that Shade can tint it.
    /// </summary>
    private static void PaintVignette(Pen pen, Box box)
    {
        using SKShader shader = SKShader.CreateRadialGradient(
            new SKPoint(box.MidX, box.MidY),
            box.Width * 0.62f,
            [SKColors.White.Fade(0), SKColors.White.Fade(0), SKColors.White],
            [0, 0.5f, 1],
            SKShaderTileMode.Clamp);
        pen.Fill(pen.Rectangle(box), shader);
    }
}
