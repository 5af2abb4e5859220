namespace Dravo.Engine.Sound.Music;

/// <summary>A moment of a pattern: which voices start, how strongly, and how long they last.</summary>
public readonly record struct PatternStep(int[] Voices, double Beat, double Beats, float Accent);

/// <summary>
/// A figure that is played in every bar: "1 3 5 3" cuts the bar into four. A dot is silence, a dash goes on
/// with the last note, "135" sounds together, "1!" is strong and "1?" weak. Several bars take turns: "1 . | 1 5".
/// </summary>
public sealed class Pattern(string text, int beats)
{
    private const float StrongAccent = 1.25f;
    private const float WeakAccent = 0.7f;

    private readonly string[][] _bars = text.Split('|')
        .Select(bar => bar.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        .ToArray();

    public IEnumerable<PatternStep> StepsOf(int bar)
    {
        string[] words = _bars[bar % _bars.Length];
        double step = beats / (double)words.Length;
        for (int i = 0; i < words.Length; i++)
        {
            int[] voices = words[i].Where(char.IsDigit).Select(digit => digit - '0').ToArray();
            if (voices.Length > 0)
            {
                int held = words.Skip(i + 1).TakeWhile(word => word == "-").Count();
                yield return new PatternStep(voices, bar * beats + i * step, step * (held + 1), AccentOf(words[i]));
            }
            else if (words[i] is not ("." or "-"))
            {
                throw new ContentException($"'{words[i]}' has no place in a pattern.");
            }
        }
    }

    private static float AccentOf(string word)
    {
        return word[^1] switch
        {
            '!' => StrongAccent,
            '?' => WeakAccent,
            _ => 1,
        };
    }
}
