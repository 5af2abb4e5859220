using System.Buffers.Binary;
using Microsoft.Data.Sqlite;

namespace Dravo.Server.Storage;

/// <summary>
/// Mostly a single page of a damaged file can't be read. All that can is newer than the copy that takes the file's place, and goes into it.
/// </summary>
internal static class Salvage
{
    private const int Page = 4096;

    private static readonly string[] s_parts = ["", "-wal"];

    /// <summary>Leaves the damaged file as it is.</summary>
    /// <param name="copies">Earlier states of the same file, the newest first. The first one is what the rest goes into.</param>
    public static Saved Take(string damaged, Statements to, IReadOnlyList<string> copies)
    {
        string draft = $"{damaged}.reading";
        try
        {
            // Only opening it would change it.
            foreach (string part in s_parts)
                if (File.Exists(damaged + part)) File.Copy(damaged + part, draft + part, overwrite: true);
            bool isNewer = copies.Count == 0 || !(new RecordLog(draft).Number < WorldNumber.In(copies[0]));
            if (copies.Count > 0 && File.Exists(draft) && !HasTables(draft)) MendFirstPage(draft, copies[0]);
            using Statements from = new Statements(draft);
            // Else nothing is read of a file that has lost its end.
            from.Execute("PRAGMA writable_schema = ON");
            // What is read has the shape that its version gave it. The rest of the way comes after.
            Schema.TakeSteps(to, Schema.NumberOf(from));
            to.Execute("BEGIN");
            (bool hasRecords, bool isAll) = (false, true);
            foreach (Table table in Soundness.TablesOf(to).ConvertAll(name => Table.In(to, name)))
            {
                if (isNewer)
                {
                    (int count, bool isWhole) = TakeTable(from, to, table);
                    hasRecords |= count > 0 && table.Name == "records";
                    isAll &= isWhole;
                }
                // The copy may have been made when the damage was there already.
                MendRows(to, table, copies.Skip(1), $"{draft}-copy");
            }
            MakeFit(to);
            to.Execute("COMMIT");
            return !hasRecords ? Saved.Nothing : isAll ? Saved.All : Saved.Part;
        }
        finally
        {
            foreach (string left in Directory.GetFiles(Path.GetDirectoryName(draft)!, $"{Path.GetFileName(draft)}*")) File.Delete(left);
        }
    }

    private static bool HasTables(string file)
    {
        try
        {
            using Statements db = new Statements(file);
            return Soundness.TablesOf(db).Count > 0;
        }
        catch (SqliteException)
        {
            return false;
        }
    }

    /// <summary>It only tells where the tables begin, which is the same in each copy of a world. Without it nothing could be read of all the others.</summary>
    private static void MendFirstPage(string file, string copy)
    {
        byte[] page = new byte[Page];
        using FileStream whole = File.OpenRead(copy), damaged = File.OpenWrite(file);
        if (damaged.Length < Page || whole.Length < Page) return;
        whole.ReadExactly(page);
        BinaryPrimitives.WriteInt32BigEndian(page.AsSpan(28), (int)(damaged.Length / Page)); // pages of this file
        page.AsSpan(32, 8).Clear(); // no free ones
        page.AsSpan(24, 4).CopyTo(page.AsSpan(92)); // and that this holds
        damaged.Write(page);
    }

    private static (int Count, bool IsWhole) TakeTable(Statements from, Statements to, Table table)
    {
        to.Execute("SAVEPOINT part");
        // Where all is there, what is missing was deleted. Lines of the journal never change, and the copy may need older ones.
        if (table.Name != "journal") to.Execute($"DELETE FROM {table.Name}");
        (int count, bool isWhole) = TakeRows("");
        if (!isWhole)
        {
            to.Execute("ROLLBACK TO part");
            // Up to the damaged place, and from the other end back to it.
            count = TakeRows("").Count + TakeRows(" DESC").Count;
            // There may be several: between them each stretch from one known row to the next is read for itself.
            string key = table.Keys[0];
            List<object> known = to.Rows($"SELECT DISTINCT {key} FROM {table.Name} ORDER BY {key}", static row => row.GetValue(0));
            foreach ((object begin, object end) in known.Zip(known.Skip(1)))
                if (!TakeRows("", begin, end).IsWhole) TakeRows(" DESC", begin, end);
        }
        to.Execute("RELEASE part");
        return (count, isWhole);

        (int Count, bool IsWhole) TakeRows(string direction, params ReadOnlySpan<object?> stretch)
        {
            (int count, bool isWhole) = (0, true);
            string where = stretch.Length == 0 ? "" : $" WHERE {table.Keys[0]} >= ?1 AND {table.Keys[0]} <= ?2";
            try
            {
                from.Rows($"SELECT {table.Columns} FROM {table.Name}{where} ORDER BY {string.Join(", ", table.Keys.Select(key => key + direction))}", row =>
                {
                    if (Soundness.IsSound(row, table.Name)) count += table.Enter(to, row);
                    else isWhole = false;
                    return true;
                }, stretch);
            }
            // A disk that is full or fails is no damage: the next start tries again.
            catch (SqliteException fault) when (SqliteCode.IsDamage(fault) || fault.SqliteErrorCode is not (SqliteCode.Full or SqliteCode.InputOutput))
            {
                isWhole = false;
            }
            return (count, isWhole);
        }
    }

    /// <summary>Whatever still can't be read goes on from an older copy, or is lost.</summary>
    private static void MendRows(Statements to, Table table, IEnumerable<string> copies, string draft)
    {
        // The key itself may be what is damaged.
        List<string> keys = table.Keys.ConvertAll(static key => $"hex({key})");
        string isIt = string.Join(" AND ", keys.Select(static (key, i) => $"{key} = ?{i + 1}"));
        List<object?[]> damaged = [.. to.Rows($"SELECT {table.Columns}, {string.Join(", ", keys)} FROM {table.Name}", row => Soundness.IsSound(row, table.Name) ? null : keys.Select(key => (object?)row[key]).ToArray()).OfType<object?[]>()];
        foreach (object?[] row in damaged) to.Execute($"DELETE FROM {table.Name} WHERE {isIt}", row);
        foreach (string copy in copies)
        {
            if (damaged.Count == 0) return;
            try
            {
                File.Copy(copy, draft, overwrite: true);
                using Statements from = new Statements(draft);
                Schema.TakeSteps(from, Schema.NumberOf(to));
                damaged.RemoveAll(lost => from.Rows($"SELECT {table.Columns} FROM {table.Name} WHERE {isIt}", row => Soundness.IsSound(row, table.Name) && table.Enter(to, row) == 1, lost).Contains(true));
            }
            catch (Exception fault) when (SqliteCode.IsDamage(fault))
            {
            }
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

    /// <param name="Columns">All of them, in their order.</param>
    private sealed record Table(string Name, string Columns, List<string> Keys, string Insert)
    {
        public static Table In(Statements db, string name)
        {
            List<(string Name, bool IsKey)> columns = db.Rows($"PRAGMA table_info({name})", static row => (row.GetString(1), row.GetInt32(5) > 0));
            string names = string.Join(", ", columns.Select(static column => column.Name));
            return new Table(name, names, [.. columns.Where(static column => column.IsKey).Select(static column => column.Name)],
                $"INSERT OR REPLACE INTO {name} ({names}) VALUES ({string.Join(", ", columns.Select(static (_, i) => $"?{i + 1}"))})");
        }

        public int Enter(Statements to, SqliteDataReader row)
        {
            object?[] values = new object?[row.FieldCount];
            row.GetValues(values!);
            return to.Execute(Insert, values);
        }
    }
}
