namespace Dravo.Client;

/// <summary>What a piece of equipment adds to its wearer.</summary>
public sealed partial class EquipController
{
    /// <summary>The properties of a piece at its own enchant level, with its gems when asked.</summary>
    public static JsonTree GetEquipNcp(JsonTree equip, bool include_gem)
    {
        JsonTree properties = GetEnchantNcp(PropertiesOf(equip.GetString("id")), GetEnchantAddPercent(equip.GetInt("enhance_level")));
        if (!include_gem || equip.GetSubJsonTree("gem") is not { } gems) return properties;
        foreach (string slot in gems.GetKeysArray()) Add(properties, PropertiesOf(gems.GetString(slot)), 1);
        return properties;
    }

    public static float GetEnchantAddPercent(int enchant_level)
    {
        float sum = 1;
        int rows = ConfigManager.GetConfig("enchant_grow")?.Count ?? 0;
        for (int level = 0; level < rows && level <= enchant_level; level++)
            sum += ConfigManager.GetConfig("enchant_grow", level)?.GetFloat("enchant_add_percent") ?? 0;
        return sum;
    }

    public static JsonTree GetEnchantNcp(JsonTree ncp, float factor)
    {
        JsonTree grown = new JsonTree();
        Add(grown, ncp, factor);
        return grown;
    }

    private static JsonTree PropertiesOf(string item) => ConfigManager.GetConfig("item", item)?.GetSubJsonTree("n_cp") ?? JsonTree.Empty;

    private static void Add(JsonTree sum, JsonTree more, float factor)
    {
        foreach (string name in more.GetKeysArray()) sum.SetFloat(name, Math.Max(0, sum.GetFloat(name) + more.GetFloat(name) * factor));
    }
}

public static class EquipHelper
{
    private const int LevelsPerGem = 6;
    private const int MostGems = 4;

    public static int GetGemSlotCount(JsonTree equip) => Math.Min(MostGems, equip.GetInt("enhance_level") / LevelsPerGem);
}
