using System.Globalization;
using Dravo.Client;

namespace Dravo.Bench.Balance;

/// <summary>
/// A player without a window goes the road of the first weeks: "bench days" plays thirty-five of them, DRAVO_DAYS says otherwise. What he has reached stands
/// beside what the book of numbers expects ("days"), and what he has done beside all that the game asks for ("goals").
/// </summary>
[Figures("days")]
[Figures("goals")]
internal sealed class RoadOfDays : IFigures
{
    private const int Weeks = 35;

    public Task Measure(Figures print)
    {
        var days = Asked("DRAVO_DAYS", Weeks);
        using OwnWorld world = new OwnWorld(seed: (ulong)Asked("DRAVO_SEED", 1));
        GoalBook goals = new GoalBook(world.Server.World);
        RoadPlayer player = new RoadPlayer();
        while (player.Day < days)
        {
            player.PlayDay();
            Console.Error.WriteLine(player);
            if (player.Defeats.Count > 0) Console.Error.WriteLine("  lost: " + string.Join(", ", player.Defeats));
            if (goals.EndDay(player.Level) is { Count: > 0 } missed) Console.Error.WriteLine("  quests not done: " + string.Join(", ", missed));
            if (PlannedRoad.Days.Any(planned => planned.Day == player.Day) || player.Day % 10 == 0) Console.Error.WriteLine("  power: " + RoadPlayer.Gains);
            if (PlannedRoad.Days.Any(planned => planned.Day == player.Day))
                Console.Error.WriteLine("  coins: " + string.Join(", ", Orders.Coins.OrderByDescending(static way => way.Value).Select(static way => $"{way.Key} {way.Value}")));
            foreach (PlannedRoad planned in PlannedRoad.Days.Where(planned => planned.Day == player.Day))
            {
                Compare("level", player.Level, planned.Level);
                Compare("heroes", player.Heroes, planned.Heroes);
                Compare("power", player.Power, planned.Power);
                Compare("cleared", player.Cleared, planned.Cleared);
            }
        }
        goals.Print(print);
        print.Print("days-held-up", player.Wall.Days, $"days by {player.Wall.Level}");
        print.Print("days-lost-at-first", 100.0 * player.LostAtFirst / player.NewLevels, "% of new levels");
        print.Print("days-lost-on-green", player.Misled, "of them looked easy");
        return Task.CompletedTask;

        static int Asked(string name, int usual) => int.TryParse(Environment.GetEnvironmentVariable(name), CultureInfo.InvariantCulture, out var asked) ? asked : usual;

        void Compare(string what, double reached, int wanted) => print.Print($"days-{player.Day}-{what}", 100 * reached / wanted, "% of the plan");
    }
}
