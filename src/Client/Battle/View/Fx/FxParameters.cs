namespace Dravo.Client;

/// <summary>
/// Parameter trees of the effects that fights make most, used again when their effect is over. They go with the level, since
/// they hold its fighters.
/// </summary>
internal sealed class FxParameters
{
    private readonly Stack<JsonTree> m_free = new();
    private readonly HashSet<JsonTree> m_lent = [];

    public JsonTree Take()
    {
        if (!m_free.TryPop(out JsonTree? tree)) tree = new JsonTree();
        m_lent.Add(tree);
        return tree;
    }

    /// <summary>Passes over trees that are somebody else's.</summary>
    public void GiveBack(JsonTree tree)
    {
        if (!m_lent.Remove(tree)) return;
        tree.ClearValues();
        m_free.Push(tree);
    }
}
