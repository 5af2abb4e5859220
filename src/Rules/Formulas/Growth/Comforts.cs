/*
 * Reads a level per resource from the hero's "sacrifice" record, looks up the row of that level
 * and adds the properties that the misc table lists for the resource.
 */
namespace Dravo.Rules;

/// <summary>Small comforts, bought with what the castle grows: wood, water and crystal each raise properties of their own.</summary>
public sealed class Comforts : IHeroSystem
{
    public static readonly IReadOnlyList<string> Resources = ["wood", "water", "crystal"];

    public void AddTo(HeroSums sums, JsonTree hero, GameTables tables)
    {
        // LevelOf would answer 1 even without the record, so this keeps such a hero from gaining
        // the first row.
        if (hero.As<HeroRecord>().Sacrifice is null) return;
        JsonTree gains = new JsonTree();
        foreach (string resource in Resources)
        {
            SacrificeRow? reached = tables.Row<SacrificeRow>(LevelOf(hero, resource));
            foreach (string property in tables.Misc.Tree.GetStringList("sacrifice_" + resource)) gains.SetInt(property, reached?.Tree.GetInt(property) ?? 0);
        }
        sums.Add(gains);
    }

    public static int LevelOf(HeroRecord hero, string resource) => hero.Tree.GetInt("sacrifice." + resource, 1);

    /// <summary>What the next level costs; none at the last one.</summary>
    public static int? Price(HeroRecord hero, string resource, GameTables tables)
    {
        int level = LevelOf(hero, resource);
        string column = "cost_" + resource;
        // The cost columns are read as running totals: with 100 at level 1 and 250 at level 2, the
        // step costs 150.
        return tables.Row<SacrificeRow>(level + 1) is { } next ? next.Tree.GetInt(column) - (tables.Row<SacrificeRow>(level)?.Tree.GetInt(column) ?? 0) : null;
    }

    /// <summary>
    /// Checks neither table nor price; a first raise writes level 2.
    /// </summary>
    public static JsonTree Raised(HeroRecord hero, string resource)
    {
        JsonTree raised = hero.Tree.CopyTrees();
        raised.SetInt("sacrifice." + resource, LevelOf(hero, resource) + 1);
        return raised;
    }
}
