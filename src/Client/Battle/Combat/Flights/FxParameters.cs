namespace Dravo.Client;

/// <summary>
/// Parameter trees of the effects that fights make most, used again when their effect is over. They go with the level, since
/// they hold its fighters.
/// </summary>
internal sealed class FxParameters
{
    /// <summary>What most of them are given.</summary>
    private static readonly JsonTree s_names = JsonTree.Create(
        "fx_id", "", "sender", null, "src_object", null, "src_pos", null, "target_object", null, "tgt_pos", null, "userdata", null, "belong_skill_id", "",
        "on_hit", null, "on_over", null, "src_bone", "", "uid", "");

    private readonly Stack<JsonTree> m_free = new();
    private readonly HashSet<JsonTree> m_lent = [];

    public JsonTree Take()
    {
        if (!m_free.TryPop(out JsonTree? tree)) tree = s_names.CreateAlike();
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
