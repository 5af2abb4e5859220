using Dravo.Rules;
using Dravo.Server;
using Dravo.Server.Http;

namespace Dravo.Bench.Server;

/// <summary>
/// Whether a world in which a thousand people have lived for a year is as quick as a new one: processor time of a start and of a new day,
/// memory after the start, and processor time of each kind of request, which the same people send to both worlds in turn. Requests that take
/// more than twice as long in the old world are named.
/// </summary>
[Figures("year")]
internal sealed class YearFigures : IFigures
{
    private const int People = 1000;

    /// <summary>So many that a new server prepares itself for a crowd, too.</summary>
    private const int Newcomers = 90;

    private const int Askers = 15;
    private const int Days = 5;

    /// <summary>The first ones also wait for what is compiled.</summary>
    private const int Unmeasured = 3;

    /// <summary>Whoever waits for less doesn't notice twice of it, either.</summary>
    private const double Noticed = 0.1;

    public async Task Measure(Figures print)
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory("dravo-bench-");
        try
        {
            ServerOptions young = Options(folder, "new"), old = Options(folder, "old");
            // Both have the same date in the end.
            using (GameServer server = GameServer.Start(young)) await server.World.Settings.Set(GameWorld.ClockShift, (long)Year.Length.TotalSeconds);
            List<string> people = await Crowd.Settle(young, Newcomers);
            await Year.Begin(young, people);
            await Year.Live(old, await Crowd.Settle(old, People));
            using GameServer a = Open(print, young, "new"), b = Open(print, old, "old");
            print.Print("year-new-day", await BeginDays(a), "ms");
            print.Print("year-old-day", await BeginDays(b), "ms");
            // On the same morning, when nobody has asked for anything yet.
            await CompareRequests(print, a.World, b.World, [.. people.Where(static (_, number) => number % (Newcomers / Askers) == Newcomers / Askers - 1)]);
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    private static ServerOptions Options(DirectoryInfo folder, string name) =>
        new ServerOptions { DataFolder = Path.Combine(folder.FullName, name), PasswordRounds = 10, Testers = ["*"], Seed = 1 };

    private static GameServer Open(Figures print, ServerOptions options, string name)
    {
        var (memory, before) = (GC.GetTotalMemory(forceFullCollection: true), Environment.CpuUsage.TotalTime);
        GameServer server = GameServer.Start(options);
        print.Print($"year-{name}-start", (Environment.CpuUsage.TotalTime - before).TotalMilliseconds, "ms");
        print.Print($"year-{name}-memory", (GC.GetTotalMemory(forceFullCollection: true) - memory) / 1e6, "MB");
        return server;
    }

    private static async Task CompareRequests(Figures print, GameWorld young, GameWorld old, List<string> askers)
    {
        Dictionary<string, (List<double> Young, List<double> Old)> costs = [];
        foreach (var (number, asker) in askers.Index())
        {
            List<(string Name, double Cost)> inNew = [], inOld = [];
            Visitor a = new Visitor(young, asker), b = new Visitor(old, asker);
            // Whoever has been away for long first hears what has happened meanwhile; "bench catch-up" tells what that takes.
            foreach (Visitor visitor in (Visitor[])[a, b]) await visitor.Enter([]);
            await a.Enter(inNew);
            await b.Enter(inOld);
            // Each begins elsewhere: now and then a record is written as a whole, and not always at the same request.
            (string Path, (string, object)[] Body)[] requests = [.. Requests(young)];
            var first = number * requests.Length / askers.Count;
            foreach (var (path, body) in requests[first..].Concat(requests[..first]))
            {
                await a.Ask(path, body, inNew);
                await b.Ask(path, body, inOld);
            }
            if (number < Unmeasured) continue;
            foreach (var (one, other) in inNew.Zip(inOld))
            {
                if (!costs.TryGetValue(one.Name, out var known)) costs.Add(one.Name, known = ([], []));
                known.Young.Add(one.Cost);
                known.Old.Add(other.Cost);
            }
        }
        List<(string Name, double Young, double Old)> all = [.. costs.Select(static one => (one.Key, Median(one.Value.Young), Median(one.Value.Old)))];
        print.Print("year-new-request", all.Average(static one => one.Young), "ms");
        print.Print("year-old-request", all.Average(static one => one.Old), "ms");
        List<(string Name, double Times)> slower = [.. all.Select(static one => (one.Name, one.Old / Math.Max(Noticed, one.Young))).OrderByDescending(static one => one.Item2)];
        print.Print("year-worst", slower[0].Times, "times");
        foreach (var (name, times) in slower.TakeWhile(static one => one.Times > 2)) print.Print($"year-slow {name}", times, "times");
    }

    /// <summary>What is asked on an evening, and everything else as far as it goes without saying more.</summary>
    private static IEnumerable<(string Path, (string Key, object Value)[] Body)> Requests(GameWorld world) =>
        [.. Evening.Requests, .. world.Endpoints.PlayerPaths.Except(Evening.Requests.Select(static one => one.Path)).Order().Select(static path => (path, Array.Empty<(string, object)>()))];

    private static async Task<double> BeginDays(GameServer server)
    {
        List<double> costs = [];
        for (var day = 0; day < Days; day++)
        {
            TimeSpan before = Environment.CpuUsage.TotalTime;
            server.Clock.Shift += TimeSpan.FromDays(1);
            await server.World.Due.CatchUp();
            costs.Add((Environment.CpuUsage.TotalTime - before).TotalMilliseconds);
        }
        return Median(costs);
    }

    private static double Median(List<double> values) => values.Order().ElementAt(values.Count / 2);

    /// <summary>Asks a server in this process, past the network, while nobody else does.</summary>
    private sealed class Visitor(GameWorld world, string uid)
    {
        private readonly RequestRoad _road = new(world);
        private string _session = "";
        private int _messages;

        public async Task Enter(List<(string, double)> costs)
        {
            string account;
            lock (world.Gate) account = world.Roles.Find(uid)!.Account;
            await Ask("qarvoUserMgr/register", [("login_mode", "guest")], costs);
            JsonTree reply = await Ask("userMgr/enterWorld", [("token", await world.Accounts.NewToken(account)), ("select_uid", uid)], costs);
            _session = reply.GetString("body.session_id");
        }

        public async Task<JsonTree> Ask(string path, (string Key, object Value)[] body, List<(string, double)> costs)
        {
            RequestBody request = Year.Body(_session, $"{uid}-{_messages++}", body);
            TimeSpan before = Environment.CpuUsage.TotalTime;
            var answer = await _road.Answer(path, request);
            costs.Add((string.Join(' ', [path, .. body.Where(one => one.Value is string { Length: < 20 } text && text != uid).Select(static one => one.Value)]), (Environment.CpuUsage.TotalTime - before).TotalMilliseconds));
            return JsonTree.Parse(answer)!;
        }
    }
}
