namespace Dravo.Rules;

/// <summary>
/// Heroes rehearse, which changes three properties by chance, for better or worse. A change is kept at once or waits until the
/// player decides. How far it can go depends on the hero's level.
/// </summary>
public sealed class Rehearsals : IHeroSystem
{
    public static readonly IReadOnlyList<string> Properties = ["attack", "physical_defense", "magical_defense"];

    public void AddTo(HeroSums sums, JsonTree hero, GameTables tables)
    {
        if (hero.As<HeroRecord>().Xilian is { } kept) sums.Add(kept);
    }

    /// <summary>The row of a hero level's band; none below the level that opens rehearsals.</summary>
    public static XilianLimitRow? BandOf(int level, GameTables tables) =>
        tables.Rows<XilianLimitRow>().FirstOrDefault(row => row.LevelRange is [var low, var high] && low <= level && level <= high);

    public static int MostOf(XilianLimitRow band, string property) => band.Tree.GetInt(property + "_max");

    /// <summary>Nothing can get better any more.</summary>
    public static bool IsComplete(JsonTree kept, XilianLimitRow band) => Properties.All(name => kept.GetInt(name) >= MostOf(band, name));

    public static int Price(XilianRow grade, XilianLimitRow band, int times) =>
        (int)Math.Round((double)(band.CostFactor * (grade.Cost * times)), MidpointRounding.ToEven);

    /// <summary>As many of the wanted tries as the coins allow, but one at least.</summary>
    public static int Affordable(XilianRow grade, XilianLimitRow band, int times, int coins)
    {
        while (times > 1 && Price(grade, band, times) > coins) times--;
        return times;
    }

    /// <summary>What is kept after a change, within the bounds of the band.</summary>
    public static JsonTree Changed(JsonTree kept, JsonTree change, XilianLimitRow band)
    {
        JsonTree after = new JsonTree();
        foreach (string name in Properties)
        {
            // A bonus of a higher band stays whole when the tables change.
            int most = Math.Max(MostOf(band, name), kept.GetInt(name));
            after.SetInt(name, Math.Clamp(kept.GetInt(name) + change.GetInt(name), 0, most));
        }
        return after;
    }

    /// <summary>The hero with a change that waits for him.</summary>
    public static JsonTree Raised(HeroRecord hero, JsonTree change, GameTables tables)
    {
        JsonTree raised = hero.Tree.CopyTrees();
        if (BandOf(hero.Level, tables) is { } band) raised.SetSubJsonTree("xilian", Changed(hero.Xilian ?? JsonTree.Empty, change, band));
        return raised;
    }
}
