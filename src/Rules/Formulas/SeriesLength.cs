namespace Dravo.Rules;

/// <summary>How many battles two players with several teams fight at most, when each team stays until all of it is beaten.</summary>
public static class SeriesLength
{
    /// <summary>Battles that may end by time with both teams alive: two that only heal themselves would never end.</summary>
    private const int Undecided = 8;

    public static int Most(JsonTree a, JsonTree b) => TeamsOf(a) + TeamsOf(b) - 1 + Undecided;

    private static int TeamsOf(JsonTree side) => side.GetSubJsonTree("formation")?.Count ?? 1;
}
