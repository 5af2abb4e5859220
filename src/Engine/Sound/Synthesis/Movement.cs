namespace Dravo.Engine.Sound.Synthesis;

/// <summary>Works out how pitch and volume of a layer move from sample to sample.</summary>
public static class Movement
{
    /// <summary>Curves are read once for so many samples; in between the value moves in a straight line.</summary>
    private const int Block = 32;

    /// <returns>Hertz for each sample.</returns>
    public static BriefMemory PitchOf(LayerDescription layer, float factor, int length)
    {
        return Draw(length, time => layer.Pitch.GlideAt(time) * (1 + WaveAt(layer.Vibrato, time)) * factor);
    }

    /// <summary>Attack, decay and release together with the volume curve and the tremolo.</summary>
    public static void ApplyVolume(Span<float> samples, LayerDescription layer)
    {
        using BriefMemory line = Draw(samples.Length, time => (layer.Volume?.At(time) ?? 1) * (1 + WaveAt(layer.Tremolo, time)));
        Span<float> volume = line.As<float>();
        int attack = Math.Max(1, Recording.ToSamples(layer.Attack));
        int release = Math.Clamp(Recording.ToSamples(layer.Release), 1, samples.Length / 2 + 1);
        float fade = layer.Decay > 0 ? MathF.Pow(0.001f, 1 / (layer.Decay * Recording.SampleRate)) : 1;
        float faded = 1;
        for (int i = 0; i < samples.Length; i++)
        {
            int left = samples.Length - i;
            if (i < attack)
            {
                volume[i] *= QuarterWave(i, attack);
            }
            else
            {
                faded *= fade;
            }
            if (left < release)
            {
                volume[i] *= QuarterWave(left, release);
            }
            samples[i] *= volume[i] * faded;
        }
    }

    /// <summary>A rising and a falling quarter wave add up to equal loudness, which hides the seam of loops.</summary>
    private static float QuarterWave(int place, int length) => MathF.Sin(MathF.PI / 2 * place / length);

    private static BriefMemory Draw(int length, Func<double, float> valueAt)
    {
        BriefMemory drawn = BriefMemory.For<float>(length);
        Span<float> line = drawn.As<float>();
        float next = valueAt(0);
        for (int start = 0; start < length; start += Block)
        {
            float now = next;
            next = valueAt((start + Block) / (double)Recording.SampleRate);
            int count = Math.Min(Block, length - start);
            for (int i = 0; i < count; i++)
            {
                line[start + i] = now + (next - now) * i / Block;
            }
        }
        return drawn;
    }

    /// <summary>Vibrato and tremolo grow within a third of a second, as players let them.</summary>
    private static float WaveAt(Wobble? wobble, double time)
    {
        if (wobble == null || time < wobble.Delay)
        {
            return 0;
        }
        double grown = Math.Min(1, (time - wobble.Delay) * 3);
        return (float)(Math.Sin(time * wobble.Rate * Math.Tau) * wobble.Depth * grown);
    }
}
