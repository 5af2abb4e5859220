/*
 * Registers borders and grounds for icon boxes in each shape and quality, the borders also with 0
 * to 6 gems. Every painter takes its contour from Outline, where an inset gives the smaller
 * copies, so border, ground and a cut icon fit together. Borders are painted with their middle
 * clipped away, which leaves the icon below visible.
 */
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>
/// The names go into the sprite names. Item and Hero have no case of their own in Outline and
/// become rounded squares.
/// </summary>
public enum FrameShape
{
    Item,
    Hero,
    Circle,
    Skill,
    Soul,
    Fragment,
}

/// <summary>
/// Borders and grounds of icon boxes as separate sprites: the ground lies below the icon, the border on it. Borders are called
/// "frame.Shape.Quality.Gems", for example "frame.Hero.Blue.2"; gems tell the steps within a quality. "Grey" is a quality, too.
/// </summary>
public static class ContentFrames
{
    private const int Size = 96;
    private const int MostGems = 6;
    private const float Width = 5;

    private static readonly QualityColours s_grey = new(Colours.Hex(0xB8BECF), Colours.Hex(0x6C748C), Colours.Hex(0x3A4158), Colours.Hex(0x2A3046));

    public static void Bake(RecipeBook book)
    {
        // Grey is no value of Quality, so it is appended with colours of its own.
        IEnumerable<(string Name, QualityColours Colours)> hues = Enum.GetValues<Quality>()
            .Select(quality => (quality.ToString(), QualityColours.Of(quality)))
            .Append(("Grey", s_grey));
        foreach ((string name, QualityColours colours) in hues)
        {
            foreach (FrameShape shape in Enum.GetValues<FrameShape>())
            {
                for (int gems = 0; gems <= MostGems; gems++)
                {
                    // A for loop has one variable for all rounds. Without this copy, a painter
                    // that runs after the loop would see 7 gems.
                    int count = gems;
                    book.Add($"frame.{shape}.{name}.{gems}", Size, Size, 6, (pen, box) => PaintFrame(pen, box, shape, colours, count));
                }
                book.Add($"ground.{shape}.{name}", Size, Size, 6, (pen, box) => PaintGround(pen, box, shape, colours));
            }
        }
        book.Add("ground.Item.None", Size, Size, 6, PaintHole);
    }

    /// <summary>The outline of a shape, smaller by an inset. Icons are cut to it, too.</summary>
    public static SKPath Outline(Pen pen, Box box, FrameShape shape, float inset = 0)
    {
        Box inner = box.Inset(inset);
        // The corner shrinks with the inset, so inner and outer curves run in parallel: at 96 wide
        // 12.48, and with inset 5 only 7.48. The lower limit keeps a large inset from making it
        // zero or negative.
        float radius = MathF.Max(1, box.Width * 0.13f - inset);
        // The octagon's corners lie outside the box's half width, 48 * 1.07 = 51.4, because its
        // flat sides are nearer to the centre than its corners, here at about 47.5. The cuts of
        // Soul and Fragment shrink more slowly than the inset, which keeps the border about even
        // on the slants.
        return shape switch
        {
            FrameShape.Circle => pen.Oval(inner),
            FrameShape.Skill => pen.Regular(8, box.MidX, box.MidY, (box.Width / 2 - inset) * 1.07f, 22.5f),
            FrameShape.Soul => CutCorners(pen, inner, box.Width * 0.2f - inset * 0.42f),
            FrameShape.Fragment => Torn(pen, inner, box.Width * 0.3f - inset * 0.42f, radius),
            _ => pen.Round(inner, radius),
        };
    }

    private static void PaintFrame(Pen pen, Box box, FrameShape shape, QualityColours colours, int gems)
    {
        pen.Canvas.Save();
        // Nothing is painted further in than 6 pixels. Restore lifts the clip before the gems,
        // which are to be whole.
        pen.Canvas.ClipPath(Outline(pen, box, shape, Width + 1), SKClipOperation.Difference, antialias: true);
        pen.Stroke(Outline(pen, box, shape), Palette.Ink, 3.6f);
        pen.Frame(Outline(pen, box, shape), box, colours);
        // This begins at inset 5 and the clip ends it at 6, so a dark line one pixel wide is left
        // along the inner edge.
        pen.Fill(Outline(pen, box, shape, Width), colours.Dark.Darker(0.6f));
        pen.Canvas.Restore();
        PaintGems(pen, box, colours, gems);
    }

    /// <summary>A row on the lower edge.</summary>
    private static void PaintGems(Pen pen, Box box, QualityColours colours, int count)
    {
        const float step = 12;
        for (int i = 0; i < count; i++)
        {
            // The row is centred for any count: two gems lie at -6 and 6, three at -12, 0 and 12.
            float x = box.MidX + (i - (count - 1) / 2f) * step;
            float y = box.Bottom - Width / 2;
            pen.Fill(pen.Diamond(x, y, 7, 7), Palette.Ink);
            pen.Fill(pen.Diamond(x, y, 5, 5), SKColors.White, colours.Mid);
        }
    }

    private static void PaintGround(Pen pen, Box box, FrameShape shape, QualityColours colours)
    {
        pen.Shadow(Outline(pen, box, shape), 2, 2.5f, 140);
        pen.Fill(Outline(pen, box, shape), colours.Dark.Darker(0.6f));
        SKPath well = Outline(pen, box, shape, Width);
        pen.Fill(well, colours.Well.Darker(0.35f), colours.Well.Lighter(0.1f));
        pen.Light(well, box.MidX, box.MidY, box.Width * 0.55f, colours.Mid.Fade(130));
    }

    /// <summary>Where nothing lies: darker than anything that could.</summary>
    private static void PaintHole(Pen pen, Box box)
    {
        // Only the lowest pixel of this copy shows once the hole covers it, as a lit lower edge.
        pen.Fill(Outline(pen, box.Move(0, 1), FrameShape.Item), Palette.RowLight.Fade(42));
        SKPath hole = Outline(pen, box, FrameShape.Item);
        pen.Fill(hole, Palette.WellTop.Fade(190), Palette.WellBottom.Fade(150));
        // The glowing bar reaches just 3 pixels into the hole, and the cut leaves a soft shadow
        // under the upper edge.
        pen.Within(hole, () => pen.Glow(pen.Rectangle(new Box(box.X - 6, box.Y - 12, box.Width + 12, 15)), Palette.Shadow.Fade(150), 4));
    }

    private static SKPath CutCorners(Pen pen, Box box, float cut)
    {
        return pen.Polygon(
            box.X + cut, box.Y, box.Right - cut, box.Y, box.Right, box.Y + cut, box.Right, box.Bottom - cut,
            box.Right - cut, box.Bottom, box.X + cut, box.Bottom, box.X, box.Bottom - cut, box.X, box.Y + cut);
    }

    /// <summary>A note whose lower right corner was torn off.</summary>
    private static SKPath Torn(Pen pen, Box box, float tear, float radius)
    {
        SKPath note = pen.Round(box, radius);
        // The piece to remove reaches 9 pixels past the right and lower edges, so that no sliver
        // of the note remains there. The points between form the ragged line.
        SKPath rest = pen.Polygon(
            box.Right + 9, box.Bottom - tear - 4, box.Right - tear * 0.3f, box.Bottom - tear * 0.9f, box.Right - tear * 0.42f, box.Bottom - tear * 0.48f,
            box.Right - tear * 0.86f, box.Bottom - tear * 0.38f, box.Right - tear - 4, box.Bottom + 9, box.Right + 9, box.Bottom + 9);
        return pen.Keep(note.Op(rest, SKPathOp.Difference));
    }
}
