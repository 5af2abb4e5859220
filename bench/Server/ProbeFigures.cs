/*
 * Breaks the cost of an evening and of the days after it into single steps, written to the console
 * as wall time and processor time. A server in this process is started on a settled world, one
 * player sends each evening request once, and then all resumed players load it together. After
 * that the clock moves on day by day, and the work that falls due is carried out piece by piece
 * through reflection, so that each slow piece can be named.
 */
using System.Diagnostics;
using Dravo.Server;

namespace Dravo.Bench.Server;

[Figures("probe")]
internal sealed class ProbeFigures : IFigures
{
    public async Task Measure(Figures print)
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory("dravo-bench-");
        try
        {
            ServerOptions options = new ServerOptions { DataFolder = folder.FullName, PasswordRounds = 10, Testers = ["*"], Seed = 1 };
            List<string> roles = await Crowd.Settle(options, 10_000);
            var t = Stopwatch.GetTimestamp();
            var cpu = Process.GetCurrentProcess().TotalProcessorTime;
            // Prints what has passed since the last lap and starts the next one. Processor time is
            // that of the whole process, load players included, and adds up over all threads, so
            // it can exceed the wall time.
            void Lap(string what)
            {
                var now = Process.GetCurrentProcess().TotalProcessorTime;
                Console.WriteLine($"{what}: {Stopwatch.GetElapsedTime(t).TotalMilliseconds:0} cpu {(now - cpu).TotalMilliseconds:0}");
                t = Stopwatch.GetTimestamp();
                cpu = Process.GetCurrentProcess().TotalProcessorTime;
            }
            using GameServer server = GameServer.Start(options);
            Lap("start");
            LoadPlayer[] players = await Task.WhenAll(roles.Take(300).Select(uid => LoadPlayer.Resume(server, uid)));
            Lap("resume");
            foreach (var (path, body) in Evening.Requests)
            {
                await players[5].Try(path, body);
                // Only what takes longer than 20 ms gets a line. A quick request restarts just the
                // wall clock, so its processor time is counted in the next lap printed.
                if (Stopwatch.GetElapsedTime(t).TotalMilliseconds > 20) Lap($"first {path} {string.Join(",", body.Select(b => b.Value))}"); else t = Stopwatch.GetTimestamp();
            }
            await Task.WhenAll(players.Select(p => Task.Run(() => p.PlayEvening(TimeSpan.FromSeconds(5), TimeSpan.Zero))));
            Lap("play");
            for (var day = 0; day < 8; day++)
            {
                lock (server.World.Gate) server.World.Clock.Shift += TimeSpan.FromDays(1);
                // The gate stays held until the day's work is done, as the loop changes the
                // world's own queue and records.
                lock (server.World.Gate)
                {
                    Lap("--- day");
                    while (true)
                    {
                        // Private members are reached by name here: renaming _order or changing
                        // its type breaks this at run time, not when it is compiled.
                        var order = (SortedSet<(DateTime Time, int Number)>)server.World.Due.GetType().GetField("_order", System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Instance)!.GetValue(server.World.Due)!;
                        if (order.Count == 0 || order.Min.Time > server.World.Clock.UtcNow) break;
                        var next = order.Min; order.Remove(next);
                        // Work lies in groups of a hundred: number 1234 is found at work.12.1234.
                        // A number without work has already left the queue and is passed over.
                        var work = server.World.Records.Get("shared:due").Tree.GetSubJsonTree($"work.{next.Number / 100}.{next.Number}");
                        if (work is null) continue;
                        // Picks the CarryOut with two parameters, which does one piece; Single
                        // throws unless exactly one such method exists.
                        typeof(DueWork).GetMethods(System.Reflection.BindingFlags.NonPublic | System.Reflection.BindingFlags.Instance).Single(m => m.Name == "CarryOut" && m.GetParameters().Length == 2).Invoke(server.World.Due, [next.Number, work]);
                        if (Stopwatch.GetElapsedTime(t).TotalMilliseconds > 10) Lap($"{work.GetString("kind")} {work.GetSubJsonTree("what")}"); else t = Stopwatch.GetTimestamp();
                    }
                }
                // The first requests after the change of day are timed one by one.
                await players[5].Try("sync/slowSync"); Lap("sync");
                await players[5].Try("arena/openArenaView"); Lap("arena");
                await players[5].Try("rank/getRankList", ("rank_type", "cp"), ("category", "world")); Lap("ranks");
            }
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }
}
