using System.Numerics;
using Dravo.Desktop.Graphics;
using Dravo.Engine;
using Dravo.Engine.Drawing;
using Canvas = Dravo.Desktop.Graphics.Canvas;

namespace Dravo.Desktop.Window;

/// <summary>The castle at dusk, from the moment the window opens until there is a landscape to see, which begins as the same picture.</summary>
internal sealed class Curtain : IDisposable
{
    private readonly PicturePass _pass = new();
    private readonly CardTexture? _picture;

    /// <param name="picture">What <see cref="Read"/> has brought.</param>
    public Curtain(Texture? picture)
    {
        if (picture is null) return;
        _picture = new CardTexture(picture.Width, picture.Height, picture.Pixels, Smoothness.Even);
        Show();
    }

    /// <summary>Call it before the window opens, which takes longer than reading the picture.</summary>
    public static Task<Texture?> Read() => Task.Run(static () => PictureLoader.Load(ContentFolder.At("backdrops", "dusk.webp")));

    /// <summary>Call it again between long tasks: the system gives the window its size in its own time, and what is new of it would stay white.</summary>
    public void Show()
    {
        SDL.SDL3.SDL_PumpEvents(); // tells of the size
        GameWindow.BeginPicture();
        Draw();
        GameWindow.EndPicture();
    }

    /// <summary>Covers the window.</summary>
    public void Draw()
    {
        Canvas window = Canvas.Window;
        if (_picture is null)
        {
            window.Clear();
            return;
        }
        Vector2 seen = new Vector2(window.Width, window.Height) / MathF.Max(window.Width / (float)_picture.Width, window.Height / (float)_picture.Height) / new Vector2(_picture.Width, _picture.Height);
        Vector2 corner = (Vector2.One - seen) / 2;
        _pass.Draw(window, _picture, new Vector4(corner.X, 1 - corner.Y, seen.X, -seen.Y)); // its first row is the upper one
    }

    public void Dispose()
    {
        _picture?.Dispose();
        _pass.Dispose();
    }
}
