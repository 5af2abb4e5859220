/*
 * Supplies the mainline's cases to RequestCases: Cheats pairs requests that must be refused with
 * the error expected for each, and Orders holds those of regular play.
 */
namespace Dravo.Tests.Campaign;

internal sealed class MainlineRequests : RequestCases
{
    private const string Closed = "s_level_not_activate";

    /// <summary>
    /// Area and dungeon are cut from the id, "1102" giving "1" and "11". An id too short to cut is
    /// used whole, so even the empty one makes a complete body.
    /// </summary>
    private static (string, object?)[] Level(string id, params (string, object?)[] more) =>
        [("area_id", id.Length > 1 ? id[..1] : id), ("dungeon_id", id.Length > 2 ? id[..2] : id), ("level_id", id), .. more];

    private static (string, object?)[] Box(string area, object box) => [("area_id", area), ("box_index", box)];

    public override IEnumerable<(string Item, int Count)> Gifts => [("5019", 500)];

    /// <summary>
    /// Besides closed levels there are ids and indexes that no screen would send: a dotted id that
    /// would reach below a level if it were put into a record path, a negative index, and
    /// 4000000000, which doesn't fit a 32-bit int.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body, string Expected)> Cheats(string hero) =>
    [
        ("mainline/enter", Level("1102"), Closed),
        ("mainline/enter", Level("2101"), Closed),
        ("mainline/enter", Level("9999"), Closed),
        ("mainline/enter", Level(""), Closed),
        ("mainline/enter", Level("1101.drop_item_ids"), Closed),
        ("mainline/sweepsLevel", Level("1102", ("multi", false)), Closed),
        ("mainline/sweepsLevel", Level("1101", ("multi", true)), "s_sweep_needs_three_stars"),
        ("mainline/resetBossLevelTimes", Level("1108"), Closed),
        ("mainline/resetBossLevelTimes", Level("1101"), Input),
        ("mainline/resetCommonLevelTimes", Level("1101"), "s_tries_left"),
        ("mainline/openAreaStarBox", Box("1", "1"), Input),
        ("mainline/openAreaStarBox", Box("1", "0"), Input),
        ("mainline/openAreaStarBox", Box("1", "-1"), Input),
        ("mainline/openAreaStarBox", Box("1", "4000000000"), Input),
        ("mainline/openAreaStarBox", Box("nowhere", "1"), Input),
    ];

    /// <summary>
    /// The order matters: leave reports the battle that enter began, and the sweep repeats the
    /// level just won.
    /// </summary>
    public override IEnumerable<(string Path, (string, object?)[] Body)> Orders(string hero) =>
    [
        ("mainline/enter", Level("1101")),
        ("mainline/leave", Level("1101", ("result", "success"), ("dead_count", 0))),
        ("mainline/sweepsLevel", Level("1101", ("multi", false))),
    ];
}
