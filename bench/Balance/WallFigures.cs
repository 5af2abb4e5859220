using Dravo.Client;
using Dravo.Engine;
using Dravo.Rules;

namespace Dravo.Bench.Balance;

/// <summary>
/// Names each battle that stops the heroes whom everybody gets, with the strength that the plan gives them there, though they would win what lies
/// behind it. "bench walls-tower" looks at one road, "bench walls-tower-tower_10" at one place.
/// </summary>
[Figures("walls")]
internal sealed class WallFigures : IFigures
{
    private const int Fights = 10;
    private const int Few = 3;
    private const int Ahead = 5;
    private const int Most = 7;

    private const int Raised = 3;
    private const float Spare = 0.7f; // SPARE_LEVEL in tools/economy/road.py

    private static readonly string[] s_roads = ["campaign", "tower", "watch", "fields", "caves"];

    public async Task Measure(Figures print)
    {
        if (Helpers.IsHelper)
        {
            using ClientHost client = new ClientHost(new World(new GameClock(isManual: true)));
            foreach (string road in s_roads) Look(print, road, [.. Trial.All().Concat(Trial.Watch()).Where(trial => trial.Group.StartsWith(road))]);
            return;
        }
        List<string> walls = await Helpers.Run(print.Wanted is [] ? ["walls"] : print.Wanted);
        Helpers.Print(print, walls);
        foreach (string road in s_roads.Where(road => print.Wants($"walls-{road}")))
            Console.WriteLine($"walls-{road}\t{walls.Count(wall => wall.StartsWith($"walls-{road}"))}\tplaces stop people");
    }

    private static void Look(Figures print, string road, Trial[] places)
    {
        foreach (int place in Helpers.Own(Enumerable.Range(0, places.Length).Where(place => print.Wants($"walls-{road}-{places[place].Spawn}"))))
        {
            Trial trial = places[place];
            int level = trial.Level - trial.Ahead;
            if (Won(trial, level, Few + 1) is var won && won > Few) continue;
            Trial[] behind = [.. places.Skip(place + 1).Take(Ahead)];
            double next = behind.Length == 0 ? 0 : behind.Average(other => Won(other, level, Fights));
            if (next >= Most) print.Print($"walls-{road}-{trial.Spawn}", won, $"of ten won at level {level}, and {next:0.#} of ten behind it");
        }
    }

    /// <param name="enough">Nobody needs to see more wins.</param>
    private static int Won(Trial trial, int level, int enough)
    {
        int won = 0;
        for (int seed = 1; seed <= Fights && won < enough; seed++)
            if (trial.IsWonBy(seed, level, Team(trial, level))) won++;
        return won;
    }

    /// <summary>Where three teams are asked for, the best twelve share two of the battles: half of each team are those who are raised less.</summary>
    private static IEnumerable<(string, int)> Team(Trial trial, int level) =>
        trial.Given().Select((hero, number) => (hero, trial.IsOfThree && number >= Raised ? (int)(Spare * level) : level));
}
