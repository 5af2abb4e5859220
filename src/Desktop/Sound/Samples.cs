using Dravo.Engine;
using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Desktop.Sound;

/// <summary>A recording as it is kept and played: left and right in turn, 16 bits each, which is half its memory.</summary>
public static class Samples
{
    public const int PerSecond = 2 * Recording.SampleRate;

    /// <returns>Which one is the first of this second: always a left one.</returns>
    public static int At(float second) => 2 * (int)(second * Recording.SampleRate);

    /// <param name="recording">Is given back.</param>
    public static short[] From(Recording recording)
    {
        using Recording given = recording;
        Span<float> left = given.Left, right = given.Right;
        short[] samples = new short[2 * left.Length];
        for (int i = 0; i < left.Length; i++)
        {
            samples[2 * i] = ToShort(left[i]);
            samples[2 * i + 1] = ToShort(right[i]);
        }
        return samples;
    }

    /// <summary>
    /// Samples themselves can't be packed. How far each lies from the line through the two before it can, when high and low bytes stand apart:
    /// a third less.
    /// </summary>
    public static void Write(BuiltThings.Writer file, ReadOnlySpan<short> samples)
    {
        using BriefMemory lows = new BriefMemory(samples.Length), highs = new BriefMemory(samples.Length);
        Span<byte> low = lows.Bytes, high = highs.Bytes;
        for (int i = 0; i < samples.Length; i++)
        {
            int off = (short)(samples[i] - Foretell(samples, i));
            int unsigned = (off << 1) ^ (off >> 31); // small ones of either sign have no high byte
            (low[i], high[i]) = ((byte)unsigned, (byte)(unsigned >> 8));
        }
        file.Write<byte>(low);
        file.Write<byte>(high);
    }

    /// <returns>How many there were.</returns>
    public static int Read(BuiltThings.Reader file, Span<short> samples)
    {
        ReadOnlySpan<byte> low = file.Look<byte>(), high = file.Look<byte>();
        for (int i = 0; i < low.Length; i++)
        {
            int unsigned = low[i] | (high[i] << 8);
            samples[i] = (short)(Foretell(samples, i) + ((unsigned >> 1) ^ -(unsigned & 1)));
        }
        return low.Length;
    }

    /// <summary>Left and right alternate, so the last one of this side is two back.</summary>
    private static int Foretell(ReadOnlySpan<short> samples, int i) => i < 4 ? 0 : 2 * samples[i - 2] - samples[i - 4];

    private static short ToShort(float sample) => (short)Math.Clamp(MathF.Round(sample * 32767), -32768, 32767);
}
