namespace Dravo.Server.Features;

/// <summary>What things are worth in diamonds, by the table "worth". Most become cheaper as a player grows.</summary>
internal static class Worth
{
    /// <summary>Levels from one column value to the next.</summary>
    private const float Step = 20;

    /// <param name="thing">An item or an amount such as "money".</param>
    public static double InDiamonds(this GameTables tables, string thing, int level)
    {
        List<float> values = tables.Need<WorthRow>(thing).Diamonds;
        float place = Math.Clamp(level / Step - 1, 0, values.Count - 1);
        (int before, float share) = ((int)place, place - (int)place);
        return values[before] + share * (values[Math.Min(before + 1, values.Count - 1)] - values[before]);
    }
}
