namespace Dravo.Server.Endpoints;

/// <summary>
/// Marks a method of a <see cref="Module"/> that answers a browser, or another server that calls back. It takes a
/// <see cref="PageCall"/>, is open to anyone and checks for itself; its text is a page when it begins with a tag.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class PageAttribute(string path) : Attribute
{
    public string Path { get; } = path;
}
