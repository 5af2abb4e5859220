/*
 * Keeps the graves in order of making, since a grave's place in the list is both what BattleNews
 * hears when it goes and how the oldest is found.
 */
namespace Dravo.Client;

/// <summary>The graves on the field, oldest first.</summary>
public partial class BattleState
{
    private readonly List<SceneObject> m_corpseList = [];

    public List<SceneObject> GetCorpseList => m_corpseList;

    public SceneObject? CreateCorpse(Vector3 pos)
    {
        if (ObjectBuilder.CreateCorpse(pos) is not { } corpse) return null;
        BattleNews.GraveLeft(pos);
        // Added before the count is checked: with a limit of 5, the sixth pushes out index 0.
        m_corpseList.Add(corpse);
        // A replay is told of each grave that goes.
        if (!IsPlayBackState && m_corpseList.Count > ConfigManager.misc.CorpseMaxNum) DestroyCorpse(0);
        return corpse;
    }

    public void DestroyCorpse(SceneObject? corpse)
    {
        if (corpse is null) return;
        int idx = m_corpseList.IndexOf(corpse);
        if (idx >= 0)
        {
            BattleNews.GraveGone(idx);
            m_corpseList.RemoveAt(idx);
        }
        // Reached for an unlisted grave too, which is freed without news.
        ResourceObjectPool.instance.Free(corpse);
    }

    public void DestroyCorpse(int idx)
    {
        if (idx < m_corpseList.Count) DestroyCorpse(m_corpseList[idx]);
    }

    public void DestroyAllCorpse()
    {
        // Not through DestroyCorpse, which would change the list during this loop; BattleNews
        // isn't told.
        foreach (SceneObject corpse in m_corpseList) ResourceObjectPool.instance.Free(corpse);
        m_corpseList.Clear();
    }
}
