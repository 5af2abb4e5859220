namespace Dravo.Engine.Sound;

/// <summary>Pitches are counted in semitones like piano keys: A4 is 69 and sounds at 440 Hz.</summary>
public static class Pitch
{
    private const string Letters = "C D EF G A B";

    public static float ToFrequency(float key) => 440 * MathF.Pow(2, (key - 69) / 12);

    /// <summary>Reads names such as "C4", "F#3" and "Bb5".</summary>
    public static int Parse(string name)
    {
        int step = name.Length < 2 ? -1 : Letters.IndexOf(name[0]);
        if (step < 0 || name[0] == ' ' || !int.TryParse(name.AsSpan(name.Length - 1), out int octave))
        {
            throw new UnknownNameException("pitch", name);
        }
        return (octave + 1) * 12 + step + ReadSigns(name[1..^1]);
    }

    public static string NameOf(int key)
    {
        string[] names = ["C", "C#", "D", "Eb", "E", "F", "F#", "G", "G#", "A", "Bb", "B"];
        return names[key % 12] + (key / 12 - 1);
    }

    private static int ReadSigns(string signs) => signs.Count(sign => sign == '#') - signs.Count(sign => sign == 'b');
}
