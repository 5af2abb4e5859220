namespace Dravo.Rules;

/// <summary>No title, achievement or quest asks for more than there is. What a quest asks for again and again is there for a year at least.</summary>
[DataCheck]
internal sealed class GoalsCanBeReached : IDataCheck
{
    private const int Daily = 2;
    private const int WeeksOfYear = 52;

    public void Run(GameData data, Report report)
    {
        GameTables tables = data.Tables;
        Dictionary<string, int> most = MostOf(tables);
        foreach (TitleRow title in tables.Rows<TitleRow>())
            if (!title.Close) Compare("title", title.Id, title.Counts.Length > 0 ? "=" + title.Counts : title.Deed, title.TargetValue);
        foreach (QuestRow quest in tables.Rows<QuestRow>())
        {
            if (tables.Row<QuestTypeRow>(quest.TaskType) is not { } kind) continue;
            int times = kind.Category == Daily ? WeeksOfYear * (quest.OpenWeekDay is { Count: > 0 } days ? days.Count : 7) : 1;
            Compare("task", quest.Id, kind.Deed, quest.TargetValue * times);
        }

        void Compare(string table, string row, string deed, int wanted)
        {
            if (most.TryGetValue(deed, out int there) && wanted > there) report.Error(table, row, $"asks for {wanted} of \"{deed}\", and there are {there}");
        }
    }

    /// <summary>How often a player can do what has an end. A deed with "=" is a number of his.</summary>
    private static Dictionary<string, int> MostOf(GameTables tables)
    {
        // All guests, and one of the figures that a player can choose for himself.
        ILookup<string, ObjectRow> people = tables.Rows<ObjectRow>().Where(static row => row.MainActor).ToLookup(static row => row.Type);
        List<ObjectRow> heroes = [.. people["hero"], .. people["master"].Take(1)];
        int levels = tables.Table<ActorGrowRow>().Count;
        return new Dictionary<string, int>
        {
            ["hero.join"] = heroes.Count,
            ["=heroes"] = heroes.Count,
            ["=level"] = levels,
            ["hero.star"] = heroes.Sum(hero => tables.Misc.HeroMaxStar - hero.Star),
            ["hero.memory"] = heroes.Count * (tables.Table<MemoryRow>().Count - 1),
            ["hero.halo"] = heroes.Count * tables.Rows<AureoleRow>().Sum(static halo => halo.StarLevelIds.Count),
            ["skill.train"] = heroes.Sum(hero => (hero.Skill?.Count ?? 0) * levels),
            // The first level is there from the beginning.
            ["town.lesson"] = tables.Rows<CollegeRow>().Skip(1).Sum(static level => level.AddPoint),
            ["town.upgrade"] = TownBuilding.All.Sum(building => tables.Table(building.Name).Count - 1),
        };
    }
}
