using Dravo.Engine.Text;
using SkiaSharp;

namespace Dravo.Engine.Style;

public sealed partial class Pen
{
    private static readonly Lazy<SKTypeface> s_numbers = new(() => FontBook.Load("OpenSans_SemiCondensed-ExtraBold.ttf"));

    /// <summary>A number or a short word that belongs to a picture. Texts of the interface are written by the canvas.</summary>
    /// <param name="x">The middle, like <paramref name="y"/>.</param>
    public void Write(string text, float x, float y, float size, SKColor colour, float maxWidth = float.MaxValue)
    {
        using SKFont font = new SKFont(s_numbers.Value, size);
        font.ScaleX = MathF.Min(1, maxWidth / MathF.Max(1, font.MeasureText(text)));
        using SKPaint paint = CreatePaint();
        paint.Color = colour;
        canvas.DrawText(text, x, y + size * 0.36f, SKTextAlign.Center, font, paint);
    }
}
