using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Dravo.Server.Content;
using Dravo.Server.Features;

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

    /// <summary>Numbers of rules that stand in a text as digits; in a new one a gap is better. What rows tell, a check of the content compares.</summary>
    private static readonly Dictionary<string, int> s_numbers = new()
    {
        ["s_error_consec_signin_count_no_enough"] = SignIns.NeededSeries,
        ["s_actor_name_length"] = TypedText.LongestName,
        ["s_team_name_hint"] = Formations.LongestName,
    };

    [Fact]
    public void Texts_tell_the_numbers_of_their_rules()
    {
        JsonTree texts = GameTexts.ReadEnglish(Path.Combine(Path.GetFullPath(Path.Combine(Here(), "../../..")), "content"));
        foreach ((string key, int number) in s_numbers) Assert.Contains($" {number} ", texts.GetString(key));
    }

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
