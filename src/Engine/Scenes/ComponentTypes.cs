/*
 * Turns a class name and JSON values into a component on a scene object. Add looks up the type
 * with Find, attaches it, then writes each value by reflection through Set, where Read converts it
 * to the member's type. Find fills a shared table by scanning assemblies when a name is missing,
 * and throws if the scan does not bring it.
 */
using System.Reflection;
using System.Text.Json;

namespace Dravo.Engine.Scenes;

/// <summary>
/// Finds components by the name of their class for our own descriptions, and sets their <see cref="LayoutAttribute"/> members.
/// Names from outside never come here.
/// </summary>
public static class ComponentTypes
{
    /// <summary>
    /// Keyed by the bare class name, without its namespace; the first type found keeps the name.
    /// Touched only under the lock in Find.
    /// </summary>
    private static readonly Dictionary<string, Type> s_types = [];

    public static Component Add(SceneObject owner, string name, IReadOnlyDictionary<string, JsonElement> values, Func<string, SceneObject?> findObject)
    {
        Component component = owner.AddComponent(Find(name));
        foreach ((string member, JsonElement value) in values) Set(component, member, value, findObject);
        return component;
    }

    private static Type Find(string name)
    {
        lock (s_types)
        {
            // Other parts of the program may have been loaded since the last look.
            if (!s_types.ContainsKey(name)) Scan();
            return s_types.TryGetValue(name, out Type? type) ? type : throw new UnknownNameException("component", name);
        }
    }

    private static void Scan()
    {
        HashSet<Assembly> own = new HashSet<Assembly>();
        foreach (Assembly assembly in AppDomain.CurrentDomain.GetAssemblies()) Collect(assembly, own);
        foreach (Type type in own.SelectMany(assembly => assembly.GetTypes()))
            if (!type.IsAbstract && type.IsSubclassOf(typeof(Component))) s_types.TryAdd(type.Name, type);
    }

    /// <summary>Assemblies are loaded when they are first used, and a scene may come before that.</summary>
    private static void Collect(Assembly assembly, HashSet<Assembly> own)
    {
        // Add returns false for an assembly already seen, which ends the recursion when references
        // meet again.
        if (!IsOurs(assembly.GetName()) || !own.Add(assembly)) return;
        foreach (AssemblyName used in assembly.GetReferencedAssemblies())
            if (IsOurs(used)) Collect(Assembly.Load(used), own);
    }

    private static bool IsOurs(AssemblyName name) => name.Name!.StartsWith("Dravo", StringComparison.Ordinal);

    private static void Set(Component component, string name, JsonElement value, Func<string, SceneObject?> findObject)
    {
        const BindingFlags all = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        Type type = component.GetType();
        // A field goes before a property of the same name. Private members of a base class are not
        // found from the derived type.
        MemberInfo? member = (MemberInfo?)type.GetField(name, all) ?? type.GetProperty(name, all);
        // Without the attribute a member counts as unknown, so descriptions can set only what is
        // marked.
        if (member is null || !member.IsDefined(typeof(LayoutAttribute))) throw new UnknownNameException($"setting of {type.Name}", name);
        if (member is FieldInfo field) field.SetValue(component, Read(field.FieldType, value, findObject));
        else ((PropertyInfo)member).SetValue(component, Read(((PropertyInfo)member).PropertyType, value, findObject));
    }

    private static object? Read(Type type, JsonElement value, Func<string, SceneObject?> findObject)
    {
        // The text is the name of another object, and findObject may yield null for it.
        if (type == typeof(SceneObject)) return findObject(value.GetString()!);
        if (type == typeof(Vector4)) return Gradient.Parse(value.GetString()!);
        return JsonFile.Convert(value, type);
    }
}
