using Dravo.Desktop.Drawing;
using Dravo.Engine.Style;
using Raylib_cs;

namespace Dravo.Desktop.Shots;

/// <summary>Draws an interface into a picture of any size and saves it as PNG.</summary>
public static class PictureFile
{
    public static void Save(DrawingBoard board, InterfaceRenderer renderer, int width, int height, string path)
    {
        RenderTexture2D canvas = Raylib.LoadRenderTexture(width, height);
        Raylib.BeginTextureMode(canvas);
        Raylib.ClearBackground(Color.Black);
        renderer.Draw(board);
        Raylib.EndTextureMode();
        Image image = Raylib.LoadImageFromTexture(canvas.Texture);
        Raylib.ImageFlipVertical(ref image);
        Raylib.ExportImage(image, path);
        Raylib.UnloadImage(image);
        Raylib.UnloadRenderTexture(canvas);
    }
}
