using Dravo.Desktop.Graphics;
using Dravo.Desktop.Window;
using Dravo.Engine.Shots;
using SkiaSharp;

namespace Dravo.Desktop.Shots;

/// <summary>Saves pictures as PNG.</summary>
public static class PictureFile
{
    /// <summary>What has been drawn into the window; call it before the frame ends.</summary>
    public static void SaveWindow(string path) => Save(Canvas.Window, path);

    /// <summary>Draws a sheet, which may be larger than the window.</summary>
    public static void Save(Sheet sheet, InterfacePainter painter, string path)
    {
        painter.Board.Arrange(() => sheet.DrawOnVelvet(painter.Board.Kit));
        float scale = painter.Board.Canvas.Scale;
        using Canvas canvas = new Canvas((int)(sheet.Width * scale), (int)(sheet.Height * scale), CanvasParts.Colour);
        canvas.Clear();
        painter.Show(canvas);
        Save(canvas, path);
        Console.WriteLine($"{path}  {painter.DrawCalls} draw calls, {painter.Board.List.Count / 4} rectangles");
    }

    public static void Save(SKBitmap picture, string path)
    {
        using FileStream file = File.Create(path);
        picture.Encode(file, SKEncodedImageFormat.Png, 100);
    }

    private static void Save(Canvas canvas, string path)
    {
        using SKBitmap picture = canvas.Read();
        Save(picture, path);
    }
}
