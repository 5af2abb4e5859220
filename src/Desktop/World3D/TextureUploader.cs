/*
 * Turns square RGBA pictures into Raylib textures with mipmaps. The public methods take finished
 * ground pixels or compute a sprite shape from SpriteFormulas, and both end in the private Upload.
 * The caller owns the texture that comes back and has to unload it.
 */
using System.Numerics;
using Dravo.Engine.Effects;
using Dravo.Engine.Scenes;
using Raylib_cs;

namespace Dravo.Desktop.World3D;

/// <summary>Copies computed pictures to the graphics card.</summary>
public static class TextureUploader
{
    public static Texture2D Upload(GroundPicture picture) => Upload(picture.Pixels, picture.Size);

    public static Texture2D Upload(SpriteShape shape)
    {
        int size = shape is SpriteShape.Runes or SpriteShape.Crater or SpriteShape.Bubble or SpriteShape.Star ? 256 : 128;
        var pixels = new byte[size * size * 4];
        Parallel.For(0, size, row =>
        {
            for (int column = 0; column < size; column++)
            {
                float x = (column + 0.5f) / size * 2 - 1;
                float y = (row + 0.5f) / size * 2 - 1;
                // Clamped first, because a value such as 1.2 would give 306, which doesn't fit
                // into a byte.
                Vector4 colour = Vector4.Clamp(SpriteFormulas.Paint(shape, x, y), Vector4.Zero, Vector4.One) * 255;
                int at = (row * size + column) * 4;
                pixels[at] = (byte)colour.X;
                pixels[at + 1] = (byte)colour.Y;
                pixels[at + 2] = (byte)colour.Z;
                pixels[at + 3] = (byte)colour.W;
            }
        });
        return Upload(pixels, size);
    }

    /// <summary>
    /// The array must hold size * size * 4 bytes, 65536 for a size of 128; the image carries no
    /// length to check against.
    /// </summary>
    private static unsafe Texture2D Upload(byte[] pixels, int size)
    {
        // Raylib gets a bare pointer, so the array must not move until the pixels are on the card.
        // The image is not unloaded, as its memory belongs to the array.
        fixed (byte* data = pixels)
        {
            Image image = new Image { Data = data, Width = size, Height = size, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8 };
            Texture2D texture = Raylib.LoadTextureFromImage(image);
            // Trilinear filtering blends between these levels, so they are made before the filter
            // is set.
            Raylib.GenTextureMipmaps(ref texture);
            Raylib.SetTextureFilter(texture, TextureFilter.Trilinear);
            Raylib.SetTextureWrap(texture, TextureWrap.Clamp);
            return texture;
        }
    }
}
