using Dravo.Engine;
using Dravo.Engine.Drawing;
using Raylib_cs;

namespace Dravo.Desktop.Window;

/// <summary>The castle at dusk, from the moment the window opens until the game draws its first frame, which begins with the same picture.</summary>
internal static class Curtain
{
    /// <summary>Call it before the window opens, which takes longer than reading the picture.</summary>
    public static Task<Texture?> Read() => Task.Run(static () => PictureLoader.Load(ContentFolder.At("backdrops", "dusk.webp")));

    public static unsafe void Show(Texture? picture)
    {
        if (picture is null) return;
        fixed (byte* pixels = picture.Pixels)
        {
            Image image = new Image { Data = pixels, Width = picture.Width, Height = picture.Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
            Texture2D texture = Raylib.LoadTextureFromImage(image);
            Raylib.SetTextureFilter(texture, TextureFilter.Bilinear);
            (float width, float height) = (Raylib.GetScreenWidth(), Raylib.GetScreenHeight());
            float scale = MathF.Max(width / picture.Width, height / picture.Height);
            (float w, float h) = (picture.Width * scale, picture.Height * scale);
            Raylib.BeginDrawing();
            Raylib.ClearBackground(Color.Black);
            Raylib.DrawTexturePro(texture, new Rectangle(0, 0, picture.Width, picture.Height), new Rectangle((width - w) / 2, (height - h) / 2, w, h), default, 0, Color.White);
            Raylib.EndDrawing();
            Raylib.UnloadTexture(texture);
        }
    }
}
