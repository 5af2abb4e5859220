using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Dravo.Rules;

/// <summary>
/// The one document type: configuration rows, requests and replies, parameters, events and properties. Members are
/// reached by dotted paths ("castle.posx"); what a tree has no value for is read from its prototype. Not for use by
/// several threads at once, except for reading frozen trees.
/// </summary>
public partial class JsonTree : IDictionary<string, object?>
{
    /// <summary>Passed wherever there are no parameters. Reads give defaults, writes fail.</summary>
    public static readonly JsonTree Empty = new() { frozen = true };

    private KeyTable _keys = KeyTable.None;
    private JsonValue[] _values = [];
    private JsonTree? _prototype;
    private TypedTree? _typed;
    private bool _hasFrozenKeys;
    private int _version;

    public JsonTree() { }

    internal JsonTree(KeyTable keys, JsonValue[] values)
    {
        _keys = keys;
        _values = values;
    }

    /// <summary>Makes this tree the one that was read; nobody may use the other any more.</summary>
    protected void TakeOver(JsonTree read)
    {
        (_keys, _values, _prototype) = (read._keys, read._values, read._prototype);
        _version++;
    }

    public bool frozen { get; set; }

    public bool IsReadOnly => frozen;

    /// <summary>The tree that serves what this one has no value for.</summary>
    public JsonTree? prototype
    {
        get => _prototype;
        set
        {
            if (value != this) _prototype = value;
        }
    }

    /// <summary>Own members, like everything that counts or enumerates.</summary>
    public int Count => _keys.Count;

    internal KeyTable KeyTable => _keys;
    internal ReadOnlySpan<JsonValue> OwnValues => _values.AsSpan(0, _keys.Count);

    public object? this[string key]
    {
        get
        {
            for (JsonTree? tree = this; tree is not null; tree = tree._prototype)
            {
                int i = tree._keys.IndexOf(key);
                if (i >= 0) return tree._values[i].ToObject();
            }
            return null;
        }
        set
        {
            CheckFrozen("");
            Store(key, JsonValue.Of(value));
        }
    }

    public List<string> Keys => GetKeys();

    public List<object?> Values
    {
        get
        {
            List<object?> values = new List<object?>(Count);
            foreach (ref readonly JsonValue value in OwnValues) values.Add(value.ToObject());
            return values;
        }
    }

    ICollection<string> IDictionary<string, object?>.Keys => GetKeys();
    ICollection<object?> IDictionary<string, object?>.Values => Values;

    /// <summary>Trees are garbage collected: this is a new tree, and giving one back does nothing.</summary>
    public static JsonTree AllocateJsonTree() => new();

    public static void FreeJsonTree(JsonTree? tree) { }

    /// <summary>Makes a tree of path, value, path, value, …</summary>
    public static JsonTree Create(params ReadOnlySpan<object?> keysAndValues)
    {
        if (NamesOf(keysAndValues) is not { } names)
        {
            JsonTree made = new JsonTree();
            for (int i = 0; i + 1 < keysAndValues.Length; i += 2) made.SetObject((string)keysAndValues[i]!, keysAndValues[i + 1]);
            return made;
        }
        JsonValue[] values = new JsonValue[names.Count];
        for (int i = 0; i < values.Length; i++) values[i] = JsonValue.Of(keysAndValues[i * 2 + 1]);
        return new JsonTree(names, values);
    }

    /// <summary>The names that trees made in one place share; none for paths and for names given twice.</summary>
    private static KeyTable? NamesOf(ReadOnlySpan<object?> keysAndValues)
    {
        ReaderMemory memory = ReaderMemory.Own;
        Shape? shape = Shape.Empty;
        for (int i = 0; i + 1 < keysAndValues.Length; i += 2)
        {
            var key = (string)keysAndValues[i]!;
            if (key.Contains('.') || shape.IndexOf(key) >= 0) return null;
            shape = shape.Find(key) ?? memory.Extend(shape, key);
            if (shape is null) return null;
        }
        return shape.Keys;
    }

    /// <summary>A tree with room for the same members, none of which has a value yet. Many such trees share their names.</summary>
    public JsonTree CreateAlike() => new(_keys.IsShared ? _keys : _keys.Copy(), new JsonValue[_keys.Count]);

    public static bool IsNullOrEmpty([NotNullWhen(false)] JsonTree? tree) => tree is null || tree.Count == 0;

    public bool IsEmpty() => Count == 0;

    public List<string> GetKeys() => [.. _keys.Names];

    /// <summary>The names of own members that have a value.</summary>
    public List<string> GetLivingKeys()
    {
        List<string> keys = new List<string>(Count);
        for (int i = 0; i < Count; i++)
            if (!_values[i].IsNull) keys.Add(_keys[i]);
        return keys;
    }

    public string[] GetKeysArray() => _keys.Names.ToArray();

    /// <summary>Also true for a key that only a prototype has.</summary>
    public bool ContainsKey(string key)
    {
        for (JsonTree? tree = this; tree is not null; tree = tree._prototype)
        {
            if (tree._keys.IndexOf(key) >= 0) return true;
        }
        return false;
    }

    /// <summary>Looks among the own members only.</summary>
    public bool TryGetValue(string key, out object? value)
    {
        int i = _keys.IndexOf(key);
        value = i < 0 ? null : _values[i].ToObject();
        return i >= 0;
    }

    public void Add(string key, object? value)
    {
        CheckFrozen("");
        if (_keys.IndexOf(key) >= 0) throw new ArgumentException($"An item with the same key has already been added. Key: {key}");
        Append(key, JsonValue.Of(value));
    }

    public void Add(KeyValuePair<string, object?> pair)
    {
        CheckFrozen(pair.Key);
        Add(pair.Key, pair.Value);
    }

    public bool Contains(KeyValuePair<string, object?> pair)
    {
        int i = _keys.IndexOf(pair.Key);
        if (i < 0) return false;
        JsonValue sought = JsonValue.Of(pair.Value);
        return _values[i].Reference is { } own ? ReferenceEquals(own, sought.Reference) : _values[i].Same(sought);
    }

    public bool Remove(KeyValuePair<string, object?> pair)
    {
        CheckFrozen("");
        int i = _keys.IndexOf(pair.Key);
        return i >= 0 && _values[i].Same(JsonValue.Of(pair.Value)) && RemoveOwn(pair.Key);
    }

    /// <summary>Drops the members and the prototype; single frozen keys stay frozen.</summary>
    public void Clear()
    {
        CheckFrozen("");
        // The room stays: trees that are cleared are filled again.
        Array.Clear(_values, 0, _keys.Count);
        if (_keys.IsShared) _keys = KeyTable.None;
        else _keys.Clear();
        _prototype = null;
        _version++;
    }

    public void Reset() => Clear();

    /// <summary>Like clearing, but with room left for the same members: for a tree that is filled alike again and again.</summary>
    public void ClearValues()
    {
        CheckFrozen("");
        _values.AsSpan(0, _keys.Count).Clear();
        _prototype = null;
        _version++;
    }

    public void CopyTo(KeyValuePair<string, object?>[] array, int arrayIndex)
    {
        ArgumentNullException.ThrowIfNull(array);
        foreach (KeyValuePair<string, object?> pair in this) array[arrayIndex++] = pair;
    }

    public static object? GetAtIndex(IDictionary<string, object?> obj, int index)
    {
        ArgumentNullException.ThrowIfNull(obj);
        ArgumentOutOfRangeException.ThrowIfGreaterThanOrEqual(index, obj.Count);
        return index < 0 ? null : obj.ElementAt(index).Value;
    }

    public Enumerator GetEnumerator() => new(this);

    IEnumerator<KeyValuePair<string, object?>> IEnumerable<KeyValuePair<string, object?>>.GetEnumerator() => GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    internal void Store(string key, in JsonValue value)
    {
        int i = _keys.IndexOf(key);
        if (i < 0)
        {
            Append(key, value);
            return;
        }
        _values[i] = value;
        _version++;
    }

    private void Append(string key, in JsonValue value)
    {
        if (_keys.IsShared) _keys = _keys.Copy();
        int at = _keys.Count;
        if (at >= _values.Length) Array.Resize(ref _values, Math.Max(4, at * 2));
        _keys.Add(key);
        _values[at] = value;
        _version++;
    }

    private bool RemoveOwn(string key)
    {
        int i = _keys.IndexOf(key);
        if (i < 0) return false;
        if (_keys.IsShared) _keys = _keys.Copy();
        _keys.RemoveAt(i);
        Array.Copy(_values, i + 1, _values, i, _keys.Count - i);
        _values[_keys.Count] = default;
        _version++;
        return true;
    }

    /// <summary>Own members in order, without garbage.</summary>
    public struct Enumerator(JsonTree tree) : IEnumerator<KeyValuePair<string, object?>>
    {
        private readonly int _version = tree._version;
        private int _at = -1;

        public readonly KeyValuePair<string, object?> Current => new(tree._keys[_at], tree._values[_at].ToObject());

        readonly object IEnumerator.Current => Current;

        public bool MoveNext()
        {
            if (_version != tree._version) throw new InvalidOperationException("The tree was changed while it was being enumerated.");
            return ++_at < tree._keys.Count;
        }

        public readonly void Reset() => throw new NotSupportedException();

        public readonly void Dispose() { }
    }
}
