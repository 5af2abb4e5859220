/*
 * Turns the numbers in a hero's record into localized words, forcing each into its valid range
 * first.
 */
namespace Dravo.Client;

/// <summary>What screens say about a hero in a word.</summary>
public sealed partial class HeroController
{
    private static readonly string[] s_rows = ["s_front", "s_middle", "s_back"];

    private static readonly string[] s_talents =
        ["s_talent_tank", "s_talent_mage", "s_talent_warrior", "s_talent_archer", "s_talent_assassin", "s_talent_priest"];

    public static string DescribePlace(JsonTree hero) => Text(s_rows, hero.GetInt("formation_row"));

    public static string DescribeTalent(JsonTree hero) => Text(s_talents, hero.GetInt("talent"));

    public static string DescribeElement(JsonTree hero) => Localization.Get("s_e_type_" + Math.Clamp(hero.GetInt("e_type", 1), 1, 7));

    /// <summary>
    /// Numbers count from 1. With three keys, 0 is raised to 1 and picks the first, while 9 is cut
    /// to 3 and picks the last.
    /// </summary>
    private static string Text(string[] keys, int number) => Localization.Get(keys[Math.Clamp(number, 1, keys.Length) - 1]);
}
