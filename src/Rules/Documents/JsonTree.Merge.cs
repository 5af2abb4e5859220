namespace Dravo.Rules;

public partial class JsonTree
{
    /// <summary>Sets each member of the other tree; its keys are paths, its values are shared.</summary>
    public void Merge(JsonTree jt)
    {
        foreach ((string key, object? value) in jt) SetObject(key, value);
    }

    /// <summary>
    /// Merges deeply: trees below are merged in place, lists and all other values are replaced. Writes to a frozen tree
    /// too, since this is how loaded tables are refreshed.
    /// </summary>
    public void Replace(JsonTree n)
    {
        if (n == this) return;
        for (int i = 0; i < n.Count; i++)
        {
            string key = n._keys[i];
            int own = _keys.IndexOf(key);
            if (own >= 0 && _values[own].Tree is { } mine && n._values[i].Tree is { } theirs) mine.Replace(theirs);
            else if (own < 0 || !_values[own].Same(n._values[i])) Store(key, n._values[i]);
        }
    }
}
