namespace Dravo.Client;

/// <summary>
/// Puts a controller on the player's object. The order is fixed, since the start hooks run in it and read each other.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ActorComponentAttribute(int order) : Attribute
{
    public int Order { get; } = order;

    /// <summary>All such controllers, first to last. Two with one number stop the start.</summary>
    public static IReadOnlyList<Type> InOrder { get; } = Collect();

    private static List<Type> Collect()
    {
        SortedDictionary<int, Type> sorted = new SortedDictionary<int, Type>();
        foreach ((Type type, ActorComponentAttribute mark) in MarkedTypes.In<ActorComponentAttribute>(typeof(ActorComponentAttribute).Assembly))
            if (!sorted.TryAdd(mark.Order, type))
                throw new InvalidOperationException($"{type.Name} and {sorted[mark.Order].Name} both are number {mark.Order} on the player's object");
        return [.. sorted.Values];
    }
}
