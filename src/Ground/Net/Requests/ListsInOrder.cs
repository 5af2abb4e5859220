namespace Dravo.Client;

/// <summary>
/// Lists that are asked for beside what the player does: what he has had done meanwhile may have been answered first, and such a list would undo it.
/// Whoever takes over news of a single entry says so, and a list that was asked for before that is asked for again.
/// </summary>
public sealed class ListsInOrder
{
    private int m_news;

    public void NoteNews() => m_news++;

    /// <param name="ask">Sends the question and passes the answer on.</param>
    public void Ask(Action<Action<JsonTree>> ask, Action<JsonTree> take)
    {
        int known = m_news;
        ask(reply =>
        {
            if (known == m_news) take(reply);
            else Ask(ask, take);
        });
    }
}
