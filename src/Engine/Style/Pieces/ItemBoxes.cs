/*
 * Bakes and draws the square boxes of items and people. Bake registers one frame for each pair of
 * quality and size, and the constructor finds those sprites by the same names, so both must change
 * together. Item and Person share one path: DrawGround puts down the selection and the frame, then
 * comes the picture, then DrawMarks lays sheen, gems, lock, texts and the dot over it. The plain
 * fill and the diamond come from Patterns.Bake.
 */
using Dravo.Engine.Drawing;
using Material.Icons;
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>What is written on an item box, and how it stands out.</summary>
public readonly record struct ItemMarks(
    string? Count = null, string? Rank = null, bool IsNew = false, bool IsSelected = false, bool IsLocked = false);

/// <summary>Square frames whose colour tells the quality of an item or a person.</summary>
public sealed class ItemBoxes(Canvas canvas, Symbols symbols, Badges badges)
{
    private const float ArtShare = 0.7f;

    /// <summary>
    /// In ascending order, as DrawGround picks an index by width. A new size needs a new limit
    /// there as well.
    /// </summary>
    private static readonly int[] Sizes = [52, 72, 96];

    /// <summary>
    /// Sorted by quality first and size second, the order that the index in DrawGround counts on.
    /// The cast there also needs the values of Quality to run from 0 without gaps.
    /// </summary>
    private readonly Sprite[] _frames = (
        from quality in Enum.GetNames<Quality>()
        from size in Sizes
        select canvas.Find($"item.{quality}.{size}")).ToArray();

    private readonly Sprite _selection = canvas.Find("item.selection");
    private readonly Sprite _sheen = canvas.Find("item.sheen");
    private readonly Sprite _diamond = canvas.Find("fill.diamond");
    private readonly Sprite _fill = canvas.Find("fill");

    public static void Bake(RecipeBook book)
    {
        foreach (Quality quality in Enum.GetValues<Quality>())
        {
            foreach (int size in Sizes)
            {
                book.Add($"item.{quality}.{size}", size, size, 14, (pen, box) => Paint(pen, box, quality));
            }
        }
        book.AddStretchable("item.selection", 60, 60, 26, 16, (pen, box) =>
            pen.Glow(pen.Round(box, 10), Colours.Hex(0xFFE29A).Fade(230), 8));
        book.Add("item.sheen", 64, 64, 0, (pen, box) =>
            pen.Fill(pen.Polygon(0, 3, 3, 0, 46, 0, 0, 32), SKColors.White.Fade(20)));
    }

    /// <param name="thing">Name of an icon or a portrait; see <see cref="SpriteAtlas"/>.</param>
    public void Item(Box box, Quality quality, string thing, ItemMarks marks = default)
    {
        float size = box.Width * ArtShare;
        DrawGround(box, quality, marks);
        if (marks.IsLocked)
        {
            symbols.DrawMissing(thing, box.MidX, box.MidY, size);
        }
        else
        {
            symbols.Draw(thing, box.MidX, box.MidY, size);
        }
        DrawMarks(box, quality, marks);
    }

    /// <summary>The same frame around a portrait, which fills it.</summary>
    public void Person(Box box, Quality quality, string id, ItemMarks marks = default)
    {
        DrawGround(box, quality, marks);
        // Half a unit less than the inside that DrawMarks uses, so the edge of the portrait lies
        // under the sheen and the veil of a lock.
        canvas.Draw(canvas.Find(id), box.Inset(FrameOf(box) + 0.5f));
        DrawMarks(box, quality, marks);
    }

    /// <summary>
    /// Baking and drawing share this, so marks meet the painted frame. Above a width of 50 it is
    /// proportional: the 72 sprite has 3.6, which becomes 4 in a box of 80, just what this returns
    /// for 80.
    /// </summary>
    private static float FrameOf(Box box) => MathF.Max(2.5f, box.Width * 0.05f);

    private void DrawGround(Box box, Quality quality, ItemMarks marks)
    {
        if (marks.IsSelected)
        {
            canvas.Stretch(_selection, box);
        }
        // The limits lie halfway between the baked sizes: 62 between 52 and 72, 84 between 72 and
        // 96. A width of 80 gives 1, and with a quality of value 2 the index is 2 * 3 + 1 = 7.
        int size = box.Width <= 62 ? 0 : box.Width <= 84 ? 1 : 2;
        canvas.Draw(_frames[(int)quality * Sizes.Length + size], box);
    }

    private void DrawMarks(Box box, Quality quality, ItemMarks marks)
    {
        float frame = FrameOf(box);
        Box inside = box.Inset(frame + 1);
        canvas.Draw(_sheen, inside);
        DrawCornerGems(box.Inset(frame), quality);
        // The veil comes before count, rank and dot, so these stay bright on a locked item.
        if (marks.IsLocked)
        {
            canvas.Stretch(_fill, inside, Colours.Hex(0x080B18).Fade(110));
            symbols.Draw(MaterialIconKind.Lock, box.MidX, box.MidY, box.Width * 0.35f);
        }
        if (marks.Count != null)
        {
            float size = MathF.Max(11, box.Width * 0.2f);
            TextStyle style = TextRole.Number with { Size = size, Colour = SKColors.White, Outline = 1.5f };
            canvas.Write(marks.Count, box.Right - frame - 4, box.Bottom - frame - 4, style, 1, inside.Width - 4);
        }
        if (marks.Rank != null)
        {
            TextStyle style = TextRole.Number with { Size = 12, Shadow = false };
            // The 9 extra units are 4.5 on either side of the text, which starts at 4.5.
            var ground = new Box(box.X + frame, box.Y + frame, canvas.Measure(marks.Rank, style) + 9, 17);
            canvas.Stretch(_fill, ground, Palette.Ink.Fade(190));
            canvas.Write(marks.Rank, ground.X + 4.5f, ground.Y + 13, style);
        }
        if (marks.IsNew)
        {
            badges.Dot(box.Right - 3, box.Y + 3);
        }
    }

    /// <summary>They repeat the top ranks for players who do not see colours well.</summary>
    private void DrawCornerGems(Box box, Quality quality)
    {
        int count = quality switch { Quality.Orange => 1, Quality.Red => 2, Quality.Gold => 4, _ => 0 };
        float size = box.Width * 0.13f + 2;
        SKColor hue = QualityColours.Of(quality).Mid;
        for (int i = 0; i < count; i++)
        {
            // Even gems go left and odd ones right, the first two at the top. So one gem sits top
            // left, two fill the upper corners and four fill them all.
            float x = i % 2 == 0 ? box.X : box.Right;
            float y = i < 2 ? box.Y : box.Bottom;
            canvas.Draw(_diamond, Box.Around(x, y, size + 3, size + 3), Palette.Ink);
            canvas.Draw(_diamond, Box.Around(x, y, size, size), new Tint(SKColors.White, hue));
        }
    }

    private static void Paint(Pen pen, Box box, Quality quality)
    {
        QualityColours colours = QualityColours.Of(quality);
        float radius = MathF.Max(6, box.Width * 0.13f);
        float frame = FrameOf(box);
        SKPath outline = pen.Round(box, radius);
        // This relies on the order of the Quality values: Red and whatever is above it glow.
        if (quality >= Quality.Red)
        {
            pen.Glow(outline, colours.Mid.Fade(130), 5);
        }
        pen.Shadow(outline, 2, 2.5f, 140);
        pen.Fill(pen.Round(box.Inset(-1.8f), radius + 1.8f), Palette.Ink);
        pen.Frame(outline, box, colours);
        // Radii shrink by the same amount as the insets, which keeps the corners concentric. The
        // smallest sprite, 52, has a radius of 6.76 and a frame of 2.6, so the well still gets
        // 3.16.
        pen.Fill(pen.Round(box.Inset(frame), radius - frame), colours.Dark.Darker(0.6f));
        SKPath well = pen.Round(box.Inset(frame + 1), radius - frame - 1);
        pen.Fill(well, colours.Well.Darker(0.35f), colours.Well.Lighter(0.1f));
        pen.Light(well, box.MidX, box.MidY, box.Width * 0.55f, colours.Mid.Fade(130));
    }
}
