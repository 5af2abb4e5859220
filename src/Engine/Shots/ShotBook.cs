/*
 * Searches the given assemblies by reflection for public static methods that carry a
 * ShotAttribute, and returns them by shot name in ordinal order.
 */
using System.Reflection;

namespace Dravo.Engine.Shots;

/// <summary>Finds all methods with a <see cref="ShotAttribute"/>. Two pictures of one name are a mistake.</summary>
public static class ShotBook
{
    public static SortedDictionary<string, MethodInfo> Collect(params ReadOnlySpan<Assembly> assemblies)
    {
        SortedDictionary<string, MethodInfo> shots = new SortedDictionary<string, MethodInfo>(StringComparer.Ordinal);
        foreach (Assembly assembly in assemblies)
        {
            foreach (MethodInfo method in assembly.GetTypes().SelectMany(type => type.GetMethods(BindingFlags.Static | BindingFlags.Public)))
            {
                // TryAdd runs only for marked methods. It gives false when the name is taken, in
                // this assembly or an earlier one, and the whole collection then fails.
                if (method.GetCustomAttribute<ShotAttribute>() is { } shot && !shots.TryAdd(shot.Name, method))
                {
                    throw new InvalidDataException($"two shots are called '{shot.Name}': {method.DeclaringType}.{method.Name}");
                }
            }
        }
        return shots;
    }
}
