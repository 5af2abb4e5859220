using System.Globalization;

namespace Dravo.Engine.Figures;

/// <summary>How a surface looks. The shader reads all of it from the vertices; there are no textures.</summary>
/// <param name="Gloss">0 is cloth, 1 is polished metal.</param>
/// <param name="Glow">0 is lit by the sun only, 1 shines by itself.</param>
/// <param name="IsSkin">Skin never falls into full shade, so faces stay readable.</param>
/// <param name="Outline">Width of the dark outline; 0 for eyes and mouths, where it would look like a sore.</param>
public sealed record Paint(Vector3 Colour, float Gloss = 0, float Glow = 0, bool IsSkin = false, float Outline = 1)
{
    public static Vector3 ParseHex(string hex)
    {
        if (hex.Length != 7 || hex[0] != '#' || !int.TryParse(hex.AsSpan(1), NumberStyles.HexNumber, CultureInfo.InvariantCulture, out int value)) throw new UnknownNameException("colour", hex);
        return new Vector3(value >> 16 & 255, value >> 8 & 255, value & 255) / 255f;
    }

    public Paint Shaded(float factor) => this with { Colour = Colour * factor };

    public Paint Mixed(Vector3 other, float share) => this with { Colour = Vector3.Lerp(Colour, other, share) };
}
