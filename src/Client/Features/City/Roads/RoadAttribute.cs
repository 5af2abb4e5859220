namespace Dravo.Client;

/// <summary>
/// A static method that leads the player somewhere: [Road("goblin")] stands in the feature's own folder, buttons, buildings
/// and quests know only the name. The method may take the parameters (a JsonTree), and may be a routine that ends on arrival.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class RoadAttribute(string name) : Attribute
{
    public string Name => name;

    /// <summary>The row of table "feature" that must be open, where it is not the one of the road's own name.</summary>
    public string? Feature { get; init; }
}
