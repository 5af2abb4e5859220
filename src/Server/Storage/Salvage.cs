using Microsoft.Data.Sqlite;

namespace Dravo.Server.Storage;

/// <summary>
/// Mostly a single page of a damaged file can't be read. All that can is newer than the copy that takes the file's place, and goes into it.
/// </summary>
internal static class Salvage
{
    private static readonly string[] s_parts = ["", "-wal"];

    /// <summary>Leaves the damaged file as it is.</summary>
    /// <returns>Whether players' records were among what could be read.</returns>
    public static bool Take(string damaged, Statements to)
    {
        var draft = $"{damaged}.reading";
        try
        {
            // Only opening it would change it.
            foreach (var part in s_parts)
                if (File.Exists(damaged + part)) File.Copy(damaged + part, draft + part, overwrite: true);
            using Statements from = new Statements(draft);
            // Else nothing is read of a file that has lost its end.
            from.Execute("PRAGMA writable_schema = ON");
            to.Execute("BEGIN");
            Dictionary<string, int> taken = to.Rows("SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite%'", static row => row.GetString(0))
                .ToDictionary(static table => table, table => TakeTable(from, to, table));
            MakeFit(to);
            to.Execute("COMMIT");
            return taken["records"] > 0;
        }
        finally
        {
            foreach (var left in Directory.GetFiles(Path.GetDirectoryName(draft)!, $"{Path.GetFileName(draft)}*")) File.Delete(left);
        }
    }

    /// <returns>The number of rows.</returns>
    private static int TakeTable(Statements from, Statements to, string table)
    {
        List<(string Name, bool IsKey)> columns = to.Rows($"PRAGMA table_info({table})", static row => (row.GetString(1), row.GetInt32(5) > 0));
        var keys = columns.Where(static column => column.IsKey).Select(static column => column.Name).ToList();
        to.Execute("SAVEPOINT part");
        // Where all is there, what is missing was deleted. Lines of the journal never change, and the copy may need older ones.
        if (table != "journal") to.Execute($"DELETE FROM {table}");
        var (count, isWhole) = TakeRows("");
        if (!isWhole)
        {
            to.Execute("ROLLBACK TO part");
            // Up to the damaged place, and from the other end back to it.
            count = TakeRows("").Count + TakeRows(" DESC").Count;
        }
        to.Execute("RELEASE part");
        return count;

        (int Count, bool IsWhole) TakeRows(string direction)
        {
            var (count, isWhole) = (0, true);
            var names = string.Join(", ", columns.Select(static column => column.Name));
            var insert = $"INSERT OR REPLACE INTO {table} ({names}) VALUES ({string.Join(", ", columns.Select(static (_, i) => $"?{i + 1}"))})";
            try
            {
                from.Rows($"SELECT {names} FROM {table} ORDER BY {string.Join(", ", keys.Select(key => key + direction))}", row =>
                {
                    var values = new object?[columns.Count];
                    row.GetValues(values!);
                    if (values.All(IsReadable)) count += to.Execute(insert, values);
                    else isWhole = false;
                    return true;
                });
            }
            // A full disk is no damage: the next start tries again.
            catch (SqliteException fault) when (fault.SqliteErrorCode is not (SqliteCode.Full or SqliteCode.InputOutput))
            {
                isWhole = false;
            }
            return (count, isWhole);
        }
    }

    private static bool IsReadable(object? value)
    {
        try
        {
            return value is byte[] packed ? PackedTree.Read(packed) is not null : value is not string text || !text.StartsWith('{') || Trees.Read(text) is not null;
        }
        catch (InvalidDataException)
        {
            return false;
        }
    }

    /// <summary>Each record goes on from its last change before the first that is missing.</summary>
    private static void MakeFit(Statements db)
    {
        db.Execute("DELETE FROM roles WHERE uid NOT IN (SELECT id FROM records)");
        db.Execute("DELETE FROM journal WHERE record NOT IN (SELECT id FROM records)");
        db.Execute("""
            DELETE FROM journal WHERE (record, seq) IN (
                SELECT line.record, line.seq FROM journal AS line JOIN records ON records.id = line.record WHERE line.seq > records.seq
                AND line.seq - records.seq <> (SELECT count(*) FROM journal AS other WHERE other.record = line.record AND other.seq > records.seq AND other.seq <= line.seq))
            """);
        // A record's last line tells its number.
        db.Execute("INSERT OR IGNORE INTO journal (record, seq, changes, message, reply) SELECT id, seq, '{}', '', '' FROM records");
    }
}
