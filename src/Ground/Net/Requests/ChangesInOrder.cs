namespace Dravo.Client;

/// <summary>
/// Brings the server's changes into the player's properties. Requests run beside each other, so an answer may come after one that the
/// server gave later: what it tells is new only where the later one told nothing.
/// </summary>
internal sealed class ChangesInOrder
{
    /// <summary>What was told while other answers were on their way, each with its place in the server's order.</summary>
    private readonly List<(int Place, JsonTree Changes)> m_told = [];

    private PropController? m_player;

    /// <param name="body">Of the answer.</param>
    /// <param name="areOthersOnTheirWay">Only those can have been overtaken.</param>
    public void Merge(PropController player, JsonTree body, bool areOthersOnTheirWay)
    {
        if (m_player != player) m_told.Clear();
        m_player = player;
        if (body.GetSubJsonTree("change_set") is { } changes)
        {
            int place = body.GetInt("change_place");
            int at = m_told.FindLastIndex(one => one.Place <= place) + 1;
            m_told.Insert(at, (place, changes));
            player.UpdatePropertySets(m_told.Skip(at).Select(static one => one.Changes));
        }
        if (!areOthersOnTheirWay) m_told.Clear();
    }
}
