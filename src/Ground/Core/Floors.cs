using System.Reflection;

namespace Dravo.Client;

/// <summary>
/// The client's assemblies, from the ground up. Screens, game states and controllers are found in all of them, though none
/// knows the floors above it.
/// </summary>
public static class Floors
{
    public static IReadOnlyList<Assembly> All { get; private set; } = [typeof(Floors).Assembly];

    /// <summary>Before anybody looks for a class.</summary>
    public static void Add(Assembly floor)
    {
        if (!All.Contains(floor)) All = [.. All, floor];
    }
}
