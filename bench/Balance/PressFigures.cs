using System.Globalization;
using Dravo.Client;
using Dravo.Engine;

namespace Dravo.Bench.Balance;

/// <summary>
/// What it is worth to press skills at the right moment: by how many percent a team may be weaker and still win as often as one that
/// fights with "Auto". Measured in the campaign's first lands, from the eighth fight on.
/// </summary>
[Figures("press-worth")]
internal sealed class PressFigures : IFigures
{
    private const int Fights = 60;
    private const int Opening = 6;

    private static readonly string[] s_lands = ["campaign-11-boss", "campaign-12", "campaign-13", "campaign-21", "campaign-22", "campaign-23"];

    public async Task Measure(Figures print)
    {
        if (Helpers.IsHelper)
        {
            using ClientHost client = new ClientHost(new World(new GameClock(isManual: true)));
            foreach (Trial trial in Helpers.Own(Trial.All().Where(trial => s_lands.Any(trial.Group.StartsWith) && print.Wants($"press-worth-{trial.Spawn}") && (trial.IsBoss || int.Parse(trial.Spawn, CultureInfo.InvariantCulture) % 3 == 0))))
                print.Print($"press-worth-{trial.Spawn}", 100 * (1 - Even(trial, isPressed: true) / Even(trial, isPressed: false)), "%");
            return;
        }
        List<double> all = [];
        foreach (var line in await Helpers.Run(print.Wanted is [] ? ["press-worth"] : print.Wanted))
        {
            if (line.Split('\t') is not [var name, var value, "%"]) continue;
            all.Add(double.Parse(value, CultureInfo.InvariantCulture));
            print.Print(name, all[^1], "%");
        }
        print.Print("press-worth", all.Average(), "% weaker");
    }

    /// <summary>The heroes' share of the planned strength with which half of the fights are won. It goes down after a win and up after a defeat, by steps that shrink.</summary>
    private static double Even(Trial trial, bool isPressed)
    {
        var (strength, sum, counted) = (0.0, 0.0, 0);
        for (var fight = 1; fight <= Fights; fight++)
        {
            strength += (trial.Fight(2000 + fight, (float)Math.Exp(strength), hands: isPressed ? new GoodHands() : null).IsWon ? -1 : 1) * (fight <= Opening ? 0.1 : 0.3 / Math.Sqrt(fight));
            if (fight * 3 > Fights) (sum, counted) = (sum + strength, counted + 1);
        }
        return Math.Exp(sum / counted);
    }
}
