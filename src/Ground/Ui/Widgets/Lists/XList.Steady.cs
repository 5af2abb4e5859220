namespace Dravo.Client;

/// <summary>For rows that are ordered by what one does in them: nothing moves under the pointer while the list is on the screen.</summary>
public sealed partial class XList
{
    private readonly Dictionary<string, int> m_places = [];

    /// <summary>Rows keep the places that they had at first; new ones come to the end. The next opening puts all in order again.</summary>
    public void FillSteadily<T>(IEnumerable<T> rows, Func<T, string> keyOf, Action<Widget, T> fill)
    {
        List<T> all = [.. rows];
        foreach (T row in all) m_places.TryAdd(keyOf(row), m_places.Count);
        Fill([.. all.OrderBy(row => m_places[keyOf(row)])], fill);
    }
}
