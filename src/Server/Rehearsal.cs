using System.Collections.Concurrent;
using System.Diagnostics;

namespace Dravo.Server;

/// <summary>
/// Somebody plays with new files: he asks for everything once, over the same way as all others, and stays until the next
/// day, in a world that is forgotten afterwards. What he meets in files that no rule has thought of is told. And what runs for the first time is
/// slow, since code is compiled, sockets and the database are woken: where many play, he does it before the first of them comes.
/// </summary>
internal sealed class Rehearsal : IDisposable
{
    /// <summary>Enough for lists to have somebody in them.</summary>
    private const int Neighbours = 20;

    private readonly GameServer _stage;
    private readonly HttpClient _http;
    private readonly ConcurrentQueue<string> _failures = [];
    private readonly bool _givesWay;
    private string _session = "";
    private int _messages;

    private Rehearsal(GameContent content, bool givesWay)
    {
        _givesWay = givesWay;
        _stage = GameServer.Start(new ServerOptions
        {
            ContentFolder = content.Folder,
            Configuration = Trees.Of(("nations", Opened(content))),
            Neighbours = Neighbours,
            PasswordRounds = 1,
            IsStage = true,
        });
        _stage.World.Log.Failing += (what, failure) => _failures.Enqueue($"{what}: {failure.Message}");
        _http = new HttpClient { BaseAddress = new Uri(_stage.Url) };
    }

    /// <param name="givesWay">He rests as long as he has worked, for those who play meanwhile.</param>
    /// <returns>What went wrong, each with what was asked for.</returns>
    public static async Task<IReadOnlyList<string>> Play(GameContent content, bool givesWay)
    {
        using Rehearsal rehearsal = new Rehearsal(content, givesWay);
        await rehearsal.Enter();
        foreach (string path in rehearsal._stage.World.Endpoints.PlayerPaths) await rehearsal.Ask(path);
        rehearsal._stage.Clock.Shift = TimeSpan.FromDays(1);
        await rehearsal._stage.World.Due.CatchUp();
        await rehearsal.Ask("sync/slowSync");
        return [.. rehearsal._failures];
    }

    public void Dispose()
    {
        _http.Dispose();
        _stage.Dispose();
    }

    /// <summary>A keeper may have closed all nations to newcomers.</summary>
    private static List<JsonTree> Opened(GameContent content) => content.Settings.GetSubJsonTreeList("nations").ConvertAll(static nation =>
    {
        JsonTree open = nation.Clone();
        (open["is_open"], open["status"], open["open_time"]) = (true, "", ServerClock.Text(DateTime.UnixEpoch));
        return open;
    });

    private async Task Enter()
    {
        string token = (await Ask("qarvoUserMgr/register", ("login_mode", "guest"))).GetString("token");
        JsonTree role = await Ask("userMgr/newRole", ("token", token), ("nation_id", _stage.World.Nations.Ids[0]), ("name", "Rehearsal"), ("master_hero", _stage.World.Tables.Misc.MainHeroId[0]));
        string uid = role.GetString("actor_uid");
        _session = (await Ask("userMgr/enterWorld", ("token", token), ("select_uid", uid))).GetString("session_id");
        if (_session.Length == 0) return; // that has failed already
        // So most of what there is is open to him.
        await _stage.World.Transactions.Run(uid, new RequestBody(new JsonTree()), "", static call => call.Player.Set("level", call.Tables.Misc.ActorMaxLevel));
    }

    private async Task<JsonTree> Ask(string path, params (string Key, object? Value)[] body)
    {
        JsonTree request = Trees.Of([.. body, ("session_id", _session), ("msg_uid", $"{_messages++}")]);
        WireKey key = _stage.World.Content.WireKey;
        using FormUrlEncodedContent form = new FormUrlEncodedContent([KeyValuePair.Create("data", WireFormat.EncodeRequest(request, key))]);
        long began = Stopwatch.GetTimestamp();
        using HttpResponseMessage response = await _http.PostAsync(path, form);
        if (_givesWay) await Task.Delay(Stopwatch.GetElapsedTime(began));
        WireFormat.DecodeReply(await response.Content.ReadAsStringAsync(), key, out JsonTree? reply);
        return reply.GetSubJsonTree("body") ?? JsonTree.Empty;
    }
}
