namespace Dravo.Server.Storage;

/// <summary>Records that follow from a rule and a day, so that only what was changed in them has to be stored.</summary>
internal interface IRecordSource
{
    /// <summary>The day for which the record would be made now; null for a record that is stored whole.</summary>
    int? DayOf(string id);

    /// <summary>The record of today as the rule has it. The tree belongs to the caller.</summary>
    JsonTree Make(string id);
}

/// <summary>What the disk knows of such a record: the changes, the number of the last one, and up to which they lie there as one.</summary>
internal sealed record StoredChanges(RecordChanges Changes, long Sequence, long Snapshot);

/// <summary>All that was ever changed in such a record: paths with their last values, in the order in which they apply.</summary>
internal sealed class RecordChanges
{
    private readonly List<KeyValuePair<string, object?>> _values = [];

    /// <summary>Takes over a change set; what it says replaces everything known below the same paths.</summary>
    public void Add(JsonTree changes)
    {
        foreach (KeyValuePair<string, object?> change in changes)
        {
            _values.RemoveAll(known => known.Key == change.Key || known.Key.StartsWith(change.Key + ".", StringComparison.Ordinal));
            _values.Add(change);
        }
    }

    /// <summary>Lays them over the tree of a day. What had come and gone before needs no mention any more.</summary>
    public void Apply(JsonTree tree) => _values.RemoveAll(change =>
    {
        (string? path, object? value) = change;
        if (value is null)
        {
            if (!tree.HaveProperty(path)) return true;
            tree.Remove(path);
        }
        // A copy: the next day's record must not share trees with this one's.
        else tree.SetObject(path, value is JsonTree part ? part.Clone() : value);
        return false;
    });

    public override string ToString()
    {
        JsonTree all = new JsonTree();
        foreach ((string path, object? value) in _values) all[path] = value;
        return all.ToString();
    }
}
