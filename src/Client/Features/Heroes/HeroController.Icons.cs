namespace Dravo.Client;

/// <summary>The signs and names of classes and elements.</summary>
public sealed partial class HeroController
{
    private static readonly Dictionary<int, string> s_talentIconMap = new()
    {
        [1] = "talent_tank", [2] = "talent_mage", [3] = "talent_warrior", [4] = "talent_archer", [5] = "talent_assassin", [6] = "talent_priest",
    };

    private static readonly Dictionary<int, string> s_elementIconMap = new()
    {
        [1] = "e_water", [2] = "e_fire", [3] = "e_thunder", [4] = "e_earth", [5] = "e_holy", [6] = "e_dark", [7] = "e_poison",
    };

    public static string GetTalentSpriteName(JsonTree hero) => s_talentIconMap.GetValueOrDefault(hero.GetInt("talent"), "");

    public static string GetElementSpriteName(JsonTree hero) => s_elementIconMap.GetValueOrDefault(hero.GetInt("e_type"), "");

    public static int GetHeroStar(JsonTree hero) => hero.GetInt("awake.star") is > 0 and var star
        ? star
        : ConfigManager.GetConfig("object", hero.GetString("id"))?.GetInt("star") ?? 0;
}
