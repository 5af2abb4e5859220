/*
 * Clones a tree of objects in passes, so that references between its parts can be redirected.
 * CopyTree first makes the objects and components and notes each original with its copy in a
 * dictionary. CopyMembers then takes over the marked members, and Translate looks up each
 * reference in that dictionary. Only after that does CreateAll run the created hooks, and last the
 * copy gets its parent and its active state. The order matters: a hook that ran sooner would see
 * members not yet set.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;

namespace Dravo.Engine;

/// <summary>
/// Marks a field or property that a template sets and a copy takes over. All else of a component starts fresh in a copy.
/// </summary>
[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public sealed class LayoutAttribute : Attribute;

/// <summary>Copies an object with all below it. References to things inside point into the copy.</summary>
public static class Copying
{
    /// <summary>
    /// Reflection is slow, so the marked members are looked up once for a type and kept.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, MemberInfo[]> s_members = new();

    /// <summary>A copy below a parent (none: at the top level), with the original's local pose and own active state.</summary>
    public static SceneObject Clone(this SceneObject original, SceneObject? parent = null)
    {
        // Compares by identity, so that two originals that count as equal still get a copy each.
        Dictionary<object, object> copies = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        // Built inactive, so that no hook runs before the copy is whole.
        SceneObject copy = CopyTree(original, null, copies);
        // Waits until the whole tree is copied, as a member may point to an object that comes
        // later in it.
        foreach ((object from, object to) in copies)
            if (from is Component source) CopyMembers(source, (Component)to, copies);
        // The root is still inactive, so the created hooks run here, while the enabled hooks wait
        // for the root to be switched on.
        CreateAll(copy);
        copy.Reparent(parent, keepWorldPose: false);
        copy.SetActive(original.ActiveSelf);
        return copy;
    }

    private static SceneObject CopyTree(SceneObject original, SceneObject? parent, Dictionary<object, object> copies)
    {
        SceneObject copy = new SceneObject(original.Name, parent)
        {
            Tag = original.Tag,
            Layer = original.Layer,
            LocalPosition = original.LocalPosition,
            LocalRotation = original.LocalRotation,
            LocalScale = original.LocalScale,
        };
        // Switches off the root alone; objects below keep their own switch, which has no effect
        // until the root is on.
        copy.SetActive(parent is not null && original.ActiveSelf);
        copies.Add(original, copy);
        // Destroyed components and children get no copy and no entry, so a reference to one goes
        // on pointing to the original.
        foreach (Component component in original.Components)
            if (!component.IsDestroyed)
                copies.Add(component, copy.AddComponent((Component)Activator.CreateInstance(component.GetType(), nonPublic: true)!, create: false));
        foreach (SceneObject child in original.Children)
            if (!child.IsDestroyed) CopyTree(child, copy, copies);
        return copy;
    }

    /// <summary>
    /// Goes from the top down: an object's components are created before those of its children.
    /// </summary>
    internal static void CreateAll(SceneObject copy)
    {
        for (int i = 0; i < copy.Components.Count; i++) copy.Components[i].Create();
        for (int i = 0; i < copy.ChildCount; i++) CreateAll(copy.Child(i));
    }

    private static void CopyMembers(Component from, Component to, Dictionary<object, object> copies)
    {
        // Runs no hook yet, because SyncRunning does nothing before Create.
        to.Enabled = from.Enabled;
        foreach (MemberInfo member in s_members.GetOrAdd(from.GetType(), FindMembers))
        {
            if (member is FieldInfo field) field.SetValue(to, Translate(field.GetValue(from), copies));
            else if (member is PropertyInfo property) property.SetValue(to, Translate(property.GetValue(from), copies));
        }
        // Comes after this component's own members are set; those of other copies may still be
        // missing.
        to.OnCopied(from);
    }

    /// <summary>
    /// Things inside the tree become their copies, things outside stay shared. A list is rebuilt,
    /// so changing it in the copy leaves the original's alone: [inner, outer] becomes [copy of
    /// inner, outer]. Lists within lists are treated likewise.
    /// </summary>
    private static object? Translate(object? value, Dictionary<object, object> copies)
    {
        // A struct is taken over whole; references within it are not translated.
        if (value is null or string || value.GetType().IsValueType) return value;
        if (copies.TryGetValue(value, out object? copy)) return copy;
        if (value is not IList list) return value;
        // An array is made at full length and filled by index. Another list needs a constructor
        // without parameters and grows by Add.
        IList items = (IList)(value is Array array
            ? Array.CreateInstance(array.GetType().GetElementType()!, array.Length)
            : Activator.CreateInstance(value.GetType())!);
        for (int i = 0; i < list.Count; i++)
            if (value is Array) items[i] = Translate(list[i], copies);
            else items.Add(Translate(list[i], copies));
        return items;
    }

    /// <summary>
    /// Goes through the classes one by one, because reflection on a derived class doesn't show the
    /// private fields of its bases. Inserting at the front puts base members first: for C on B on
    /// Component, the members of B are set before those of C.
    /// </summary>
    private static MemberInfo[] FindMembers(Type type)
    {
        const BindingFlags own = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
        List<MemberInfo> found = new List<MemberInfo>();
        for (Type? at = type; at is not null && at != typeof(Component); at = at.BaseType)
            found.InsertRange(0, at.GetMembers(own).Where(m => m.IsDefined(typeof(LayoutAttribute))));
        return [.. found];
    }
}
