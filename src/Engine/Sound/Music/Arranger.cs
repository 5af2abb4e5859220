/*
 * Turns the description of a piece into a list of notes with absolute beats. Write goes through
 * the sections of the form, and for each one the melody, harmony, bass and rhythm writers append
 * to the shared list; ApplyStrength then rescales just the notes that were added. Bass, rhythm and
 * patterned harmony share WritePattern and differ in the function that turns a voice into a key.
 * The list and the voice leaders live as long as the arranger, so use a new one for each piece.
 */
using System.Runtime.CompilerServices;

namespace Dravo.Engine.Sound.Music;

/// <summary>Writes out every note of a piece. No sound is made here, so the harmony can be checked on paper.</summary>
public sealed class Arranger(PieceDescription piece, IReadOnlyDictionary<string, string> motifs)
{
    private const string HeldChords = "hold";

    /// <summary>
    /// The digit in a rhythm pattern is the index: 1 is the keynote, 2 the fifth, 3 the octave. The
    /// entry for 0 spares a subtraction, and digits above 3 have no entry.
    /// </summary>
    private static readonly int[] s_drumSteps = [1, 1, 5, 8];

    private readonly Scale _scale = new(piece.Key);
    private readonly List<ScoreNote> _notes = [];
    private readonly Dictionary<string, VoiceLeader> _leaders = [];

    public Score Write()
    {
        List<PlacedChord> allChords = new List<PlacedChord>();
        double start = 0;
        foreach (string name in piece.Form.Split(' '))
        {
            SectionDescription section = FindSection(name);
            ChordLine chords = new ChordLine(section.Chords, _scale, piece.Beats);
            // Remembers where this section's notes begin, so that ApplyStrength does not scale
            // earlier sections a second time.
            int before = _notes.Count;
            WriteMelodies(section, chords.Bars, start);
            WriteHarmonies(section, chords, start);
            WriteBass(section, chords, start);
            WriteRhythms(section, chords, start);
            double length = chords.Bars * piece.Beats;
            ApplyStrength(before, section.Strength, start, length);
            // A chord line counts its beats from the start of the section, the score from the
            // start of the piece.
            allChords.AddRange(chords.Chords.Select(placed => placed with { Beat = placed.Beat + start }));
            start += length;
        }
        return new Score(piece, _notes, allChords, start);
    }

    private SectionDescription FindSection(string name)
    {
        if (!piece.Sections.TryGetValue(name, out SectionDescription? section))
        {
            throw new UnknownNameException("section", name);
        }
        // Sections that lead back to themselves would overflow the stack and end the process; this
        // throws an exception that can be caught instead.
        RuntimeHelpers.EnsureSufficientExecutionStack(); // one that is like itself
        // The other section is resolved first, so in a chain of likes the section nearest to the
        // asked one wins.
        return section.Like == null ? section : section.Over(FindSection(section.Like));
    }

    private void WriteMelodies(SectionDescription section, int bars, double start)
    {
        MelodyReader reader = new MelodyReader(_scale, piece.Beats, motifs);
        foreach ((string track, string text) in section.Melody)
        {
            _notes.AddRange(reader.Read(text, track, FindTrack(track).Octave, start, bars));
        }
    }

    private void WriteHarmonies(SectionDescription section, ChordLine chords, double start)
    {
        foreach ((string track, string text) in section.Harmony)
        {
            // The array makes the leader step through each chord exactly once and in order,
            // however often a pattern looks a chord up later.
            int[][] spread = chords.Chords.Select(placed => FindLeader(track).Next(placed.Chord)).ToArray();
            if (text == HeldChords)
            {
                WriteHeldChords(track, chords, spread, start);
            }
            else
            {
                WritePattern(track, text, chords, start, (voice, chord, _) => VoiceAt(spread[IndexOf(chords, chord)], voice));
            }
        }
    }

    /// <summary>A voice that has the same note in the next chord does not start it again.</summary>
    private void WriteHeldChords(string track, ChordLine chords, int[][] spread, double start)
    {
        // Holds the notes that still sound, by key. A key that returns is taken out and
        // lengthened, so whatever is left has ended and is written. With 60 64 67 and then 60 65
        // 69, four beats each, 60 becomes one note of eight beats while 64 and 67 end after four.
        // The keys within one chord must differ, or Add throws.
        Dictionary<int, ScoreNote> held = new Dictionary<int, ScoreNote>();
        foreach ((int index, PlacedChord placed) in chords.Chords.Index())
        {
            Dictionary<int, ScoreNote> now = new Dictionary<int, ScoreNote>();
            foreach (int key in spread[index])
            {
                ScoreNote note = held.Remove(key, out ScoreNote? before)
                    ? before with { Beats = before.Beats + placed.Beats }
                    : new ScoreNote(track, key, start + placed.Beat, placed.Beats, 1);
                now.Add(key, note);
            }
            _notes.AddRange(held.Values);
            held = now;
        }
        _notes.AddRange(held.Values);
    }

    private void WriteBass(SectionDescription section, ChordLine chords, double start)
    {
        foreach ((string track, string text) in section.Bass)
        {
            int lowest = (FindTrack(track).Octave + 1) * 12;
            WritePattern(track, text, chords, start, (voice, placed, beat) =>
            {
                int root = lowest + placed.Chord.Bass;
                // Voice 5 is a fifth above the bass only if the chord has that tone. C major over
                // C has G, so it adds 7; over E it has no B, so it adds 12 and plays the octave.
                int fifth = placed.Chord.Tones.Contains((root + 7) % 12) ? 7 : 12;
                return voice switch
                {
                    _ when beat == placed.Beat => root, // a new chord stands on its root, whatever the pattern says
                    5 => root + fifth,
                    8 => root + 12,
                    _ => root,
                };
            });
        }
    }

    /// <summary>Drums do not follow the chords. They are tuned to keynote, fifth and octave, which fit everywhere.</summary>
    private void WriteRhythms(SectionDescription section, ChordLine chords, double start)
    {
        foreach ((string track, string text) in section.Rhythm)
        {
            int octave = FindTrack(track).Octave;
            WritePattern(track, text, chords, start, (voice, _, _) => _scale.KeyOf(s_drumSteps[voice], octave));
        }
    }

    /// <summary>A note that is held while the chord changes goes on with the new chord.</summary>
    private void WritePattern(
        string track, string text, ChordLine chords, double start, Func<int, PlacedChord, double, int> keyOf)
    {
        Pattern pattern = new Pattern(text, piece.Beats);
        foreach (PatternStep step in Enumerable.Range(0, chords.Bars).SelectMany(pattern.StepsOf))
        {
            // A step is cut wherever the chord changes. With the chords "I IV" in a bar of four
            // beats, the pattern "1" gives two notes, from 0 to 2 and from 2 to 4, each with the
            // key for its own chord.
            foreach (PlacedChord chord in chords.Between(step.Beat, step.Beat + step.Beats))
            {
                double from = Math.Max(step.Beat, chord.Beat);
                double to = Math.Min(step.Beat + step.Beats, chord.Beat + chord.Beats);
                _notes.AddRange(step.Voices.Select(voice =>
                    new ScoreNote(track, keyOf(voice, chord, from), start + from, to - from, step.Accent)));
            }
        }
    }

    /// <summary>Voices above the last one climb on through the chord, as a harpist's hands do.</summary>
    private static int VoiceAt(int[] spread, int voice)
    {
        // Voices count from 1. With 60 64 67, voice 3 is 67, voice 4 is 72 and voice 5 is 76.
        if (voice <= spread.Length)
        {
            return spread[voice - 1];
        }
        // Distinct is needed when the spread already holds an octave: in 60 64 67 72, both 60 + 24
        // and 72 + 12 give 84, which must count as one voice.
        return spread.Concat(spread.Select(key => key + 12))
            .Concat(spread.Select(key => key + 24))
            .Where(key => key > spread[^1])
            .Distinct()
            .Order()
            .ElementAt(voice - spread.Length - 1);
    }

    private static int IndexOf(ChordLine chords, PlacedChord chord)
    {
        // The beat is part of the comparison, so a chord that comes back later in the section is
        // not mistaken for its first appearance.
        return chords.Chords.Index().First(entry => entry.Item == chord).Index;
    }

    private void ApplyStrength(int firstNote, float[] strength, double start, double length)
    {
        // A single number holds for the whole section, and of more than two only the first and the
        // last count. From 0.4 to 0.8 over 16 beats, a note at beat 8 gets 0.6.
        float from = strength.FirstOrDefault(0.7f);
        float to = strength.LastOrDefault(0.7f);
        for (int i = firstNote; i < _notes.Count; i++)
        {
            double progress = (_notes[i].Beat - start) / length;
            double now = from + (to - from) * progress;
            // This multiplies the accent that the pattern has set, so the result can exceed 1;
            // PiecePlayer limits it.
            _notes[i] = _notes[i] with { Strength = (float)(_notes[i].Strength * now * StressOf(_notes[i].Beat)) };
        }
    }

    /// <summary>The first beat of a bar carries the weight, notes between the beats are light.</summary>
    private double StressOf(double beat)
    {
        // Beats count from the start of the piece, but sections last whole bars, so the remainder
        // is the place in the bar. In bars of four, beat 4 gets 1.06, beat 5 gets 1 and beat 5.5
        // gets 0.92.
        double place = beat % piece.Beats;
        return place < 0.01 ? 1.06 : place % 1 < 0.01 ? 1 : 0.92;
    }

    private TrackDescription FindTrack(string name)
    {
        return piece.Tracks.TryGetValue(name, out TrackDescription? track)
            ? track
            : throw new UnknownNameException("track", name);
    }

    private VoiceLeader FindLeader(string track)
    {
        // A track keeps one leader for the whole piece, so a new section carries on with it
        // instead of starting afresh.
        if (!_leaders.TryGetValue(track, out VoiceLeader? leader))
        {
            TrackDescription description = FindTrack(track);
            leader = new VoiceLeader((description.Octave + 1) * 12, description.Voices);
            _leaders.Add(track, leader);
        }
        return leader;
    }
}
