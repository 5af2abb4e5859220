using Microsoft.Data.Sqlite;

namespace Dravo.Server.Storage;

/// <summary>
/// Writes whole trees from what is on disk already, the last one and the lines after it. So neither the rules nor the
/// database wait while the tree of a whole map becomes text.
/// </summary>
internal sealed partial class RecordBook
{
    private async Task Gather(Record record)
    {
        try
        {
            (long _, object? stored, List<(long Sequence, string Changes)>? lines) = await database.Run(db => ReadStored(db, record.Id));
            if (stored is null || lines.Count == 0) return;
            JsonTree tree = PackedTree.Read(stored)!;
            foreach ((long _, string changes) in lines) Apply(JsonTree.Parse(changes)!, tree);
            byte[] packed = PackedTree.Pack(tree.ToString());
            record.SnapshotLength = PackedTree.LengthOf(packed);
            long sequence = lines[^1].Sequence;
            await database.Run(db =>
            {
                // A role may have been deleted meanwhile, and a later tree may have been quicker.
                int written = db.Execute("UPDATE records SET seq = ?2, tree = ?3 WHERE id = ?1 AND seq < ?2", record.Id, sequence, packed);
                if (written > 0) db.Execute("DELETE FROM journal WHERE record = ?1 AND seq <= ?2", record.Id, sequence - JournalLinesKept);
            });
        }
        catch (Exception e) when (e is InvalidOperationException or SqliteException)
        {
            // The server ends or the disk refuses. Nothing is lost: the lines stay in the journal until the next time.
        }
    }

    private static (long Sequence, object? Tree, List<(long Sequence, string Changes)> Lines) ReadStored(Statements db, string id)
    {
        (long sequence, object? tree) = ReadTree(db, id);
        return (sequence, tree, db.Rows("SELECT seq, changes FROM journal WHERE record = ?1 AND seq > ?2 ORDER BY seq",
            row => (row.GetInt64(0), row.GetString(1)), id, sequence));
    }

    private static (long Sequence, object? Tree) ReadTree(Statements db, string id) =>
        db.First("SELECT seq, tree FROM records WHERE id = ?1", row => (row.GetInt64(0), row.GetValue(1)), id);
}
