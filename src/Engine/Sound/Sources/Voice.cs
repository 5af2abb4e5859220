using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Engine.Sound.Sources;

/// <summary>Vocal folds: they open slowly, close quickly, and let some breath through. Vowels come later.</summary>
public sealed class Voice(SteadyRandom random) : ISource
{
    private const float Opening = 0.42f;
    private const float Closing = 0.18f;
    private const float Breath = 0.05f;

    /// <summary>No throat keeps its pitch exactly; without this a voice sounds like a door bell.</summary>
    private const float Unsteadiness = 0.4f;

    public void Fill(Span<float> samples, ReadOnlySpan<float> pitch)
    {
        float phase = 0;
        float wander = 0;
        float last = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            wander += (random.Next() - wander) * 0.002f; // slow noise of about 0.02
            float flow = Flow(phase);
            float step = pitch[i] * (1 + wander * Unsteadiness) / Recording.SampleRate;
            samples[i] = (flow - last) / step * Closing * 0.6f + random.Next() * Breath * (0.3f + flow);
            last = flow;
            phase += step;
            phase -= MathF.Floor(phase);
        }
    }

    private static float Flow(float phase)
    {
        if (phase < Opening)
        {
            return 0.5f - 0.5f * MathF.Cos(MathF.PI * phase / Opening);
        }
        return phase < Opening + Closing ? MathF.Cos(MathF.PI / 2 * (phase - Opening) / Closing) : 0;
    }
}
