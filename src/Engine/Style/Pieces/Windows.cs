/*
 * Draws a window as a stack of sprites in one box: shadow, tinted body, weave, light, frame and,
 * if there is width enough, a keystone. Bake registers the recipes for shadow, body, frame and
 * keystone, while the weave and the light are only looked up here. The insets of the Paint methods
 * depend on each other: shadow, body and frame meet about 5.5 inside the box, so a change to one
 * needs the others checked.
 */
using Dravo.Engine.Drawing;
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>The brass framed window with hollow corners. Never put one into another.</summary>
public sealed class Windows(Canvas canvas)
{
    private const float CornerRadius = 14;
    private const float NarrowestWithKeystone = 280;

    private readonly Sprite _shadow = canvas.Find("window.shadow");
    private readonly Sprite _body = canvas.Find("window.body");
    private readonly Sprite _frame = canvas.Find("window.frame");
    private readonly Sprite _keystone = canvas.Find("window.keystone");
    private readonly Sprite _weave = canvas.Find("weave");
    private readonly Sprite _light = canvas.Find("light.above");

    public static void Bake(RecipeBook book)
    {
        // Shadow, body and frame share these three numbers, so that their corners and edges still
        // meet when Draw stretches all of them to the same box.
        const float size = 80;
        const float margin = 48;
        const float border = 30;
        book.AddFrame("window.shadow", size, size, margin, border, PaintShadow);
        // Painted white, because its colours come only with the tint in Draw.
        book.AddStretchable("window.body", size, size, margin, border, (pen, box) =>
            pen.Fill(pen.Scooped(box, CornerRadius, 5.5f), SKColors.White));
        book.AddFrame("window.frame", size, size, margin, border, PaintFrame);
        book.Add("window.keystone", 76, 22, 3, PaintKeystone);
    }

    public void Draw(Box box)
    {
        // Later layers cover earlier ones: the frame comes after weave and light, and so lies over
        // their edges.
        canvas.Stretch(_shadow, box);
        canvas.Stretch(_body, box, new Tint(Palette.WindowTop, Palette.WindowBottom));
        canvas.Repeat(_weave, box.Inset(12));
        // Half as high as the window is wide, but ending at least 14 above the lower edge. A
        // window of 400 by 300 gets min(280, 200) = 200; one of 400 by 150 gets min(130, 200) =
        // 130.
        Box lit = new Box(box.X + 14, box.Y + 6, box.Width - 28, MathF.Min(box.Height - 20, box.Width * 0.5f));
        canvas.Draw(_light, lit, Palette.WindowGlow.Fade(80));
        canvas.Stretch(_frame, box);
        if (box.Width >= NarrowestWithKeystone)
        {
            canvas.Draw(_keystone, Box.Around(box.MidX, box.Bottom - 2, _keystone.Width, _keystone.Height));
        }
    }

    private static void PaintShadow(Pen pen, Box box)
    {
        SKPath outline = pen.Scooped(box, CornerRadius);
        // None below the body: it would shine through while the window fades.
        pen.Canvas.ClipPath(pen.Scooped(box, CornerRadius, 5.5f), SKClipOperation.Difference, antialias: true);
        pen.Shadow(outline, 10, 16, 170);
        pen.Shadow(outline, 2, 3, 160);
    }

    private static void PaintFrame(Pen pen, Box box)
    {
        pen.Canvas.Save();
        // Keeps the middle open for the body. The hole starts at 5.6 and the body at 5.5, so they
        // overlap by 0.1 and no gap shows between them.
        pen.Canvas.ClipPath(pen.Scooped(box, CornerRadius, 5.6f), SKClipOperation.Difference, antialias: true);
        // From here each shape is smaller than the filled one before and leaves a ring of it:
        // brass from 0 to 4, its dark line from 4 to 5, ink from 5 to the hole at 5.6.
        pen.Fill(pen.Scooped(box.Inset(-2), CornerRadius - 1), Palette.Ink);
        pen.Brass(pen.Scooped(box, CornerRadius));
        pen.Stroke(pen.Scooped(box, CornerRadius, 0.75f), SKColors.White.Fade(70), 1);
        pen.Fill(pen.Scooped(box, CornerRadius, 4), Palette.BrassLine);
        pen.Fill(pen.Scooped(box, CornerRadius, 5), Palette.Ink);
        pen.Canvas.Restore();

        // These two lines lie further in than the hole's edge, so they can be drawn only after
        // Restore has lifted the clip.
        pen.Stroke(pen.Scooped(box, CornerRadius, 6.6f), SKColors.White.Fade(26), 1);
        pen.Stroke(pen.Scooped(box, CornerRadius, 11), Palette.BrassLight.Fade(74), 1);
        // Studs sit 3 inside each corner, counted from 0 and not from box.X and box.Y.
        foreach (float x in new[] { 3, box.Width - 3 })
        {
            PaintStud(pen, x, 3, 7);
            PaintStud(pen, x, box.Height - 3, 7);
        }
    }

    /// <summary>A ruby in a brass diamond.</summary>
    private static void PaintStud(Pen pen, float x, float y, float size)
    {
        // With size 7 the gem measures 3.64, with the keystone's 9 it is 4.68; the rims of 2 and 1
        // around brass and gem stay the same.
        float gem = size * 0.52f;
        pen.Fill(pen.Diamond(x, y, size + 2, size + 2), Palette.Ink);
        pen.Brass(pen.Diamond(x, y, size, size));
        pen.Fill(pen.Diamond(x, y, gem + 1, gem + 1), Palette.BrassLine);
        pen.Fill(pen.Diamond(x, y, gem, gem), Palette.Ruby.Lighter(0.35f), Palette.Ruby.Darker(0.35f));
        // A pale triangle over the upper left quarter of the gem, as its glint.
        pen.Fill(pen.Polygon(x, y - gem, x, y, x - gem, y), SKColors.White.Fade(110));
    }

    private static void PaintKeystone(Pen pen, Box box)
    {
        (float x, float y) = (box.MidX, box.MidY);
        // The factor mirrors one wing to both sides. In a box 76 wide from 0, the middle is 38 and
        // the tips lie at 2 and 74.
        foreach (int side in new[] { -1, 1 })
        {
            SKPath wing = pen.Polygon(x, y - 5, x + side * 20, y - 4, x + side * 36, y, x + side * 20, y + 4, x, y + 5);
            pen.Stroke(wing, Palette.Ink, 3.5f);
            pen.Brass(wing);
            pen.Fill(pen.Diamond(x + side * 20, y, 8, 1.6f), Palette.BrassLine);
        }
        // Comes last to cover the seam where the wings meet.
        PaintStud(pen, x, y, 9);
    }
}
