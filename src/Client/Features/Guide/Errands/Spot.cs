namespace Dravo.Client;

/// <summary>What can be pressed.</summary>
/// <param name="Screen">Empty for the page that was asked about.</param>
internal sealed record Spot(string Screen, string Widget)
{
    /// <summary>Whoever stands there is to be left alone, for now or altogether.</summary>
    public static readonly Spot None = new("", "");

    /// <summary>Nothing is left to be done on the page.</summary>
    public bool IsWayOut { get; init; }

    public static implicit operator Spot?(string? widget) => widget is null ? null : new Spot("", widget);
}
