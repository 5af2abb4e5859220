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
        foreach ((Type type, ActorComponentAttribute mark) in Floors.All.SelectMany(MarkedTypes.In<ActorComponentAttribute>))
            if (!sorted.TryAdd(mark.Order, (type, mark.Platform)))
                throw new InvalidOperationException($"{type.Name} and {sorted[mark.Order].Type.Name} both are number {mark.Order} on the player's object");
        return sorted;
    }
}
