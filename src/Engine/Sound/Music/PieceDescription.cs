using Dravo.Engine.Sound.Synthesis;

namespace Dravo.Engine.Sound.Music;

/// <summary>The content of one file in music/.</summary>
public sealed record PieceDescription
{
    /// <summary>For example "D minor". Melodies and chords count from its first note.</summary>
    public required string Key { get; init; }

    public required float Tempo { get; init; }

    public int Beats { get; init; } = 4;

    /// <summary>A jingle ends; everything else repeats for ever.</summary>
    public bool Once { get; init; }

    /// <summary>Names of sections in the order in which they are played.</summary>
    public required string Form { get; init; }

    public RoomDescription Room { get; init; } = new(2.2f, 0.25f);

    public required Dictionary<string, TrackDescription> Tracks { get; init; }

    public required Dictionary<string, SectionDescription> Sections { get; init; }
}

/// <param name="Octave">Where the first note of the key lies: 4 is the middle of the piano.</param>
/// <param name="Voices">How many notes of a chord the track plays.</param>
public sealed record TrackDescription(
    string Instrument, float Level = 1, float Pan = 0, int Octave = 4, int Voices = 4);

/// <summary>Some bars of music. Each dictionary goes from track to what it plays.</summary>
public sealed record SectionDescription
{
    /// <summary>Name of a section to start from; only what differs is written down.</summary>
    public string? Like { get; init; }

    public string Chords { get; init; } = "";

    /// <summary>How strongly everyone plays at the start and at the end, from 0 to 1.</summary>
    public float[] Strength { get; init; } = [];

    public Dictionary<string, string> Melody { get; init; } = [];

    public Dictionary<string, string> Harmony { get; init; } = [];

    public Dictionary<string, string> Bass { get; init; } = [];

    public Dictionary<string, string> Rhythm { get; init; } = [];

    /// <summary>An empty text silences a track of the other section.</summary>
    public SectionDescription Over(SectionDescription other)
    {
        return new SectionDescription
        {
            Chords = Chords == "" ? other.Chords : Chords,
            Strength = Strength.Length == 0 ? other.Strength : Strength,
            Melody = Merge(other.Melody, Melody),
            Harmony = Merge(other.Harmony, Harmony),
            Bass = Merge(other.Bass, Bass),
            Rhythm = Merge(other.Rhythm, Rhythm),
        };
    }

    private static Dictionary<string, string> Merge(Dictionary<string, string> old, Dictionary<string, string> changes)
    {
        Dictionary<string, string> merged = new Dictionary<string, string>(old);
        foreach ((string track, string text) in changes)
        {
            merged[track] = text;
        }
        return merged.Where(entry => entry.Value != "").ToDictionary();
    }
}
