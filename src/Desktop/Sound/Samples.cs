using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Desktop.Sound;

/// <summary>A recording as it is kept and played: left and right in turn, 16 bits each, which is half its memory.</summary>
internal static class Samples
{
    public const int PerSecond = 2 * Recording.SampleRate;

    /// <returns>Which one is the first of this second: always a left one.</returns>
    public static int At(float second) => 2 * (int)(second * Recording.SampleRate);

    public static short[] From(Recording recording)
    {
        var samples = new short[2 * recording.Length];
        for (int i = 0; i < recording.Length; i++)
        {
            samples[2 * i] = ToShort(recording.Left[i]);
            samples[2 * i + 1] = ToShort(recording.Right[i]);
        }
        return samples;
    }

    private static short ToShort(float sample) => (short)Math.Clamp(MathF.Round(sample * 32767), -32768, 32767);
}
