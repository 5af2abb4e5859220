using System.Reflection;

namespace Dravo.Engine;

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
            var found = new List<(Type, TAttribute)>();
            foreach (Type type in assembly.GetTypes().OrderBy(static t => t.FullName, StringComparer.Ordinal))
                foreach (TAttribute mark in type.GetCustomAttributes<TAttribute>(inherit: false)) found.Add((type, mark));
            s_found[(assembly, typeof(TAttribute))] = found;
            return found;
        }
    }
}
