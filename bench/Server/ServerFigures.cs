using System.Diagnostics;
using Dravo.Rules;
using Dravo.Server;

namespace Dravo.Bench.Server;

/// <summary>
/// What fifty players get from one server: how many requests a second it answers when none of them ever pauses, and how
/// long the slowest hundredth waits while they ask two thousand times a second together.
/// </summary>
[Figures("server")]
internal sealed class ServerFigures : IFigures
{
    private const int Players = 50;
    private const int PacedRequestsPerSecond = 2000;

    private static readonly TimeSpan s_warmUp = TimeSpan.FromSeconds(1);
    private static readonly TimeSpan s_measured = TimeSpan.FromSeconds(4);

    public async Task Measure(Figures print)
    {
        DirectoryInfo folder = Directory.CreateTempSubdirectory("dravo-bench-");
        try
        {
            using GameServer server = GameServer.Start(new ServerOptions { DataFolder = folder.FullName, PasswordRounds = 10 });
            LoadPlayer[] players = await Task.WhenAll(Enumerable.Range(0, Players).Select(number => LoadPlayer.Enter(server, number)));
            await Play(players, s_warmUp, TimeSpan.Zero);
            var requests = (await Play(players, s_measured, TimeSpan.Zero)).Count / s_measured.TotalSeconds;
            List<double> times = await Play(players, s_measured, TimeSpan.FromSeconds((double)Players / PacedRequestsPerSecond));
            times.Sort();
            print.Print("server-requests", requests, "1/s");
            print.Print("server-p99", times[times.Count * 99 / 100], "ms");
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    private static async Task<List<double>> Play(LoadPlayer[] players, TimeSpan length, TimeSpan pace)
    {
        List<double>[] times = await Task.WhenAll(players.Select(player => Task.Run(() => player.Play(length, pace))));
        return times.SelectMany(one => one).ToList();
    }

    private sealed class LoadPlayer(GameServer server, int number)
    {
        private readonly HttpClient _http = new() { BaseAddress = new Uri(server.Url) };
        private readonly WireKey _key = KeyOf(server);
        private string _session = "";
        private int _messages;

        public static async Task<LoadPlayer> Enter(GameServer server, int number)
        {
            LoadPlayer player = new LoadPlayer(server, number);
            JsonTree account = await player.Ask("qarvoUserMgr/register", ("login_mode", "guest"));
            JsonTree role = await player.Ask("userMgr/newRole", ("token", account.GetString("token")), ("nation_id", "1"), ("name", $"Player {number}"), ("master_hero", "139"));
            JsonTree record = await player.Ask("userMgr/enterWorld", ("token", account.GetString("token")), ("select_uid", role.GetString("actor_uid")));
            player._session = record.GetString("session_id");
            return player;
        }

        /// <summary>Asks until the time is over, each time one pace after the last, and returns how long each answer took.</summary>
        public async Task<List<double>> Play(TimeSpan length, TimeSpan pace)
        {
            List<double> times = new List<double>();
            var begin = Stopwatch.GetTimestamp();
            while (Stopwatch.GetElapsedTime(begin) < length)
            {
                TimeSpan early = pace * times.Count - Stopwatch.GetElapsedTime(begin);
                if (early > TimeSpan.FromMilliseconds(1)) await Task.Delay(early);
                var start = Stopwatch.GetTimestamp();
                // One request in three changes the record, as in a real evening of play.
                if (_messages % 3 == 0) await Ask("guide/setFinishFlag", ("type_id", $"step{_messages}"));
                else await Ask("property_cd/sync");
                times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            }
            return times;
        }

        private async Task<JsonTree> Ask(string path, params (string Key, object Value)[] body)
        {
            JsonTree request = new JsonTree();
            foreach (var (key, value) in body) request[key] = value;
            request["session_id"] = _session;
            request["msg_uid"] = $"{number}-{_messages++}";
            using FormUrlEncodedContent form = new FormUrlEncodedContent([KeyValuePair.Create("data", WireFormat.EncodeRequest(request, _key))]);
            using HttpResponseMessage response = await _http.PostAsync(path, form);
            WireFormat.DecodeReply(await response.Content.ReadAsStringAsync(), _key, out JsonTree? reply);
            return reply.GetString("errorCode") == "ok" ? reply.GetSubJsonTree("body")! : throw new InvalidOperationException($"{path}: {reply}");
        }

        private static WireKey KeyOf(GameServer server)
        {
            JsonTree configuration = JsonTree.Parse(server.ClientConfiguration)!;
            return new WireKey(configuration.GetString("cipher_key"), configuration.GetString("cipher_iv"));
        }
    }
}
