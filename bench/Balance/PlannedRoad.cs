using System.Globalization;
using Dravo.Engine;

namespace Dravo.Bench.Balance;

/// <summary>How far a player should be after some days: "The player's road" in the book of numbers, where people keep it.</summary>
internal sealed record PlannedRoad(int Day, int Level, int Heroes, int Power, int Cleared)
{
    public static IReadOnlyList<PlannedRoad> Days { get; } = [.. File.ReadLines(ContentFolder.At("..", "tools", "economy", "economy.md"))
        .Where(static line => line.StartsWith("| Day ", StringComparison.Ordinal) && char.IsDigit(line[6])).Select(Read)];

    public static PlannedRoad On(int day) => Days.First(planned => planned.Day == day);

    /// <summary>| Day 1 | 19 | 7 | 1,300 | 31 | what is new |</summary>
    private static PlannedRoad Read(string line)
    {
        int[] numbers = [.. line.Split('|').Skip(1).Take(5)
            .Select(static cell => int.Parse(cell.Replace("Day", ""), NumberStyles.Number, CultureInfo.InvariantCulture))];
        return new PlannedRoad(numbers[0], numbers[1], numbers[2], numbers[3], numbers[4]);
    }
}
