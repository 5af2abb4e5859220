namespace Dravo.Engine.Ui;

/// <summary>A mistake in a template; the message names file and line.</summary>
public sealed class TemplateException(string file, int line, string message) : Exception($"{file} line {line}: {message}")
{
    /// <summary>" Did you mean …?" for the nearest of the names that there are.</summary>
    public static string Suggest(string wrong, IEnumerable<string> names)
    {
        string? best = null;
        int least = Math.Max(2, wrong.Length / 2) + 1;
        foreach (string name in names)
        {
            int distance = Distance(wrong.ToLowerInvariant(), name.ToLowerInvariant());
            if (distance < least) (best, least) = (name, distance);
        }
        return best is null ? "" : $"; did you mean '{best}'?";
    }

    /// <summary>How many letters must change to make one word of the other.</summary>
    private static int Distance(string a, string b)
    {
        int[] row = Enumerable.Range(0, b.Length + 1).ToArray();
        for (int i = 1; i <= a.Length; i++)
        {
            int diagonal = row[0];
            row[0] = i;
            for (int j = 1; j <= b.Length; j++)
            {
                int next = Math.Min(Math.Min(row[j], row[j - 1]) + 1, diagonal + (a[i - 1] == b[j - 1] ? 0 : 1));
                diagonal = row[j];
                row[j] = next;
            }
        }
        return row[b.Length];
    }
}
