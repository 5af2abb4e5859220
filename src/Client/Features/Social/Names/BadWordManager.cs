using System.Text.RegularExpressions;

namespace Dravo.Client;

/// <summary>Tests names and texts that players type. Which rules hold depends on who publishes the game where.</summary>
public sealed partial class BadWordManager
{
    private static readonly string[] s_filteredPlatforms = ["ostrel", "qarvo", "ulmek", "pelko"];

    private static readonly TimeSpan s_patience = TimeSpan.FromMilliseconds(200);

    /// <summary>Words that are refused everywhere, and those of the player's language.</summary>
    private Regex? filter;

    public static BadWordManager Instance { get; } = new();

    /// <summary>Whether the text must be refused.</summary>
    public bool isBadWord(string word)
    {
        if (ResourceManager.serverConfig.GetString("publisher_name") == "ostrel" && (word.Length == 0 || Ideograph().IsMatch(word))) return true;
        string platform = UserPlatformMgr.instance.curLoginPlatformName;
        if (!s_filteredPlatforms.Contains(platform) || (platform == "qarvo" && LocalizationMgr.language != "Chinese-S")) return false;
        if (filter is null)
        {
            string[] lists = ["bad_word", LocalizationMgr.language];
            string words = string.Join('|', lists.Select(static list => ConfigManager.tables.Row<BadWordRow>(list)?.Words).Where(static list => !string.IsNullOrEmpty(list)));
            filter = WordFilter.Read(words, s_patience);
        }
        return filter?.IsMatch(word) == true;
    }

    [GeneratedRegex("[\u4e00-\u9fbb]")]
    private static partial Regex Ideograph();
}
