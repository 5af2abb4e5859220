using Dravo.Engine.Sound.Music;

namespace Dravo.Tests.Sound.Measurement;

/// <summary>Two notes a semitone apart (or an octave more) that sound together long enough to hurt.</summary>
public sealed record Clash(ScoreNote First, ScoreNote Second, double Beat);

/// <summary>Finds on paper what the ear would complain about.</summary>
public sealed class HarmonyReport
{
    private const double TolerableSeconds = 0.4;

    public HarmonyReport(Score score)
    {
        Scale scale = new Scale(score.Piece.Key);
        ScoreNote[] tuned = score.Notes.Where(note => !IsDrum(score.Piece, note)).ToArray();
        ForeignShare = tuned.Count(note => !scale.Contains(note.Key)) / (double)tuned.Length;
        Clashes = FindClashes(tuned, TolerableSeconds * score.Piece.Tempo / 60);
        Unsupported = FindUnsupported(score, tuned);
        MeanStep = MeasureSteps(tuned);
    }

    /// <summary>Share of notes that do not belong to the key.</summary>
    public double ForeignShare { get; }

    public IReadOnlyList<Clash> Clashes { get; }

    /// <summary>Notes on a full beat, a beat long or more, that do not belong to the chord below them.</summary>
    public IReadOnlyList<ScoreNote> Unsupported { get; }

    /// <summary>Mean movement of the voices of chords, in semitones.</summary>
    public double MeanStep { get; }

    private static bool IsDrum(PieceDescription piece, ScoreNote note)
    {
        return piece.Sections.Values.Any(section => section.Rhythm.ContainsKey(note.Track));
    }

    private static List<Clash> FindClashes(ScoreNote[] notes, double tolerableBeats)
    {
        ScoreNote[] ordered = notes.OrderBy(note => note.Beat).ToArray();
        List<Clash> clashes = new List<Clash>();
        for (int i = 0; i < ordered.Length; i++)
        {
            for (int k = i + 1; k < ordered.Length && ordered[k].Beat < ordered[i].End; k++)
            {
                double together = Math.Min(ordered[i].End, ordered[k].End) - ordered[k].Beat;
                int distance = Math.Abs(ordered[i].Key - ordered[k].Key);
                if (distance is 1 or 13 && together > tolerableBeats)
                {
                    clashes.Add(new Clash(ordered[i], ordered[k], ordered[k].Beat));
                }
            }
        }
        return clashes;
    }

    private static List<ScoreNote> FindUnsupported(Score score, ScoreNote[] notes)
    {
        return notes
            .Where(note => note.Beats >= 1 && note.Beat % 1 < 0.01)
            .Where(note => !score.Chords.Last(placed => placed.Beat <= note.Beat + 0.01).Chord.Tones.Contains(note.Key % 12))
            .ToList();
    }

    /// <summary>Looks at tracks that play chords: how far is each new note from the nearest one before it?</summary>
    private static double MeasureSteps(ScoreNote[] notes)
    {
        List<int> steps = new List<int>();
        foreach (IGrouping<string, ScoreNote> track in notes.GroupBy(note => note.Track))
        {
            ILookup<double, ScoreNote> endings = track.ToLookup(note => Math.Round(note.End, 3));
            if (endings.Average(notesEndingTogether => notesEndingTogether.Count()) < 1.5)
            {
                continue; // a tune, not chords
            }
            foreach (ScoreNote note in track)
            {
                ScoreNote[] before = endings[Math.Round(note.Beat, 3)].ToArray();
                if (before.Length > 0)
                {
                    steps.Add(before.Min(other => Math.Abs(other.Key - note.Key)));
                }
            }
        }
        return steps.Count == 0 ? 0 : steps.Average();
    }
}
