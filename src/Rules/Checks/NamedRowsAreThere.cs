/*
 * Holds ids that the program asks for by name against their tables, and reports those that are
 * missing. A table without any rows is passed over here, because TablesAreFilled takes the names
 * from Tables and reports it once as empty.
 */
namespace Dravo.Rules;

/// <summary>Rows that the program itself asks for. Without one of them nobody could play, or something that is shown could never be had.</summary>
[DataCheck]
internal sealed class NamedRowsAreThere : IDataCheck
{
    /// <summary>
    /// Ids are compared as text with the keys of the table, so an entry needs the exact spelling.
    /// </summary>
    private static readonly (string Table, string[] Rows)[] s_named =
    [
        ("daily_active_reward", ["1", "2", "3"]), ("lottery", ["2", "4", "10"]), ("jackpot", ["0", "1", "2"]), ("buy_resource", ["0"]), ("vip", ["0"]), ("activity", ["1", "2"]),
        ("item_group", ["march_keepsakes", "spare_shelf"]), ("yellow_novice", ["1"]), ("yellow_year_vip", ["1"]), ("help", ["1"]), ("college_skill", ["1000", "1001", "1101", "1102"]), ("task_type", ["1800", "2100"]),
        ("worth", ["money", "wood", "water", "crystal"]), ("scene_camera", ["arena_side", "side", "side_45", "back_endless", "side_endless", "zhucheng"]),
    ];

    public static IEnumerable<string> Tables => s_named.Select(static named => named.Table);

    public void Run(GameData data, Report report)
    {
        // With rows "0" and "1" in jackpot, "2" is reported.
        foreach ((string table, string[] rows) in s_named)
            foreach (string row in rows)
                if (data.Tables.Table(table) is { Count: > 0 } all && !all.ContainsKey(row)) report.Error(table, row, "missing, and the game asks for it");
    }
}
