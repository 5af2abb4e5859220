/*
 * Builds all sounds once, measures each take and holds the figures against the limits of its
 * family and of this class. Run drives it: it prints a table row for the first take of a sound
 * only, then one line for each problem that FindProblems yields for any take, and returns their
 * number. All text goes to the writer handed in, so a caller can show it when the number isn't
 * zero.
 */
using System.Diagnostics;
using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Tests.Sound.Measurement;

/// <summary>Builds every sound and compares it with what its family allows.</summary>
public sealed class SoundCheck(SoundLibrary library, TextWriter output)
{
    /// <summary>
    /// In LUFS, to either side of what the family and the description ask for together.
    /// </summary>
    private const double LoudnessTolerance = 1;
    private const double HighestPeak = -1;
    private const double LargestOffset = 0.002;
    private const double MostBass = 0.75;
    /// <summary>
    /// A ratio: the step from the last sample to the first may reach 0.7 of the largest step inside
    /// the loop.
    /// </summary>
    private const double LargestSeam = 0.7;

    /// <returns>The number of problems.</returns>
    public int Run()
    {
        int problems = 0;
        Stopwatch clock = Stopwatch.StartNew();
        IReadOnlyDictionary<string, Recording[]> all = library.BuildAll();
        double built = clock.Elapsed.TotalSeconds;

        output.WriteLine($"{"sound",-22}{"takes",6}{"sec",7}{"peak",7}{"LUFS",7}{"onset",7}{SoundMeasures.BandTitles}");
        foreach ((string name, SoundDescription description) in library.Descriptions)
        {
            foreach ((int take, Recording recording) in all[name].Index())
            {
                // A Loop above 0 marks a loop, whose loudness is taken over the whole recording
                // instead of by its moment.
                SoundMeasures measures = SoundMeasures.Of(recording, description.Loop > 0);
                if (take == 0)
                {
                    output.WriteLine(Describe(name, description, measures));
                }
                foreach (string problem in FindProblems(library.FamilyOf(name), description, measures))
                {
                    output.WriteLine($"  {name} ({take + 1}): {problem}");
                    problems++;
                }
            }
        }
        int count = all.Values.Sum(takes => takes.Length);
        // Counts four bytes for each step of Length, so 44,100 steps make 0.18 MB.
        double megabytes = all.Values.SelectMany(takes => takes).Sum(take => take.Length * 4.0) / 1e6;
        output.WriteLine($"{all.Count} sounds, {count} recordings, {megabytes:0} MB, built in {built:0.00} s.");
        return problems;
    }

    private static string Describe(string name, SoundDescription description, SoundMeasures measures)
    {
        return $"{name,-22}{description.Takes,6}{measures.Seconds,7:0.00}{measures.Peak,7:0.0}{measures.Loudness,7:0.0}"
            + $"{measures.Onset * 1000,7:0}{measures.BandValues}";
    }

    private static IEnumerable<string> FindProblems(
        Family family, SoundDescription description, SoundMeasures measures)
    {
        double wanted = family.Loudness + description.Louder;
        // A loudness that is NaN would slip through the comparison, which is false for it, so
        // finiteness is asked first.
        if (!double.IsFinite(measures.Loudness) || Math.Abs(measures.Loudness - wanted) > LoudnessTolerance)
        {
            yield return $"The loudness is {measures.Loudness:0.0} instead of {wanted:0.0} LUFS.";
        }
        if (measures.Peak > HighestPeak)
        {
            yield return $"The peak is {measures.Peak:0.0} dB.";
        }
        if (Math.Abs(measures.Offset) > LargestOffset)
        {
            yield return $"The samples are shifted by {measures.Offset:0.0000}.";
        }
        if (measures.Treble > family.Brightness)
        {
            yield return $"{measures.Treble:P0} of the power lies above 6 kHz.";
        }
        if (measures.Bass > MostBass)
        {
            yield return $"{measures.Bass:P0} of the power lies below 150 Hz, where small loudspeakers are mute.";
        }
        // A late start matters only for what is played once; loops are judged by their seam
        // instead.
        if (description.Loop == 0 && measures.Onset > family.Onset)
        {
            yield return $"It starts after {measures.Onset * 1000:0} ms.";
        }
        if (description.Loop > 0 && measures.Seam > LargestSeam)
        {
            yield return "The loop jumps at its seam.";
        }
    }
}
