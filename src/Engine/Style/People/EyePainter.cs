/*
 * Draws living eyes, brows and a mouth as vector shapes. PartPainter looks up an EyeStyle by the
 * head's name, or the body's when the head is null, and paints only if there is one. It does so
 * after the Head level and before Face, so that muzzles and masks cover the eyes. Each eye gets a
 * frame with its origin at the centre, while the mouth lies straight on the grid.
 */
using SkiaSharp;

namespace Dravo.Engine.Style;

public enum Mood
{
    /// <summary>
    /// First, so it is the mood of a PersonDescription that sets none.
    /// </summary>
    Calm,
    Fierce,
    Gentle,
}

/// <summary>Where the eyes of a head sit.</summary>
/// <param name="Spread">From the middle of the face; 0 makes a single eye.</param>
/// <param name="HasLashes">Longer lids, softer brows and red lips.</param>
/// <param name="HasMouth">Beasts bring their own.</param>
public sealed record EyeStyle(float Spread = 9, float Y = 46.5f, float Size = 1, bool HasLashes = false, bool HasMouth = true)
{
    private static readonly Dictionary<string, EyeStyle> s_heads = new()
    {
        ["face"] = new EyeStyle(),
        ["face_soft"] = new EyeStyle(Size: 1.08f, HasLashes: true),
        ["beast_face"] = new EyeStyle(Spread: 11, Y: 41, Size: 1.05f, HasMouth: false),
        ["goblin_head"] = new EyeStyle(Spread: 10.5f, Y: 42, Size: 1.2f, HasMouth: false),
        ["ogre_head"] = new EyeStyle(Spread: 9.5f, Y: 47, Size: 0.8f, HasMouth: false),
        ["cyclops_head"] = new EyeStyle(Spread: 0, Y: 41, Size: 1.9f, HasMouth: false),
        ["wolf"] = new EyeStyle(Spread: 12, Y: 43, Size: 0.85f, HasMouth: false),
        ["boar"] = new EyeStyle(Spread: 14, Y: 40, Size: 0.75f, HasMouth: false),
        ["drake"] = new EyeStyle(Spread: 11, Y: 40, Size: 0.95f, HasMouth: false),
    };

    /// <summary>Null for heads without living eyes, like skulls.</summary>
    public static EyeStyle? Of(string part) => s_heads.GetValueOrDefault(part);
}

/// <summary>Eyes, brows and mouth: the part of a portrait that players look at first.</summary>
public sealed class EyePainter(Pen pen, PersonPalette palette, EyeStyle style, Mood mood)
{
    private const float HalfWidth = 6.2f;

    private static readonly SKColor s_lid = Colours.Hex(0x2A1622);

    public void Paint()
    {
        // With a spread of 0 both calls would land on x 50, one eye mirrored over the other.
        if (style.Spread == 0)
        {
            PaintEye(50, 1);
        }
        else
        {
            PaintEye(50 - style.Spread, -1);
            PaintEye(50 + style.Spread, 1);
        }
        if (style.HasMouth)
        {
            PaintMouth();
        }
    }

    /// <param name="side">-1 is on the left of the picture.</param>
    private void PaintEye(float x, int side)
    {
        // The right eye is flipped, so one set of shapes serves both; a spread of 9 puts them at
        // 41 and 59.
        pen.Within(SKMatrix.CreateScaleTranslation(style.Size * -side, style.Size, x, style.Y), () =>
        {
            // From here on the nose is on the right.
            float top = mood == Mood.Fierce ? -4.4f : -5.9f;
            // A quadratic curve rises only half way to its control point, hence the doubling: a
            // top of -4.4 needs -8.8.
            SKPath white = pen.Svg($"M{-HalfWidth} 0Q0 {top * 2} {HalfWidth} 0Q0 9.6 {-HalfWidth} 0Z");
            pen.Fill(white, SKColors.White);
            pen.Within(white, () => PaintIris(0.4f));
            pen.Stroke(pen.Svg(LidPath(top)), s_lid, style.HasLashes ? 2 : 2.1f);
            PaintBrow();
        });
    }

    private void PaintIris(float x)
    {
        SKColor iris = palette.Plain("eye");
        pen.Fill(pen.Circle(x, -0.6f, 4.5f), iris.Darker(0.5f));
        pen.Fill(pen.Circle(x, 0.5f, 3.4f), iris.Lighter(0.28f));
        pen.Fill(pen.Circle(x, -0.6f, 2.1f), Colours.Hex(0x120A18));
        pen.Fill(pen.Circle(x - 1.6f, -2.3f, 1.4f), SKColors.White);
        // The band ends at -4.5: it darkens the top 1.4 under a lid at -5.9, but the clip leaves
        // none of it under the fierce lid at -4.4.
        pen.Fill(pen.Rectangle(new Box(-8, -9, 16, 4.5f)), SKColors.Black.Fade(50)); // shadow of the lid
    }

    private string LidPath(float top)
    {
        string lashes = style.HasLashes ? $"M{-HalfWidth} 0L-8.6 -2.6M-5 -2L-7 -5" : "";
        return $"M{-HalfWidth} 0.3Q0 {top * 2 - 0.6f} {HalfWidth} 0.3{lashes}";
    }

    private void PaintBrow()
    {
        // Shifts the end at the nose; y grows downwards, so fierce pulls it down and gentle lifts
        // it. The outer end moves a fifth as far the other way: fierce without lashes gives -5.4
        // at the nose and -8.84 outside.
        float inner = mood switch { Mood.Fierce => 4.2f, Mood.Gentle => -1.4f, _ => 0.4f };
        float height = style.HasLashes ? -10.4f : -9.6f;
        SKPath brow = pen.Svg($"M-7 {height + 1.6f - inner * 0.2f}Q-1 {height - 2.4f} 5.8 {height + inner}");
        pen.Stroke(brow, palette["hair"].Shaded.Darker(0.25f), style.HasLashes ? 2.1f : 3);
    }

    /// <summary>
    /// The coordinates are fixed, so a new Y in the style moves the eyes but not the mouth.
    /// </summary>
    private void PaintMouth()
    {
        SKColor line = palette["skin"].Shaded.Mix(Colours.Hex(0x5A1A20), 0.55f);
        if (style.HasLashes)
        {
            SKPath lips = pen.Svg("M45 60.4C47 58.9 49 58.7 50 59.5C51 58.7 53 58.9 55 60.4C53 64 47 64 45 60.4Z");
            pen.Fill(lips, palette["skin"].Shaded.Mix(Colours.Hex(0xD0404A), 0.62f));
            pen.Stroke(pen.Svg("M45 60.4C48 61.6 52 61.6 55 60.4"), line, 1.1f);
            return;
        }
        string shape = mood == Mood.Fierce ? "M44.5 62.4C48 60.6 52 60.6 55.5 61.6" : "M44.5 60.6C48 63.4 52 63.4 55.5 60";
        pen.Stroke(pen.Svg(shape), line, 2);
    }
}
