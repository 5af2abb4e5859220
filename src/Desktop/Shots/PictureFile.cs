using Dravo.Desktop.Window;
using Dravo.Engine.Shots;
using Raylib_cs;

namespace Dravo.Desktop.Shots;

/// <summary>Saves pictures as PNG.</summary>
public static class PictureFile
{
    /// <summary>What has been drawn into the window; call it before the frame ends.</summary>
    public static void SaveWindow(string path)
    {
        Image image = GameWindow.ReadPicture();
        Raylib.ExportImage(image, path);
        Raylib.UnloadImage(image);
    }

    /// <summary>Draws a sheet, which may be larger than the window.</summary>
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
