using System.Collections.Frozen;
using System.Reflection;

namespace Dravo.Engine;

/// <summary>
/// Names a value of the tables that a class stands for, so that the value leads to the class. One class may stand for several.
/// </summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true, Inherited = false)]
public abstract class NameMarkAttribute(string name) : Attribute
{
    public string Name => name;
}

/// <summary>
/// Finds classes by an attribute, so that a feature announces itself and no list has to be edited. The assembly is walked
/// once for each attribute.
/// </summary>
public static class MarkedTypes
{
    private static readonly Dictionary<(Assembly, Type), object> s_found = [];

    /// <summary>All classes of an assembly with the attribute, in the order of their names.</summary>
    public static IReadOnlyList<(Type Type, TAttribute Mark)> In<TAttribute>(Assembly assembly) where TAttribute : Attribute
    {
        lock (s_found)
        {
            if (s_found.TryGetValue((assembly, typeof(TAttribute)), out object? known)) return (List<(Type, TAttribute)>)known;
            List<(Type, TAttribute)> found = new List<(Type, TAttribute)>();
            foreach (Type type in assembly.GetTypes().OrderBy(static t => t.FullName, StringComparer.Ordinal))
                foreach (TAttribute mark in type.GetCustomAttributes<TAttribute>(inherit: false)) found.Add((type, mark));
            s_found[(assembly, typeof(TAttribute))] = found;
            return found;
        }
    }

    /// <summary>Stops the start when two classes claim one name, before anybody looks for either.</summary>
    public static void CheckNames(params IEnumerable<Assembly> assemblies)
    {
        Dictionary<(Type, string), Type> owners = new Dictionary<(Type, string), Type>();
        foreach ((Type type, NameMarkAttribute mark) in assemblies.SelectMany(In<NameMarkAttribute>))
            if (!owners.TryAdd((mark.GetType(), mark.Name), type))
                throw new InvalidOperationException($"{type.Name} and {owners[(mark.GetType(), mark.Name)].Name} both stand for {mark.Name}");
    }

    /// <summary>The classes by the names that they stand for. Two of one name stop the start.</summary>
    public static FrozenDictionary<string, Type> ByName<TMark>(params IEnumerable<Assembly> assemblies) where TMark : NameMarkAttribute
    {
        Dictionary<string, Type> found = new Dictionary<string, Type>();
        foreach ((Type type, NameMarkAttribute mark) in assemblies.SelectMany(In<NameMarkAttribute>))
            if (mark is TMark && !found.TryAdd(mark.Name, type)) throw new InvalidOperationException($"{type.Name} and {found[mark.Name].Name} both stand for {mark.Name}");
        return found.ToFrozenDictionary();
    }

    /// <summary>The same, ready to be made: each class has a constructor of these parameters.</summary>
    public static FrozenDictionary<string, ConstructorInvoker> MakersByName<TMark>(IEnumerable<Assembly> assemblies, params Type[] parameters) where TMark : NameMarkAttribute =>
        ByName<TMark>(assemblies).ToFrozenDictionary(static named => named.Key, named => ConstructorInvoker.Create(
            named.Value.GetConstructor(parameters) ?? throw new InvalidOperationException($"{named.Value.Name} has no constructor of {string.Join(", ", parameters.Select(static t => t.Name))}")));
}
