/*
 * Ties each building's name to the table columns that hold its gains, and turns their values into
 * text. A caller takes the columns from Of and calls Read once for each row it compares, so both
 * levels are written alike.
 */
namespace Dravo.Client;

/// <summary>A column of a building's table that tells players what a level gives.</summary>
internal readonly record struct BuildingGain(string Title, string Column, bool IsShare)
{
    /// <summary>
    /// Without a row the value is 0, so a missing level still gives a text. Shares become
    /// percentages with two decimals, the rest whole numbers.
    /// </summary>
    public string Read(JsonTree? row) => IsShare
        ? LocalizationMgr.Habits.Percent(row?.GetFloat(Column) ?? 0, "0.00")
        : WidgetEx.Digits(row?.GetInt(Column) ?? 0);
}

/// <summary>What each building gives, for all screens that list it.</summary>
internal static class BuildingGains
{
    /// <summary>
    /// The names are those that TownController.GetBuildName returns. A name not listed gives no
    /// columns, and so an empty list of gains.
    /// </summary>
    public static BuildingGain[] Of(string building) => building switch
    {
        "store" => [Number("s_wood_capacity", "wood_capacity"), Number("s_water_capacity", "water_capacity"), Number("s_crystal_capacity", "crystal_capacity")],
        "college" => [Number("s_college_add_point", "add_point")],
        "city_wall" => [Share("dmg_decr", "dmg_decr")],
        "blood_pool" => [Number("s_blood_produce", "produce")],
        "battle_temple" => [Share("s_hp_recovery", "hp_recovery")],
        "nature_temple" => [Number("s_get_wood", "get_wood"), Number("s_get_water", "get_water"), Number("s_get_crystal", "get_crystal")],
        "prison" => [Number("s_prison_capacity", "captive_max_num"), Number("s_captive_keep_time", "captive_keep_time")],
        _ => [],
    };

    private static BuildingGain Number(string title, string column) => new(title, column, IsShare: false);

    private static BuildingGain Share(string title, string column) => new(title, column, IsShare: true);
}
