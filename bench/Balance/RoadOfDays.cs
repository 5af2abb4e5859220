using System.Globalization;
using Dravo.Client;

namespace Dravo.Bench.Balance;

/// <summary>
/// A player without a window goes the road of the first weeks: "bench days" plays thirty of them, DRAVO_DAYS says otherwise. What he has reached stands
/// beside what the book of numbers expects.
/// </summary>
[Figures("days")]
internal sealed class RoadOfDays : IFigures
{
    private const int Month = 30;

    /// <summary>"The player's road" in tools/economy/economy.md.</summary>
    private static readonly (int Day, int Level, int Heroes, int Power, int Cleared)[] s_planned =
        [(1, 19, 7, 1300, 31), (2, 26, 8, 2200, 64), (7, 45, 10, 4600, 112), (14, 58, 14, 7700, 144), (30, 76, 18, 13700, 184), (60, 90, 23, 21000, 224), (80, 97, 24, 24900, 240), (107, 100, 25, 27000, 240)];

    public Task Measure(Figures print)
    {
        var days = int.TryParse(Environment.GetEnvironmentVariable("DRAVO_DAYS"), CultureInfo.InvariantCulture, out var asked) ? asked : Month;
        using OwnWorld world = new OwnWorld();
        RoadPlayer player = new RoadPlayer();
        while (player.Day < days)
        {
            player.PlayDay();
            Console.Error.WriteLine(player);
            if (player.Defeats.Count > 0) Console.Error.WriteLine("  lost: " + string.Join(", ", player.Defeats));
            if (s_planned.Any(planned => planned.Day == player.Day) || player.Day % 10 == 0) Console.Error.WriteLine("  power: " + RoadPlayer.Gains);
            if (s_planned.Any(planned => planned.Day == player.Day))
                Console.Error.WriteLine("  coins: " + string.Join(", ", Orders.Coins.OrderByDescending(static way => way.Value).Select(static way => $"{way.Key} {way.Value}")));
            foreach (var planned in s_planned.Where(planned => planned.Day == player.Day))
            {
                Compare("level", player.Level, planned.Level);
                Compare("heroes", player.Heroes, planned.Heroes);
                Compare("power", player.Power, planned.Power);
                Compare("cleared", player.Cleared, planned.Cleared);
            }
        }
        print.Print("days-held-up", player.Wall.Days, $"days by {player.Wall.Level}");
        print.Print("days-lost-at-first", 100.0 * player.LostAtFirst / player.NewLevels, "% of new levels");
        return Task.CompletedTask;

        void Compare(string what, double reached, int wanted) => print.Print($"days-{player.Day}-{what}", 100 * reached / wanted, "% of the plan");
    }
}
