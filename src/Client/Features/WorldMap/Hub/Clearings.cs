namespace Dravo.Client;

/// <summary>Who stands in which clearing of the land: nothing moves while one looks, whatever is found or marched to.</summary>
public sealed class Clearings(int count)
{
    private readonly string[] m_owners = [.. Enumerable.Repeat("", count)];

    /// <summary>The boss of the player's level at the last look. He and the guild's keep their clearings from whatever is found until the next map has asked.</summary>
    public JsonTree? WorldBoss { get; set; }

    public List<JsonTree> GuildBosses { get; set; } = [];

    public List<JsonTree> Mines { get; set; } = [];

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
