namespace Dravo.Engine.Ui;

/// <summary>
/// Gives a component a name of its own in templates: <c>[Element("list")]</c> makes <c>&lt;list/&gt;</c> an object with a
/// widget and this component. Attributes set its layout members.
/// </summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class ElementAttribute(string name) : Attribute
{
    public string Name => name;

    /// <summary>The element that gives the object its other components.</summary>
    public string Base { get; init; } = "box";

    /// <summary>The member that takes the element's one child as a template to be copied. None: children are children.</summary>
    public string? Template { get; init; }
}
