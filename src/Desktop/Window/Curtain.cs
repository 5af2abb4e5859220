using Dravo.Engine;
using Dravo.Engine.Drawing;
using Raylib_cs;

namespace Dravo.Desktop.Window;

/// <summary>The castle at dusk, from the moment the window opens until there is a landscape to see, which begins as the same picture.</summary>
internal sealed class Curtain : IDisposable
{
    private Texture2D _picture;

    /// <param name="picture">What <see cref="Read"/> has brought.</param>
    public unsafe Curtain(Texture? picture)
    {
        if (picture is null) return;
        fixed (byte* pixels = picture.Pixels)
        {
            _picture = Raylib.LoadTextureFromImage(new Image { Data = pixels, Width = picture.Width, Height = picture.Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 });
        }
        Raylib.SetTextureFilter(_picture, TextureFilter.Bilinear);
        Show();
    }

    /// <summary>Call it before the window opens, which takes longer than reading the picture.</summary>
    public static Task<Texture?> Read() => Task.Run(static () => PictureLoader.Load(ContentFolder.At("backdrops", "dusk.webp")));

    /// <summary>Call it again between long tasks: the system gives the window its size in its own time, and what is new of it would stay white.</summary>
    public void Show()
    {
        Raylib.PollInputEvents(); // tells of the size
        GameWindow.BeginPicture();
        Draw();
        Raylib.EndDrawing();
    }

    /// <summary>Covers the window that is open for drawing.</summary>
    public void Draw()
    {
        Raylib.ClearBackground(Color.Black);
        if (_picture.Id == 0) return;
        (float width, float height) = GameWindow.PixelSize;
        float scale = MathF.Max(width / _picture.Width, height / _picture.Height);
        (float w, float h) = (_picture.Width * scale, _picture.Height * scale);
        Raylib.DrawTexturePro(_picture, new Rectangle(0, 0, _picture.Width, _picture.Height), new Rectangle((width - w) / 2, (height - h) / 2, w, h), default, 0, Color.White);
    }

    public void Dispose()
    {
        Raylib.UnloadTexture(_picture);
        _picture = default;
    }
}
