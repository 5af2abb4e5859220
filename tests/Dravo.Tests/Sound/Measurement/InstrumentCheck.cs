using Dravo.Engine.Sound;
using Dravo.Engine.Sound.Music;
using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Tests.Sound.Measurement;

/// <summary>Plays each instrument low, in its middle and high, and measures how far it is out of tune and how even its volume is.</summary>
public sealed class InstrumentCheck(MusicLibrary library, TextWriter output)
{
    /// <summary>Sections of strings and singers are wide on purpose.</summary>
    private const double TolerableCents = 15;

    private static readonly int[] s_distances = [-12, 0, 12];

    /// <returns>The number of problems.</returns>
    public int Run()
    {
        int problems = 0;
        output.WriteLine($"{"instrument",-14}" + string.Concat(s_distances.Select(_ => $"{"key",7}{"cents",7}{"LUFS",7}")));
        foreach ((string name, Instrument instrument) in library.Instruments)
        {
            output.Write($"{name,-14}");
            double worst = 0;
            foreach (int key in s_distances.Select(distance => instrument.Reference + distance))
            {
                using Recording note = instrument.Play(key, 1, 0.8f);
                double cents = instrument.IsTuned ? MeasureCents(note, Pitch.ToFrequency(key)) : 0;
                worst = Math.Max(worst, Math.Abs(cents));
                output.Write($"{Pitch.NameOf(key),7}{cents,7:0}{Loudness.OfMoment(note),7:0.0}");
            }
            output.WriteLine();
            if (worst > TolerableCents)
            {
                output.WriteLine($"  {name} is out of tune.");
                problems++;
            }
        }
        return problems;
    }

    /// <summary>Listens for the strongest tone within half a semitone of the wanted one.</summary>
    private static double MeasureCents(Recording note, double wanted)
    {
        const int reach = 50;
        return Enumerable.Range(-reach, reach * 2 + 1)
            .MaxBy(cents => PowerOf(note, wanted * Math.Pow(2, cents / 1200.0)));
    }

    private static double PowerOf(Recording note, double frequency)
    {
        int from = Recording.ToSamples(0.1);
        int to = Math.Min(note.Length, Recording.ToSamples(0.9));
        double real = 0;
        double imaginary = 0;
        for (int i = from; i < to; i++)
        {
            double rounded = Math.Sin(Math.PI * (i - from) / (to - from));
            double angle = Math.Tau * frequency * i / Recording.SampleRate;
            double sample = (note.Left[i] + note.Right[i]) * rounded;
            real += sample * Math.Cos(angle);
            imaginary += sample * Math.Sin(angle);
        }
        return real * real + imaginary * imaginary;
    }
}
