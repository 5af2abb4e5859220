/*
 * Bakes and draws buttons in each combination of kind and state. Bake registers push buttons at
 * three heights and round ones at a single size, and the two arrays hold the found sprites in the
 * same nesting order, so that drawing needs only arithmetic to choose one. Ground adds light and
 * inlays at run time, which keeps them from being stretched with the sprite. FaceOf is shared by
 * painting and drawing, so both agree on where the face lies within the box.
 */
using Dravo.Engine.Drawing;
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>Push buttons of any size, and round ones for back, close and plus.</summary>
public sealed class Buttons(Canvas canvas, Symbols symbols)
{
    /// <summary>
    /// The step from one kind to the next in both sprite arrays. It has to equal the number of
    /// ButtonState values, or drawing picks the sprite of another state or kind.
    /// </summary>
    private const int States = 4;

    /// <summary>The side that is seen below the face. A pressed button covers it.</summary>
    private const float Lip = 4;

    /// <summary>Baked near the heights in use, so that gradients hardly stretch.</summary>
    private static readonly float[] s_heights = [30, 44, 70];

    /// <summary>
    /// The order kind, state, height is what the index in Ground relies on.
    /// </summary>
    private readonly Sprite[] _faces = (
        from kind in Enum.GetNames<ButtonKind>()
        from state in Enum.GetNames<ButtonState>()
        from height in s_heights
        select canvas.Find($"button.{kind}.{state}.{height}")).ToArray();

    private readonly Sprite[] _rounds = (
        from kind in Enum.GetNames<ButtonKind>()
        from state in Enum.GetNames<ButtonState>()
        select canvas.Find($"round.{kind}.{state}")).ToArray();

    private readonly Sprite _light = canvas.Find("light.above");
    private readonly Sprite _diamond = canvas.Find("fill.diamond");

    public static void Bake(RecipeBook book)
    {
        foreach (ButtonKind kind in Enum.GetValues<ButtonKind>())
        {
            foreach (ButtonState state in Enum.GetValues<ButtonState>())
            {
                foreach (float height in s_heights)
                {
                    string name = $"button.{kind}.{state}.{height}";
                    // The loop variables are new in each round of a foreach, so the painter keeps
                    // its own kind and state even if it runs later.
                    book.AddStretchable(name, 40, height, 20, 14, (pen, box) => Paint(pen, box, kind, state));
                }
                book.Add($"round.{kind}.{state}", 44, 44, 12, (pen, box) => PaintRound(pen, box, kind, state));
            }
        }
    }

    /// <summary>A push button without anything on it.</summary>
    public void Ground(Box box, ButtonKind kind, ButtonState state)
    {
        ButtonColours colours = ButtonColours.Of(kind, state);
        // Index into s_heights: a button 50 high takes the sprite baked at 44, one of 60 that of
        // 70.
        int height = box.Height < 36 ? 0 : box.Height < 58 ? 1 : 2;
        // Kind 1, state 2 and the middle height give (1 * 4 + 2) * 3 + 1 = 19.
        canvas.Stretch(_faces[((int)kind * States + (int)state) * s_heights.Length + height], box);

        Box face = FaceOf(box, state);
        if (state != ButtonState.Pressed)
        {
            // The light covers the face but not the lip, two pixels within its edge. A pressed
            // button goes without, and a disabled one gets only a trace.
            canvas.Draw(_light, face.Inset(2), SKColors.White.Fade(state == ButtonState.Disabled ? 26 : 115));
        }
        // Smaller buttons have no room for the diamonds beside their text.
        if (box.Width >= 96 && box.Height >= 40)
        {
            DrawInlay(face.X + 10, face.MidY, colours, state);
            DrawInlay(face.Right - 10, face.MidY, colours, state);
        }
    }

    /// <summary>
    /// The position is the centre, not the corner. The sprite is scaled from its baked 44 pixels to
    /// twice the radius, and the symbol follows the radius too.
    /// </summary>
    public void Round(
        float x, float y, float radius, Symbol symbol, ButtonKind kind = ButtonKind.Ghost, ButtonState state = ButtonState.Normal)
    {
        canvas.Draw(_rounds[(int)kind * States + (int)state], Box.Around(x, y, radius * 2, radius * 2));
        symbols.Draw(symbol, x, y, radius * 1.15f, SymbolStyle.OnButton(kind, state));
    }

    /// <summary>A round button without anything on it.</summary>
    public void RoundGround(Box box, ButtonKind kind, ButtonState state) => canvas.Draw(_rounds[(int)kind * States + (int)state], box);

    private void DrawInlay(float x, float y, ButtonColours colours, ButtonState state)
    {
        // The larger diamond in the lip's colour goes first and remains as a rim around the
        // smaller one.
        canvas.Draw(_diamond, Box.Around(x, y, 7.2f, 10), colours.Lip.Fade(130));
        canvas.Draw(_diamond, Box.Around(x, y, 5.2f, 7.2f), colours.Rim.Fade(state == ButtonState.Disabled ? 90 : 210));
    }

    /// <summary>
    /// The part above the lip. A button 44 high has its face from 0 to 40; pressed, the face moves
    /// to 4 to 43 and is a pixel narrower on both sides, which looks like sinking in. Below a
    /// height of 40 the lip is 3.
    /// </summary>
    private static Box FaceOf(Box box, ButtonState state)
    {
        float lip = box.Height >= 40 ? Lip : Lip - 1;
        return state == ButtonState.Pressed
            ? new Box(box.X + 1, box.Y + lip, box.Width - 2, box.Height - lip - 1)
            : box with { Height = box.Height - lip };
    }

    private static void Paint(Pen pen, Box box, ButtonKind kind, ButtonState state)
    {
        ButtonColours colours = ButtonColours.Of(kind, state);
        // Height 30 gives 8.4, while 44 and 70 reach the limit of 11.
        float radius = MathF.Min(11, box.Height * 0.28f);
        SKPath outline = pen.Round(box, radius);
        if (state == ButtonState.Hover)
        {
            pen.Glow(outline, colours.High.Fade(170), 7);
        }
        // Without a shadow a pressed button seems to lie on the ground.
        if (state != ButtonState.Pressed)
        {
            pen.Shadow(outline, 4, 4, 130);
        }
        pen.Fill(pen.Round(box.Inset(-2), radius + 2), Palette.Ink);
        // The whole outline gets the colours of the lip first; the face then covers all but the
        // strip that should be seen.
        pen.Fill(outline, colours.Lip.Mix(colours.Rim, 0.25f), colours.Lip);

        Box face = FaceOf(box, state);
        pen.Fill(pen.Round(face, radius), colours.Rim, colours.Low);
        SKPath inner = pen.Round(face.Inset(1.5f), radius - 1.5f);
        pen.Fill(
            inner,
            new SKPoint(0, face.Y),
            new SKPoint(0, face.Bottom),
            new Stop(0, colours.High),
            new Stop(0.5f, colours.Mid),
            new Stop(1, colours.Low));
        // The edges are cut to the inner shape, which lets PaintEdges use plain rectangles and
        // lines that run over the border.
        pen.Within(inner, () => PaintEdges(pen, face, radius, colours, state));
    }

    private static void PaintEdges(Pen pen, Box face, float radius, ButtonColours colours, ButtonState state)
    {
        if (state == ButtonState.Pressed)
        {
            pen.Fill(pen.Rectangle(face with { Height = 8 }), SKColors.Black.Fade(90), SKColors.Black.Fade(0));
            return;
        }
        int strength = state == ButtonState.Disabled ? 46 : 140;
        // The extra height pushes the lower side of the line out of the face, where it is cut off,
        // so the shine stays on the top and the sides.
        Box topLine = new Box(face.X + 1.5f, face.Y + 2.2f, face.Width - 3, face.Height + 7);
        pen.Stroke(pen.Round(topLine, radius - 1.5f), SKColors.White.Fade(strength), 1.3f);
        Box reflection = new Box(face.X, face.Bottom - face.Height * 0.3f, face.Width, face.Height * 0.3f);
        pen.Fill(pen.Rectangle(reflection), colours.High.Fade(0), colours.High.Fade(60));
    }

    private static void PaintRound(Pen pen, Box box, ButtonKind kind, ButtonState state)
    {
        ButtonColours colours = ButtonColours.Of(kind, state);
        (float x, float y, float radius) = (box.MidX, box.MidY, box.Width / 2);
        SKPath outline = pen.Circle(x, y, radius);
        if (state == ButtonState.Hover)
        {
            pen.Glow(outline, colours.High.Fade(190), 5);
        }
        pen.Shadow(outline, 3, 4, 150);
        // The circles shrink from one to the next, and each leaves a ring of the one before: 24
        // ink, 22 brass, 19.5 line, 18.5 face.
        pen.Fill(pen.Circle(x, y, radius + 2), Palette.Ink);
        pen.Brass(outline);
        pen.Fill(pen.Circle(x, y, radius - 2.5f), Palette.BrassLine);
        SKPath face = pen.Circle(x, y, radius - 3.5f);
        pen.Fill(
            face,
            new SKPoint(0, 0),
            new SKPoint(0, box.Height),
            new Stop(0, colours.High),
            new Stop(0.5f, colours.Mid),
            new Stop(1, colours.Low));
        if (state != ButtonState.Pressed)
        {
            // For a radius of 22 the oval reaches from 24.2 above the centre to 1.1 below it, so
            // only the upper half shines.
            Box gloss = new Box(x - radius * 0.9f, y - radius * 1.1f, radius * 1.8f, radius * 1.15f);
            pen.Within(face, () => pen.Fill(pen.Oval(gloss), SKColors.White.Fade(90), SKColors.White.Fade(18)));
        }
    }
}
