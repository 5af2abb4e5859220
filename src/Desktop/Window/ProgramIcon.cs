using Dravo.Engine.Shots;
using Dravo.Engine.Style;
using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Dravo.Desktop.Window;

/// <summary>
/// The shield of the castle's banners, for window and task bar. The files in the folder Icon are made from
/// <c>./shots program-icon DIR</c> by ImageMagick's convert (-define icon:auto-resize=256,64,48,32,16) and by png2icns.
/// </summary>
internal static class ProgramIcon
{
    private const int BlueWithOneStar = 10;
    private const float CrestSize = 48;

    [Shot("program-icon")]
    public static SKBitmap Take() => Paint(256);

    public static unsafe void ShowOn(SDL_Window* window)
    {
        using SKBitmap picture = Paint(64);
        SDL_Surface* icon = SDL_CreateSurfaceFrom(picture.Width, picture.Height, SDL_PixelFormat.SDL_PIXELFORMAT_ABGR8888, picture.GetPixels(), picture.RowBytes);
        SDL_SetWindowIcon(window, icon);
        SDL_DestroySurface(icon);
    }

    private static SKBitmap Paint(int size)
    {
        SKBitmap picture = new SKBitmap(size, size, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        using SKCanvas canvas = new SKCanvas(picture);
        canvas.Clear(SKColors.Transparent);
        canvas.Scale(size / (CrestSize + 4));
        canvas.Translate(2, 1);
        using Pen pen = new Pen(canvas);
        Emblems.PaintCrest(pen, new Box(0, 0, CrestSize, CrestSize), BlueWithOneStar);
        return picture;
    }
}
