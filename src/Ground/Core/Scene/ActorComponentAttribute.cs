namespace Dravo.Client;

/// <summary>
/// Puts a controller on the player's object. The order is fixed, since the start hooks run in it and read each other.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ActorComponentAttribute(int order) : Attribute
{
    /// <summary>Two with one number stop the start.</summary>
    private static readonly SortedDictionary<int, (Type Type, string Platform)> s_all = Collect();

    public int Order { get; } = order;

    /// <summary>Only players who sign in through this platform get it; empty for all.</summary>
    public string Platform { get; init; } = "";

    /// <summary>All controllers of a player here, first to last.</summary>
    public static IEnumerable<Type> InOrder =>
        s_all.Values.Where(static one => one.Platform.Length == 0 || one.Platform == ResourceManager.serverConfig.GetString("login_platform")).Select(static one => one.Type);

    private static SortedDictionary<int, (Type Type, string Platform)> Collect()
    {
        SortedDictionary<int, (Type Type, string Platform)> sorted = [];
        List<string> twins = [];
        foreach ((Type type, ActorComponentAttribute mark) in Floors.All.SelectMany(MarkedTypes.In<ActorComponentAttribute>))
            if (!sorted.TryAdd(mark.Order, (type, mark.Platform))) twins.Add($"{type.Name} and {sorted[mark.Order].Type.Name} both are number {mark.Order} on the player's object");
        if (twins.Count == 0) return sorted;
        int last = sorted.Keys.Max();
        throw new InvalidOperationException($"{string.Join("; ", twins)}. Free are {string.Join(", ", Enumerable.Range(1, last).Except(sorted.Keys).Append(last + 1))} and all above");
    }
}
