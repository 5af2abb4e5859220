namespace Dravo.Client;

/// <summary>For rows that are ordered by what one does in them, or that go by it: nothing moves under the pointer while the list is on the screen.</summary>
public sealed partial class XList
{
    private readonly Dictionary<string, int> m_places = [];

    /// <summary>For other rows than those that were there: nobody works in them yet.</summary>
    public void ForgetPlaces() => m_places.Clear();

    /// <summary>
    /// Rows keep the places that they had at first. New ones come to the end, and one that goes leaves its place free.
    /// The next opening puts all in order again, and so does a list in which nobody is left.
    /// </summary>
    public void FillSteadily<T>(IEnumerable<T> rows, Func<T, string> keyOf, Action<Widget, T> fill)
    {
        List<(string Key, T Row)> all = [.. rows.Select(row => (keyOf(row), row))];
        if (!all.Exists(one => m_places.ContainsKey(one.Key))) m_places.Clear();
        foreach ((string key, _) in all) m_places.TryAdd(key, m_places.Count);
        (bool IsThere, T? Row)[] places = new (bool, T?)[m_places.Count];
        foreach ((string key, T row) in all) places[m_places[key]] = (true, row);
        Fill(places, (widget, place) =>
        {
            widget.Object.SetActive(place.IsThere);
            if (place.IsThere) fill(widget, place.Row!);
        });
    }
}
