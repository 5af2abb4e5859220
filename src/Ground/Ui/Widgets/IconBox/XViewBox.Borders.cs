/*
 * Turns a quality, star or enchant number into the name of a frame or star sprite. The static
 * getters join a prefix to an entry of a table, and most go through Nearest, which clamps the
 * number and logs misfits. The setters hand such a name to SetBorder or SetStarLevel. Tables count
 * from 1, so moving an entry changes what existing numbers show.
 */
namespace Dravo.Client;

/// <summary>Which frame tells which quality. A value beyond a table takes the nearest frame.</summary>
public partial class XViewBox
{
    private const string Circle = "hero_circle_quality_";
    private const string Square = "hero_quality_";
    private const int StepsOfEnchantTier = 5;

    private static readonly string[] s_heroSteps =
    [
        "white_1", "green_1", "green_2", "blue_1", "blue_2", "blue_3", "purple_1", "purple_2", "purple_3", "purple_4",
        "orange_1", "orange_2", "orange_3", "orange_4", "orange_5", "red_1", "red_2", "red_3", "red_4", "red_5", "red_6",
    ];

    private static readonly string[] s_monsterSteps = ["white_1", "green_1", "blue_1", "purple_1", "orange_1", "red_1", "red_6"];

    private static readonly string[] s_itemSteps =
    [
        "white", "green", "blue", "blue_uncommon", "purple", "purple_uncommon", "orange", "orange_uncommon", "red", "red_uncommon",
    ];

    private static readonly string[] s_colours = ["white", "green", "blue", "purple", "orange", "red"];

    private static readonly string[] s_soulEquipEnchatStar =
    [
        "enchant_level_white", "enchant_level_green", "enchant_level_blue", "enchant_level_purple", "enchant_level_orange",
        "enchant_level_gold", "enchant_level_red",
    ];

    /// <summary>
    /// Shared by all boxes, so that a list drawn again and again logs the same value once.
    /// </summary>
    private static readonly HashSet<string> s_complaints = [];

    /// <summary>Whether a hero has the frame that no further step changes.</summary>
    public static bool IsBestHeroQuality(int index) => index >= s_heroSteps.Length;

    public static string GetHeroQualityBorder(int index) => Square + Nearest(s_heroSteps, index, "hero quality");

    public static string GetHeroQualityCircleBorder(int index) => Circle + Nearest(s_heroSteps, index, "hero quality");

    /// <summary>
    /// Clamps by itself instead of through Nearest, so a value beyond the seven steps is not
    /// logged: 9 gives red_6.
    /// </summary>
    public static string GetMonsterQualityBorder(int index) => Square + s_monsterSteps[Math.Clamp(index, 1, s_monsterSteps.Length) - 1];

    public static string GetMonsterQualityCircleBorder(int index) => Circle + s_monsterSteps[Math.Clamp(index, 1, s_monsterSteps.Length) - 1];

    public static string GetItemQualityBorder(int quality) => "item_frame_" + Nearest(s_itemSteps, quality, "item quality");

    public static string GetFragmentQualityBorder(int quality) => "fragment_frame_" + Nearest(s_itemSteps, quality, "fragment quality");

    public static string GetSkillQualityBoder(int quality) => "skill_quality_" + Nearest(s_colours, quality, "skill quality");

    /// <summary>
    /// Zero stars has its own grey frame and must not reach Nearest, which would log it and answer
    /// white.
    /// </summary>
    public static string GetSoulEquipQualityBorder(int star_level) =>
        star_level == 0 ? "sequip_quality_gray" : "sequip_quality_" + Nearest(s_colours, star_level, "soul equipment star");

    /// <summary>Frame of a level from 1 to 10: white, green, and from 3 on two levels to a colour.</summary>
    public static string GetFindingQualityBorder(int level) =>
        "skill_quality_" + s_colours[level <= 1 ? 0 : (Math.Min(level, 10) + 1) / 2];

    public void SetSoulEquipStarLevel(int starLevel) => SetBorder(GetSoulEquipQualityBorder(starLevel));

    public void SetSoulEquipEnchantLevel(int enchantLevel)
    {
        // One is taken off so that a full tier keeps its colour: level 5 is five white stars,
        // level 6 is one green star. Level 0 stays in tier 0 and gets no star.
        int tier = Math.Max(0, (enchantLevel - 1) / StepsOfEnchantTier);
        SetStarLevel(enchantLevel - StepsOfEnchantTier * tier, s_soulEquipEnchatStar[Math.Min(tier, s_soulEquipEnchatStar.Length - 1)]);
    }

    public void SetBorder(int index) => SetBorder(GetHeroQualityBorder(index));

    /// <param name="index">Counts from 1. The highest hero steps share their frame, so only the other tables end with a complaint.</param>
    private static string Nearest(string[] steps, int index, string what)
    {
        int nearest = Math.Clamp(index, 1, steps.Length);
        // The single | binds before &&, so a misfit counts if the table is not the hero one or the
        // index is below 1. Add comes last and is false for a known text: hero 25 is silently
        // red_6, hero 0 is white_1 with one warning.
        if (nearest != index && steps != s_heroSteps | index < 1 && s_complaints.Add($"{what} {index}"))
            Log.Warning($"there is no frame for {what} {index}");
        return steps[nearest - 1];
    }
}
