using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Engine.Sound.Effects;

/// <summary>Passes a push or a noise through the tones of a material, as if it hit or scraped that body.</summary>
public sealed class ResonantBody(RingingMaterial material, float pitch, float ring)
{
    private const float HighestTone = 15000;

    public double RingSeconds => material.Tones.Max(tone => tone[2]) * ring;

    public void Apply(Span<float> samples)
    {
        using BriefMemory copy = BriefMemory.For<float>(samples.Length);
        Span<float> push = copy.As<float>();
        samples.CopyTo(push);
        samples.Clear();
        foreach (float[] tone in material.Tones)
        {
            float frequency = tone[0] * pitch;
            if (frequency < HighestTone)
            {
                AddTone(samples, push, frequency, tone[1], tone[2] * ring);
            }
        }
    }

    private static void AddTone(Span<float> samples, ReadOnlySpan<float> push, float frequency, float level, float seconds)
    {
        float angle = MathF.Tau * frequency / Recording.SampleRate;
        float shrink = MathF.Pow(0.001f, 1 / (seconds * Recording.SampleRate));
        float back1 = 2 * shrink * MathF.Cos(angle);
        float back2 = -shrink * shrink;
        float gain = level * 0.05f;
        float last = 0;
        float beforeLast = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            // The push of two samples ago keeps everything but the tone itself out, above all a constant offset.
            float change = push[i] - (i > 1 ? push[i - 2] : 0);
            float value = gain * change + back1 * last + back2 * beforeLast;
            beforeLast = last;
            last = value;
            samples[i] += value;
        }
    }
}
