/*
 * Rewrites each record whose tree is still stored as text into its packed form, skipping those
 * already packed.
 */
namespace Dravo.Server.Storage;

/// <summary>Trees were plain text.</summary>
internal sealed class PackedRecords : WorldStep
{
    public override int Number => 12;

    public override void Take(Statements db)
    {
        // Lists only the ids first, then loads one tree at a time.
        foreach (string id in db.Rows("SELECT id FROM records WHERE typeof(tree) = 'text'", static row => row.GetString(0)))
            db.Execute("UPDATE records SET tree = ?2 WHERE id = ?1", id, PackedTree.Pack(db.First("SELECT tree FROM records WHERE id = ?1", static row => row.GetString(0), id)!));
    }
}
