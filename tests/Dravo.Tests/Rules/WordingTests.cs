using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Dravo.Tests.Rules;

/// <summary>The same thing has the same word on every screen, and numbers are written one way.</summary>
public sealed partial class WordingTests
{
    /// <summary>Buttons and headings that would be a second word for something.</summary>
    private static readonly Dictionary<string, string> s_words = new()
    {
        ["Leaderboard"] = "Ranking",
        ["Best players"] = "Ranking",
        ["Prizes"] = "Rewards",
        ["Strength"] = "Power",
        ["Take"] = "Claim",
        ["Take all"] = "Claim all",
    };

    [Fact]
    public void Texts_have_one_word_for_one_thing_and_no_blank_before_a_percent_sign()
    {
        string home = Path.GetFullPath(Path.Combine(Here(), "../../.."));
        List<string> mistakes = [];
        foreach (string file in new[] { "src", "content/text" }.SelectMany(folder => Directory.EnumerateFiles(Path.Combine(home, folder), "*.en.json", SearchOption.AllDirectories))
            .Where(static file => !file.Contains("/bin/") && !file.Contains("/obj/")))
        {
            JsonTree texts = JsonTree.Parse(File.ReadAllText(file))!;
            foreach (string key in texts.Keys)
            {
                string text = texts.GetString(key);
                if (s_words.TryGetValue(text, out string? better)) mistakes.Add($"{key}: \"{text}\" is called \"{better}\"");
                if (LonelyPercent().IsMatch(text)) mistakes.Add($"{key}: a blank before %");
            }
        }
        Assert.Empty(mistakes);
    }

    private static string Here([CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;

    [GeneratedRegex(@"[\d}] %")]
    private static partial Regex LonelyPercent();
}
