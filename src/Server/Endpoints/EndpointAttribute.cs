namespace Dravo.Server.Endpoints;

/// <summary>
/// Marks a method of a <see cref="Module"/> that answers a request. A method that takes a <see cref="PlayerCall"/> is only
/// reached with a live session; one that takes an <see cref="OpenCall"/> is open to anyone and checks for itself.
/// </summary>
[AttributeUsage(AttributeTargets.Method, AllowMultiple = true)]
public sealed class EndpointAttribute(string path) : Attribute
{
    public string Path { get; } = path;

    /// <summary>A fight begins here, or the place where the next one begins is changed. Whatever the player has left open before is over then.</summary>
    public bool BeginsFight { get; init; }

    /// <summary>A battle has ended: <see cref="PlayerCall.Verdict"/> tells how.</summary>
    public bool EndsFight { get; init; }
}
