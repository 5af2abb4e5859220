using System.Text.RegularExpressions;

namespace Dravo.Rules;

/// <summary>Screens, rules and letters call a thing as the glossary in tools/world/world.md does. Whoever speaks himself may call it as he likes.</summary>
[DataCheck(IsForTests = true)]
internal sealed partial class ThingsHaveOneName : IDataCheck
{
    /// <summary>What it isn't called, and what it is.</summary>
    private static readonly (string Other, string Name)[] s_names =
    [
        ("enemy", "foe"), ("enemies", "foes"), ("ally", "friend"), ("allies", "friends"), ("dies", "faints"), ("VIP level", "VIP rank"), ("pantry", "Larder"),
        ("train skills", "practise skills"), ("level up skills", "practise skills"), ("collect memories", "wake memories"),
    ];

    public void Run(GameData data, Report report)
    {
        List<KeyValuePair<string, object?>> told = [.. GameTexts.ReadEnglish(data.Folder).Where(static text => !Speech().IsMatch(text.Key))];
        foreach ((string other, string name) in s_names)
        {
            Regex word = new Regex($@"\b{other}\b", RegexOptions.IgnoreCase);
            foreach ((string key, _) in told.Where(text => word.IsMatch($"{text.Value}"))) report.Error($"text {key} says \"{other}\" instead of \"{name}\"");
        }
    }

    /// <summary>Also the names of places.</summary>
    [GeneratedRegex(@"^s_(talk|said|opinion)_|^s_(dungeon|level)_\d|_say_|_story$")]
    private static partial Regex Speech();
}
