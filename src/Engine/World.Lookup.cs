namespace Dravo.Engine;

/// <summary>Searches over the whole scene. They see active objects only, since kept scenes lie inactive in the tree.</summary>
public sealed partial class World
{
    /// <summary>By absolute path "/A/B", or by a name anywhere.</summary>
    public SceneObject? Find(string path)
    {
        if (!path.StartsWith('/')) return FindAnywhere(_roots, path);
        string rest = path[1..];
        int slash = rest.IndexOf('/');
        string first = slash < 0 ? rest : rest[..slash];
        foreach (SceneObject root in _roots)
        {
            if (root.Name != first || !root.ActiveInHierarchy) continue;
            SceneObject? found = slash < 0 ? root : root.Find(rest[(slash + 1)..]);
            if (found is { ActiveInHierarchy: true }) return found;
        }
        return null;
    }

    public List<SceneObject> FindByTag(string tag)
    {
        List<SceneObject> found = new List<SceneObject>();
        foreach (SceneObject root in _roots) Collect(root);
        return found;

        void Collect(SceneObject at)
        {
            if (!at.ActiveInHierarchy || at.IsDestroyed) return;
            if (at.Tag == tag) found.Add(at);
            foreach (SceneObject child in at.Children) Collect(child);
        }
    }

    /// <summary>Destroys what does not survive a change of scene.</summary>
    public void ClearScene()
    {
        using Snapshot<SceneObject> roots = Snapshot<SceneObject>.Of(_roots);
        foreach (SceneObject root in roots.Items)
            if (!root.SurvivesSceneLoads) root.DestroyNow();
    }

    private static SceneObject? FindAnywhere(IReadOnlyList<SceneObject> among, string name)
    {
        foreach (SceneObject o in among)
        {
            if (!o.ActiveInHierarchy || o.IsDestroyed) continue;
            if (o.Name == name) return o;
            if (FindAnywhere(o.Children, name) is { } found) return found;
        }
        return null;
    }
}
