namespace Dravo.Engine.Sound.Music;

/// <summary>The seven notes of a key. Step 1 is the keynote, 8 the same an octave higher, 0 the note below it.</summary>
public sealed class Scale
{
    private readonly int _tonic;
    private readonly int[] _semitones;

    public Scale(string key)
    {
        string[] words = key.Split(' ');
        _tonic = Pitch.Parse(words[0] + "0") % 12;
        _semitones = words.ElementAtOrDefault(1) switch
        {
            "major" => [0, 2, 4, 5, 7, 9, 11],
            "minor" => [0, 2, 3, 5, 7, 8, 10],
            "dorian" => [0, 2, 3, 5, 7, 9, 10],
            "mixolydian" => [0, 2, 4, 5, 7, 9, 10],
            "lydian" => [0, 2, 4, 6, 7, 9, 11],
            _ => throw new ContentException($"There is no key '{key}'; write it like \"D minor\"."),
        };
    }

    /// <returns>The piano key of a step; see <see cref="Pitch"/>.</returns>
    public int KeyOf(int step, int octave)
    {
        int octaves = (int)Math.Floor((step - 1) / 7.0);
        return _tonic + _semitones[step - 1 - octaves * 7] + (octave + 1 + octaves) * 12;
    }

    public bool Contains(int key) => _semitones.Contains((key - _tonic + 120) % 12);
}
