using System.Numerics;
using Dravo.Desktop.Graphics;
using Dravo.Engine;
using Dravo.Engine.Drawing;
using Canvas = Dravo.Desktop.Graphics.Canvas;

namespace Dravo.Desktop.Window;

/// <summary>The castle at dusk, whenever there is no landscape to see. The first one begins as the same picture.</summary>
internal sealed class Curtain : IDisposable
{
    private readonly Texture? _picture = PictureLoader.Open(ContentFolder.At("backdrops", "dusk.webp"));
    private PicturePass? _pass;
    private bool _isShown;

    /// <summary>Begins to read its picture: call it before the window opens, which takes longer.</summary>
    public Curtain() => _picture?.Read();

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
        _picture?.Upload(pixels => new CardTexture(_picture.Width, _picture.Height, pixels, Smoothness.Even), waits: true);
        if (_picture?.OnCard is not CardTexture picture)
        {
            window.Clear();
            return;
        }
        Vector2 seen = new Vector2(window.Width, window.Height) / MathF.Max(window.Width / (float)_picture.Width, window.Height / (float)_picture.Height) / new Vector2(_picture.Width, _picture.Height);
        Vector2 corner = (Vector2.One - seen) / 2;
        _pass ??= new PicturePass();
        if (!_isShown) Leftovers.Shared.Take(_picture);
        _isShown = true;
        _pass.Draw(window, picture, new Vector4(corner.X, 1 - corner.Y, seen.X, -seen.Y)); // its first row is the upper one
    }

    /// <summary>There is a landscape to see now.</summary>
    public void PutAway()
    {
        if (_isShown) Leftovers.Shared.Add(_picture!);
        _isShown = false;
    }

    public void Dispose()
    {
        _picture?.Drop();
        _pass?.Dispose();
    }
}
