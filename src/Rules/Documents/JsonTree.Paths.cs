using System.Globalization;

namespace Dravo.Rules;

/// <summary>Paths: how a dotted name finds its value, and where a write lands.</summary>
public partial class JsonTree
{
    public static string FirstPart(string path)
    {
        int dot = path.IndexOf('.');
        return dot < 0 ? path : path[..dot];
    }

    public bool HaveOwnValue(string path) => TryOwn(path, out _);

    /// <summary>Removes an own member; what only a prototype has stays.</summary>
    public bool Remove(string path)
    {
        CheckFrozen("");
        int dot = path.IndexOf('.');
        if (dot >= 0 && _keys.IndexOf(path.AsSpan(0, dot)) < 0 && ContainsKey(path[..dot])) return false;
        JsonTree node = EnsurePath(path, out string last);
        node.CheckFrozen("");
        return node.RemoveOwn(last);
    }

    /// <summary>The first tree of the chain that has a value decides; null is no value.</summary>
    private bool TryFind(string path, out JsonValue value)
    {
        for (JsonTree? tree = this; tree is not null; tree = tree._prototype)
        {
            if (tree.TryOwn(path, out value)) return true;
        }
        value = default;
        return false;
    }

    private bool TryOwn(string path, out JsonValue value)
    {
        bool isPath = path.Contains('.');
        // A key may hold dots itself: the whole path as a key goes first.
        int i = isPath && !_keys.HasDots ? -1 : _keys.IndexOf(path);
        if (i >= 0 && !_values[i].IsNull)
        {
            value = _values[i];
            return true;
        }
        value = default;
        return isPath && TryWalk(path, out value);
    }

    private bool TryWalk(ReadOnlySpan<char> path, out JsonValue value)
    {
        value = JsonValue.OfReference(this);
        while (true)
        {
            int dot = path.IndexOf('.');
            if (!TryStep(value.Reference, dot < 0 ? path : path[..dot], out value)) return false;
            if (dot < 0) return !value.IsNull;
            path = path[(dot + 1)..];
        }
    }

    private static bool TryStep(object? from, ReadOnlySpan<char> name, out JsonValue value)
    {
        value = default;
        if (from is JsonTree tree)
        {
            int i = tree._keys.IndexOf(name);
            if (i >= 0) value = tree._values[i];
            return i >= 0;
        }
        if (from is not List<object?> list || !int.TryParse(name, NumberStyles.Integer, CultureInfo.InvariantCulture, out int at)) return false;
        if (at < 0 || at >= list.Count) return false;
        value = JsonValue.Of(list[at]);
        return true;
    }

    /// <summary>The tree that a write to the path lands in; missing trees on the way are made.</summary>
    private JsonTree EnsurePath(string path, out string last)
    {
        JsonTree node = this;
        int from = 0;
        for (int dot = path.IndexOf('.'); dot >= 0; dot = path.IndexOf('.', from))
        {
            node = node.EnsureChild(path.AsSpan(from, dot - from));
            from = dot + 1;
        }
        last = from == 0 ? path : path[from..];
        return node;
    }

    private JsonTree EnsureChild(ReadOnlySpan<char> key)
    {
        int i = _keys.IndexOf(key);
        if (i >= 0 && _values[i].Tree is { } own) return own;
        CheckFrozen("");
        var name = key.ToString();
        // A prototype is shared by many records: its subtree is copied first and the write lands in the copy.
        JsonTree child = i < 0 && this[name] is JsonTree shared ? shared.CopyTrees() : new JsonTree();
        Store(name, JsonValue.OfReference(child));
        return child;
    }

    /// <summary>Copies this tree and the trees below it; every other value is shared.</summary>
    public JsonTree CopyTrees()
    {
        JsonValue[] values = OwnValues.ToArray();
        foreach (ref JsonValue value in values.AsSpan())
        {
            if (value.Tree is { } below) value = JsonValue.OfReference(below.CopyTrees());
        }
        return new JsonTree(_keys.IsShared ? _keys : _keys.Copy(), values) { _prototype = _prototype };
    }
}
