/*
 * Makes and mixes colours for the style code, channel by channel and without changing the colour
 * passed in. Lighter and Darker are both Mix, towards white or the night blue shade.
 */
using SkiaSharp;

namespace Dravo.Engine.Style;

/// <summary>Small sums with colours.</summary>
public static class Colours
{
    private static readonly SKColor s_shade = new(0x0A, 0x0A, 0x1E);

    /// <summary>
    /// Takes 0xRRGGBB and gives an opaque colour; bits above the lowest 24 are dropped.
    /// </summary>
    public static SKColor Hex(uint value) => new((byte)(value >> 16), (byte)(value >> 8), (byte)value);

    public static SKColor Fade(this SKColor colour, int alpha) => colour.WithAlpha((byte)alpha);

    public static SKColor Multiply(this SKColor colour, SKColor other)
    {
        // Adding 127 rounds to the nearest: 10 times 20 gives 327 / 255 = 1, where plain division
        // gives 0.
        static byte Part(int from, int with) => (byte)((from * with + 127) / 255);
        return new SKColor(
            Part(colour.Red, other.Red),
            Part(colour.Green, other.Green),
            Part(colour.Blue, other.Blue),
            Part(colour.Alpha, other.Alpha));
    }

    public static SKColor Mix(this SKColor colour, SKColor other, float share)
    {
        // Share runs from 0 (from) to 1 (to): 100 towards 200 at 0.25 gives 125. Alpha is mixed
        // too, so Lighter and Darker make a faded colour more opaque.
        byte Blend(byte from, byte to) => (byte)(from + (to - from) * share);
        return new SKColor(
            Blend(colour.Red, other.Red),
            Blend(colour.Green, other.Green),
            Blend(colour.Blue, other.Blue),
            Blend(colour.Alpha, other.Alpha));
    }

    public static SKColor Lighter(this SKColor colour, float share) => colour.Mix(SKColors.White, share);

    /// <summary>Shadows of this style are night blue, never grey.</summary>
    public static SKColor Darker(this SKColor colour, float share) => colour.Mix(s_shade, share);
}
