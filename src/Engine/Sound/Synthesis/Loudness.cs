namespace Dravo.Engine.Sound.Synthesis;

/// <summary>
/// Loudness as the ear weighs it (K-weighting of ITU-R BS.1770): bass counts less, treble a little more.
/// The values are LUFS: decibels below the loudest possible sound.
/// </summary>
public static class Loudness
{
    private const double EarSeconds = 0.2;
    private const double BlockSeconds = 0.4;
    private const double Silence = 1e-9;

    /// <summary>Loudness of the strongest moment. Right for short sounds; the ear needs 0.2 s to judge.</summary>
    public static double OfMoment(Recording recording)
    {
        Ear left = new Ear(), right = new Ear();
        Span<float> leftSamples = recording.Left, rightSamples = recording.Right;
        double[] window = new double[Recording.ToSamples(EarSeconds)]; // the latest samples
        double sum = 0;
        double strongest = 0;
        for (int i = 0; i < leftSamples.Length; i++)
        {
            double power = left.PowerOf(leftSamples[i]) + right.PowerOf(rightSamples[i]);
            sum += power - window[i % window.Length];
            window[i % window.Length] = power;
            strongest = Math.Max(strongest, sum);
        }
        return ToDecibels(strongest / window.Length);
    }

    /// <summary>Loudness of the whole, without its quiet parts. Right for music and ambience.</summary>
    public static double OfWhole(Recording recording)
    {
        double[] blocks = Blocks(recording);
        double gate = blocks.Average() / 10;
        return ToDecibels(blocks.Where(block => block >= gate).Average());
    }

    private static double[] Blocks(Recording recording)
    {
        Ear left = new Ear(), right = new Ear();
        Span<float> leftSamples = recording.Left, rightSamples = recording.Right;
        int length = Recording.ToSamples(BlockSeconds);
        double[] blocks = new double[(leftSamples.Length + length - 1) / length];
        for (int i = 0; i < leftSamples.Length; i++)
            blocks[i / length] += (left.PowerOf(leftSamples[i]) + right.PowerOf(rightSamples[i])) / Math.Min(length, leftSamples.Length - i / length * length);
        return blocks;
    }

    private static double ToDecibels(double power) => -0.691 + 10 * Math.Log10(power + Silence);

    /// <summary>Hears one channel, sample by sample.</summary>
    private sealed class Ear
    {
        // The two filters of the standard for 44.1 kHz: a treble shelf and a high-pass.
        private readonly Biquad _shelf = new(1.5308412, -2.6509799, 1.1690790, -1.6636551, 0.7125954);
        private readonly Biquad _highPass = new(1, -2, 1, -1.9891696, 0.9891990);

        public double PowerOf(float sample)
        {
            double weighted = _highPass.Next(_shelf.Next(sample));
            return weighted * weighted;
        }
    }

    private sealed class Biquad(double in0, double in1, double in2, double out1, double out2)
    {
        private double _first;
        private double _second;

        public double Next(double sample)
        {
            double value = in0 * sample + _first;
            _first = in1 * sample - out1 * value + _second;
            _second = in2 * sample - out2 * value;
            return value;
        }
    }
}
