/*
 * Renders a score into one recording. Play mixes in the notes track by track, adds the room and
 * then either trims the end or folds the recording to the length of the score so that it can
 * repeat. PlayTrack renders notes that are alike only once and mixes the same sound in at each of
 * their places.
 */
using Dravo.Engine.Sound.Effects;
using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Engine.Sound.Music;

/// <summary>Turns a written piece into sound. Takes a second or two, so do it in the background.</summary>
public sealed class PiecePlayer(IReadOnlyDictionary<string, Instrument> instruments)
{
    private const double LastNoteRings = 3;

    /// <summary>Players are not machines; they miss the beat by some milliseconds.</summary>
    private const float Looseness = 0.006f;

    private const int StrengthSteps = 12;

    public Recording Play(string name, Score score)
    {
        PieceDescription piece = score.Piece;
        double beatSeconds = 60 / piece.Tempo;
        double tail = LastNoteRings + piece.Room.Size;
        // The extra seconds leave silence for the last notes and for the reverberation, which Room
        // needs to find there.
        Recording recording = new Recording(Recording.ToSamples(score.Beats * beatSeconds + tail));
        foreach (IGrouping<string, ScoreNote> track in score.Notes.GroupBy(note => note.Track))
        {
            PlayTrack(recording, piece.Tracks[track.Key], track, beatSeconds, new SteadyRandom(name + track.Key));
        }
        new Room(piece.Room).Apply(recording);
        Finisher.RemoveRumble(recording, 32);
        if (piece.Once)
        {
            Finisher.TrimEnd(recording);
        }
        else
        {
            // Folding has to follow the room, so that the reverberation beyond the last beat is
            // part of what is folded.
            recording.FoldInto(Recording.ToSamples(score.Beats * beatSeconds));
        }
        return recording;
    }

    private void PlayTrack(
        Recording recording, TrackDescription track, IEnumerable<ScoreNote> notes, double beatSeconds, SteadyRandom random)
    {
        if (!instruments.TryGetValue(track.Instrument, out Instrument? instrument))
        {
            throw new UnknownNameException("instrument", track.Instrument);
        }
        Dictionary<(int Key, double Beats, int Strength), Recording> known = new Dictionary<(int Key, double Beats, int Strength), Recording>();
        // Counts how often each kind is still needed, so that its sound can be disposed of right
        // after its last use and not held until the track ends.
        Dictionary<(int Key, double Beats, int Strength), int> toCome = notes.CountBy(KindOf).ToDictionary();
        foreach (ScoreNote note in notes)
        {
            (int Key, double Beats, int Strength) kind = KindOf(note);
            if (!known.TryGetValue(kind, out Recording? sound))
            {
                sound = instrument.Play(note.Key, note.Beats * beatSeconds, kind.Strength / (float)StrengthSteps);
                known.Add(kind, sound);
            }
            // Each note draws its own delay, so even repeats of one shared sound are not evenly
            // spaced.
            double start = note.Beat * beatSeconds + (random.Next() + 1) * Looseness;
            recording.Add(sound, Recording.ToSamples(start), track.Level * random.Factor(0.05f), track.Pan);
            if (--toCome[kind] == 0 && known.Remove(kind)) sound.Dispose();
        }
    }

    /// <summary>
    /// Rounding the strength lets more notes share a sound: 0.7 and 0.65 both become step 8 and are
    /// played at 8/12. The limits keep the faintest note at step 1 and bring accents above full
    /// strength down to 12.
    /// </summary>
    private static (int Key, double Beats, int Strength) KindOf(ScoreNote note) =>
        (note.Key, note.Beats, Math.Clamp((int)MathF.Round(note.Strength * StrengthSteps), 1, StrengthSteps));
}
