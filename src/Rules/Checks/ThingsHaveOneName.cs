using System.Text.RegularExpressions;

namespace Dravo.Rules;

/// <summary>Screens, rules and letters call a thing as the glossary in tools/world/world.md does. Whoever speaks himself may call it as he likes.</summary>
[DataCheck(IsForTests = true)]
internal sealed partial class ThingsHaveOneName : IDataCheck
{
    /// <summary>What it isn't called, and what it is.</summary>
    private static readonly Dictionary<string, string> s_names = new(StringComparer.OrdinalIgnoreCase)
    {
        ["enemy"] = "foe", ["enemies"] = "foes", ["ally"] = "friend", ["allies"] = "friends", ["dies"] = "faints", ["VIP level"] = "VIP rank",
        ["train skills"] = "practise skills", ["level up skills"] = "practise skills", ["collect memories"] = "wake memories", ["pantry"] = "Larder",
    };

    public void Run(GameData data, Report report)
    {
        Regex others = new Regex($@"\b({string.Join('|', s_names.Keys)})\b", RegexOptions.IgnoreCase);
        foreach ((string key, object? text) in GameTexts.ReadEnglish(data.Folder))
        {
            if (Speech().IsMatch(key)) continue;
            foreach (Match other in others.Matches($"{text}")) report.Error($"text {key} says \"{other.Value}\" instead of \"{s_names[other.Value]}\"");
        }
    }

    /// <summary>Also the names of places.</summary>
    [GeneratedRegex("^s_(talk|said|opinion|dungeon|level)_[a-z0-9]|_say_|_story$")]
    private static partial Regex Speech();
}
