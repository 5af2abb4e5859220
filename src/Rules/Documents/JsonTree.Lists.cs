using System.Collections;
using System.Globalization;

namespace Dravo.Rules;

/// <summary>List reads. A stored list of the right kind is handed out itself, so per-frame reads make no garbage.</summary>
public partial class JsonTree
{
    /// <summary>A new list of the elements' texts.</summary>
    public List<string> GetStringList(string path)
    {
        if (!TryFind(path, out JsonValue v) || v.Reference is not IEnumerable all) return NoneOf<string>.List;
        if (all is List<string> texts) return [.. texts];
        if (all is string text) return [.. text.Select(c => c.ToString())];
        if (all is JsonTree tree) all = tree.Values;
        List<string> list = new List<string>();
        foreach (object? each in all) list.Add(JsonValue.Of(each).ToText());
        return list;
    }

    /// <param name="auto_convert_set">Keeps a converted list in place of the stored one.</param>
    public List<int> GetIntList(string path, bool auto_convert_set = false) =>
        GetNumberList(path, auto_convert_set, static e => Convert.ToInt32(e, CultureInfo.InvariantCulture));

    public List<float> GetFloatList(string path, bool auto_convert_set = false) =>
        GetNumberList(path, auto_convert_set, static e => Convert.ToSingle(e, CultureInfo.InvariantCulture));

    /// <summary>A new list of trees: a list's elements, or a tree's own values.</summary>
    public List<JsonTree> GetSubJsonTreeList(string path) => GetListOf<JsonTree>(path);

    public List<object?> GetObjectList(string path) => GetListOf<object?>(path);

    /// <summary>The own values; one of another type becomes null.</summary>
    public List<T?> ValuesList<T>() where T : class
    {
        List<T?> list = new List<T?>(Count);
        foreach (ref readonly JsonValue value in OwnValues) list.Add(value.ToObject() as T);
        return list;
    }

    private List<T> GetListOf<T>(string path)
    {
        if (!TryFind(path, out JsonValue v) || v.Reference is not IEnumerable all || all is string) return NoneOf<T>.List;
        if (all is JsonTree tree) all = tree.Values;
        List<T> list = new List<T>();
        foreach (object? each in all) list.Add((T)each!);
        return list;
    }

    /// <summary>Goes on to the prototype past values that are no lists, unlike every other read.</summary>
    private List<T> GetNumberList<T>(string path, bool keep, Func<object?, T> convert)
    {
        for (JsonTree? tree = this; tree is not null; tree = tree._prototype)
        {
            if (!tree.TryOwn(path, out JsonValue v) || v.Reference is not IEnumerable all || all is string or JsonTree) continue;
            if (all is List<T> stored) return stored;
            List<T> list = new List<T>();
            foreach (object? each in all) list.Add(convert(each));
            if (keep) tree.KeepList(path, list);
            return list;
        }
        return NoneOf<T>.List;
    }

    private void KeepList(string path, object list)
    {
        JsonTree node = _keys.IndexOf(path) >= 0 ? this : EnsurePath(path, out path);
        node.Store(path, JsonValue.OfReference(list));
    }

    /// <summary>One shared empty list for each kind; a new one takes its place when somebody has added to it.</summary>
    private static class NoneOf<T>
    {
        private static List<T> s_list = [];

        public static List<T> List => s_list.Count == 0 ? s_list : s_list = [];
    }
}
