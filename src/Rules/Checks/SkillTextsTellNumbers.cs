using System.Globalization;
using System.Text.RegularExpressions;

namespace Dravo.Rules;

/// <summary>
/// What a skill's text says in braces stands in the table of effects. Seconds and counts are shown without decimals, so a text
/// about 1.5 s would lie.
/// </summary>
[DataCheck(IsForTests = true)]
internal sealed partial class SkillTextsTellNumbers : IDataCheck
{
    private const string Value = "val";

    public void Run(GameData data, Report report)
    {
        JsonTree texts = GameTexts.ReadEnglishOfTables(data.Folder);
        foreach (SkillRow row in data.Tables.Rows<SkillRow>())
        {
            string text = texts.GetString(row.Desc);
            foreach (Match tag in Tags().Matches(text))
            {
                string member = tag.Groups["member"].Success ? tag.Groups["member"].Value : Value;
                if (!IsTold(data.Tables.Row<EffectRow>(tag.Groups["effect"].Value), member)) report.Error("skill", row.Id, $"its text can't tell {tag.Value}");
            }
        }
    }

    [GeneratedRegex(@"{(dmg_(?<effect>\w+)(#(?<member>\w+))?|[^}]*)}")]
    private static partial Regex Tags();

    private static bool IsTold(EffectRow? effect, string member)
    {
        if (effect is null) return false;
        string told = effect.Tree.GetString(member == Value ? "base_value_added" : member);
        if (!float.TryParse(told, CultureInfo.InvariantCulture, out float number) || number == 0) return false;
        return member is Value or "depth" or "max_val" || float.IsInteger(number);
    }
}
