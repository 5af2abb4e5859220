/*
 * Brings a finished mix to its final level and cleans its low end and its tail. Finish measures,
 * scales and limits in rounds, with the measure passed in, so that short sounds and whole pieces
 * can be judged differently. RemoveRumble and TrimEnd work on the recording in place and do not
 * depend on its absolute level.
 */
using Dravo.Engine.Sound.Effects;

namespace Dravo.Engine.Sound.Synthesis;

/// <summary>Gives every recording the loudness it should have, without a constant offset and without clipping.</summary>
public static class Finisher
{
    public const float PeakDecibels = -1.2f;

    /// <summary>Limiting costs loudness, so a second round comes closer to the goal.</summary>
    private const int Rounds = 3;

    public static void Finish(Recording recording, double loudness, Func<Recording, double> measure)
    {
        float ceiling = FromDecibels(PeakDecibels);
        for (int round = 0; round < Rounds; round++)
        {
            double missing = loudness - measure(recording);
            // The first round goes on even when the loudness already fits, because the peaks must
            // pass the limiter at least once.
            if (round > 0 && Math.Abs(missing) < 0.1)
            {
                return;
            }
            // A goal of -16 and a measured -22 leave 6 dB missing, which doubles the samples.
            recording.Scale(FromDecibels((float)missing));
            Limiter.Apply(recording, ceiling);
        }
    }

    public static void RemoveRumble(Recording recording, float hertz)
    {
        RemoveRumble(recording.Left, hertz);
        RemoveRumble(recording.Right, hertz);
    }

    /// <summary>Drops the silence that reverberation leaves at the end.</summary>
    public static void TrimEnd(Recording recording)
    {
        // This is about 0.0008 of the peak. In a silent recording it is 0, nothing lies below it,
        // and the length stays.
        float threshold = recording.Peak * FromDecibels(-62);
        int last = recording.Length - 1;
        while (last > 0 && MathF.Abs(recording.Left[last]) < threshold && MathF.Abs(recording.Right[last]) < threshold)
        {
            last--;
        }
        recording.Cut(last + 1);
        int fade = Math.Min(recording.Length, Recording.ToSamples(0.01));
        for (int i = 0; i < fade; i++)
        {
            // The fade runs backwards from the end: the last sample becomes 0, earlier ones keep
            // more and more.
            recording.Left[last - i] *= i / (float)fade;
            recording.Right[last - i] *= i / (float)fade;
        }
    }

    public static float FromDecibels(float decibels) => MathF.Pow(10, decibels / 20);

    private static void RemoveRumble(Span<float> channel, float hertz)
    {
        // Each channel gets a filter of its own, so nothing of the left one carries over into the
        // right.
        Filter filter = new Filter(FilterKind.High, 0.7f);
        filter.MoveTo(hertz);
        foreach (ref float sample in channel) sample = filter.Next(sample);
    }
}
