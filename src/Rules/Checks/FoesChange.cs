namespace Dravo.Rules;

/// <summary>Whoever walks on through the campaign meets somebody else: no common level has the kinds of foes of the one before, and no dungeon always the same few.</summary>
[DataCheck(IsForTests = true)]
internal sealed class FoesChange : IDataCheck
{
    private const int Common = 1;
    private const int LeastSets = 4;

    public void Run(GameData data, Report report)
    {
        (LevelsRow Level, string Foes)[] road = [.. data.Tables.Rows<LevelsRow>().Where(static level => level.Type == Common).Select(level => (level, Kinds(data, level)))];
        foreach (((LevelsRow before, string known), (LevelsRow level, string foes)) in road.Zip(road.Skip(1)))
            if (foes == known) report.Error("levels", level.Id, $"has the same kinds of foes as {before.Id}");
        foreach (IGrouping<string, string> dungeon in road.GroupBy(static place => place.Level.DungeonId, static place => place.Foes))
            if (dungeon.Distinct().Count() is var sets && sets < Math.Min(LeastSets, dungeon.Count())) report.Error("dungeons", dungeon.Key, $"has only {sets} kinds of line-ups");
    }

    private static string Kinds(GameData data, LevelsRow level) =>
        string.Join(' ', (data.Tables.Row<SpawnRow>(level.SpawnId)?.Heros ?? []).Distinct().Order(StringComparer.Ordinal));
}
