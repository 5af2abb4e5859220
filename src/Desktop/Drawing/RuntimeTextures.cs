using Raylib_cs;

namespace Dravo.Desktop.Drawing;

/// <summary>Brings pictures that were made at run time to the graphics card when they are first drawn.</summary>
public static unsafe class RuntimeTextures
{
    /// <returns>The number on the graphics card; 0 if nobody has painted the texture yet.</returns>
    public static uint Find(Texture texture)
    {
        if (texture is { GraphicsId: 0, Pixels: not null })
        {
            fixed (byte* pixels = texture.Pixels)
            {
                texture.GraphicsId = Rlgl.LoadTexture(pixels, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8, 1);
            }
        }
        return texture.GraphicsId;
    }
}
