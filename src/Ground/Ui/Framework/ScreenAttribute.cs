namespace Dravo.Client;

/// <summary>
/// The name under which a screen is opened. Its template lies beside the class, as Name.ui.xml.
/// A class may serve several names.
/// </summary>
[AttributeUsage(AttributeTargets.Class, AllowMultiple = true)]
public sealed class ScreenAttribute(string name) : Attribute
{
    public string Name => name;
}
