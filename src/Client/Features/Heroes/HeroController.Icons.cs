/*
 * Maps the class and element numbers of heroes to sprite names and text keys, and joins them into
 * a line of description. The name maps are derived from the icon maps, so a new number is entered
 * once, in the icon map. Lookups give an empty string for an unknown number instead of throwing.
 * GetHeroDetailInfo translates the keys, and DescribePosition builds on its three results.
 */
namespace Dravo.Client;

/// <summary>The signs and names of classes, elements and places in the line-up.</summary>
public sealed partial class HeroController
{
    private static readonly Dictionary<int, string> s_talentIconMap = new()
    {
        [1] = "talent_tank",
        [2] = "talent_mage",
        [3] = "talent_warrior",
        [4] = "talent_archer",
        [5] = "talent_assassin",
        [6] = "talent_priest",
    };

    /// <summary>
    /// Class 2 becomes "s_talent_mage". Static fields are set in the order they are written, so the
    /// icon map must stay above this one.
    /// </summary>
    private static readonly Dictionary<int, string> s_classMap = s_talentIconMap.ToDictionary(static p => p.Key, static p => "s_" + p.Value);

    private static readonly Dictionary<int, string> s_elementIconMap = new()
    {
        [1] = "e_water",
        [2] = "e_fire",
        [3] = "e_thunder",
        [4] = "e_earth",
        [5] = "e_holy",
        [6] = "e_dark",
        [7] = "e_poison",
    };

    /// <summary>
    /// Built from the number, not from the icon's name: element 3 becomes "s_e_type_3".
    /// </summary>
    private static readonly Dictionary<int, string> s_elementNameMap = s_elementIconMap.ToDictionary(static p => p.Key, static p => "s_e_type_" + p.Key);

    public static string GetTalentSpriteName(HeroRecord hero) => GetClassIconName(hero.Talent);

    public static string GetClassIconName(int talent) => s_talentIconMap.GetValueOrDefault(talent, "");

    /// <summary>A text key.</summary>
    public static string GetClassName(int cls) => s_classMap.GetValueOrDefault(cls, "");

    public static string GetElementSpriteName(HeroRecord hero) => GetElementSpriteName(hero.EType);

    public static string GetElementSpriteName(int element) => s_elementIconMap.GetValueOrDefault(element, "");

    /// <summary>A text key.</summary>
    public static string GetElementName(int element) => s_elementNameMap.GetValueOrDefault(element, "");

    public static void GetHeroDetailInfo(HeroRecord hero, out string _talent, out string _e_type, out string _row)
    {
        _talent = Localization.Get(GetClassName(hero.Talent));
        _e_type = Localization.Get(GetElementName(hero.EType));
        _row = Localization.Get(hero.FormationRow switch
        {
            >= 0 and <= 3 => "s_front",
            4 or 5 => "s_middle",
            _ => "s_back",
        });
    }

    /// <summary>"Front/Guardian/Water/Weapons".</summary>
    public static string DescribePosition(HeroRecord hero)
    {
        GetHeroDetailInfo(hero, out string talent, out string element, out string row);
        // Anything but "PHY" is described as magical, including a hero who has no row in the
        // table.
        bool isPhysical = ConfigManager.tables.Row<ObjectRow>(hero.Id)?.DamageType == "PHY";
        return $"{row}/{talent}/{element}/{Localization.Get(isPhysical ? "s_physical_talent" : "s_magical_talent")}";
    }
}
