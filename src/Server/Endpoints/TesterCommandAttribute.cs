namespace Dravo.Server.Endpoints;

/// <summary>Marks a method of a <see cref="Module"/> that testers reach by name from their console; it takes a <see cref="PlayerCall"/>.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class TesterCommandAttribute(string name) : Attribute
{
    public string Name { get; } = name;
}
