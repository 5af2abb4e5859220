/*
 * Finds a gain for each sample that brings nearby peaks down to the ceiling, smooths these gains
 * with a moving average, and multiplies both sides by the result. Sharing one gain keeps the
 * balance between left and right.
 */
using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Engine.Sound.Effects;

/// <summary>Turns the volume down around peaks, softly and before they come, so that nothing is cut off.</summary>
public static class Limiter
{
    private const double Reach = 0.003;

    public static void Apply(Recording recording, float ceiling)
    {
        int reach = Recording.ToSamples(Reach);
        Span<float> left = recording.Left, right = recording.Right;
        using BriefMemory memory = BriefMemory.For<float>(left.Length);
        Span<float> gains = memory.As<float>();
        LowerAroundPeaks(gains, left, right, ceiling, reach);
        // The sum starts with one value less than the window holds; each turn below adds the
        // newest, uses all reach * 2 + 1, then drops the oldest.
        float sum = 0;
        for (int i = -reach; i < reach; i++)
        {
            sum += gains[Wrap(i, gains.Length)];
        }
        for (int i = 0; i < gains.Length; i++)
        {
            sum += gains[Wrap(i + reach, gains.Length)];
            float smooth = sum / (reach * 2 + 1);
            left[i] *= smooth;
            right[i] *= smooth;
            sum -= gains[Wrap(i - reach, gains.Length)];
        }
    }

    private static void LowerAroundPeaks(Span<float> gains, ReadOnlySpan<float> left, ReadOnlySpan<float> right, float ceiling, int reach)
    {
        gains.Fill(1);
        for (int i = 0; i < gains.Length; i++)
        {
            float peak = MathF.Max(MathF.Abs(left[i]), MathF.Abs(right[i]));
            if (peak <= ceiling)
            {
                continue;
            }
            // The lowered stretch is as wide as the averaging window, so the average at the peak
            // is still no more than ceiling / peak. A peak of 1.8 under a ceiling of 0.9 gets at
            // most 0.5.
            for (int near = -reach; near <= reach; near++)
            {
                int place = Wrap(i + near, gains.Length);
                gains[place] = MathF.Min(gains[place], ceiling / peak);
            }
        }
    }

    /// <summary>The end leads to the beginning, so that loops keep their volume at the seam.</summary>
    private static int Wrap(int place, int length) => ((place % length) + length) % length;
}
