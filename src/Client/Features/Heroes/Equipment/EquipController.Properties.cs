namespace Dravo.Client;

/// <summary>What a piece of equipment adds to its wearer, and what enchanting does to it, by the rules that the server follows.</summary>
public sealed partial class EquipController
{
    private static GameTables Tables => ConfigManager.tables;

    /// <summary>The properties of a piece at its own enchant level, with its gems when asked.</summary>
    public static JsonTree GetEquipNcp(ItemRow equip, bool include_gem) => Equipment.Properties(equip.Tree, include_gem, Tables);

    public static float GetEnchantAddPercent(int enchant_level) => Enchanting.Factor(enchant_level, Tables);

    public static JsonTree GetEnchantNcp(JsonTree ncp, float factor) => Equipment.Times(ncp, factor);

    /// <summary>What the second map has more or less than the first, for each of its properties, as the shown numbers differ.</summary>
    public static JsonTree CompaerNcp(JsonTree a, JsonTree b)
    {
        JsonTree difference = new JsonTree();
        foreach (string name in b.GetKeysArray()) difference.SetFloat(name, PropertyFormatMgr.ShownGain(name, a.GetFloat(name), b.GetFloat(name)));
        return difference;
    }

    /// <summary>The combat power of a map of properties on a hero.</summary>
    public static int GetEquipPower(HeroRecord hero, JsonTree? ncp) =>
        ncp is null || JsonTree.IsNullOrEmpty(HeroController.GetHeroTotalCp(hero)) ? 0 : (int)Math.Round(CombatPower.OfProperties(ncp, Tables), MidpointRounding.ToEven);

    public static int GetMaxEnhantLevel(int quality) => Enchanting.HighestLevel(quality, Tables);

    public static int GetMaxEnhantLevel(ItemRow equip) => Enchanting.HighestLevel(equip, Tables);

    /// <summary>Energy that finishes each level, for the bar; the highest level needs none.</summary>
    public static Dictionary<int, int> GetEnchantGrowList(int quality)
    {
        int highest = GetMaxEnhantLevel(quality);
        return Enumerable.Range(0, highest + 1).ToDictionary(static level => level, level => level == highest ? 0 : GetUpgradeEnergy(level, level + 1, quality));
    }

    public static int GetUpgradeEnergy(int from, int to, int quality) => Enchanting.Energy(from, to, quality, Tables);

    public static int GetEnhantEnergy(JsonTree item) => Enchanting.EnergyOf(item, Tables);

    public static int GetEnchantNeedMoney(ItemRow equip, int exp, out int next_level)
    {
        (int money, next_level, _) = Enchanting.Add(equip.Tree, exp, Tables);
        return money;
    }

    public static JsonTree GetEnchantNeedItems(ItemRow equip, int next_level) => Enchanting.Materials(equip.Tree, next_level, Tables);

    public static string GetGemID(HeroRecord hero, int slot, int gem_slot) => hero.Tree.GetString($"equip.{slot}.gem.{gem_slot}");

    public static HashSet<string> CanInstalledGemTypes(HeroRecord hero, int slot) => Gems.KindsIn(hero.Tree.GetSubJsonTree($"equip.{slot}"), Tables);
}

public static class EquipHelper
{
    public static int GetGemSlotCount(ItemRow equip) => Equipment.GemSlots(equip.Tree);
}
