using System.Globalization;

namespace Dravo.Rules;

/// <summary>
/// Gems lie in a hero's own slots, group "A" for attack and "D" for defence, or in his armour, where the group is the number of
/// its equipment slot. A gem's id is its line and its quality: "GHP3".
/// </summary>
public sealed class Gems : IHeroSystem
{
    public const int ItemType = 6;
    public const string Attack = "A";
    public const string Defence = "D";

    /// <summary>The kinds that fit into armour.</summary>
    private static readonly string[] s_armourKinds = ["GHP", "GATK", "GMAD", "GPHD"];

    public void AddTo(HeroSums sums, JsonTree hero, GameTables tables)
    {
        foreach (string gem in OfHero(hero)) sums.Add(PropertiesOf(gem, tables));
    }

    /// <summary>The gems in the hero's own slots.</summary>
    public static List<string> OfHero(HeroRecord hero) => [.. InGroup(hero, Defence), .. InGroup(hero, Attack)];

    /// <summary>The path of a slot below the hero's record; none for a slot that cannot be.</summary>
    public static string? PathOf(string group, int slot) =>
        slot < 1 ? null
        : group is Attack or Defence ? $"gem.{group}.{slot}"
        : int.TryParse(group, NumberStyles.None, CultureInfo.InvariantCulture, out int equip) && equip is >= 1 and <= Equipment.Slots ? $"equip.{equip}.gem.{slot}" : null;

    /// <summary>The hero level that opens a slot of the hero's own; 0 for a slot in armour.</summary>
    public static int OpenLevel(string group, int slot, GameTables tables)
    {
        if (group is not (Attack or Defence)) return 0;
        List<int> levels = group == Attack ? tables.Misc.AtkGemNeedLevels : tables.Misc.DefGemNeedLevels;
        return slot >= 1 && slot <= levels.Count ? levels[slot - 1] : int.MaxValue;
    }

    public static bool IsOpen(HeroRecord hero, string group, int slot, GameTables tables)
    {
        if (group is Attack or Defence) return hero.Level >= OpenLevel(group, slot, tables);
        return hero.Tree.GetSubJsonTree($"equip.{group}") is { Count: > 0 } piece && slot <= Equipment.GemSlots(piece)
            && tables.Row<ItemRow>(piece.As<ItemRecord>().Id)?.Category == Equipment.Armour;
    }

    /// <summary>
    /// Whether a gem may lie in a group: attack gems are of the hero's element; no two of his defence gems are of one element,
    /// and no two in a piece of armour of one kind.
    /// </summary>
    public static bool Fits(HeroRecord hero, string group, ItemRow gem, GameTables tables)
    {
        if (gem.Type != ItemType) return false;
        string id = gem.Id;
        int element = gem.EType;
        return group switch
        {
            Attack => IsOfGroup(id, group) && element == tables.Row<ObjectRow>(hero.Id)?.EType,
            Defence => IsOfGroup(id, group) && !InGroup(hero, Defence).Exists(other => tables.Row<ItemRow>(other)?.EType == element),
            _ => s_armourKinds.Contains(gem.SubType) && !KindsIn(hero.Tree.GetSubJsonTree($"equip.{group}"), tables).Contains(gem.SubType),
        };
    }

    /// <summary>The gems in a piece of equipment.</summary>
    public static List<string> In(ItemRecord? piece)
    {
        JsonTree gems = piece?.Gem ?? JsonTree.Empty;
        return [.. gems.GetKeysArray().Select(slot => gems.GetString(slot)).Where(static gem => gem.Length > 0)];
    }

    /// <summary>Their kinds.</summary>
    public static HashSet<string> KindsIn(ItemRecord? piece, GameTables tables) =>
        [.. In(piece).Select(gem => tables.Row<ItemRow>(gem)?.SubType).OfType<string>()];

    /// <summary>The step of quality that a hero needs for gems of a grade.</summary>
    public static int NeededStep(int grade, GameTables tables) => tables.Row<GemReqRow>(grade)?.HeroQLevel ?? 0;

    public static bool IsReadyFor(HeroRecord hero, int grade, GameTables tables) => QualitySteps.LevelOf(QualityStep.Of(hero), tables) >= NeededStep(grade, tables);

    /// <summary>The gem from which a better one is made; empty for the lowest.</summary>
    public static string Below(ItemRow gem) => gem.Quality > 1 ? $"{gem.Category}{gem.Quality - 1}" : "";

    /// <summary>
    /// Where a hero has a gem that may become a better one: the slot asked about, be it in his armour, before his own. None when he has none.
    /// </summary>
    public static string? PlaceOf(HeroRecord hero, string group, int slot, string gem)
    {
        if (gem.Length == 0) return null;
        IEnumerable<string> own = new[] { Attack, Defence }.SelectMany(one => (hero.Tree.GetSubJsonTree($"gem.{one}") ?? JsonTree.Empty).GetKeysArray().Select(key => $"gem.{one}.{key}"));
        return own.Prepend(PathOf(group, slot) ?? "").FirstOrDefault(path => path.Length > 0 && hero.Tree.GetString(path) == gem);
    }

    /// <summary>How many of them that takes.</summary>
    public static int NeededCount(GameTables tables) => tables.Misc.GemNeedItemCount;

    internal static JsonTree PropertiesOf(string item, GameTables tables) =>
        item.Length == 0 ? JsonTree.Empty : tables.Row<ItemRow>(item)?.NCp ?? JsonTree.Empty;

    private static bool IsOfGroup(string id, string group) => id.Length > 2 && id[2] == group[0];

    private static List<string> InGroup(HeroRecord hero, string group)
    {
        JsonTree slots = hero.Tree.GetSubJsonTree($"gem.{group}") ?? JsonTree.Empty;
        return [.. slots.GetKeysArray().Select(slot => slots.GetString(slot)).Where(static gem => gem.Length > 0)];
    }
}
