using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>
/// The sprites of people: pictures that <c>tools/portraits/make</c> has taken of their figures. "knight_m" is a square with head and shoulders,
/// "knight_m.card" shows more of them, "knight_m.large" the whole person. Buildings are called "building.store".
/// </summary>
public static class PortraitPainter
{
    /// <summary>Larger than any thing.</summary>
    public const int SquareSize = 100;

    /// <summary>Exactly as large as the picture on a hero card, so that it is drawn pixel by pixel.</summary>
    private const int CardWidth = 138;

    private const int CardHeight = 158;

    private const int SmallWidth = 207;
    private const int LargeWidth = 428;
    private const int LargeHeight = 490;

    private const int BuildingSize = 140;

    public static void Bake(RecipeBook book)
    {
        foreach (string file in Directory.EnumerateFiles(ContentFolder.At("portraits"), "*.webp"))
        {
            string name = Path.GetFileNameWithoutExtension(file);
            string small = ContentFolder.At("portraits", "small", Path.GetFileName(file));
            book.Add(name, SquareSize, SquareSize, 0, (pen, box) => PaintFace(pen, box, file, small));
            book.Add($"{name}.card", CardWidth, CardHeight, 0, (pen, box) => PaintFace(pen, box, file, small));
        }
        foreach (string file in Directory.EnumerateFiles(ContentFolder.At("portraits", "large"), "*.webp"))
        {
            book.Add($"{Path.GetFileNameWithoutExtension(file)}.large", LargeWidth, LargeHeight, 0, (pen, box) => Paint(pen, box, file));
        }
        foreach (string file in Directory.EnumerateFiles(ContentFolder.At("portraits", "buildings"), "*.webp"))
        {
            book.Add($"building.{Path.GetFileNameWithoutExtension(file)}", BuildingSize, BuildingSize, 0, (pen, box) => Paint(pen, box, file));
        }
    }

    /// <summary>Round corners fit into every frame.</summary>
    /// <param name="small">The same picture in <see cref="SmallWidth"/>, which is read sooner.</param>
    private static void PaintFace(Pen pen, Box box, string file, string small) =>
        pen.Within(pen.Round(box, box.Width * 0.07f), () => Paint(pen, box, PixelsAcross(pen, box) > SmallWidth ? file : small));

    /// <summary>Fills the width; what is too high goes at the bottom.</summary>
    private static void Paint(Pen pen, Box box, string file)
    {
        using SKBitmap picture = Read(file, PixelsAcross(pen, box));
        picture.SetImmutable(); // so it need not be copied
        using SKImage image = SKImage.FromBitmap(picture);
        float height = box.Width * picture.Height / picture.Width;
        pen.Canvas.DrawImage(image, new SKRect(box.X, box.Y, box.Right, box.Y + height), new SKSamplingOptions(SKFilterMode.Linear));
    }

    private static float PixelsAcross(Pen pen, Box box) => box.Width * pen.Canvas.TotalMatrix.ScaleX;

    /// <summary>
    /// Reads a picture in just the size that is wanted: shrunk at once from all its points, it stays sharp. Where little is to shrink,
    /// whoever draws it does that as well and sooner.
    /// </summary>
    private static SKBitmap Read(string file, float width)
    {
        using SKCodec codec = SKCodec.Create(file) ?? throw new ContentException($"{file} is no picture");
        float share = MathF.Ceiling(width) / codec.Info.Width;
        if (share > 0.6f) share = 1;
        SKBitmap picture = new SKBitmap(new SKImageInfo((int)MathF.Round(codec.Info.Width * share), (int)MathF.Round(codec.Info.Height * share), SKColorType.Rgba8888, SKAlphaType.Premul));
        SKCodecResult result = codec.GetPixels(picture.Info, picture.GetPixels());
        return result == SKCodecResult.Success ? picture : throw new ContentException($"{file} can't be read: {result}");
    }
}
