namespace Dravo.Rules;

/// <summary>
/// What heroes wear: which piece fits whom, and what it is worth. A piece is a record with "id", "enhance_level", "enhance_exp"
/// and "gem", in the bag as well as on a hero.
/// </summary>
public sealed class Equipment : IHeroSystem
{
    public const int ItemType = 2;
    public const int Slots = 6;

    /// <summary>The one kind of equipment that holds gems and whose enchanting takes materials.</summary>
    public const string Armour = "AR";

    private const int LevelsPerGem = 6;
    private const int MostGems = 4;

    public void AddTo(HeroSums sums, JsonTree hero, GameTables tables)
    {
        // What was taken off may leave an empty place in the record.
        foreach (ItemRecord? piece in hero.As<HeroRecord>().EquipList)
            if (piece is { Tree.Count: > 0 }) sums.Add(Properties(piece, withGems: true, tables));
    }

    /// <summary>The properties of a piece at its own enchant level.</summary>
    public static JsonTree Properties(ItemRecord piece, bool withGems, GameTables tables)
    {
        JsonTree properties = Times(Gems.PropertiesOf(piece.Id, tables), Enchanting.Factor(piece.EnhanceLevel, tables));
        if (!withGems || piece.Gem is not { } gems) return properties;
        foreach (string slot in gems.GetKeysArray()) properties.AddNumberic(Gems.PropertiesOf(gems.GetString(slot), tables), keepPositiveInt: true);
        return properties;
    }

    public static JsonTree Times(JsonTree properties, float factor)
    {
        JsonTree grown = new JsonTree();
        grown.AddNumberic(properties, keepPositiveInt: true);
        grown.EachMulNumber(factor);
        return grown;
    }

    /// <summary>The hero's power if he wore this piece in a slot.</summary>
    public static int PowerWith(HeroRecord hero, int slot, ItemRow piece, GameTables tables)
    {
        JsonTree other = hero.Tree.CopyTrees();
        other.SetSubJsonTree($"equip.{slot}", piece.Tree.CopyTrees());
        return HeroStrength.PowerOf(other, tables);
    }

    /// <summary>The kinds of equipment that a hero may wear in a slot.</summary>
    public static List<string> Categories(HeroRecord hero, int slot, GameTables tables)
    {
        string talent = $"{(hero.Talent != 0 ? hero.Talent : tables.Row<ObjectRow>(hero.Id)?.Talent)}";
        string[] categories = tables.Row<EquipSlotRow>(slot)?.Class?.GetKeysArray() ?? [];
        return [.. categories.Where(category => tables.Row<EquipCategoryRow>(category)?.Class?.GetBool(talent, false) == true)];
    }

    /// <summary>Whether a hero may put on an item: it is of a kind for him, and he has reached its level.</summary>
    public static bool MayWear(HeroRecord hero, int slot, JsonTree row, GameTables tables) =>
        row.GetInt("type") == ItemType && hero.Level >= row.GetInt("limit_level") && Categories(hero, slot, tables).Contains(row.GetString("category"));

    /// <summary>Above 0 when the first is better: higher quality, then the higher enchant level.</summary>
    public static int Compare(JsonTree a, JsonTree b) =>
        (a.GetInt("quality"), a.GetInt("enhance_level")).CompareTo((b.GetInt("quality"), b.GetInt("enhance_level")));

    /// <summary>Of equal pieces the one with the least goes first when some are used up.</summary>
    public static (int Level, int Energy, int Gems) Worth(ItemRecord piece) => (piece.EnhanceLevel, piece.EnhanceExp, Gems.In(piece).Count);

    public static int GemSlots(ItemRecord piece) => GemSlots(piece.EnhanceLevel);

    public static int GemSlots(int enchantLevel) => Math.Clamp(enchantLevel / LevelsPerGem, 0, MostGems);
}
