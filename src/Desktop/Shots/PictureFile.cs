using Dravo.Desktop.Window;
using Dravo.Engine.Shots;
using Raylib_cs;

namespace Dravo.Desktop.Shots;

/// <summary>Draws a sheet, which may be larger than the window, and saves it as PNG.</summary>
public static class PictureFile
{
    public static void Save(Sheet sheet, InterfacePainter painter, string path)
    {
        painter.Board.Arrange(() => sheet.DrawOnVelvet(painter.Board.Kit));
        float scale = painter.Board.Canvas.Scale;
        RenderTexture2D canvas = Raylib.LoadRenderTexture((int)(sheet.Width * scale), (int)(sheet.Height * scale));
        Raylib.BeginTextureMode(canvas);
        Raylib.ClearBackground(Color.Black);
        painter.Show((canvas.Texture.Width, canvas.Texture.Height));
        Raylib.EndTextureMode();
        Image image = Raylib.LoadImageFromTexture(canvas.Texture);
        Raylib.ImageFlipVertical(ref image);
        Raylib.ExportImage(image, path);
        Raylib.UnloadImage(image);
        Raylib.UnloadRenderTexture(canvas);
        Console.WriteLine($"{path}  {painter.DrawCalls} draw calls, {painter.Board.List.Count / 4} rectangles");
    }
}
