/*
 * Reports values that are missing, zero or an empty list where the rules need something to work
 * with. The two single-row tables are checked by column and four others row by row, and all of it
 * ends in NotZero.
 */
namespace Dravo.Rules;

/// <summary>Values that formulas divide by, or that would make a feature stand still at 0.</summary>
[DataCheck]
internal sealed class DivisorsAreNotZero : IDataCheck
{
    /// <summary>
    /// A name here that misc lacks is reported as well, so a column that is dropped there must
    /// leave this list too.
    /// </summary>
    private static readonly string[] s_misc =
    [
        "castle_building_upgrade_queue", "world_build_max_level", "building_speed_up_ratio", "produce_speed_up_ratio", "war_temple_skill_speed_up_ratio",
        "castle_battle_move_speed", "hero_max_star", "max_hero_quality", "max_skill_level", "edit_team_max_count", "gem_need_item_count",
        "major_festivals_view_scale", "score_activity_diamond_ex_base", "resource_max_level_diff", "ten_sweep_speed", "rank_paging",
        "union_default_set_icon", "main_hero_id", "endless_score_cost", "rank_arena_time", "immigration_interval_time2", "single_lottery_base_value",
        "refine_time_switch"
    ];

    public void Run(GameData data, Report report)
    {
        // The names come from the table itself, so a new formula value is checked without a change
        // here.
        foreach (string name in data.Tables.Formula.Tree.Keys) NotZero("formula", name, data.Tables.Formula, name, report);
        foreach (string name in s_misc) NotZero("misc", name, data.Tables.Misc, name, report);
        EachRow("levels", "max_battle_time", data, report);
        EachRow("item_group", "items", data, report);
        EachRow("scene_camera", "distance", data, report);
        EachRow("vip_shop_discount", "discount", data, report);
    }

    private static void EachRow(string table, string member, GameData data, Report report)
    {
        // A row that is not a JsonTree throws and ends this check; DataChecks.Run turns that into
        // one error.
        foreach ((string id, object? row) in data.Tables.Table(table)) NotZero(table, id, (JsonTree)row!, member, report);
    }

    private static void NotZero(string table, string row, JsonTree tree, string member, Report report)
    {
        // A number must differ from 0, and anything else must give a list with at least one entry.
        bool good = tree.GetObject(member) is { } value && (ObjectEx.IsNumber(value) ? tree.GetDouble(member) != 0 : tree.GetStringList(member).Count > 0);
        if (!good) report.Error(table, row, $"{member} must be there and not 0");
    }
}
