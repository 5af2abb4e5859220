using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>A picture cut to the inside of a frame. Portraits fill it; things keep some room around them.</summary>
public static class MaskedPicture
{
    private const int Size = 96;
    private const float RoomOfThings = 14;

    public static SpriteRecipe Of(SpriteRecipe picture, string name, FrameShape shape)
    {
        return new SpriteRecipe($"{name}@{shape}", Size, Size, (pen, box) => Paint(pen, box, picture, shape));
    }

    private static void Paint(Pen pen, Box box, SpriteRecipe picture, FrameShape shape)
    {
        bool isPortrait = picture.Width >= PortraitPainter.SquareSize;
        SKPath outline = ContentFrames.Outline(pen, box, shape, 4);
        if (isPortrait)
        {
            pen.Fill(outline, Colours.Hex(0x6A86D0), Colours.Hex(0x1E2A5C));
        }
        Box inner = box.Inset(isPortrait ? 3 : RoomOfThings);
        float scale = inner.Width / picture.Width;
        pen.Within(outline, () => pen.Within(
            SKMatrix.CreateScaleTranslation(scale, scale, inner.X, inner.Y),
            () => picture.Paint(pen, new Box(0, 0, picture.Width, picture.Height))));
    }
}
