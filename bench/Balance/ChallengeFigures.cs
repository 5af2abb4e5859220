/*
 * Plays a march, the day's watches and two arenas at four levels with heroes whose values are
 * scaled to 75, 100 or 125 percent, and prints what share is won. The process that was started
 * only relays the lines of its helpers, and a helper takes its part of the pairs of level and
 * strength. For a wanted figure, Play opens a world, scales the heroes in the client's record and
 * then calls one of the four challenges. These take no arguments and read that same static record,
 * so they need Play's world to be open.
 */
using Dravo.Client;
using Dravo.Rules;

namespace Dravo.Bench.Balance;

/// <summary>
/// How far players get in a march, with the day's watches over the pie and in the arenas when their heroes have less strength, or more,
/// than the opponents are made for. "bench march-70" measures one level.
/// </summary>
[Figures("march")]
[Figures("pie")]
[Figures("ladder")]
[Figures("noble")]
internal sealed class ChallengeFigures : IFigures
{
    /// <summary>
    /// Divides the day's gain in Watch: 240 crumbs print as 80 %, and more than 300 go beyond 100
    /// %.
    /// </summary>
    private const double PlannedCrumbs = 300;
    private const int Days = 3; // of an arena's few fights

    private static readonly int[] s_levels = [30, 50, 70, 90];
    private static readonly int[] s_strengths = [75, 100, 125];
    private static readonly string[] s_properties = ["attack", "max_hp", "physical_defense", "magical_defense"];

    private static JsonTree Record => Orders.Record;

    public async Task Measure(Figures print)
    {
        if (!Helpers.IsHelper)
        {
            await Helpers.Relay(print, print.Wanted is [] ? ["march", "pie", "ladder", "noble"] : print.Wanted);
            return;
        }
        foreach (var (level, percent) in Helpers.Own(s_levels.SelectMany(static level => s_strengths.Select(percent => (level, percent)))))
        {
            if (print.Wants($"march-{level}")) print.Print($"march-{level}-won-at-{percent}", Play(level, percent, March), "% of the battles");
            if (print.Wants($"pie-{level}")) print.Print($"pie-{level}-crumbs-at-{percent}", Play(level, percent, Watch), "% of a day's crumbs");
            if (print.Wants($"ladder-{level}")) print.Print($"ladder-{level}-won-at-{percent}", Play(level, percent, Ladder), "% of the fights");
            if (print.Wants($"noble-{level}")) print.Print($"noble-{level}-won-at-{percent}", Play(level, percent, Noble), "% of the fights");
        }
    }

    /// <summary>
    /// A challenge uses up and changes what its player has, so each figure starts from a fresh
    /// world at its level.
    /// </summary>
    private static double Play(int level, int percent, Func<double> challenge)
    {
        using OwnWorld world = new OwnWorld($"{level}");
        // Whole numbers round down: an attack of 333 becomes 249 at 75 percent and stays 333 at
        // 100.
        foreach (JsonTree hero in Record.GetSubJsonTree("hero")!.Values.OfType<JsonTree>())
            foreach (var property in s_properties) hero.SetInt($"n_cp.{property}", hero.GetInt($"n_cp.{property}") * percent / 100);
        return 100 * challenge();
    }

    private static double Ladder() => Won(RoadArenas.Climb);

    private static double Noble() => Won(RoadArenas.WinStars);

    private static double Won(Func<List<string>> arena)
    {
        List<string> results = [];
        for (var day = 0; day < Days; day++)
        {
            results.AddRange(arena());
            Orders.Wait(TimeSpan.FromDays(1));
            Orders.Ask("sync/slowSync");
        }
        // The average goes over single fights, not over days. It would throw on an empty list,
        // hence the 0.
        return results.Count == 0 ? 0 : results.Average(static result => result == "success" ? 1 : 0);
    }

    private static double March()
    {
        RoadChallenges.March();
        double all = ConfigManager.tables.Table<BloodBattleRow>().Count;
        // The level he stands at is not yet won: at 8 of 15 levels he has 7 / 15, about 47 %.
        return Record.GetBool("blood_battle.all_level_pass") ? 1 : (Record.GetInt("blood_battle.current_challenge_level") - 1) / all;
    }

    private static double Watch()
    {
        // The score may already stand above zero, so only what the watches add counts.
        var before = Record.GetInt("endless_score");
        RoadChallenges.Watch();
        return (Record.GetInt("endless_score") - before) / PlannedCrumbs;
    }
}
