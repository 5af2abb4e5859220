namespace Dravo.Rules;

/// <summary>Runes lie in slots that the hero's level opens. A slot wants a rune of the first level, then always one level higher.</summary>
public sealed class Runes : IHeroSystem
{
    public const int ItemType = 7;
    public const int HighestLevel = 8;

    /// <summary>What runes are made of and fall back to.</summary>
    public const string Dust = "5100";

    public void AddTo(HeroSums sums, JsonTree hero, GameTables tables)
    {
        foreach (JsonTree? slot in hero.As<HeroRecord>().RuneSlotList) sums.Add(Gems.PropertiesOf(slot?.GetString("rune_id") ?? "", tables));
    }

    /// <summary>The row of the rune in a slot; none when it is empty.</summary>
    public static ItemRow? In(HeroRecord hero, int slot, GameTables tables) =>
        hero.Tree.GetString($"rune.slots.{slot}.rune_id") is { Length: > 0 } rune ? tables.Row<ItemRow>(rune) : null;

    public static bool IsOpen(HeroRecord hero, int slot, GameTables tables) =>
        tables.Row<RuneSlotRow>(slot) is { } row && hero.Level >= row.OpenLevel;

    /// <summary>The level that a slot wants next, beyond the highest when it is done.</summary>
    public static int NextLevel(JsonTree? present) => (present?.GetInt("quality") ?? 0) + 1;

    public static bool Fits(int slot, JsonTree? present, ItemRow rune, GameTables tables) =>
        rune.Type == ItemType && rune.Quality == NextLevel(present)
        && rune.NeedCategory == tables.Row<RuneSlotRow>(slot)?.NeedCategory;
}
