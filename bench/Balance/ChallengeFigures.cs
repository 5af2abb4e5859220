using Dravo.Client;
using Dravo.Rules;

namespace Dravo.Bench.Balance;

/// <summary>
/// How far players get in a march and with the day's watches over the pie when their heroes have less strength, or more, than the
/// opponents are made for. "bench march-60" measures one level.
/// </summary>
[Figures("march")]
[Figures("pie")]
internal sealed class ChallengeFigures : IFigures
{
    private const double PlannedCrumbs = 300;

    private static readonly int[] s_levels = [25, 42, 60, 85];
    private static readonly int[] s_strengths = [75, 100, 125];
    private static readonly string[] s_properties = ["attack", "max_hp", "physical_defense", "magical_defense"];

    private static JsonTree Record => Orders.Record;

    public async Task Measure(Figures print)
    {
        if (!Helpers.IsHelper)
        {
            await Helpers.Relay(print, print.Wanted is [] ? ["march", "pie"] : print.Wanted);
            return;
        }
        foreach (var (level, percent) in Helpers.Own(s_levels.SelectMany(static level => s_strengths.Select(percent => (level, percent)))))
        {
            if (print.Wants($"march-{level}")) print.Print($"march-{level}-won-at-{percent}", Play(level, percent, March), "% of the battles");
            if (print.Wants($"pie-{level}")) print.Print($"pie-{level}-crumbs-at-{percent}", Play(level, percent, Watch), "% of a day's crumbs");
        }
    }

    private static double Play(int level, int percent, Func<double> challenge)
    {
        using OwnWorld world = new OwnWorld($"{level}");
        foreach (JsonTree hero in Record.GetSubJsonTree("hero")!.Values.OfType<JsonTree>())
            foreach (var property in s_properties) hero.SetInt($"n_cp.{property}", hero.GetInt($"n_cp.{property}") * percent / 100);
        return 100 * challenge();
    }

    private static double March()
    {
        RoadChallenges.March();
        double all = ConfigManager.tables.Table<BloodBattleRow>().Count;
        return Record.GetBool("blood_battle.all_level_pass") ? 1 : (Record.GetInt("blood_battle.current_challenge_level") - 1) / all;
    }

    private static double Watch()
    {
        var before = Record.GetInt("endless_score");
        RoadChallenges.Watch();
        return (Record.GetInt("endless_score") - before) / PlannedCrumbs;
    }
}
