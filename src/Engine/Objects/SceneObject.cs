using System.Diagnostics.CodeAnalysis;

namespace Dravo.Engine;

/// <summary>
/// A named thing in the scene tree with a place in the world and components that give it behaviour.
/// A new object is active, stands at the world's origin and has no parent.
/// </summary>
public sealed partial class SceneObject
{
    private readonly List<SceneObject> _children = [];
    private bool _active = true;
    private bool _toldActive = true;
    private int _layer;

    public SceneObject(string name = "", SceneObject? parent = null)
    {
        Name = name;
        ActiveInHierarchy = true;
        if (parent is null) World.Current.AddRoot(this);
        else Reparent(parent, keepWorldPose: false);
    }

    public string Name { get; set; }

    /// <summary>The kind of object for searches by tag, "" for none.</summary>
    public string Tag { get; set; } = "";

    /// <summary>0 to 31; <see cref="Layers"/> knows their names.</summary>
    public int Layer
    {
        get => _layer;
        set => _layer = Math.Clamp(value, 0, Layers.Count - 1);
    }

    public SceneObject? Parent { get; private set; }

    public IReadOnlyList<SceneObject> Children => _children;

    public int ChildCount => _children.Count;

    /// <summary>True once destruction was asked for at once or has been carried out. Such an object counts as none.</summary>
    public bool IsDestroyed { get; private set; }

    /// <summary>This object and all below it stay when another scene is loaded.</summary>
    public bool SurvivesSceneLoads { get; set; }

    public bool ActiveSelf => _active;

    public bool ActiveInHierarchy { get; private set; }

    public string Path => Parent is null ? "/" + Name : Parent.Path + "/" + Name;

    public SceneObject Child(int index) => _children[index];

    /// <summary>
    /// Grows when anything at or below the object is added, moved in the tree, switched on or off, or gets a component,
    /// so that whoever keeps a list of what is below knows when to gather it again.
    /// </summary>
    public int StructureVersion { get; private set; }

    public void SetActive(bool active)
    {
        if (_active == active || IsDestroyed) return;
        _active = active;
        MarkStructure();
        RefreshActive();
    }

    /// <summary>Attaches the object below another one (none: to the top level), as its last child.</summary>
    public void Reparent(SceneObject? parent, bool keepWorldPose = true)
    {
        if (parent == Parent && (parent is not null || World.Current.IndexOfRoot(this) >= 0)) return;
        for (SceneObject? above = parent; above is not null; above = above.Parent)
            if (above == this) throw new InvalidOperationException($"{Path} can't hang below itself");

        (var position, var rotation) = (Position, Rotation);
        Leave();
        Parent = parent;
        if (parent is null) World.Current.AddRoot(this);
        else parent._children.Add(this);
        MarkStructure();
        MarkMoved();
        if (keepWorldPose) (Position, Rotation) = (position, rotation);
        RefreshActive();
    }

    public void SetIndexInParent(int index)
    {
        if (Parent is null) return;
        Parent._children.Remove(this);
        Parent._children.Insert(Math.Clamp(index, 0, Parent._children.Count), this);
        MarkStructure();
    }

    /// <summary>
    /// Finds a direct child by name, or a path "a/b" of direct children. Inactive ones count; the first in order wins.
    /// An object without a name only arranges what is in it: its children count as children of the object above.
    /// </summary>
    public SceneObject? Find(string path)
    {
        int slash = path.IndexOf('/');
        if (slash < 0) return FindChild(path);
        SceneObject? at = this;
        foreach (Range part in path.AsSpan().Split('/'))
        {
            at = at.FindChild(path.AsSpan(part));
            if (at is null) return null;
        }
        return at;
    }

    /// <summary>Destroys at the end of the frame, or after some game time; until then the object lives on as before.</summary>
    public void Destroy(float delay = 0) => World.Current.DestroyLater(this, delay);

    /// <summary>Leaves its parent at once, so that counts and indexes are right in the next line, then is destroyed.</summary>
    public void DetachAndDestroy()
    {
        if (IsDestroyed) return;
        SetActive(false);
        Reparent(null);
        Destroy();
    }

    /// <summary>Gone when this returns; disable and destroy hooks have run.</summary>
    public void DestroyNow()
    {
        if (IsDestroyed) return;
        _active = false;
        RefreshActive();
        Leave();
        Finish();
    }

    public override string ToString() => Path;

    private SceneObject? FindChild(ReadOnlySpan<char> name)
    {
        foreach (SceneObject child in _children)
            if (!child.IsDestroyed && name.SequenceEqual(child.Name)) return child;
        foreach (SceneObject child in _children)
            if (!child.IsDestroyed && child.Name.Length == 0 && child.FindChild(name) is { } found) return found;
        return null;
    }

    internal void MarkStructure()
    {
        for (SceneObject? at = this; at is not null; at = at.Parent) at.StructureVersion++;
    }

    private void Leave()
    {
        MarkStructure();
        if (Parent is null) World.Current.RemoveRoot(this);
        else Parent._children.Remove(this);
        Parent = null;
    }

    private void Finish()
    {
        IsDestroyed = true;
        for (int i = _children.Count - 1; i >= 0; i--) _children[i].Finish();
        for (int i = _components.Count - 1; i >= 0; i--) _components[i].Finish();
    }

    /// <summary>Everything below is marked before the first hook runs, since hooks look for what is on below them.</summary>
    private void RefreshActive()
    {
        MarkActive();
        TellActive();
    }

    private void MarkActive()
    {
        bool active = _active && !IsDestroyed && (Parent is null || Parent.ActiveInHierarchy);
        if (active == ActiveInHierarchy) return;
        ActiveInHierarchy = active;
        foreach (SceneObject child in _children) child.MarkActive();
    }

    /// <summary>Hooks may open, close or move other objects, so the walk goes over a copy.</summary>
    private void TellActive()
    {
        if (_toldActive == ActiveInHierarchy) return;
        _toldActive = ActiveInHierarchy;
        if (_components.Count > 0)
        {
            using Snapshot<Component> components = Snapshot<Component>.Of(_components);
            foreach (Component component in components.Items) component.SyncRunning();
            if (!ActiveInHierarchy) World.Current.Routines.StopAll(this);
        }
        if (_children.Count == 0) return;
        using Snapshot<SceneObject> children = Snapshot<SceneObject>.Of(_children);
        foreach (SceneObject child in children.Items)
            if (child.Parent == this) child.TellActive();
    }
}

public static class Liveness
{
    /// <summary>The one test for "is there such a thing": a destroyed one counts as none.</summary>
    public static bool IsAlive([NotNullWhen(true)] this SceneObject? o) => o is { IsDestroyed: false };

    public static bool IsAlive([NotNullWhen(true)] this Component? c) => c is { IsDestroyed: false, Object.IsDestroyed: false };
}
