using System.Globalization;

namespace Dravo.Rules;

/// <summary>A hero awakens star by star; each star takes a number of breaches.</summary>
public static class Awakenings
{
    /// <summary>What the next breach takes; none once the hero has all stars.</summary>
    public static AwakeRow? Next(HeroRecord hero, GameTables tables)
    {
        // Keys begin with the star they belong to.
        string star = HeroNumbers.StarOf(hero, tables).ToString(CultureInfo.InvariantCulture);
        int breach = hero.AwakeBreach;
        foreach (AwakeRow row in tables.Rows<AwakeRow>())
            if (row.Id.StartsWith(star, StringComparison.Ordinal) && row.LowerLimit <= breach && breach <= row.UpperLimit) return row;
        return null;
    }

    public static bool IsComplete(HeroRecord hero, GameTables tables) => HeroNumbers.StarOf(hero, tables) >= tables.Misc.HeroMaxStar;

    /// <summary>The hero with one more star.</summary>
    public static JsonTree Raised(JsonTree hero, GameTables tables)
    {
        JsonTree raised = hero.CopyTrees();
        raised.SetInt("awake.star", HeroNumbers.StarOf(hero, tables) + 1);
        return raised;
    }
}
