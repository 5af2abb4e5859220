using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Engine.Sound.Effects;

/// <summary>Distinct repeats that get quieter and change sides.</summary>
public sealed class Echo(EchoDescription description)
{
    public void Apply(Recording recording)
    {
        int delay = Recording.ToSamples(description.Time);
        float[] left = new float[recording.Length];
        float[] right = new float[recording.Length];
        for (int i = delay; i < recording.Length; i++)
        {
            left[i] = recording.Left[i - delay] + right[i - delay] * description.Feedback;
            right[i] = recording.Right[i - delay] + left[i - delay] * description.Feedback;
        }
        for (int i = delay; i < recording.Length; i++)
        {
            recording.Left[i] += left[i] * description.Mix;
            recording.Right[i] += right[i] * description.Mix;
        }
    }

    /// <summary>Seconds until the repeats can no longer be heard.</summary>
    public static double TailOf(EchoDescription description)
    {
        double repeats = Math.Log(0.003) / Math.Log(Math.Clamp(description.Feedback, 0.01, 0.95));
        return description.Time * (1 + repeats);
    }
}
