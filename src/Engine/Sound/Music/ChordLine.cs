namespace Dravo.Engine.Sound.Music;

/// <summary>A chord with its place in a section, in beats.</summary>
public readonly record struct PlacedChord(Chord Chord, double Beat, double Beats);

/// <summary>The harmony of a section. "I | IV V" is one bar of I and half a bar each of IV and V;
/// "I I I V" holds I for three quarters of the bar.</summary>
public sealed class ChordLine
{
    private readonly List<PlacedChord> _chords = [];

    public ChordLine(string text, Scale scale, int beats)
    {
        string[] bars = text.Split('|');
        foreach ((int bar, string content) in bars.Index())
        {
            string[] names = content.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            double length = beats / (double)names.Length;
            foreach ((int place, string name) in names.Index())
            {
                if (place > 0 && name == names[place - 1])
                {
                    _chords[^1] = _chords[^1] with { Beats = _chords[^1].Beats + length };
                }
                else
                {
                    _chords.Add(new PlacedChord(Chord.Parse(name, scale), bar * beats + place * length, length));
                }
            }
        }
        Bars = bars.Length;
    }

    public int Bars { get; }

    public IReadOnlyList<PlacedChord> Chords => _chords;

    public IEnumerable<PlacedChord> Between(double from, double to)
    {
        const double tiny = 1e-6; // thirds of a beat are not exact
        return _chords.Where(chord => chord.Beat < to - tiny && chord.Beat + chord.Beats > from + tiny);
    }
}
