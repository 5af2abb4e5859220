namespace Dravo.Rules;

/// <summary>What lies on the Spare Shelf, and when it changes.</summary>
public static class SpareOffers
{
    public const int Count = 6;

    /// <summary>Hours of the server's day at which new ones come.</summary>
    public static IReadOnlyList<int> Hours { get; } = [0, 6, 12, 18];
}
