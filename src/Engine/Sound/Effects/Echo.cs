/*
 * Adds delayed copies of a recording to itself, each fed back into the opposite side; TailOf
 * estimates how long they stay audible.
 */
using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Engine.Sound.Effects;

/// <summary>Distinct repeats that get quieter and change sides.</summary>
public sealed class Echo(EchoDescription description)
{
    public void Apply(Recording recording)
    {
        int delay = Recording.ToSamples(description.Time);
        using Recording repeats = new Recording(recording.Length);
        Span<float> dryLeft = recording.Left, dryRight = recording.Right, left = repeats.Left, right = repeats.Right;
        for (int i = delay; i < left.Length; i++)
        {
            // A click of 1 on the left with a Feedback of 0.5 comes back as 1 on the left, 0.5 on
            // the right, then 0.25 on the left.
            left[i] = dryLeft[i - delay] + right[i - delay] * description.Feedback;
            right[i] = dryRight[i - delay] + left[i - delay] * description.Feedback;
        }
        // Mixing waits for its own loop, because the loop above must read the dry sound without
        // repeats in it.
        for (int i = delay; i < left.Length; i++)
        {
            dryLeft[i] += left[i] * description.Mix;
            dryRight[i] += right[i] * description.Mix;
        }
    }

    /// <summary>Seconds until the repeats can no longer be heard.</summary>
    public static double TailOf(EchoDescription description)
    {
        // Counts the repeats until the level falls to 0.003: about 8.4 at a Feedback of 0.5. The
        // clamp keeps the divisor from becoming zero at 1.
        double repeats = Math.Log(0.003) / Math.Log(Math.Clamp(description.Feedback, 0.01, 0.95));
        return description.Time * (1 + repeats);
    }
}
