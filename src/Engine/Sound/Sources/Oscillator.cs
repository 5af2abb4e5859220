/*
 * Fills a buffer with a periodic wave whose pitch may change at each sample. Fill advances a phase
 * counted in periods, from 0 to 1, bends it by a second sine if there is modulation, and lets Wave
 * turn it into a sample. Phases live only within one call, so each Fill begins again at the start
 * phase.
 */
using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Engine.Sound.Sources;

public enum Waveform
{
    Sine,
    Triangle,
    Saw,
    Square,
}

/// <summary>The four classic waves, with optional frequency modulation for bells and growls.</summary>
public sealed class Oscillator(Waveform waveform, Modulation? modulation, float startPhase) : ISource
{
    public void Fill(Span<float> samples, ReadOnlySpan<float> pitch)
    {
        float phase = startPhase;
        float modulator = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            float step = pitch[i] / Recording.SampleRate;
            float bent = phase;
            if (modulation != null)
            {
                float depth = modulation.Depth.At(i / (double)Recording.SampleRate);
                // Depth is in radians and the phase in periods, hence the division: a depth of 1
                // shifts the wave by at most 0.16 periods.
                bent += depth * MathF.Sin(modulator * MathF.Tau) / MathF.Tau;
                // Wave needs a phase from 0 to 1; Floor also brings back negative ones, so -0.1
                // becomes 0.9.
                bent -= MathF.Floor(bent);
                modulator += step * modulation.Ratio;
                modulator -= MathF.Floor(modulator);
            }
            samples[i] = Wave(bent, step);
            phase += step;
            phase -= MathF.Floor(phase);
        }
    }

    private float Wave(float phase, float step)
    {
        return waveform switch
        {
            Waveform.Sine => MathF.Sin(phase * MathF.Tau),
            Waveform.Triangle => 1 - 4 * MathF.Abs(phase - 0.5f),
            Waveform.Saw => 2 * phase - 1 - RoundCorner(phase, step),
            _ => (phase < 0.5f ? 1 : -1) + RoundCorner(phase, step) - RoundCorner((phase + 0.5f) % 1, step),
        };
    }

    /// <summary>Smooths the jump of saw and square waves; without it high notes would whistle (polyBLEP).</summary>
    private static float RoundCorner(float phase, float step)
    {
        // Within one step after the jump the correction runs from -1 to 0, within one step before
        // it from 0 to 1. A saw subtracts it, so both sides meet at 0 instead of leaping from 1 to
        // -1.
        if (phase < step)
        {
            float after = phase / step;
            return after + after - after * after - 1;
        }
        if (phase > 1 - step)
        {
            float before = (phase - 1) / step;
            return before * before + before + before + 1;
        }
        return 0;
    }
}
