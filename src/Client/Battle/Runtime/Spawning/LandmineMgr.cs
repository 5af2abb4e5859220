/*
 * Keeps the mines in a list that may still hold vanished ones: enumerating skips them and
 * AddLinemine sweeps them out, so Count can exceed the number of living mines.
 */
namespace Dravo.Client;

/// <summary>The mines on the field. They belong to no formation.</summary>
public sealed class LandmineMgr : IEnumerable<SceneObject>
{
    private readonly List<SceneObject> m_landmines = [];

    public int Count => m_landmines.Count;

    /// <summary>The entries themselves, vanished ones included.</summary>
    internal List<SceneObject> Landmines => m_landmines;

    public void AddLinemine(SceneObject landmine)
    {
        m_landmines.RemoveAll(static l => !l.IsAlive());
        m_landmines.Add(landmine);
    }

    public void DestroyAll()
    {
        foreach (SceneObject landmine in this) landmine.DestroyNow();
        m_landmines.Clear();
    }

    public IEnumerator<SceneObject> GetEnumerator()
    {
        // IsAlive is asked when the walk gets to an entry, so a mine destroyed meanwhile is passed
        // over.
        for (int i = 0; i < m_landmines.Count; i++)
            if (m_landmines[i].IsAlive()) yield return m_landmines[i];
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
