namespace Dravo.Client;

/// <summary>Parameter trees of the effects that fights make most, used again when their effect is over.</summary>
internal static class FxParameters
{
    private static readonly Stack<JsonTree> s_free = new();
    private static readonly HashSet<JsonTree> s_lent = [];

    public static JsonTree Take()
    {
        if (!s_free.TryPop(out JsonTree? tree)) tree = new JsonTree();
        s_lent.Add(tree);
        return tree;
    }

    /// <summary>Passes over trees that are somebody else's.</summary>
    public static void GiveBack(JsonTree tree)
    {
        if (!s_lent.Remove(tree)) return;
        tree.ClearValues();
        s_free.Push(tree);
    }
}
