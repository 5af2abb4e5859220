namespace Dravo.Client;

/// <summary>Who stands in which clearing of the land: nothing moves while one looks, whatever is found or marched to.</summary>
public sealed class Clearings(int count)
{
    private readonly string[] m_owners = [.. Enumerable.Repeat("", count)];

    /// <summary>The clearing of each place. A newcomer gets the first whose owner isn't there.</summary>
    public int[] Settle(IReadOnlyList<string> places) => [.. places.Select(place => Find(place, places))];

    private int Find(string place, IReadOnlyList<string> all)
    {
        if (Array.IndexOf(m_owners, place) is >= 0 and var own) return own;
        int free = Array.FindIndex(m_owners, owner => !all.Contains(owner));
        m_owners[free] = place;
        return free;
    }
}
