using System.Text.Unicode;
using Microsoft.Data.Sqlite;

namespace Dravo.Server.Storage;

/// <summary>SQLite knows whether its pages hang together, not what stands in them: a damaged sector would shut a player out for ever.</summary>
internal static class Soundness
{
    private const char Unreadable = '\uFFFD';

    /// <summary>Pages of different times can hang together, too. A record's changes follow on its tree without a gap.</summary>
    private const string RecordWithGap = """
        SELECT id FROM records WHERE (SELECT max(seq) FROM journal WHERE record = id) - seq IS NOT (SELECT count(*) FROM journal WHERE record = id AND journal.seq > records.seq)
        """;

    /// <summary>What is text in other columns may be anything, such as a name in braces.</summary>
    private static readonly HashSet<string> s_trees =
        ["records.tree", "journal.changes", "journal.reply", "contests.sides", "contest_battles.replay", "post.letter", "reports.summary", "reports.detail"];

    /// <summary>Reads everything that is stored.</summary>
    public static void Require(Statements db)
    {
        if (db.First("PRAGMA integrity_check(1)", static row => row.GetString(0)) is var fault and not "ok") throw new InvalidDataException(fault);
        if (db.First(RecordWithGap, static row => row.GetString(0)) is { } record) throw new InvalidDataException($"record {record} has lost a change");
        foreach (string table in TablesOf(db))
            db.Rows($"SELECT * FROM {table}", row => IsSound(row, table) ? true : throw new InvalidDataException($"{table}: a value can't be read"));
    }

    public static List<string> TablesOf(Statements db) =>
        db.Rows("SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite%'", static row => row.GetString(0));

    public static bool IsSound(SqliteDataReader row, string table)
    {
        for (int i = 0; i < row.FieldCount; i++)
            if (!IsSound(row, i, s_trees.Contains($"{table}.{row.GetName(i)}"))) return false;
        return true;
    }

    private static bool IsSound(SqliteDataReader row, int column, bool isTree)
    {
        try
        {
            return row.GetValue(column) switch
            {
                byte[] packed => PackedTree.Read(packed) is not null,
                string { Length: > 0 } text when isTree => Trees.Read(text) is not null,
                // Players may have typed it.
                string text when text.Contains(Unreadable) => Utf8.IsValid(row.GetFieldValue<byte[]>(column)),
                _ => true,
            };
        }
        catch (InvalidDataException)
        {
            return false;
        }
    }
}
