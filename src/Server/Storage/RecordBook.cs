namespace Dravo.Server.Storage;

/// <summary>
/// All records in use, read on first need. A change is one line in the journal; now and then the whole tree is written
/// beside the running game, and the lines before it become superfluous. Only to be used while holding the world's lock.
/// </summary>
internal sealed partial class RecordBook(Database database, Errands errands)
{
    private const int JournalLinesKept = 100;

    private static readonly TimeSpan s_kept = TimeSpan.FromMinutes(20);

    private readonly Dictionary<string, Record> _records = [];
    private readonly Arrivals<Record> _arrivals = new(database, errands, Load);
    private readonly HashSet<string> _shared = database.Run(FindShared).GetAwaiter().GetResult();
    private MadeRecords? _made;
    private DateTime _swept = ServerClock.MachineNow;

    /// <summary>Serves some of the records from a rule.</summary>
    public void Serve(IRecordSource source) => _made = new MadeRecords(source, database, errands);

    /// <summary>Whether anything is stored of a record that follows from a rule.</summary>
    public bool IsStored(string id) => _made?.IsStored(id) == true;

    /// <summary>The ids of all stored records that belong to no single role. Nobody has to ask the disk for another one.</summary>
    public List<string> Shared() => [.. _shared];

    /// <summary>The record with that id; an empty one when there is none yet.</summary>
    public Record Get(string id)
    {
        if (_made?.Find(id) is { } made) return made;
        if (!_records.TryGetValue(id, out Record? record))
        {
            DropUnused(ServerClock.MachineNow - s_kept);
            record = MayBeStored(id) ? _records[id] = _arrivals.Take(id) : Begin(id);
        }
        record.LastUsed = ServerClock.MachineNow;
        return record;
    }

    /// <summary>One that nobody has had before.</summary>
    public Record Begin(string id) => _records[id] = new Record(id, new JsonTree().FreezeAll(), 0) { LastUsed = ServerClock.MachineNow };

    /// <summary>For a rule that is about to open several: they come at once instead of one after the other.</summary>
    public void Bring(IEnumerable<string> ids)
    {
        ILookup<bool, string> byRule = ids.ToLookup(id => _made?.Serves(id) == true);
        _arrivals.Bring(byRule[false].Where(id => MayBeStored(id) && !_records.ContainsKey(id)));
        _made?.Bring(byRule[true]);
    }

    /// <summary>Memory holds those who play. Whatever is still to be written comes before the next reading, so nothing waits for it.</summary>
    public void DropUnused(DateTime since)
    {
        if (_swept > since) return;
        _swept = ServerClock.MachineNow;
        foreach (Record record in _records.Values.Where(record => record.LastUsed < since).ToList()) _records.Remove(record.Id);
    }

    /// <summary>Drops what memory holds, after a change did not reach the disk; the next use reads the record again.</summary>
    public void Forget(string id)
    {
        _records.Remove(id);
        _arrivals.Forget(id);
        _made?.Forget(id);
    }

    /// <summary>
    /// Enters all changes of a request into the journal and returns what is to be written for them. The message and its
    /// answer stay with the first record, which is that of the role that asked.
    /// </summary>
    public Action<Statements> Enter(IReadOnlyList<RecordWriter> writers, string message, Answer answer)
    {
        List<Line> lines = new List<Line>();
        foreach (RecordWriter writer in writers)
        {
            bool isAsker = lines.Count == 0;
            if (isAsker) lines.Add(NextLine(writer, message, message.Length == 0 ? "" : answer.Body));
            else if (writer.HasChanges) lines.Add(NextLine(writer, "", ""));
        }
        if (writers.Count > 0) writers[0].Record.KeepAnswer(message, answer);
        _made?.Keep(writers);
        return db => lines.ForEach(line => line.Store(db));
    }

    private static bool IsShared(string id) => id.StartsWith("shared:", StringComparison.Ordinal);

    private bool MayBeStored(string id) => !IsShared(id) || _shared.Contains(id);

    private static HashSet<string> FindShared(Statements db) =>
        [.. db.Rows("SELECT id FROM records WHERE id GLOB 'shared:*' UNION SELECT record FROM journal WHERE record GLOB 'shared:*'", static row => row.GetString(0))];

    private Line NextLine(RecordWriter writer, string message, string reply)
    {
        Record record = writer.Record;
        record.Sequence++;
        string changes = writer.Values(writer.ChangedPaths()).ToString();
        record.Made?.Changes.Add(JsonTree.Parse(changes)!);
        bool isFirst = record.SnapshotSequence == 0;
        if (isFirst && IsShared(record.Id)) _shared.Add(record.Id);
        if (!isFirst && record.Sequence - record.SnapshotSequence < record.ChangesBetweenSnapshots)
            return new Line(record, record.Sequence, changes, message, reply, null);
        record.SnapshotSequence = record.Sequence;
        string? tree = null;
        if (record.Made is { } made) tree = made.Changes.ToString();
        else if (isFirst) tree = record.Tree.ToString();
        else _ = Gather(record);
        return new Line(record, record.Sequence, changes, message, reply, tree);
    }

    /// <summary>Changes what is stored before anybody has read it. It is a line of the journal as any other, so clients hear of it.</summary>
    public static void Change(Statements db, string id, Action<RecordWriter> change)
    {
        RecordWriter writer = new RecordWriter(Load(db, id)());
        change(writer);
        if (writer.HasChanges) new Line(writer.Record, writer.Record.Sequence + 1, writer.Values(writer.ChangedPaths()).ToString(), "", "", null).Store(db);
    }

    /// <summary>What is stored of a record that follows from a rule, to be laid over the tree of a day.</summary>
    public static Func<StoredChanges> LoadChanges(Statements db, string id)
    {
        (long snapshot, object? tree, List<(long Sequence, string Changes)>? lines) = ReadStored(db, id);
        return () => ReadChanges(snapshot, tree, lines);
    }

    private static StoredChanges ReadChanges(long snapshot, object? tree, List<(long Sequence, string Changes)> lines)
    {
        RecordChanges changes = new RecordChanges();
        if (tree is not null) changes.Add(PackedTree.Read(tree)!);
        long sequence = snapshot;
        foreach ((long line, string more) in lines)
        {
            changes.Add(JsonTree.Parse(more)!);
            sequence = line;
        }
        return new StoredChanges(changes, sequence, snapshot);
    }

    private static Func<Record> Load(Statements db, string id)
    {
        (long sequence, object? tree) = ReadTree(db, id);
        List<(long, string, string, string)> lines = db.Rows("SELECT seq, changes, message, reply FROM journal WHERE record = ?1 ORDER BY seq",
            row => (row.GetInt64(0), row.GetString(1), row.GetString(2), row.GetString(3)), id);
        return () => Read(id, sequence, tree, lines);
    }

    private static Record Read(string id, long sequence, object? snapshot, List<(long Sequence, string Changes, string Message, string Reply)> stored)
    {
        JsonTree tree = PackedTree.Read(snapshot)!;
        List<(long Sequence, JsonTree Changes, string Message, string Reply)> lines = stored.ConvertAll(line => (line.Sequence, JsonTree.Parse(line.Changes)!, line.Message, line.Reply));
        foreach ((long Sequence, JsonTree Changes, string Message, string Reply) line in lines)
            if (line.Sequence > sequence) Apply(line.Changes, tree);
        Record record = new Record(id, tree.FreezeAll(), lines.Count == 0 ? sequence : lines[^1].Sequence)
        {
            SnapshotSequence = sequence,
            SnapshotLength = PackedTree.LengthOf(snapshot),
        };
        // Lines without a message are mostly changes by others. They were told with the next answer, or still have to be.
        foreach ((long Sequence, JsonTree Changes, string Message, string Reply) line in lines)
        {
            record.Untold.UnionWith(line.Changes.GetKeys());
            if (line.Message.Length == 0) continue;
            record.KeepAnswer(line.Message, new Answer(line.Reply, record.Untold.ToList()));
            record.Untold.Clear();
        }
        return record;
    }

    private static void Apply(JsonTree changes, JsonTree tree)
    {
        foreach ((string path, object? value) in changes)
        {
            if (value is null) tree.Remove(path);
            else tree.SetObject(path, value);
        }
    }

    private sealed record Line(Record Record, long Sequence, string Changes, string Message, string Reply, string? Tree)
    {
        public void Store(Statements db)
        {
            // After a failed transaction memory is ahead of the disk; nothing may be built on what was lost.
            long last = db.First("SELECT coalesce(max(seq), 0) FROM journal WHERE record = ?1", row => row.GetInt64(0), Record.Id);
            if (last != Sequence - 1) throw new InvalidOperationException($"record {Record.Id} has lost a change");
            db.Execute("INSERT INTO journal (record, seq, changes, message, reply) VALUES (?1, ?2, ?3, ?4, ?5)",
                Record.Id, Sequence, Changes, Message, Reply);
            if (Tree is not null)
            {
                db.Execute("INSERT OR REPLACE INTO records (id, seq, tree) VALUES (?1, ?2, ?3)", Record.Id, Sequence, PackedTree.Pack(Tree));
                db.Execute("DELETE FROM journal WHERE record = ?1 AND seq <= ?2", Record.Id, Sequence - JournalLinesKept);
            }
        }
    }
}
