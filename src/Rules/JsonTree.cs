/*
 * Holds named values in insertion order and reads or writes them by dotted paths, where each dot
 * steps into a nested tree. The typed getters go through GetObject, which looks among the tree's
 * own members and then asks the prototype; the typed setters go through SetObject, which ends in
 * the indexer, where the frozen flag is checked. Writes touch own members and leave the prototype
 * as it is.
 */
using System.Collections;
using System.Globalization;

namespace Dravo.Rules;

/// <summary>A tree of named values; reads fall back to the prototype.</summary>
public sealed class JsonTree : IEnumerable<KeyValuePair<string, object?>>
{
    public static readonly JsonTree Empty = new() { frozen = true };

    private readonly OrderedDictionary<string, object?> m_members = [];

    /// <summary>
    /// Stops the indexer's setter; a nested tree has a flag of its own.
    /// </summary>
    public bool frozen { get; set; }
    public JsonTree? prototype { get; set; }
    public int Count => m_members.Count;

    public object? this[string key]
    {
        // The key is taken whole, dots included. An own member that holds null hides the
        // prototype's value here, while GetObject goes on to the prototype.
        get => m_members.TryGetValue(key, out object? own) ? own : prototype?[key];
        set
        {
            if (frozen) throw new InvalidOperationException("jsontree is frozen!");
            m_members[key] = value;
        }
    }

    public static JsonTree Create(params object?[] keysAndValues)
    {
        var made = new JsonTree();
        // A last key without a value is ignored. Keys may be paths: "a.b", 1 gives a tree "a" with
        // the member "b".
        for (int i = 0; i + 1 < keysAndValues.Length; i += 2) made.SetObject((string)keysAndValues[i]!, keysAndValues[i + 1]);
        return made;
    }

    public static void FreeJsonTree(JsonTree tree) { }

    public bool ContainsKey(string key) => m_members.ContainsKey(key) || (prototype?.ContainsKey(key) ?? false);

    public void SetObject(string path, object? value)
    {
        int dot = path.IndexOf('.');
        if (dot < 0 || m_members.ContainsKey(path))
        {
            this[path] = value;
            return;
        }
        // Looks only at own members, so a tree of the prototype is never written to. A value that
        // is no tree gives way to a new one.
        if (m_members.GetValueOrDefault(path[..dot]) is not JsonTree below) this[path[..dot]] = below = new JsonTree();
        below.SetObject(path[(dot + 1)..], value);
    }

    public void SetString(string path, string value) => SetObject(path, value);
    public void SetInt(string path, int value) => SetObject(path, value);
    public void SetFloat(string path, float value) => SetObject(path, value);
    public void SetBool(string path, bool value) => SetObject(path, value);
    public void SetTime(string path, DateTime value) => SetObject(path, value);
    public void SetSubJsonTree(string path, JsonTree? value) => SetObject(path, value);
    public bool SetJsonString(string path, string text) => throw new NotSupportedException(text);

    /// <summary>
    /// The prototype gets the full path again, so "cp.hp" is still found there when the own "cp"
    /// lacks "hp".
    /// </summary>
    public object? GetObject(string path, bool excludeProto = false) =>
        Own(path) ?? (excludeProto ? null : prototype?.GetObject(path));

    public string GetString(string path, string def = "") =>
        GetObject(path) is { } v ? Convert.ToString(v, CultureInfo.InvariantCulture)! : def;

    /// <summary>
    /// The default stands in only for a missing or null value; text that is no number throws.
    /// Halves round to the even number: 2.5 gives 2.
    /// </summary>
    public int GetInt(string path, int def = 0) => GetObject(path) is { } v ? Convert.ToInt32(v, CultureInfo.InvariantCulture) : def;
    public float GetFloat(string path, float def = 0) => GetObject(path) is { } v ? Convert.ToSingle(v, CultureInfo.InvariantCulture) : def;
    public bool GetBool(string path, bool def = false) => GetObject(path) is { } v ? Convert.ToBoolean(v, CultureInfo.InvariantCulture) : def;
    public DateTime GetTime(string path) => GetObject(path) is DateTime v ? v : default;
    public string GetJson(string path) => GetSubJsonTree(path)?.ToString() ?? "";
    public JsonTree? GetSubJsonTree(string path, JsonTree? def = null) => GetObject(path) as JsonTree ?? def;
    /// <summary>
    /// Without a list the caller gets a new one, and adding to it doesn't change the tree.
    /// </summary>
    public List<string> GetStringList(string path) => GetObject(path) as List<string> ?? [];
    public List<JsonTree> GetSubJsonTreeList(string path) => GetObject(path) as List<JsonTree> ?? [];

    public bool Remove(string path)
    {
        int dot = path.IndexOf('.');
        // Afterwards a value of the prototype shows through again.
        return dot < 0 ? m_members.Remove(path) : (Own(path[..dot]) as JsonTree)?.Remove(path[(dot + 1)..]) ?? false;
    }

    public IEnumerator<KeyValuePair<string, object?>> GetEnumerator() => m_members.GetEnumerator();

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    public override string ToString() => "{" + string.Join(",", m_members.Select(m => $"\"{m.Key}\":{m.Value}")) + "}";

    private object? Own(string path)
    {
        // A member whose name itself contains the dots wins over the nested one.
        if (m_members.TryGetValue(path, out object? whole)) return whole;
        int dot = path.IndexOf('.');
        return dot < 0 ? null : (m_members.GetValueOrDefault(path[..dot]) as JsonTree)?.Own(path[(dot + 1)..]);
    }
}
