using Dravo.Desktop.Graphics;

namespace Dravo.Desktop.Drawing;

/// <summary>Brings pictures that were made at run time to the graphics card when they are first drawn.</summary>
public static class RuntimeTextures
{
    /// <returns>None if nobody has painted the texture yet.</returns>
    public static CardTexture? Find(Texture texture)
    {
        if (texture is { OnCard: null, Pixels: { } pixels }) texture.OnCard = new CardTexture(texture.Width, texture.Height, pixels, Smoothness.None);
        return (CardTexture?)texture.OnCard;
    }
}
