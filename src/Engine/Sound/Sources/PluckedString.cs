using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Engine.Sound.Sources;

/// <summary>A wave runs round a loop of its own length and loses its edge on the way (after Karplus and Strong).</summary>
public sealed class PluckedString(SteadyRandom random) : ISource
{
    /// <summary>Where the finger plucks; a point near the end of the string sounds thinner.</summary>
    private const float PluckPoint = 0.28f;

    private const float Nail = 0.35f;

    /// <summary>How much of its neighbour each sample takes on in one round: 0.5 is gut, 0.2 is steel.</summary>
    private const float Softness = 0.36f;

    public void Fill(Span<float> samples, ReadOnlySpan<float> pitch)
    {
        float wave = Recording.SampleRate / pitch[0];
        int length = Math.Max(2, (int)(wave - Softness - 0.2f)); // an all-pass below 0.2 samples would ring
        float rest = wave - Softness - length; // the part of a sample that tunes the string
        float allPass = (1 - rest) / (1 + rest);
        float[] loop = Excite(length);
        float loss = LossFor(pitch[0]);

        float last = 0;
        float lastIn = 0;
        float lastOut = 0;
        int place = 0;
        for (int i = 0; i < samples.Length; i++)
        {
            float value = loop[place];
            samples[i] = value;
            float softened = loss * ((1 - Softness) * value + Softness * last);
            last = value;
            float tuned = allPass * (softened - lastOut) + lastIn;
            lastIn = softened;
            lastOut = tuned;
            loop[place] = tuned;
            place = place + 1 == length ? 0 : place + 1;
        }
    }

    /// <summary>High strings would die at once and low ones ring for ever if all lost the same in one round.</summary>
    private static float LossFor(float frequency)
    {
        float ringSeconds = 7f * MathF.Pow(220 / frequency, 0.35f);
        return MathF.Pow(0.001f, 1 / (frequency * ringSeconds));
    }

    /// <summary>
    /// The string leaves the finger as a step. It decides the tone, equally on all notes; the noise on top is the nail.
    /// </summary>
    private float[] Excite(int length)
    {
        var shape = new float[length];
        for (int i = 0; i < length; i++)
        {
            float step = i < length * PluckPoint ? 1 - PluckPoint : -PluckPoint;
            shape[i] = step + random.Next() * Nail;
        }
        float smooth = shape[^1];
        float mean = 0;
        for (int i = 0; i < length; i++)
        {
            smooth += (shape[i] - smooth) * 0.85f;
            shape[i] = smooth;
            mean += smooth / length;
        }
        for (int i = 0; i < length; i++)
        {
            shape[i] -= mean;
        }
        return shape;
    }
}
