namespace Dravo.Rules;

/// <summary>A step of quality: a colour, and the steps inside it.</summary>
public readonly record struct QualityStep(int Quality, int SubQuality) : IComparable<QualityStep>
{
    public static QualityStep Of(JsonTree row) => new(row.GetInt("quality"), row.GetInt("sub_quality"));

    public int CompareTo(QualityStep other) => (Quality, SubQuality).CompareTo((other.Quality, other.SubQuality));
}

/// <summary>Steps of quality and the running levels that count them.</summary>
public static class QualitySteps
{
    public const int HighestLevel = 35;

    /// <summary>The running level of a step, 1 for an unknown one.</summary>
    public static int LevelOf(QualityStep step, GameTables tables) =>
        tables.Rows<QualityLevelRow>().FirstOrDefault(row => QualityStep.Of(row) == step)?.QualityLevel ?? 1;

    /// <summary>The row of a running level, which names its step.</summary>
    public static JsonTree RowOf(int level, GameTables tables)
    {
        if (tables.Row<QualityLevelRow>(level) is { } row) return row;
        RulesHost.LogError($"hero quality level out of range, level:{level}");
        return JsonTree.Create("quality", 1, "sub_quality", 0);
    }

    /// <summary>The memory that leads to a step.</summary>
    public static MemoryRow? MemoryOf(QualityStep step, GameTables tables) => tables.Row<MemoryRow>(LevelOf(step, tables));

    /// <summary>The step after this one; none at the top.</summary>
    public static QualityStep? After(QualityStep step, GameTables tables)
    {
        if (step.SubQuality != LastOf(step.Quality, tables)) return step with { SubQuality = step.SubQuality + 1 };
        return step.Quality >= tables.Misc.MaxHeroQuality ? null : new QualityStep(step.Quality + 1, 0);
    }

    /// <summary>The hero at another step.</summary>
    public static JsonTree Raised(HeroRecord hero, QualityStep step)
    {
        JsonTree raised = hero.Tree.CopyTrees();
        raised.SetInt("quality", step.Quality);
        raised.SetInt("sub_quality", step.SubQuality);
        return raised;
    }

    /// <summary>The highest step inside a colour.</summary>
    public static int LastOf(int quality, GameTables tables) =>
        Memories(tables).Where(m => m.Step.Quality == quality).Select(m => m.Step.SubQuality).DefaultIfEmpty().Max();

    /// <summary>How many steps lead up to this one, itself among them.</summary>
    public static int NumberOf(QualityStep step, GameTables tables) => Memories(tables).Count(m => m.Step.CompareTo(step) <= 0);

    internal static IEnumerable<(QualityStep Step, MemoryRow Row)> Memories(GameTables tables) =>
        tables.Rows<MemoryRow>().Select(row => (QualityStep.Of(row), row));
}
