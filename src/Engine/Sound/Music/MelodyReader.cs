/*
 * Turns the text of a melody into notes with absolute beats. Read inserts the motifs, splits the
 * text into bars and words, and moves a running beat forward by the length of each word, while
 * KeyOf finds the pitch. Every bar must be full and the whole as long as the section's chords, or
 * a ContentException tells where it fails.
 */
using System.Globalization;

namespace Dravo.Engine.Sound.Music;

/// <summary>
/// Reads a tune written in steps of the key: "1 2/.5 3/1.5 | r 8/2 ~" with lengths in beats. r is a rest, ~ goes on
/// with the last note, #7 and b3 change a step by a semitone, {name} inserts a tune from motifs.json.
/// </summary>
public sealed class MelodyReader(Scale scale, int beats, IReadOnlyDictionary<string, string> motifs)
{
    public IReadOnlyList<ScoreNote> Read(string text, string track, int octave, double start, int bars)
    {
        List<ScoreNote> notes = new List<ScoreNote>();
        double beat = start;
        foreach ((int bar, string content) in InsertMotifs(text).Split('|').Index())
        {
            foreach (string word in content.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                string[] parts = word.Split('/');
                double length = parts.Length == 1 ? 1 : double.Parse(parts[1], CultureInfo.InvariantCulture);
                if (parts[0] == "~")
                {
                    // The last note may lie in an earlier bar: "1/4 | ~/4" is one note of eight
                    // beats. The text cannot begin with ~, as there is nothing to lengthen.
                    notes[^1] = notes[^1] with { Beats = notes[^1].Beats + length };
                }
                else if (parts[0] != "r")
                {
                    notes.Add(new ScoreNote(track, KeyOf(parts[0], octave), beat, length, 1));
                }
                beat += length;
            }
            // The sum runs on from the start, so in bars of four the second must end at 8. The
            // tolerance allows for lengths like .333333.
            if (Math.Abs(beat - start - (bar + 1) * beats) > 1e-6)
            {
                throw new ContentException($"Bar {bar + 1} of '{track}' does not have {beats} beats: {content.Trim()}");
            }
        }
        if (Math.Abs(beat - start - bars * beats) > 1e-6)
        {
            throw new ContentException($"The melody of '{track}' is not as long as the {bars} bars of chords.");
        }
        return notes;
    }

    private string InsertMotifs(string text)
    {
        // This happens before the text is split, so a motif may contain bar lines. Each name is
        // replaced once, in the dictionary's order.
        foreach ((string name, string motif) in motifs)
        {
            text = text.Replace($"{{{name}}}", motif);
        }
        return text;
    }

    private int KeyOf(string word, int octave)
    {
        int sign = word[0] == '#' ? 1 : word[0] == 'b' ? -1 : 0;
        return int.TryParse(word.TrimStart('#', 'b'), out int step)
            ? scale.KeyOf(step, octave) + sign
            : throw new ContentException($"'{word}' has no place in a melody.");
    }
}
