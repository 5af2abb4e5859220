/*
 * Computes the picture of a sprite shape on the processor, pixel by pixel from SpriteFormulas, and
 * makes a texture of it that the caller owns.
 */
using System.Numerics;
using Dravo.Desktop.Graphics;
using Dravo.Engine.Effects;

namespace Dravo.Desktop.World3D;

/// <summary>Paints the shapes of effects by their formulas.</summary>
internal static class SpriteTextures
{
    public static CardTexture Paint(SpriteShape shape, bool isEndless)
    {
        int size = shape is SpriteShape.Runes or SpriteShape.Crater or SpriteShape.Bubble or SpriteShape.Star ? 256 : 128;
        var pixels = new byte[size * size * 4];
        // Rows can run side by side without a lock, since each writes only its own bytes.
        Parallel.For(0, size, row =>
        {
            for (int column = 0; column < size; column++)
            {
                // Taken at the pixel's middle: at size 128 the columns run from about -0.992 to
                // 0.992.
                float x = (column + 0.5f) / size * 2 - 1;
                float y = (row + 0.5f) / size * 2 - 1;
                Vector4 colour = Vector4.Clamp(SpriteFormulas.Paint(shape, x, y), Vector4.Zero, Vector4.One) * 255;
                int at = (row * size + column) * 4;
                pixels[at] = (byte)colour.X;
                pixels[at + 1] = (byte)colour.Y;
                pixels[at + 2] = (byte)colour.Z;
                pixels[at + 3] = (byte)colour.W;
            }
        });
        return new CardTexture(size, size, pixels, Smoothness.AtAnySize, isEndless);
    }
}
