namespace Dravo.Server.Endpoints;

/// <summary>
/// Marks a method of a <see cref="Module"/> that carries out work of one kind when its time has come. It takes a
/// <see cref="WorldCall"/> and the tree that was stored with the work.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class DueAttribute(string kind) : Attribute
{
    public string Kind { get; } = kind;
}
