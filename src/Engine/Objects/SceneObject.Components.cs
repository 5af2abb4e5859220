namespace Dravo.Engine;

public sealed partial class SceneObject
{
    private readonly List<Component> _components = [];

    /// <summary>In order of attachment, those marked for destruction included.</summary>
    public IReadOnlyList<Component> Components => _components;

    /// <summary>Adds a component; its created hook has run when this returns.</summary>
    public T AddComponent<T>() where T : Component, new() => (T)AddComponent(new T());

    public Component AddComponent(Type type) => AddComponent((Component)Activator.CreateInstance(type, nonPublic: true)!);

    /// <summary>The first component of a class or interface, or none.</summary>
    public T? GetComponent<T>() where T : class
    {
        foreach (Component component in _components)
            if (component is T found && !component.IsDestroyed) return found;
        return null;
    }

    public Component? GetComponent(Type type)
    {
        foreach (Component component in _components)
            if (type.IsInstanceOfType(component) && !component.IsDestroyed) return component;
        return null;
    }

    public IEnumerable<T> GetComponents<T>() where T : class =>
        _components.Where(c => !c.IsDestroyed).OfType<T>().ToArray();

    public T GetOrAddComponent<T>() where T : Component, new() => GetComponent<T>() ?? AddComponent<T>();

    /// <summary>
    /// The object itself first, then depth first; without what is switched off there, unless asked otherwise. Whether something
    /// above is off doesn't matter: an answer may reach a row of a screen that has closed.
    /// </summary>
    public T? GetComponentInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveSelf) return null;
        if (GetComponent<T>() is { } own) return own;
        foreach (SceneObject child in _children)
            if (child.GetComponentInChildren<T>(includeInactive) is { } found) return found;
        return null;
    }

    public List<T> GetComponentsInChildren<T>(bool includeInactive = false) where T : class
    {
        List<T> found = new List<T>();
        CollectInChildren(found, includeInactive);
        return found;
    }

    /// <summary>The same into a list that the caller keeps, for code that runs every frame.</summary>
    public void GetComponentsInChildren<T>(List<T> found, bool includeInactive = false) where T : class
    {
        found.Clear();
        CollectInChildren(found, includeInactive);
    }

    private void CollectInChildren<T>(List<T> found, bool includeInactive) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy) return;
        foreach (Component component in _components)
            if (component is T wanted && !component.IsDestroyed) found.Add(wanted);
        foreach (SceneObject child in _children) child.CollectInChildren(found, includeInactive);
    }

    /// <summary>The nearest one on the object itself or above it.</summary>
    public T? GetComponentInParent<T>() where T : class
    {
        for (SceneObject? at = this; at is not null; at = at.Parent)
            if (at.GetComponent<T>() is { } found) return found;
        return null;
    }

    internal void Remove(Component component)
    {
        _components.Remove(component);
        MarkStructure();
    }

    internal Component AddComponent(Component component, bool create = true)
    {
        component.Attach(this);
        _components.Add(component);
        MarkStructure();
        if (create) component.Create();
        return component;
    }
}
