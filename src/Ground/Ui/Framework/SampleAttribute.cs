namespace Dravo.Client;

/// <summary>
/// Marks a static method of a screen that opens it as the game does, with something to show. The test of all screens and
/// <c>./shots</c> use it; a screen without one is opened by its name alone.
/// </summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class SampleAttribute : Attribute;
