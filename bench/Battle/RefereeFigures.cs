using System.Collections.Concurrent;
using System.Diagnostics;
using Dravo.Bench.Balance;
using Dravo.Client;
using Dravo.Desktop;
using Dravo.Rules;
using Dravo.Server.Contests;

namespace Dravo.Bench.Battle;

/// <summary>
/// The server fights again what a player has fought: how long that takes, and how many of a thousand battles end as he saw them, to the
/// last point of health. All modes, by chance: heroes, opponents, presses, pauses, speeds and frame rates. "bench referee-watch" plays one
/// mode.
/// </summary>
[Figures("referee")]
internal sealed class RefereeFigures : IFigures
{
    private const int Battles = 1000;
    private const int Parts = 8;
    private const int Warming = 150;
    private const int Alone = 150;

    public async Task Measure(Figures print)
    {
        string[] modes = [.. RestlessFighter.Modes.Where(mode => print.Wants(NameOf(mode)))];
        if (Helpers.IsHelper)
        {
            foreach (var part in Helpers.Own(Enumerable.Range(0, Parts)))
                Fight(part, modes, Battles / Parts * modes.Length / RestlessFighter.Modes.Count + 1, static (name, isSame, time) => Console.WriteLine($"fought\t{name}\t{(isSame ? "same" : "other")}\t{time}"));
            return;
        }
        List<string[]> lines = [.. (await Helpers.Run(print.Wanted)).Select(static line => line.Split('\t')).Where(static parts => parts[0] == "fought")];
        foreach (var mode in lines.GroupBy(static line => line[1]))
        {
            print.Print($"{NameOf(mode.Key)}-agrees", mode.Average(Agrees), "share of battles");
            print.Print($"{NameOf(mode.Key)}-ms", Median(mode.Select(static line => double.Parse(line[3]))), "ms");
        }
        print.Print("referee-battles", lines.Count, "battles");
        print.Print("referee-agrees", lines.Average(Agrees), "share of battles");
        // Sixteen programs at once wait for each other. What a battle costs shows when nobody else fights, and once the program has met most
        // skills, as on a server that runs: before that most of the time goes into compiling.
        List<(string Mode, double Time)> alone = [];
        Fight(Parts, modes, Warming + Alone, (mode, _, time) => alone.Add((mode, time)));
        // The campaign is what is fought most; bosses, watches and whole arenas take several times as long.
        print.Print("referee-ms", Median(alone.Skip(Warming).Where(fight => fight.Mode == "campaign" || modes.Length == 1).Select(static fight => fight.Time)), "ms");
        print.Print("referee-all-modes-ms", Median(alone.Skip(Warming).Select(static fight => fight.Time)), "ms");
    }

    private static string NameOf(string mode) => $"referee-{mode.Replace(' ', '-')}";

    private static double Median(IEnumerable<double> times)
    {
        double[] sorted = [.. times.Order()];
        return sorted[sorted.Length / 2];
    }

    private static double Agrees(string[] line) => line[2] == "same" ? 1 : 0;

    /// <summary>A part of the battles, with a player of its own.</summary>
    private static void Fight(int part, string[] modes, int battles, Action<string, bool, double> told)
    {
        var start = Stopwatch.GetTimestamp();
        using OwnWorld world = new OwnWorld(SamplePlayer.Complete, FightProgram.CommandLine);
        ConcurrentDictionary<uint, (string Outcome, double Time)> found = [];
        world.Server.World.Referee.Judged += (seed, verdict, time) => found[seed] = (RestlessFighter.Outcome(verdict.Result, verdict.Steps, verdict.States, verdict.Findings), time.TotalMilliseconds);
        RestlessFighter fighter = new RestlessFighter(new XRandom((uint)part + 1));
        var same = 0;
        for (int fought = 0, mode = part; fought < battles; mode++)
        {
            var name = modes[mode % modes.Length];
            foreach (var (seed, outcome, how) in fighter.Fight(name))
            {
                fought++;
                var (judged, time) = found.GetValueOrDefault(seed);
                if (judged == outcome) same++;
                else Console.Error.WriteLine($"part {part}: {how}\nseen:  {outcome}\nfound: {judged ?? "nothing"}");
                told(name, judged == outcome, time);
            }
            if (fought >= battles) Console.Error.WriteLine($"part {part + 1}: {same} of {fought} the same, {Stopwatch.GetElapsedTime(start).TotalSeconds:0} s");
        }
    }
}
