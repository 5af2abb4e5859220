namespace Dravo.Server;

/// <summary>
/// What runs for the first time is slow: code is compiled, sockets and the database are woken. So a server on which many play rehearses before
/// it opens, with a player of its own in a world that is forgotten afterwards: he asks for everything once, over the same way as all others.
/// </summary>
internal sealed class Rehearsal : IDisposable
{
    /// <summary>Enough for lists to have somebody in them.</summary>
    private const int Neighbours = 20;

    private readonly GameServer _stage;
    private readonly HttpClient _http;
    private string _session = "";
    private int _messages;

    private Rehearsal(string? content)
    {
        _stage = GameServer.Start(new ServerOptions { ContentFolder = content, Neighbours = Neighbours, PasswordRounds = 1 });
        _http = new HttpClient { BaseAddress = new Uri(_stage.Url) };
    }

    public static async Task Play(string? content)
    {
        using Rehearsal rehearsal = new Rehearsal(content);
        await rehearsal.Enter();
        foreach (var path in rehearsal._stage.World.Endpoints.PlayerPaths) await rehearsal.Ask(path);
    }

    public void Dispose()
    {
        _http.Dispose();
        _stage.Dispose();
    }

    private async Task Enter()
    {
        var token = (await Ask("qarvoUserMgr/register", ("login_mode", "guest"))).GetString("token");
        JsonTree role = await Ask("userMgr/newRole", ("token", token), ("nation_id", "1"), ("name", "Rehearsal"), ("master_hero", "139"));
        _session = (await Ask("userMgr/enterWorld", ("token", token), ("select_uid", role.GetString("actor_uid")))).GetString("session_id");
        // So most of what there is is open to him.
        await _stage.World.Transactions.Run(role.GetString("actor_uid"), new RequestBody(new JsonTree()), "", static call => call.Player.Set("level", call.Tables.Misc.ActorMaxLevel));
    }

    private async Task<JsonTree> Ask(string path, params (string Key, object? Value)[] body)
    {
        JsonTree request = Trees.Of([.. body, ("session_id", _session), ("msg_uid", $"{_messages++}")]);
        WireKey key = _stage.World.Content.WireKey;
        using FormUrlEncodedContent form = new FormUrlEncodedContent([KeyValuePair.Create("data", WireFormat.EncodeRequest(request, key))]);
        using HttpResponseMessage response = await _http.PostAsync(path, form);
        WireFormat.DecodeReply(await response.Content.ReadAsStringAsync(), key, out JsonTree? reply);
        return reply.GetSubJsonTree("body") ?? JsonTree.Empty;
    }
}
