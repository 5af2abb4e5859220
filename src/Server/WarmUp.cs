using System.Reflection;
using System.Runtime.CompilerServices;

namespace Dravo.Server;

/// <summary>
/// A method is compiled when it first runs, and rules run one at a time: when a thousand players come back at once, all of them wait for
/// that. So a server that runs alone compiles its rules before it starts, on all cores.
/// </summary>
internal static class WarmUp
{
    private const BindingFlags Own = BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.DeclaredOnly;

    private static readonly Assembly[] s_rules = [typeof(WarmUp).Assembly, typeof(JsonTree).Assembly];

    public static void CompileRules() =>
        Parallel.ForEach(s_rules.SelectMany(static rules => rules.GetTypes()).Where(static type => !type.ContainsGenericParameters), Compile);

    private static void Compile(Type type)
    {
        foreach (MethodBase method in type.GetMethods(Own).Concat<MethodBase>(type.GetConstructors(Own)))
            if (!method.IsAbstract && !method.ContainsGenericParameters) RuntimeHelpers.PrepareMethod(method.MethodHandle);
    }
}
