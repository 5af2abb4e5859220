namespace Dravo.Client;

/// <summary>What the whole client does with scene objects: find and make children, place them, ask actors what they are.</summary>
public static partial class SceneObjectEx
{
    /// <summary>A direct child by name, or a path "a/b" of direct children.</summary>
    public static SceneObject? FindSubObject(this SceneObject o, string name) => o.Find(name);

    /// <summary>Depth first: a direct child of that name, else each child is searched the same way.</summary>
    public static SceneObject? FindSubObjectRecursive(this SceneObject o, string name)
    {
        if (o.Find(name) is { } found) return found;
        foreach (SceneObject child in o.Children)
            if (child.FindSubObjectRecursive(name) is { } deeper) return deeper;
        return null;
    }

    /// <summary>The first object of that name anywhere below; of a path "a/b" only the first part is searched so deep.</summary>
    public static SceneObject? FindAnywhere(this SceneObject o, string path)
    {
        int slash = path.IndexOf('/');
        return slash < 0 ? o.FindSubObjectRecursive(path) : o.FindSubObjectRecursive(path[..slash])?.Find(path[(slash + 1)..]);
    }

    /// <summary>"a.b" finds b anywhere below the first a anywhere below the object.</summary>
    public static SceneObject? FindSubObjectRecursiveByPath(this SceneObject o, string path)
    {
        SceneObject? at = o;
        foreach (string part in path.Split('.'))
        {
            at = at.FindSubObjectRecursive(part);
            if (at is null) return null;
        }
        return at;
    }

    /// <summary>The direct children; they may change while the sequence is read.</summary>
    public static IEnumerable<SceneObject> GetSubObjects(this SceneObject o)
    {
        for (int i = 0; i < o.ChildCount; i++) yield return o.Child(i);
    }

    public static SceneObject CheckCreateChildObject(this SceneObject parent, string name)
    {
        if (parent.Find(name) is { } found) return found;
        SceneObject made = new SceneObject(name);
        made.Reparent(parent);
        return made;
    }

    public static SceneObject? CheckCreateChildObject(this SceneObject parent, string templatePath, string name, bool resetTransform = true)
    {
        if (parent.Find(name) is { } found) return found;
        SceneObject? made = GlobalManager.CreateFromTemplate(parent, templatePath, resetTransform);
        if (made is not null) made.Name = name;
        return made;
    }

    /// <summary>Those there now go at the end of the frame.</summary>
    public static void DestroyAllChildren(this SceneObject o)
    {
        foreach (SceneObject child in o.Children) child.Destroy();
    }

    /// <summary>Attaches the object, which takes the parent's layer, and by default puts it at the parent's own place.</summary>
    public static void SetParent(this SceneObject o, SceneObject? parent, bool resetLocal = true)
    {
        o.Reparent(parent);
        if (parent is not null) o.Layer = parent.Layer;
        if (!resetLocal) return;
        o.LocalPosition = Vector3.Zero;
        o.LocalScale = Vector3.One;
        o.LocalRotation = Quaternion.Identity;
    }

    public static Vector3 GetPosition(this SceneObject o) => o.Position;

    public static void SetPosition(this SceneObject o, Vector3 position) => o.Position = position;

    public static Quaternion GetOrientation(this SceneObject o) => o.Rotation;

    public static void SetOrientation(this SceneObject o, Quaternion rotation) => o.Rotation = rotation;

    public static void SetScale(this SceneObject o, Vector3 scale) => o.LocalScale = scale;

    public static void SetScale(this SceneObject o, float factor) => o.LocalScale = new Vector3(factor);

    public static void LookAt(this SceneObject o, Vector3 point)
    {
        Vector3 way = point - o.Position;
        if (way.LengthSquared() >= 1e-10f) o.SetForward(Vector3.Normalize(way));
    }

    public static void SyncTransform(this SceneObject o, SceneObject? target)
    {
        if (target is null)
        {
            Log.Error("target is null");
            return;
        }
        o.Position = target.Position;
        o.Rotation = target.Rotation;
        o.LocalScale = target.LocalScale;
    }

    public static void SetLayerRecursively(this SceneObject o, string layer) => o.SetLayerRecursively(Layers.Number(layer));

    public static void SetLayerRecursively(this SceneObject o, int layer)
    {
        o.Layer = layer;
        foreach (SceneObject child in o.Children) child.SetLayerRecursively(layer);
    }

    /// <summary>Draws all that is active at and below the object over everything else, or in its usual turn again.</summary>
    public static void SetOverlay(this SceneObject o, bool on)
    {
        foreach (Renderer renderer in o.GetComponentsInChildren<Renderer>()) renderer.Material.RenderQueue = on ? Engine.Material.Overlay : -1;
    }
}
