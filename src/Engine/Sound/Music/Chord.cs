namespace Dravo.Engine.Sound.Music;

/// <summary>Notes that sound together, as numbers from 0 (C) to 11 (B). The bass may play another than the root.</summary>
public sealed record Chord(int[] Tones, int Bass)
{
    private static readonly string[] s_numerals = ["I", "II", "III", "IV", "V", "VI", "VII"];

    /// <summary>
    /// Reads "IV", "ii", "V7", "bVII", "Isus" or "I/3". Capital letters are major, small ones minor;
    /// /3 and /5 put the third or the fifth into the bass.
    /// </summary>
    public static Chord Parse(string text, Scale scale)
    {
        string[] parts = text.Split('/');
        int sign = parts[0].StartsWith('b') ? -1 : parts[0].StartsWith('#') ? 1 : 0;
        string name = parts[0].TrimStart('b', '#');
        string numeral = new(name.TakeWhile(letter => "IViv".Contains(letter)).ToArray());
        int step = Array.IndexOf(s_numerals, numeral.ToUpperInvariant()) + 1;
        if (step == 0)
        {
            throw new ContentException($"'{text}' is no chord; write it like \"IV\" or \"ii7\".");
        }
        int root = scale.KeyOf(step, 4) + sign;
        bool isMajor = char.IsUpper(numeral[0]);
        int[] tones = IntervalsOf(name[numeral.Length..], isMajor).Select(interval => (root + interval) % 12).ToArray();
        int bass = parts.Length == 1 ? tones[0] : tones[parts[1] == "3" ? 1 : 2];
        return new Chord(tones, bass);
    }

    private static int[] IntervalsOf(string kind, bool isMajor)
    {
        int third = isMajor ? 4 : 3;
        return kind switch
        {
            "" => [0, third, 7],
            "7" => [0, third, 7, 10],
            "M7" => [0, third, 7, 11],
            "9" => [0, third, 7, 2],
            "6" => [0, third, 7, 9],
            "sus" => [0, 5, 7],
            "sus2" => [0, 2, 7],
            "o" => [0, 3, 6],
            "5" => [0, 7],
            _ => throw new ContentException($"There is no kind of chord '{kind}'."),
        };
    }
}
