/*
 * Hands out records that are computed for a day, with the changes stored for them laid over the
 * computed tree. Find reuses a cached record while its day still matches, carries its changes over
 * when the day has moved on, and otherwise loads it. The ids in _stored decide whether loading
 * asks the disk and whether a record may be dropped from memory, so Keep has to run after changes
 * are entered.
 */
namespace Dravo.Server.Storage;

/// <summary>Records that follow from a rule. Those in which something was changed stay in memory, of the others only the last few.</summary>
internal sealed class MadeRecords
{
    private const int RecentKept = 64;

    private readonly IRecordSource _source;
    private readonly Arrivals<StoredChanges> _arrivals;
    private readonly HashSet<string> _stored;
    private readonly Dictionary<string, Record> _records = [];
    private readonly Queue<string> _recent = new();

    public MadeRecords(IRecordSource source, Database database, Errands errands)
    {
        (_source, _arrivals) = (source, new Arrivals<StoredChanges>(database, errands, RecordBook.LoadChanges));
        // Reading the records table alone is enough: the first change of such a record also writes
        // its row there, not just a journal line.
        _stored = database.Run(db => db.Rows("SELECT id FROM records", row => row.GetString(0))).GetAwaiter().GetResult()
            .Where(id => source.DayOf(id) is not null).ToHashSet();
    }

    public bool Serves(string id) => _source.DayOf(id) is not null;

    public bool IsStored(string id) => _stored.Contains(id);

    /// <summary>Fetches at once what is stored of several.</summary>
    public void Bring(IEnumerable<string> ids) => _arrivals.Bring(ids.Where(id => IsStored(id) && !_records.ContainsKey(id)));

    /// <summary>The record as it is today; null when it follows from no rule.</summary>
    public Record? Find(string id)
    {
        if (_source.DayOf(id) is not { } day) return null;
        Record? known = _records.GetValueOrDefault(id);
        if (known?.Made?.Day == day) return known;
        // On a new day the changes come from memory, not from the disk, and the sequence numbers
        // carry on, so the journal stays without gaps.
        Record record = known is null ? Load(id, day) : Renew(known, known.Made!.Value.Changes, day);
        if (known is null) Remember(id);
        return _records[id] = record;
    }

    /// <summary>Notes which records have something stored from now on.</summary>
    public void Keep(IReadOnlyList<RecordWriter> writers)
    {
        foreach (RecordWriter writer in writers)
        {
            if (writer.Record.Made is null || !writer.HasChanges) continue;
            _stored.Add(writer.Record.Id);
            _records[writer.Record.Id] = writer.Record;
        }
    }

    public void Forget(string id) => _records.Remove(id);

    /// <summary>
    /// With nothing stored both numbers are 0, which makes RecordBook write a row along with the
    /// first change.
    /// </summary>
    private Record Load(string id, int day)
    {
        (RecordChanges changes, long sequence, long snapshot) = IsStored(id) ? _arrivals.Take(id) : new StoredChanges(new RecordChanges(), 0, 0);
        return new Record(id, TreeOf(id, changes), sequence) { SnapshotSequence = snapshot, Made = (changes, day) };
    }

    private Record Renew(Record old, RecordChanges changes, int day) =>
        new(old.Id, TreeOf(old.Id, changes), old.Sequence) { SnapshotSequence = old.SnapshotSequence, Made = (changes, day) };

    /// <summary>
    /// Applying also prunes the changes themselves: a removal whose path today's tree lacks is
    /// dropped.
    /// </summary>
    private JsonTree TreeOf(string id, RecordChanges changes)
    {
        JsonTree tree = _source.Make(id);
        changes.Apply(tree);
        return tree.FreezeAll();
    }

    private void Remember(string id)
    {
        _recent.Enqueue(id);
        // The 65th id pushes out the first; if that one is stored, it only leaves the queue.
        if (_recent.Count > RecentKept && _recent.Dequeue() is var oldest && !IsStored(oldest)) _records.Remove(oldest);
    }
}
