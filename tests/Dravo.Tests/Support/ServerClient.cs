using Dravo.Server;
using Dravo.Server.Content;

namespace Dravo.Tests.Support;

/// <summary>A client without a game around it: speaks the wire format and keeps what a real one would keep.</summary>
internal sealed class ServerClient(string url) : IDisposable
{
    private static int s_messages;

    private readonly HttpClient _http = new() { BaseAddress = new Uri(url), Timeout = Timeout.InfiniteTimeSpan };
    private readonly WireKey _key = GameContent.At(null).WireKey;

    public ServerClient(GameServer server) : this(server.Url)
    {
    }

    public string Token { get; set; } = "";
    public string UserId { get; set; } = "";
    public string Uid { get; set; } = "";
    public string Session { get; set; } = "";

    /// <summary>The record as this client knows it: the one it entered with, and every change set since.</summary>
    public JsonTree Record { get; private set; } = new();

    /// <summary>The same player at a server that has started anew.</summary>
    public ServerClient At(GameServer server)
    {
        Dispose();
        return new ServerClient(server) { Token = Token, UserId = UserId, Uid = Uid, Session = Session, Record = Record };
    }

    public static string NewMessage() => $"c-{DateTime.UtcNow.Ticks}-{Interlocked.Increment(ref s_messages)}";

    /// <summary>Sends a request and returns the whole reply; merges its change set.</summary>
    public async Task<JsonTree> Ask(string path, string? message = null, params (string Key, object? Value)[] body)
    {
        JsonTree request = Trees.Of(body);
        request["session_id"] = Session;
        request["msg_uid"] = message ?? NewMessage();
        if (Uid.Length > 0 && !request.ContainsKey("actor_uid")) request["actor_uid"] = Uid;
        using FormUrlEncodedContent form = new FormUrlEncodedContent([KeyValuePair.Create("data", WireFormat.EncodeRequest(request, _key))]);
        using HttpResponseMessage response = await _http.PostAsync($"{path.TrimStart('/')}?uid=7", form);
        response.EnsureSuccessStatusCode();
        Assert.Equal("ok", WireFormat.DecodeReply(await response.Content.ReadAsStringAsync(), _key, out JsonTree? reply));
        Merge(reply.GetSubJsonTree("body.change_set"));
        return reply;
    }

    /// <summary>Sends a request that must succeed and returns the reply's body.</summary>
    public async Task<JsonTree> Do(string path, params (string Key, object? Value)[] body)
    {
        JsonTree reply = await Ask(path, null, body);
        // A fight that he has left is still being fought. He tries again, as he is told.
        for (FairTime waited = new FairTime(); reply.GetString("errorCode") == "s_error_refresh_later" && waited.Seconds < 30; reply = await Ask(path, null, body)) await Task.Delay(100);
        Assert.Equal("ok", reply.GetString("errorCode"));
        return reply.GetSubJsonTree("body")!;
    }

    /// <summary>Sends a request and returns its error code.</summary>
    public async Task<string> Try(string path, params (string Key, object? Value)[] body) =>
        (await Ask(path, null, body)).GetString("errorCode");

    public async Task Register(string username = "", string password = "pass word")
    {
        var mode = username.Length == 0 ? "guest" : "named";
        JsonTree body = await Do("qarvoUserMgr/register", ("username", username), ("password", password), ("login_mode", mode));
        (UserId, Token) = (body.GetString("userID"), body.GetString("token"));
    }

    public async Task LogIn(string username, string password)
    {
        JsonTree body = await Do("qarvoUserMgr/login", ("username", username), ("password", password));
        (UserId, Token) = (body.GetString("userID"), body.GetString("token"));
    }

    public async Task CreateRole(string name)
    {
        JsonTree body = await Do("/userMgr/newRole", ("token", Token), ("userID", UserId), ("nation_id", "1"), ("name", name),
            ("head_id", "1"), ("master_hero", "139"));
        Uid = body.GetString("actor_uid");
    }

    public async Task Enter()
    {
        Record = await Do("userMgr/enterWorld", ("token", Token), ("userID", UserId), ("login_platform_id", "qarvo"),
            ("account_uid", UserId), ("select_uid", Uid), ("nation_id", "1"), ("nation_change", false));
        Session = Record.GetString("session_id");
    }

    /// <summary>A new guest with a role, in the world.</summary>
    public static async Task<ServerClient> InWorld(GameServer server, string name = "Rowan")
    {
        ServerClient client = new ServerClient(server);
        await client.Register();
        await client.CreateRole(name);
        await client.Enter();
        return client;
    }

    public void Dispose() => _http.Dispose();

    private void Merge(JsonTree? changes)
    {
        if (changes is null) return;
        foreach (var (path, value) in changes)
        {
            if (value is not null) Record.SetObject(path, value);
            else if (Record.HaveOwnValue(path)) Record.Remove(path); // as the game does
        }
    }
}
