/*
 * Fills a hero's record with equipment, gems and runes as good as the planned numbers for his
 * place on the road allow. The item table is sorted into lists once, in the constructor, and each
 * call searches these. Dress empties all three trees first, then goes through the equipment slots,
 * the gems and the runes. PutOn and FitRunes can also be called alone, and then change only the
 * slots that they fill.
 */
using Dravo.Server.Neighbours;

namespace Dravo.Server.Features;

/// <summary>What heroes of typical players wear: equipment for their level, with as much in it as the book of numbers plans.</summary>
internal sealed class Wardrobe(GameTables tables)
{
    private const int PlannedGems = 4;

    /// <summary>The members of a hero's record that hold his gear.</summary>
    public static readonly string[] Parts = ["equip", "gem", "rune"];

    /// <summary>
    /// The best come first, so the first piece that PutOn finds fitting is also the best one.
    /// </summary>
    private readonly List<ItemRow> _equipment = tables.Rows<ItemRow>().Where(row => row.Type == Equipment.ItemType).OrderByDescending(row => row.Quality).ToList();
    private readonly List<ItemRow> _gems = tables.Rows<ItemRow>().Where(row => row.Type == Gems.ItemType).ToList();
    private readonly List<ItemRow> _runes = tables.Rows<ItemRow>().Where(row => row.Type == Runes.ItemType).ToList();
    private readonly int _runeSlots = tables.Table<RuneSlotRow>().Count;

    public void Dress(HeroRecord hero, RoadPlace place, double luck)
    {
        hero.Tree["equip"] = new JsonTree();
        hero.Tree["gem"] = Trees.Of((Gems.Attack, new JsonTree()), (Gems.Defence, new JsonTree()));
        hero.Tree["rune"] = Trees.Of(("slots", new JsonTree()));
        for (int slot = 1; slot <= Equipment.Slots; slot++) PutOn(hero, slot, place.Whole("enchant", luck));
        int grade = place.Whole("gem", luck);
        if (grade > 0) SetGems(hero, grade);
        int level = place.Whole("rune", luck);
        if (level > 0) FitRunes(hero, level);
    }

    /// <param name="quality">The best that may be worn.</param>
    public void PutOn(HeroRecord hero, int slot, int enchant, int quality = int.MaxValue)
    {
        // Where a kind fits several slots, each has its own piece.
        ItemRow? row = _equipment.Find(row => row.Slot == slot && row.Quality <= quality && Equipment.MayWear(hero, slot, row, tables));
        // If nothing fits, the slot is left as it was, which after Dress means empty.
        if (row is null) return;
        // Pieces below LeastQuality stay at level 0; the others get the planned level, as far as
        // the piece allows it.
        bool isWorth = row.Quality >= Enchanting.LeastQuality;
        hero.Tree.SetSubJsonTree($"equip.{slot}", Trees.Of(("id", row.Id),
            ("enhance_level", isWorth ? Math.Min(enchant, Enchanting.HighestLevel(row, tables)) : 0), ("enhance_exp", 0), ("gem", new JsonTree())));
    }

    /// <summary>
    /// The grade is lowered until the hero is ready for it; grade 1 is taken without asking. Only
    /// gems of exactly that grade are then set, and the first closed slot ends its group.
    /// </summary>
    private void SetGems(HeroRecord hero, int grade)
    {
        while (grade > 1 && !Gems.IsReadyFor(hero, grade, tables)) grade--;
        List<ItemRow> ready = _gems.FindAll(gem => gem.Quality == grade);
        foreach (string group in (string[])[Gems.Attack, Gems.Defence, "2"])
            for (int slot = 1; slot <= PlannedGems && Gems.IsOpen(hero, group, slot, tables); slot++)
                if (ready.Find(gem => Gems.Fits(hero, group, gem, tables)) is { } gem) hero.Tree.SetString(Gems.PathOf(group, slot)!, gem.Id);
    }

    public void FitRunes(HeroRecord hero, int level)
    {
        for (int slot = 0; slot < _runeSlots && Runes.IsOpen(hero, slot, tables); slot++)
        {
            // Slots are looked up from 0, so the table's ids have to run from 0 without gaps.
            int category = tables.Row<RuneSlotRow>(slot)!.NeedCategory;
            List<ItemRow> kinds = _runes.FindAll(rune => rune.Quality == level && rune.NeedCategory == category);
            // Whole division gives three slots in a row the same place in the list: with two
            // kinds, slots 0 to 2 take the first, 3 to 5 the second, and 6 to 8 the first again.
            if (kinds.Count > 0) hero.Tree.SetString($"rune.slots.{slot}.rune_id", kinds[slot / 3 % kinds.Count].Id);
        }
    }
}
