using System.Collections;

namespace Dravo.Server.Storage;

/// <summary>
/// Reads and changes one record during one request. It notes every changed path, so that the change set and the
/// journal write themselves, and can take everything back.
/// </summary>
public class RecordWriter
{
    private readonly Record _record;
    private readonly List<string> _changed = [];
    private readonly HashSet<string> _changedSet = [];
    private readonly Stack<Undo> _undo = new();

    internal RecordWriter(Record record) => _record = record;

    internal Record Record => _record;

    public bool HasChanges => _changed.Count > 0;

    /// <summary>Whether something was changed in one of these members of the record.</summary>
    internal bool HasChangesIn(string[] members) => _changed.Exists(path => Array.Exists(members, member =>
        path.StartsWith(member, StringComparison.Ordinal) && (path.Length == member.Length || path[member.Length] == '.')));

    public bool Has(string path) => _record.Tree.HaveProperty(path);
    public int Int(string path, int otherwise = 0) => _record.Tree.GetInt(path, otherwise);
    public float Float(string path, float otherwise = 0) => _record.Tree.GetFloat(path, otherwise);
    public bool Bool(string path) => _record.Tree.GetBool(path, false);
    public string Text(string path, string otherwise = "") => _record.Tree.GetString(path, otherwise);
    public List<string> Texts(string path) => _record.Tree.GetStringList(path);
    public DateTime Time(string path, DateTime otherwise) => ServerClock.Parse(Text(path), otherwise);

    /// <summary>The tree at a path, to be read; null when there is none. Writing into it fails.</summary>
    public JsonTree? Tree(string path) => _record.Tree.GetSubJsonTree(path);

    /// <summary>The trees of the list at a path; none when there is no list.</summary>
    public List<JsonTree> Trees(string path) => _record.Tree.GetSubJsonTreeList(path);

    /// <summary>Names of the members of the tree at a path; none when there is no tree.</summary>
    public List<string> Keys(string path) => Tree(path) is { } tree ? tree.GetLivingKeys() : [];

    public void Set(string path, DateTime utc) => Set(path, ServerClock.Text(utc));

    /// <summary>
    /// Sets a value. A tree set over another one changes only the members that differ, because the client holds on to
    /// the trees it has and must never get a second one for the same record.
    /// </summary>
    public void Set(string path, object? value)
    {
        if (value is null)
        {
            Remove(path);
            return;
        }
        object? old = _record.Tree.GetObject(path);
        // The dot leads into the tree itself.
        if (old is JsonTree && value is JsonTree newTree) SetMembers(path, Open($"{path}.").Node, newTree);
        else if (!IsSame(old, value))
        {
            (JsonTree node, string key) = Open(path);
            Write(node, key, path, value is JsonTree tree ? Own(tree) : value);
        }
    }

    /// <summary>Sets a value only where the record has none yet.</summary>
    public void SetMissing(string path, object value)
    {
        if (!Has(path)) Set(path, value);
    }

    /// <summary>Adds to a whole number and returns the sum, which stays at the largest one that a client can read.</summary>
    public int Add(string path, int amount)
    {
        int sum = (int)Math.Clamp((long)Int(path) + amount, int.MinValue, int.MaxValue);
        Set(path, sum);
        return sum;
    }

    /// <summary>
    /// Makes room for a member in a tree that grows by requests, so that nobody can fill the memory with it: of more than so many the oldest
    /// tenth goes. Not for what must never be lost.
    /// </summary>
    public void MakeRoom(string path, string newcomer, int most)
    {
        if (Tree(path) is not { } tree || tree.Count < most || Has($"{path}.{newcomer}")) return;
        foreach (string oldest in tree.GetKeys().SkipLast(most - 1 - most / 10)) Remove($"{path}.{oldest}");
    }

    public void Remove(string path)
    {
        if (!Has(path)) return;
        (JsonTree node, string key) = Open(path);
        Write(node, key, path, null);
    }

    /// <summary>Takes back every change made through this writer.</summary>
    public void RollBack()
    {
        while (_undo.TryPop(out Undo undo)) Put(undo.Node, undo.Key, undo.Value);
        _changed.Clear();
        _changedSet.Clear();
    }

    /// <summary>The changed paths, without those that lie inside another changed one.</summary>
    internal List<string> ChangedPaths() => _changed.FindAll(path => !IsInsideChanged(path));

    /// <summary>The present values at the given paths, keyed by path; null stands for what is gone.</summary>
    internal JsonTree Values(IEnumerable<string> paths)
    {
        JsonTree values = new JsonTree();
        foreach (string path in paths) values[path] = _record.Tree.GetObject(path, false);
        return values;
    }

    private void SetMembers(string path, JsonTree node, JsonTree value)
    {
        foreach (string key in node.GetLivingKeys())
            if (!value.HaveOwnValue(key)) Write(node, key, $"{path}.{key}", null);
        foreach (string key in value.GetLivingKeys())
        {
            object member = value[key]!;
            node.TryGetValue(key, out object? old);
            if (old is JsonTree below && member is JsonTree tree) SetMembers($"{path}.{key}", below, tree);
            else if (!IsSame(old, member)) Write(node, key, $"{path}.{key}", member is JsonTree whole ? Own(whole) : member);
        }
    }

    private (JsonTree Node, string Key) Open(string path)
    {
        JsonTree node = _record.Tree;
        int start = 0;
        for (int dot = path.IndexOf('.'); dot >= 0; dot = path.IndexOf('.', start))
        {
            string key = path[start..dot];
            if (!node.TryGetValue(key, out object? next) || next is not JsonTree child)
            {
                child = new JsonTree().FreezeAll();
                _undo.Push(new Undo(node, key, next));
                Put(node, key, child);
            }
            node = child;
            start = dot + 1;
        }
        return (node, path[start..]);
    }

    private void Write(JsonTree node, string key, string path, object? value)
    {
        _undo.Push(new Undo(node, key, node.TryGetValue(key, out object? old) ? old : null));
        Put(node, key, value);
        if (_changedSet.Add(path)) _changed.Add(path);
    }

    private bool IsInsideChanged(string path)
    {
        HashSet<string>.AlternateLookup<ReadOnlySpan<char>> changed = _changedSet.GetAlternateLookup<ReadOnlySpan<char>>();
        for (int dot = path.LastIndexOf('.'); dot > 0; dot = path.LastIndexOf('.', dot - 1))
            if (changed.Contains(path.AsSpan(0, dot))) return true;
        return false;
    }

    // It may come from a table or another record, and this one will write into it.
    private static JsonTree Own(JsonTree tree) => tree.CopyTrees().FreezeAll();

    private static void Put(JsonTree node, string key, object? value)
    {
        node.frozen = false;
        if (value is null) node.Remove(key);
        else node[key] = value;
        node.frozen = true;
    }

    // What was read from disk holds 64-bit numbers where the rules write 32-bit ones, and whole ones for fractions that are whole.
    private static bool IsSame(object? old, object value) => (old, value) switch
    {
        (null, _) => false,
        (long or int, long or int) => Convert.ToInt64(old) == Convert.ToInt64(value),
        (float or double, float or double) => Convert.ToSingle(old) == Convert.ToSingle(value),
        (long or int, float or double) or (float or double, long or int) => Convert.ToDouble(old) == Convert.ToDouble(value),
        (IList first, IList second) => first.Cast<object?>().SequenceEqual(second.Cast<object?>()),
        _ => old.Equals(value),
    };

    private readonly record struct Undo(JsonTree Node, string Key, object? Value);
}
