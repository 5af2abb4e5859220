using System.Globalization;

namespace Dravo.Rules;

/// <summary>What making a thing takes: parts that are missing but can be made are made on the way.</summary>
public sealed class Recipe
{
    private readonly Func<string, int> _owned;
    private readonly GameTables _tables;
    private readonly HashSet<string> _making = [];

    private Recipe(Func<string, int> owned, GameTables tables) => (_owned, _tables) = (owned, tables);

    /// <summary>By item, how many are taken out of the bag.</summary>
    public Dictionary<string, int> Parts { get; } = [];

    public int Money { get; private set; }

    /// <param name="owned">How many of an item are in the bag.</param>
    /// <returns>None when something is missing that can't be made.</returns>
    public static Recipe? Of(string id, Func<string, int> owned, GameTables tables)
    {
        Recipe recipe = new Recipe(owned, tables);
        return recipe.Add(id) ? recipe : null;
    }

    private bool Add(string id)
    {
        ItemRow? row = _tables.Row<ItemRow>(id);
        // A recipe that leads back to itself could never be finished.
        if (row is null || row.NeedItem.Count < 2 || !_making.Add(id)) return false;
        for (int i = 0; i + 1 < row.NeedItem.Count; i += 2)
            if (!Take(row.NeedItem[i], int.Parse(row.NeedItem[i + 1], CultureInfo.InvariantCulture))) return false;
        _making.Remove(id);
        Money = checked(Money + row.NeedMoney);
        return true;
    }

    private bool Take(string part, int count)
    {
        int taken = Parts.GetValueOrDefault(part), there = Math.Min(count, _owned(part) - taken);
        if (there > 0) Parts[part] = taken + there;
        for (int made = there; made < count; made++)
            if (!Add(part)) return false;
        return true;
    }
}
