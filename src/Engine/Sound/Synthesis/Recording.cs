namespace Dravo.Engine.Sound.Synthesis;

/// <summary>Finished or growing sound: two channels of samples from -1 to 1. Give it back when it is heard no more: a piece of music makes hundreds.</summary>
public sealed class Recording : IDisposable
{
    public const int SampleRate = 44100;

    private BriefMemory _left;
    private BriefMemory _right;

    public Recording(int length) : this(BriefMemory.For<float>(length), BriefMemory.For<float>(length)) { }

    private Recording(BriefMemory left, BriefMemory right)
    {
        _left = left;
        _right = right;
    }

    /// <summary>Long loops ask once and not for each sample.</summary>
    public Span<float> Left => _left.As<float>();

    public Span<float> Right => _right.As<float>();

    public int Length => Left.Length;

    public double Seconds => Length / (double)SampleRate;

    /// <summary>How far the loudest sample lies from silence.</summary>
    public float Peak => Math.Max(PeakOf(Left), PeakOf(Right));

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
        foreach (ref float sample in Left) sample *= factor;
        foreach (ref float sample in Right) sample *= factor;
    }

    /// <summary>Adds what rings on after the end to the beginning, so that the sound repeats without a seam.</summary>
    public void FoldInto(int length)
    {
        _left = Fold(_left, length);
        _right = Fold(_right, length);
    }

    public void Cut(int length)
    {
        _left = _left.Cut(0, length * sizeof(float));
        _right = _right.Cut(0, length * sizeof(float));
    }

    public Recording Copy() => new Recording(_left.Copy(), _right.Copy());

    public void Dispose()
    {
        _left.Dispose();
        _right.Dispose();
    }

    private static float PeakOf(Span<float> samples)
    {
        float peak = 0;
        foreach (float sample in samples)
        {
            if (MathF.Abs(sample) > peak) peak = MathF.Abs(sample);
        }
        return peak;
    }

    private static BriefMemory Fold(BriefMemory whole, int length)
    {
        BriefMemory result = BriefMemory.For<float>(length);
        Span<float> samples = whole.As<float>(), folded = result.As<float>();
        for (int i = 0; i < samples.Length; i++)
        {
            folded[i % length] += samples[i];
        }
        whole.Dispose();
        return result;
    }

    private static void AddTo(Span<float> target, ReadOnlySpan<float> samples, int start, float level)
    {
        int count = Math.Min(samples.Length, target.Length - start);
        for (int i = 0; i < count; i++)
        {
            target[start + i] += samples[i] * level;
        }
    }
}
