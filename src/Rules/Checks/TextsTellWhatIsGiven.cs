using System.Collections;
using System.Globalization;
using System.Text.RegularExpressions;

namespace Dravo.Rules;

/// <summary>
/// "Gives 500 experience", "for 5 s", "60 a day": a number in the text of a row stands in that row too, or in what it leads to. Whoever changes
/// one of them hears of the other.
/// </summary>
[DataCheck(IsForTests = true)]
internal sealed partial class TextsTellWhatIsGiven : IDataCheck
{
    private const int Steps = 3;

    /// <summary>Only tales are told there.</summary>
    private static readonly string[] s_tales = ["levels", "hero_speak", "object"];

    /// <summary>What a purchase gives day by day; the rules know it by its number.</summary>
    private static readonly Dictionary<string, string> s_cards = new() { ["card"] = "1800", ["second_card"] = "2100" };

    public void Run(GameData data, Report report)
    {
        JsonTree texts = GameTexts.ReadEnglish(data.Folder);
        foreach (string table in data.TableNames.Except(s_tales))
        {
            foreach ((string id, object? row) in data.Tables.Table(table))
            {
                string[] promised = row is JsonTree ? [.. TextsIn(row).SelectMany(key => Numbers().Matches(Gaps().Replace(texts.GetString(key), " "))).Select(static one => one.Value).Distinct()] : [];
                if (promised.Length == 0) continue;
                HashSet<double> given = [1];
                Gather(data.Tables, row, given, Steps);
                foreach (object? more in RulesFor(data.Tables, table, id)) Gather(data.Tables, more, given, Steps);
                foreach (string number in promised)
                    if (!IsGiven(double.Parse(number, NumberStyles.Number, CultureInfo.InvariantCulture), given)) report.Error(table, id, $"its text tells of {number}, which it doesn't give");
            }
        }
    }

    /// <summary>As it stands there, in minutes or hours instead of seconds, or in percent.</summary>
    private static bool IsGiven(double number, HashSet<double> given) =>
        given.Contains(number) || given.Contains(number * 60) || given.Contains(number * 3600) || given.Any(one => Math.Abs(one * 100 - number) < 0.001);

    private static IEnumerable<object?> RulesFor(GameTables tables, string table, string id) => table switch
    {
        "recharge" when s_cards.TryGetValue(id, out string? quest) => (object?[])[tables.Row("task", quest), tables.Row("task_type", quest)],
        // The level that has the price, and the one that it leads to.
        "item" => tables.Rows<EnchantGrowRow>().Where(row => TextsIn(row.Tree).Contains(id)).SelectMany(static row => (object?[])[row.EnchantLevel, row.EnchantLevel + 1]),
        _ => [],
    };

    /// <summary>All numbers in a value, and in the effects that it names.</summary>
    private static void Gather(GameTables tables, object? value, HashSet<double> numbers, int steps)
    {
        if (value is IConvertible and not bool && double.TryParse(Convert.ToString(value, CultureInfo.InvariantCulture), CultureInfo.InvariantCulture, out double number)) numbers.Add(number);
        else if (value is string text && steps > 0 && tables.Row<EffectRow>(text) is { } effect)
        {
            Gather(tables, effect.Tree, numbers, steps - 1);
            // So often it comes while it lasts.
            if (effect.Tree.GetFloat("count") is > 0 and float times) numbers.Add(effect.Tree.GetFloat("keep_time") / times);
        }
        else if (value is JsonTree tree) foreach (object? member in tree.Values) Gather(tables, member, numbers, steps);
        else if (value is IEnumerable list and not string) foreach (object? member in list) Gather(tables, member, numbers, steps);
    }

    private static IEnumerable<string> TextsIn(object? value) => value switch
    {
        string text => [text],
        JsonTree tree => tree.Values.SelectMany(TextsIn),
        IEnumerable list => list.Cast<object?>().SelectMany(TextsIn),
        _ => [],
    };

    [GeneratedRegex(@"{[^}]*}|<[^>]*>")]
    private static partial Regex Gaps();

    [GeneratedRegex(@"\d[\d,]*(\.\d+)?")]
    private static partial Regex Numbers();
}
