using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>A picture cut to the inside of a frame. Portraits fill it; things keep some room around them.</summary>
public static class MaskedPicture
{
    private const int Size = 96;
    private const float RoomOfThings = 14;

    /// <summary>Of the height: the strip for numbers.</summary>
    private const float Foot = 0.31f;

    /// <summary>Whoever stands above a strip is as much smaller; his mouth stays in view.</summary>
    private const float SizeAboveFoot = 0.87f;

    public static SpriteRecipe Of(SpriteRecipe picture, string name, FrameShape shape, bool hasFoot)
    {
        return new SpriteRecipe($"{name}@{shape}{(hasFoot ? "+" : "")}", Size, Size, (pen, box) => Paint(pen, box, picture, shape, hasFoot));
    }

    private static void Paint(Pen pen, Box box, SpriteRecipe picture, FrameShape shape, bool hasFoot)
    {
        bool isPortrait = picture.Width >= PortraitPainter.SquareSize;
        SKPath outline = ContentFrames.Outline(pen, box, shape, 4);
        if (isPortrait)
        {
            pen.Fill(outline, Colours.Hex(0x6A86D0), Colours.Hex(0x1E2A5C));
        }
        Box inner = box.Inset(isPortrait ? 3 : RoomOfThings);
        float scale = inner.Width / picture.Width * (hasFoot ? SizeAboveFoot : 1);
        pen.Within(outline, () =>
        {
            pen.Within(
                SKMatrix.CreateScaleTranslation(scale, scale, inner.MidX - picture.Width * scale / 2, inner.Y),
                () => picture.Paint(pen, new Box(0, 0, picture.Width, picture.Height)));
            if (hasFoot) pen.Fill(pen.Round(new Box(box.X, box.Bottom - box.Height * Foot, box.Width, box.Height * Foot), 0), Palette.Ink.Fade(215));
        });
    }
}
