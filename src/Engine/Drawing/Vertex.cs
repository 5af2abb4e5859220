using System.Runtime.InteropServices;

namespace Dravo.Engine.Drawing;

/// <param name="U">Place in the page, 0 to 1.</param>
/// <param name="Colour">Red, green, blue, alpha; multiplied by alpha.</param>
/// <param name="Grey">0 keeps the colours, 255 takes them away.</param>
[StructLayout(LayoutKind.Sequential)]
public readonly record struct Vertex(float X, float Y, float U, float V, uint Colour, uint Grey)
{
    /// <summary>A point on the line between two.</summary>
    public static Vertex Between(in Vertex from, in Vertex to, float share)
    {
        return new Vertex(
            from.X + (to.X - from.X) * share,
            from.Y + (to.Y - from.Y) * share,
            from.U + (to.U - from.U) * share,
            from.V + (to.V - from.V) * share,
            Mix(from.Colour, to.Colour, share),
            from.Grey);
    }

    /// <summary>All four parts of a colour that is multiplied by alpha.</summary>
    public static uint Fade(uint colour, float share)
    {
        uint Part(int shift) => (uint)((colour >> shift & 255) * share + 0.5f) << shift;
        return Part(0) | Part(8) | Part(16) | Part(24);
    }

    private static uint Mix(uint from, uint to, float share)
    {
        if (from == to)
        {
            return from;
        }
        uint Part(int shift)
        {
            float start = from >> shift & 255;
            return (uint)(start + ((to >> shift & 255) - start) * share + 0.5f) << shift;
        }
        return Part(0) | Part(8) | Part(16) | Part(24);
    }
}
