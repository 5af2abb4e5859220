/*
 * Turns stretches of a recording into power per frequency. PowerAt cuts out one window, fades its
 * edges and hands it to Transform; Mean gathers such windows over a whole recording, and Share
 * tells how much of the result lies in a band.
 */
using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Tests.Sound.Measurement;

/// <summary>Splits sound into frequencies, window by window.</summary>
public static class Spectrum
{
    /// <summary>
    /// Has to be a power of two, because Transform doubles its blocks until they fill the window.
    /// </summary>
    public const int Window = 2048;

    public static double HertzOf(int bin) => bin * (double)Recording.SampleRate / Window;

    /// <returns>The power of each frequency in the window that starts at a sample.</returns>
    public static double[] PowerAt(Recording recording, int start)
    {
        Complex[] values = new Complex[Window];
        for (int i = 0; i < Window; i++)
        {
            int place = start + i;
            // Places outside the recording stay zero, so a window may start before it or reach
            // beyond its end.
            if (place >= 0 && place < recording.Length)
            {
                // Rises from 0 at the edge to 1 at i = 1024 and falls again; a hard cut would
                // smear power over other frequencies.
                double rounded = 0.5 - 0.5 * Math.Cos(Math.Tau * i / Window);
                values[i] = (recording.Left[place] + recording.Right[place]) * 0.5 * rounded;
            }
        }
        Transform(values);
        // For real samples the upper half mirrors the lower one, so it is dropped.
        return values.Take(Window / 2).Select(value => value.Magnitude * value.Magnitude).ToArray();
    }

    /// <returns>The mean power of each frequency over the whole recording.</returns>
    public static double[] Mean(Recording recording)
    {
        var mean = new double[Window / 2];
        // Keeps long recordings to some 200 windows. Up to about 205,000 samples the windows
        // overlap by half; beyond about 410,000 there are gaps between them.
        int step = Math.Max(Window / 2, recording.Length / 200);
        // Starting half a window early puts the first samples where the fade leaves them at full
        // strength.
        for (int start = -Window / 2; start < recording.Length; start += step)
        {
            double[] power = PowerAt(recording, start);
            for (int bin = 0; bin < mean.Length; bin++)
            {
                mean[bin] += power[bin];
            }
        }
        return mean;
    }

    /// <summary>Share of the power between two frequencies, from 0 to 1.</summary>
    public static double Share(double[] power, double fromHertz, double toHertz)
    {
        double inside = power.Where((_, bin) => HertzOf(bin) >= fromHertz && HertzOf(bin) < toHertz).Sum();
        // The tiny addend makes silence give 0 instead of dividing by zero.
        return inside / (power.Sum() + 1e-12);
    }

    /// <summary>The usual fast Fourier transform, in place.</summary>
    private static void Transform(Complex[] values)
    {
        SortByReversedBits(values);
        for (int size = 2; size <= values.Length; size *= 2)
        {
            Complex turn = Complex.FromPolarCoordinates(1, -Math.Tau / size);
            for (int start = 0; start < values.Length; start += size)
            {
                Complex angle = Complex.One;
                for (int i = start; i < start + size / 2; i++)
                {
                    Complex far = values[i + size / 2] * angle;
                    values[i + size / 2] = values[i] - far;
                    values[i] += far;
                    angle *= turn;
                }
            }
        }
    }

    /// <summary>
    /// Lets a second counter run with mirrored bits, carrying downwards: among 8 values, 1 belongs
    /// at 4 and 3 at 6. Swapping only if i is the smaller one keeps a pair from being swapped back.
    /// </summary>
    private static void SortByReversedBits(Complex[] values)
    {
        int reversed = 0;
        for (int i = 1; i < values.Length; i++)
        {
            int bit = values.Length / 2;
            while ((reversed & bit) != 0)
            {
                reversed ^= bit;
                bit /= 2;
            }
            reversed |= bit;
            if (i < reversed)
            {
                (values[i], values[reversed]) = (values[reversed], values[i]);
            }
        }
    }
}
