using System.Diagnostics;
using Dravo.Rules;
using Dravo.Server;
using Dravo.Server.Neighbours;

namespace Dravo.Bench.Server;

internal sealed class LoadPlayer(string url, string name)
{
    private readonly HttpClient _http = new() { BaseAddress = new Uri(url) };
    private readonly WireKey _key = KeyOf(url);
    private (string Key, object Value)[] _entry = [];
    private string _session = "";
    private int _messages;

    /// <summary>Whoever goes on with a role must not repeat the messages of the last time: they have their answers.</summary>
    private readonly long _begun = Stopwatch.GetTimestamp();

    public string Uid { get; private set; } = "";

    /// <summary>Goes on with a role and its session, also one of an earlier server.</summary>
    public static LoadPlayer Resume(string url, string uid, string session) => new LoadPlayer(url, uid) { Uid = uid, _session = session };

    public static Task<LoadPlayer> Enter(GameServer server, int number) => Enter(server, $"Player {number}");

    public static async Task<LoadPlayer> Enter(GameServer server, string name)
    {
        LoadPlayer player = new LoadPlayer(server.Url, name);
        JsonTree account = await player.Ask("qarvoUserMgr/register", ("login_mode", "guest"));
        JsonTree role = await player.Ask("userMgr/newRole", ("token", account.GetString("token")), ("nation_id", "1"), ("name", name), ("master_hero", "139"));
        player.Uid = role.GetString("actor_uid");
        player._entry = [("token", account.GetString("token")), ("select_uid", role.GetString("actor_uid"))];
        await player.Return();
        return player;
    }

    /// <summary>Logs in again.</summary>
    public async Task Return() => _session = (await Ask("userMgr/enterWorld", _entry)).GetString("session_id");

    /// <summary>Gives him everything; the server must take him for a tester.</summary>
    public Task Complete() => Grow("complete");

    public Task Grow(string stage) => Ask("test/execCmd", ("name", "growSample"), ("stage", stage));

    /// <summary>Moves the server's clock; he must be a tester.</summary>
    public Task MoveClock(TimeSpan by) => Ask("test/execCmd", ("name", "modify_time"), ("seconds", (int)by.TotalSeconds));

    /// <summary>Sends a request, whether or not the server grants it, and returns how long the answer took.</summary>
    public async Task<double> Try(string path, params (string Key, object Value)[] body)
    {
        var start = Stopwatch.GetTimestamp();
        await Send(path, body);
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }

    /// <summary>Asks until the time is over, each time one pace after the last, and returns how long each answer took.</summary>
    public Task<List<double>> Play(TimeSpan length, TimeSpan pace) => Play(length, pace, () =>
        // One request in three changes the record, as in a real evening of play.
        _messages % 3 == 0 ? Ask("guide/setFinishFlag", ("type_id", $"step{_messages}")) : Ask("property_cd/sync"));

    /// <summary>The same with what players ask for on an evening; each is somewhere else in it.</summary>
    public Task<List<double>> PlayEvening(TimeSpan length, TimeSpan pace)
    {
        var place = Uid.Sum(static letter => letter * 7);
        return Play(length, pace, () =>
        {
            var (path, body) = Evening.Requests[place++ % Evening.Requests.Length];
            return Send(path, body);
        });
    }

    private async Task<List<double>> Play(TimeSpan length, TimeSpan pace, Func<Task> ask)
    {
        List<double> times = new List<double>();
        var begin = Stopwatch.GetTimestamp();
        // Each begins at a moment of his own, as people do.
        TimeSpan first = pace * Lots.Fraction(Lots.Mix(0, Uid));
        while (Stopwatch.GetElapsedTime(begin) < length)
        {
            TimeSpan early = first + pace * times.Count - Stopwatch.GetElapsedTime(begin);
            if (early > TimeSpan.FromMilliseconds(1)) await Task.Delay(early);
            var start = Stopwatch.GetTimestamp();
            await ask();
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
        }
        return times;
    }

    private async Task<JsonTree> Ask(string path, params (string Key, object Value)[] body)
    {
        JsonTree reply = await Send(path, body);
        return reply.GetString("errorCode") == "ok" ? reply.GetSubJsonTree("body")! : throw new InvalidOperationException($"{path}: {reply}");
    }

    private async Task<JsonTree> Send(string path, (string Key, object Value)[] body)
    {
        JsonTree request = new JsonTree();
        foreach (var (key, value) in body) request[key] = value;
        request["session_id"] = _session;
        request["msg_uid"] = $"{name}-{_begun}-{_messages++}";
        using FormUrlEncodedContent form = new FormUrlEncodedContent([KeyValuePair.Create("data", WireFormat.EncodeRequest(request, _key))]);
        using HttpResponseMessage response = await _http.PostAsync(path, form);
        WireFormat.DecodeReply(await response.Content.ReadAsStringAsync(), _key, out JsonTree? reply);
        return reply;
    }

    private static WireKey KeyOf(string url)
    {
        JsonTree configuration = JsonTree.Parse(GameServer.ConfigurationFor(url))!;
        return new WireKey(configuration.GetString("cipher_key"), configuration.GetString("cipher_iv"));
    }
}
