using System.Globalization;
using Dravo.Client;
using Dravo.Engine;

namespace Dravo.Bench.Battle;

/// <summary>
/// Who wins fair fights. DRAVO_FIGHTS says how many are fought and DRAVO_SEED which; a thousand tell a hero's rate to within
/// three percent.
/// </summary>
[Figures("rates")]
internal sealed class RateFigures : IFigures
{
    public Task Measure(Figures print)
    {
        using ClientHost client = new ClientHost(new World(new GameClock(isManual: true)));
        (int fights, uint seed) = (Setting("DRAVO_FIGHTS", 200), (uint)Setting("DRAVO_SEED", 1));
        WinRates rates = WinRates.Of(fights, seed);
        print.Print("rates-battle", rates.MedianLength, "s");
        foreach ((string who, float won) in rates.All) print.Print("rates-" + who.Replace(' ', '-'), 100 * won, "%");
        for (int talent = 1; talent <= 6; talent++)
            print.Print($"rates-mixed-against-six-of-{talent}", 100 * WinRates.OfMixedTeams(talent, fights / 5, seed), "%");
        return Task.CompletedTask;
    }

    private static int Setting(string name, int normal) =>
        int.TryParse(Environment.GetEnvironmentVariable(name), CultureInfo.InvariantCulture, out int set) ? set : normal;
}
