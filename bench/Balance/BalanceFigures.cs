using Dravo.Client;
using Dravo.Engine;

namespace Dravo.Bench.Balance;

/// <summary>
/// How many battles against monsters teams win that are weaker than planned, as strong, or stronger, and how long the planned
/// ones take. "bench campaign-41" measures one dungeon in seconds, "bench tune campaign-41" finds the right strength of its monsters.
/// </summary>
[Figures("campaign")]
[Figures("tower")]
[Figures("fields")]
[Figures("caves")]
internal sealed class BalanceFigures : IFigures
{
    private const int Fights = 40;

    private static readonly (int Percent, string Name)[] s_strengths = [(75, "won-at-75"), (100, "won-at-100"), (125, "won-at-125")];

    public async Task Measure(Figures print)
    {
        if (Helpers.IsHelper)
        {
            using ClientHost client = new ClientHost(new World(new GameClock(isManual: true)));
            foreach (IGrouping<string, Trial> group in Helpers.Own(Trial.All().GroupBy(static trial => trial.Group).Where(group => print.Wants(group.Key)))) Measure(print, group.Key, [.. group]);
            return;
        }
        await Helpers.Relay(print, print.Wanted is [] ? ["campaign", "tower", "fields", "caves"] : print.Wanted);
    }

    private static void Measure(Figures print, string group, Trial[] trials)
    {
        var rounds = (Fights + trials.Length - 1) / trials.Length;
        foreach ((int percent, string name) in s_strengths)
        {
            (bool IsWon, float Seconds)[] fights = [.. Enumerable.Range(1, rounds).SelectMany(seed => trials.Select(trial => trial.Fight(seed, percent / 100f)))];
            print.Print($"{group}-{name}", 100 * fights.Average(static fight => fight.IsWon ? 1 : 0), "%");
            if (percent == 100) print.Print($"{group}-seconds", fights.Average(static fight => fight.Seconds), "s a battle");
        }
    }
}
