namespace Dravo.Rules;

/// <summary>
/// Equipment rises by the energy of what is fed to it: energy items and other equipment, which gives back all that was ever put
/// into it.
/// </summary>
public static class Enchanting
{
    /// <summary>Plainer pieces are not worth the energy.</summary>
    public const int LeastQuality = 3;

    private const int HighestQuality = 7;

    /// <summary>Items made for it, the smallest first.</summary>
    public static readonly IReadOnlyList<string> EnergyItems = ["5001", "5002", "5003"];

    public static bool IsFood(ItemRow row) => row.Type == Equipment.ItemType || EnergyItems.Contains(row.Id);

    /// <summary>By how much a level multiplies the properties of a piece.</summary>
    public static float Factor(int level, GameTables tables)
    {
        float factor = 1;
        foreach (EnchantGrowRow row in tables.Rows<EnchantGrowRow>())
        {
            if (row.EnchantLevel > level) break;
            factor += row.EnchantAddPercent;
        }
        return factor;
    }

    public static int HighestLevel(int quality, GameTables tables) =>
        tables.Row<EnchantCostRow>(Math.Clamp(quality, 1, HighestQuality))?.MaxEnchantLevel ?? 0;

    public static int HighestLevel(ItemRow piece, GameTables tables) => HighestLevel(QualityOf(piece, tables), tables);

    /// <summary>Energy from one level to another.</summary>
    public static int Energy(int from, int to, int quality, GameTables tables)
    {
        float factor = CostFactor(quality, tables);
        int energy = 0;
        for (int level = from; level < to; level++) energy += Rounded(factor * (tables.Row<EnchantGrowRow>(level)?.NeedEnergy ?? 0));
        return energy;
    }

    /// <summary>What an item gives as food.</summary>
    public static int EnergyOf(ItemRecord item, GameTables tables)
    {
        ItemRow? row = tables.Row<ItemRow>(item.Id);
        return (row?.Exp ?? 0) + item.EnhanceExp + Energy(0, item.EnhanceLevel, row?.Quality ?? 0, tables);
    }

    /// <summary>What more energy does to a piece, and what that costs. Energy beyond the last level costs nothing and is lost.</summary>
    public static (int Money, int Level, int Gathered) Add(ItemRecord piece, int energy, GameTables tables)
    {
        int quality = QualityOf(piece, tables), highest = HighestLevel(piece, tables);
        (int level, int gathered) = (piece.EnhanceLevel, piece.EnhanceExp);
        if (energy < 1 || level >= highest) return (0, level, gathered);
        float factor = CostFactor(quality, tables);
        double money = 0;
        while (energy >= 1 && level < highest)
        {
            int need = Energy(level, level + 1, quality, tables);
            float price = tables.Row<EnchantGrowRow>(level)?.CostMoney ?? 0;
            if (energy + gathered < need)
            {
                money += Rounded(factor * (price / need * energy));
                return ((int)money, level, gathered + energy);
            }
            money += Rounded(factor * (price / need * (need - gathered)));
            energy -= need - gathered;
            gathered = 0;
            level++;
        }
        return ((int)money, level, 0);
    }

    /// <summary>A piece that has eaten the one before it and taken over its gems.</summary>
    public static JsonTree Heir(ItemRow piece, JsonTree before, GameTables tables)
    {
        JsonTree heir = piece.Tree.CopyTrees();
        if (QualityOf(piece, tables) < LeastQuality) return heir;
        (_, int level, int gathered) = Add(piece.Tree, EnergyOf(before, tables), tables);
        (heir["enhance_level"], heir["enhance_exp"]) = (level, gathered);
        if (before.GetSubJsonTree("gem") is { Count: > 0 } gems && Equipment.GemSlots(heir) >= gems.Count) heir["gem"] = gems.CopyTrees();
        return heir;
    }

    /// <summary>Materials that the levels up to one take. Only armour asks for them.</summary>
    public static JsonTree Materials(ItemRecord piece, int reached, GameTables tables)
    {
        JsonTree needs = new JsonTree();
        for (int level = piece.EnhanceLevel; level < reached; level++)
        {
            List<string> pairs = tables.Row<EnchantGrowRow>(level)?.NeedItem ?? [];
            for (int i = 0; i + 1 < pairs.Count && int.TryParse(pairs[i + 1], out int count); i += 2) needs.SetInt(pairs[i], Math.Max(0, needs.GetInt(pairs[i]) + count));
        }
        return needs;
    }

    internal static int Rounded(float value) => (int)Math.Round((double)value, MidpointRounding.ToEven);

    internal static float CostFactor(int quality, GameTables tables) => tables.Row<EnchantCostRow>(quality)?.Factor ?? 0;

    private static int QualityOf(ItemRow piece, GameTables tables) =>
        piece.Quality is > 0 and int own ? own : tables.Row<ItemRow>(piece.Id)?.Quality ?? 0;
}
