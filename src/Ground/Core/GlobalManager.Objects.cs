namespace Dravo.Client;

/// <summary>Helpers for scene objects that the rest of the client calls through the root.</summary>
public sealed partial class GlobalManager
{
    /// <summary>Finds or makes each object along an absolute path; the last one, or none for a path without parts.</summary>
    public static SceneObject? CheckCreateSceneObject(string path)
    {
        string prefix = "";
        SceneObject? at = null;
        foreach (string part in path.Split('/', StringSplitOptions.RemoveEmptyEntries))
        {
            prefix += "/" + part;
            SceneObject? found = World.Current.Find(prefix);
            if (found is null)
            {
                found = new SceneObject(part);
                if (at is not null) found.SetParent(at);
            }
            at = found;
        }
        return at;
    }

    public static SceneObject? CreateFromTemplate(SceneObject? parent, string path) =>
        CreateFromTemplate(parent, path, Vector3.Zero, Quaternion.Identity);

    public static SceneObject? CreateFromTemplate(SceneObject? parent, string path, Vector3 pos, Quaternion orient)
    {
        SceneObject? made = Instantiate(path);
        if (made is null) return null;
        (made.Position, made.Rotation) = (pos, orient);
        if (parent is not null) made.SetParent(parent, resetLocal: pos == Vector3.Zero && orient == Quaternion.Identity);
        return made;
    }

    /// <summary>Keeps the template's own pose before it hangs the copy below the parent.</summary>
    public static SceneObject? CreateFromTemplate(SceneObject? parent, string path, bool resetLocal)
    {
        SceneObject? made = Instantiate(path);
        made?.SetParent(parent, resetLocal);
        return made;
    }

    public static SceneObject CreateEmptyObject(SceneObject? parent, string name)
    {
        SceneObject made = new SceneObject(name);
        made.SetParent(parent);
        return made;
    }

    public static void DestoryAllChildren(SceneObject go) => go.DestroyAllChildren();

    public static SceneObject? FindObject(string path) => World.Current.Find(path);

    private static SceneObject? Instantiate(string path)
    {
        if (ResourceManager.Load<SceneObject>(path) is { } template) return template.Clone();
        LogError($"there is no template {path}");
        return null;
    }
}
