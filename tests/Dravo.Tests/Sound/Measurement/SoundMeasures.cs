using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Tests.Sound.Measurement;

/// <summary>What can be known about a recording without hearing it.</summary>
public sealed record SoundMeasures
{
    /// <summary>Bass, warmth (or mud), body, presence and air, in hertz.</summary>
    public static readonly double[] BandLimits = [0, 150, 500, 2000, 6000, 22050];

    private const float AudibleShare = 0.1f;

    public required double Seconds { get; init; }

    /// <summary>Loudest sample in decibels; 0 is the limit of the format.</summary>
    public required double Peak { get; init; }

    public required double Loudness { get; init; }

    /// <summary>Seconds until a tenth of the peak is reached.</summary>
    public required double Onset { get; init; }

    /// <summary>Mean of all samples. Anything but zero wastes volume and clicks.</summary>
    public required double Offset { get; init; }

    /// <summary>Shares of the power between <see cref="BandLimits"/>, from 0 to 1.</summary>
    public required double[] Bands { get; init; }

    /// <summary>Jump from the last sample to the first, compared with the largest jump inside.</summary>
    public required double Seam { get; init; }

    public double Bass => Bands[0];

    public double Treble => Bands[^1];

    /// <summary>Title and values of the bands, in decibels below the whole.</summary>
    public static string BandTitles => $"{"<150",5}{"-500",5}{"-2k",5}{"-6k",5}{">6k",5}";

    public string BandValues => string.Concat(Bands.Select(band => $"{Decibels(band),5:0}"));

    public static SoundMeasures Of(Recording recording, bool isLoop)
    {
        float peak = recording.Peak;
        double[] spectrum = Spectrum.Mean(recording);
        return new SoundMeasures
        {
            Seconds = recording.Seconds,
            Peak = 20 * Math.Log10(peak + 1e-9),
            Loudness = isLoop ? Dravo.Engine.Sound.Synthesis.Loudness.OfWhole(recording) : Dravo.Engine.Sound.Synthesis.Loudness.OfMoment(recording),
            Onset = FindOnset(recording, peak * AudibleShare),
            Offset = recording.Left.ToArray().Average(),
            Bands = BandLimits.Zip(BandLimits.Skip(1), (from, to) => Spectrum.Share(spectrum, from, to)).ToArray(),
            Seam = MeasureSeam(recording.Left),
        };
    }

    private static double FindOnset(Recording recording, float threshold)
    {
        int first = 0;
        while (first < recording.Length - 1
            && MathF.Abs(recording.Left[first]) < threshold
            && MathF.Abs(recording.Right[first]) < threshold)
        {
            first++;
        }
        return first / (double)Recording.SampleRate;
    }

    private static double Decibels(double share) => 10 * Math.Log10(share + 1e-6);

    private static double MeasureSeam(ReadOnlySpan<float> samples)
    {
        float largest = 1e-6f;
        for (int i = 1; i < samples.Length; i++)
        {
            largest = MathF.Max(largest, MathF.Abs(samples[i] - samples[i - 1]));
        }
        return MathF.Abs(samples[0] - samples[^1]) / largest;
    }
}
