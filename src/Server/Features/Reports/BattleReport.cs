using Dravo.Server.Accounts;
using Dravo.Server.Storage;

namespace Dravo.Server.Features;

/// <summary>
/// What is kept of a fight, or of a series of fights, for those who want to look at it later. The battles are the records that
/// the client of a fight has made. A mode calls <see cref="Keep"/> in the request that ends the fight.
/// </summary>
internal sealed class BattleReport
{
    /// <summary>A reader has that many reports of each mode; older ones go.</summary>
    public const int KeptOfMode = 30;

    private const string Everybody = "*";
    private const int LongestBattle = 1_000_000;

    private readonly JsonTree _summary;
    private readonly JsonTree _detail;
    private readonly List<(string Reader, string Mode)> _readers = [];

    /// <param name="hasWon">Whether side A has won.</param>
    /// <param name="uid">Where the client knows it already.</param>
    public BattleReport(GameWorld world, string a, string b, bool hasWon, IEnumerable<JsonTree> battles, string? uid = null)
    {
        Uid = uid ?? $"r{Secrets.NewReadable(12)}";
        string result = hasWon ? "success" : "fail";
        _summary = Trees.Of(("uid", Uid), ("time", ServerClock.Text(world.Clock.UtcNow)), ("result", result),
            ("a_player", Side(world, a)), ("b_player", Side(world, b)));
        _detail = Trees.Of(("result", result), ("a_name", _summary.GetString("a_player.name")), ("battles", battles.Select(object? (battle) => Checked(battle)).ToList()));
    }

    public string Uid { get; }

    /// <summary>When it was fought; now, unless somebody says otherwise.</summary>
    public DateTime Time { init => _summary["time"] = ServerClock.Text(value); }

    /// <summary>The name of a side B that is no player.</summary>
    public string Opponent { init => _summary["b_player"] = Trees.Of(("uid", ""), ("name", value)); }

    /// <summary>What a mode tells in the list beside the two sides.</summary>
    public JsonTree Summary => _summary;

    /// <summary>Enters the report into somebody's list of a mode. Neighbours read nothing.</summary>
    public BattleReport For(string reader, string mode)
    {
        _readers.Add((reader, mode));
        return this;
    }

    /// <summary>For a match that anybody may watch: the latest ones of that place are kept.</summary>
    public BattleReport ForEverybody(string place)
    {
        _readers.Add((Everybody, place));
        return this;
    }

    /// <summary>Stores it together with what the request changes.</summary>
    public void Keep(WorldCall call)
    {
        _readers.RemoveAll(one => one.Reader != Everybody && call.World.Roles.FindPerson(one.Reader) is null);
        if (_readers.Count > 0) call.Write(Store);
    }

    public void Store(Statements db)
    {
        db.Execute("INSERT INTO reports (uid, summary, detail) VALUES (?1, ?2, ?3)", Uid, _summary.ToString(), _detail.ToString());
        foreach ((string reader, string mode) in _readers)
            db.Execute("INSERT INTO report_readers (reader, mode, time, report) VALUES (?1, ?2, ?3, ?4)", reader, mode, _summary.GetString("time"), Uid);
        foreach ((string reader, string mode) in _readers)
        {
            DropUnread(db, db.Rows("""
                DELETE FROM report_readers WHERE reader = ?1 AND mode = ?2 AND report IN
                    (SELECT report FROM report_readers WHERE reader = ?1 AND mode = ?2 ORDER BY time DESC, report LIMIT -1 OFFSET ?3)
                RETURNING report
                """, static row => row.GetString(0), reader, mode, KeptOfMode));
        }
    }

    /// <summary>Empties all lists of a reader who is gone.</summary>
    public static void DropAllOf(Statements db, string reader) =>
        DropUnread(db, db.Rows("DELETE FROM report_readers WHERE reader = ?1 RETURNING report", static row => row.GetString(0), reader));

    // Only what has just left a list is looked at: there may be a hundred thousand reports, and everybody waits for the records.
    private static void DropUnread(Statements db, List<string> reports)
    {
        foreach (string uid in reports) db.Execute("DELETE FROM reports WHERE uid = ?1 AND NOT EXISTS (SELECT 1 FROM report_readers WHERE report = ?1)", uid);
    }

    /// <summary>What somebody may read of a mode, the latest first.</summary>
    public static List<object?> Of(Statements db, string reader, string mode) => db.Rows("""
        SELECT summary FROM report_readers JOIN reports ON uid = report WHERE reader = ?1 AND mode = ?2 ORDER BY time DESC
        """, object? (row) => JsonTree.Parse(row.GetString(0)), reader, mode);

    private static JsonTree Side(GameWorld world, string uid) => Trees.Of(("uid", uid), ("name", world.Roles.Find(uid)?.Name ?? Guild.Find(world, uid)?.Name ?? ""));

    // A fight that nobody could load again is told without its pictures.
    private static JsonTree Checked(JsonTree battle)
    {
        if (battle.GetString("seq.data").Length <= LongestBattle) return battle;
        JsonTree rest = battle.CopyTrees();
        rest.Remove("seq");
        return rest;
    }
}
