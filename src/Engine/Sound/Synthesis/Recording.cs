namespace Dravo.Engine.Sound.Synthesis;

/// <summary>Finished or growing sound: two channels of samples from -1 to 1.</summary>
public sealed class Recording
{
    public const int SampleRate = 44100;

    public Recording(int length)
    {
        Left = new float[length];
        Right = new float[length];
    }

    public float[] Left { get; private set; }

    public float[] Right { get; private set; }

    public int Length => Left.Length;

    public double Seconds => Length / (double)SampleRate;

    public static int ToSamples(double seconds) => (int)Math.Round(seconds * SampleRate);

    /// <param name="pan">-1 is left, 0 the middle, 1 right. The loudness stays the same.</param>
    public void Add(ReadOnlySpan<float> samples, int start, float level, float pan)
    {
        float angle = (Math.Clamp(pan, -1, 1) + 1) * MathF.PI / 4;
        AddTo(Left, samples, start, level * MathF.Cos(angle) * MathF.Sqrt(2));
        AddTo(Right, samples, start, level * MathF.Sin(angle) * MathF.Sqrt(2));
    }

    public void Add(Recording other, int start, float level, float pan)
    {
        AddTo(Left, other.Left, start, level * Math.Min(1, 1 - pan));
        AddTo(Right, other.Right, start, level * Math.Min(1, 1 + pan));
    }

    public void Scale(float factor)
    {
        for (int i = 0; i < Length; i++)
        {
            Left[i] *= factor;
            Right[i] *= factor;
        }
    }

    /// <summary>Adds what rings on after the end to the beginning, so that the sound repeats without a seam.</summary>
    public void FoldInto(int length)
    {
        Left = Fold(Left, length);
        Right = Fold(Right, length);
    }

    public void Cut(int length)
    {
        Left = Left[..length];
        Right = Right[..length];
    }

    private static float[] Fold(float[] samples, int length)
    {
        var folded = new float[length];
        for (int i = 0; i < samples.Length; i++)
        {
            folded[i % length] += samples[i];
        }
        return folded;
    }

    private static void AddTo(float[] target, ReadOnlySpan<float> samples, int start, float level)
    {
        int count = Math.Min(samples.Length, target.Length - start);
        for (int i = 0; i < count; i++)
        {
            target[start + i] += samples[i] * level;
        }
    }
}
