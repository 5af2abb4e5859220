namespace Dravo.Rules;

/// <summary>Whatever a hero can practise does more at a higher level, by one of the effects behind it.</summary>
[DataCheck]
internal sealed class PracticeHelps : IDataCheck
{
    private const int PlainBlow = 1;

    public void Run(GameData data, Report report)
    {
        JsonTree effects = data.Tables.Table("effect");
        foreach (ObjectRow hero in data.Tables.Rows<ObjectRow>().Where(static row => row.MainActor))
        foreach (string id in hero.Tree.GetSubJsonTree("skill")?.Keys ?? [])
        {
            if (data.Tables.Row<SkillRow>(id) is { } skill && skill.SkillType != PlainBlow && !Grows(skill, effects, []))
                report.Error("skill", id, "does no more at a higher level");
        }
    }

    private static bool Grows(JsonTree row, JsonTree effects, HashSet<string> seen) => Words(row).Any(word =>
        effects.GetSubJsonTree(word) is { } effect && seen.Add(word)
        && ((effect.GetInt("max_level") > 0 && effect.GetFloat("level_grow") > 0) || Grows(effect, effects, seen)));

    /// <summary>Every text in a row, wherever it stands: some of them name effects.</summary>
    private static IEnumerable<string> Words(object? value) => value switch
    {
        string text => [text],
        JsonTree tree => tree.Values.SelectMany(Words),
        IEnumerable<string> list => list,
        _ => [],
    };
}
