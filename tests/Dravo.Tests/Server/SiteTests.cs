/*
 * Runs a real server and talks to it as a client does, over HTTP and over the gateway socket. One
 * test follows the addresses from the configuration to manifest, pack and notice. The others open
 * sockets through Open, which sends uid and session as headers, and check who may listen, what
 * arrives, and when the server closes the line. Several also check what a dropped socket does to
 * the time a player was last seen.
 */
using System.IO.Compression;
using System.Net.WebSockets;
using System.Text;
using Dravo.Server;

namespace Dravo.Tests.Server;

/// <summary>What a client fetches before it has a role, and the socket it opens once it has one.</summary>
public sealed class SiteTests : IDisposable
{
    /// <summary>
    /// The key is put into the configuration so that there is something to hold back from clients.
    /// </summary>
    private readonly GameServer _server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Configuration = Trees.Of(("store_public_key", "secret")) });

    public void Dispose() => _server.Dispose();

    [Fact]
    public async Task The_configuration_leads_to_manifest_packs_and_notice()
    {
        using HttpClient http = new HttpClient();
        JsonTree configuration = JsonTree.Parse(await http.GetStringAsync($"{_server.Url}/update/12.3.1/server.json?n=1"))!;
        Assert.DoesNotContain(configuration.Keys, static key => key is "cipher_key" or "store_public_key" or "nations");
        // The server's own text does have the cipher key, so its absence from the download above
        // means that it was taken out on the way.
        Assert.True(JsonTree.Parse(_server.ClientConfiguration)!.HaveProperty("cipher_key"));
        // From here on the addresses come from the answer itself, so a wrong one in the
        // configuration fails the test.
        JsonTree region = configuration.GetSubJsonTree("regions.local.0")!;
        Assert.Equal("ok", await http.GetStringAsync(region.GetString("server_url") + "/ping"));

        JsonTree manifest = JsonTree.Parse(await http.GetStringAsync(region.GetString("down_url") + "/Windows64/12.3.1/12.3.1_update.json?n=1"))!;
        Assert.Equal("script", manifest.GetString("index.actor_grow"));
        // The manifest names the pack's file, and the index has just shown that actor_grow belongs
        // to the script bundle.
        var file = manifest.GetString("bundles.script.file");
        using ZipArchive pack = new ZipArchive(await http.GetStreamAsync($"{region.GetString("down_url")}/Windows64/bundles/{file}"));
        using StreamReader table = new StreamReader(pack.GetEntry("actor_grow.json")!.Open());
        Assert.Equal(18000, JsonTree.Parse(await table.ReadToEndAsync())!.GetInt("100.need_exp", 0));

        var notice = await http.GetStringAsync(region.GetString("server_update_url") + "/12.3.1/notice.txt?n=1");
        Assert.Contains("\"channel\":\"local\"", notice);
    }

    [Fact]
    public async Task Only_the_owner_of_a_session_hears_what_is_pushed()
    {
        using ServerClient player = await ServerClient.InWorld(_server);
        // A refused handshake surfaces in ConnectAsync as a WebSocketException, both for an empty
        // and for an invented session.
        await Assert.ThrowsAsync<WebSocketException>(() => Open(player.Uid, ""));
        await Assert.ThrowsAsync<WebSocketException>(() => Open(player.Uid, "made up"));

        using ClientWebSocket socket = await Open(player.Uid, player.Session);
        _server.World.Gateway.Push(player.Uid, "notify_chat_list", """{"world":"hello"}""");
        var buffer = new byte[1000];
        WebSocketReceiveResult message = await socket.ReceiveAsync(buffer, CancellationToken.None);
        Assert.Equal(WebSocketMessageType.Binary, message.MessageType);
        Assert.Equal("{\"method\":\"notify_chat_list\",\"params\":{\"world\":\"hello\"}}", Encoding.UTF8.GetString(buffer, 0, message.Count));

        // Entering again replaces the session, and the socket that was opened with the old one
        // must be closed by the server.
        await player.Enter();
        Assert.Equal(WebSocketMessageType.Close, (await socket.ReceiveAsync(buffer, CancellationToken.None)).MessageType);
    }

    [Fact]
    public async Task Nobody_gives_up_a_castle_in_which_somebody_stands()
    {
        using ServerClient player = await ServerClient.InWorld(_server);
        (string, object?)[] castle = [("token", player.Token), ("uid", player.Uid)];
        // The refusal is due to the open socket alone: the same request with the same values is
        // sent again below, once the socket is gone.
        using (await Open(player.Uid, player.Session)) Assert.Equal("s_error_refresh_later", await player.Try("nation/unbindActor", castle));
        await player.Do("sync/slowSync");
        await player.Do("nation/unbindActor", castle);
    }

    /// <summary>Games that are never quit go on for days.</summary>
    [Fact]
    public async Task A_player_was_last_seen_when_he_left()
    {
        using ServerClient player = await ServerClient.InWorld(_server);
        // The clock jumps three days while the socket is open. A time kept from his entering would
        // then be three days old, and only one set at his leaving can be less than an hour old.
        using (await Open(player.Uid, player.Session)) await player.Do("test/execCmd", ("name", "modify_time"), ("seconds", 3 * 86_400));
        // The server notices a dropped socket on its own time, so the test has to wait for the new
        // value instead of reading it once.
        await Soon.Until(() => _server.World.Clock.UtcNow - _server.World.Roles.FindPerson(player.Uid)!.LoginTime < TimeSpan.FromHours(1), "his farewell");
    }

    /// <summary>The line to the castle that he has left may end after he has come into the next one, which is the last one all the same.</summary>
    [Fact]
    public async Task Whoever_goes_on_in_another_castle_was_there_last()
    {
        using ServerClient player = await ServerClient.InWorld(_server);
        // The entry is kept in a variable because player.Uid points to the second castle after the
        // next Enter.
        var first = _server.World.Roles.FindPerson(player.Uid)!;
        DateTime entered = first.LoginTime;
        // The socket belongs to the first castle and closes only after the second was entered, so
        // the farewell to the first is written last.
        using (await Open(player.Uid, player.Session))
        {
            await player.CreateRole("Second");
            await player.Enter();
        }
        await Soon.Until(() => first.LoginTime != entered, "his farewell");
        // Also after a restart of the server, as clients read it.
        Assert.True(string.CompareOrdinal(ServerClock.Text(first.LoginTime), ServerClock.Text(_server.World.Roles.FindPerson(player.Uid)!.LoginTime)) < 0);
    }

    /// <summary>A leader who came each evening lost his guild: it took him for away since the day on which he had looked into his other castle.</summary>
    [Fact]
    public async Task Whoever_plays_in_two_castles_at_once_was_last_seen_when_he_left()
    {
        using ServerClient player = await ServerClient.InWorld(_server), elsewhere = new ServerClient(_server) { UserId = player.UserId, Token = player.Token };
        using (await Open(player.Uid, player.Session))
        {
            // The same user enters a second castle from another client while the first socket
            // stays open. Three days then pass by the clock, so the second castle's login is old
            // by the time he leaves the first.
            await elsewhere.CreateRole("Second");
            await elsewhere.Enter();
            await player.Do("test/execCmd", ("name", "modify_time"), ("seconds", 3 * 86_400));
            await player.Do("sync/slowSync");
        }
        await Soon.Until(() => _server.World.Clock.UtcNow - _server.World.Roles.FindPerson(player.Uid)!.LoginTime < TimeSpan.FromHours(1), "his farewell");
    }

    [Fact]
    public async Task What_one_player_says_reaches_all_and_can_be_read_later()
    {
        using ServerClient speaker = await ServerClient.InWorld(_server, "Speaker");
        using ServerClient listener = await ServerClient.InWorld(_server, "Listener");
        // Chat is closed to a new player, and raising the hero's level to 20 opens it.
        Assert.Equal("s_feature_no_open", await speaker.Try("chat/speak", ("channel", "world"), ("words", "too early")));
        await speaker.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 20));
        using ClientWebSocket socket = await Open(listener.Uid, listener.Session);

        await speaker.Do("/chat/speak", ("channel", "world"), ("words", "Who is awake?"));
        // The listener sent no request, so these words can only have been pushed to the open
        // socket.
        Assert.Equal("Who is awake?", (await Hear(socket)).GetString("params.world.0.words"));
        // The earlier messages come over the socket as well, not in the answer to this request.
        await listener.Do("/chat/syncChat");
        Assert.Equal("Speaker", (await Hear(socket)).GetString("params.world.0.name"));
    }

    /// <summary>The server waits for nobody who is still connected.</summary>
    [Fact]
    public async Task Sockets_are_closed_when_the_server_ends()
    {
        // This test needs a server of its own, since it ends it halfway through.
        GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Neighbours = 0 });
        using ServerClient player = await ServerClient.InWorld(server);
        using ClientWebSocket socket = await Open(server, player.Uid, player.Session);
        // Dispose runs on another thread because the test has to receive the Close and answer it
        // in the meantime. Awaiting the task afterwards shows that the server came to its end, and
        // passes on any exception.
        Task end = Task.Run(server.Dispose);
        Assert.Equal(WebSocketMessageType.Close, (await socket.ReceiveAsync(new byte[100], CancellationToken.None)).MessageType);
        await socket.CloseAsync(WebSocketCloseStatus.NormalClosure, "", CancellationToken.None);
        await end;
    }

    /// <summary>
    /// Takes a single receive for a whole message, so what is pushed must fit into the 10,000 bytes
    /// of the buffer.
    /// </summary>
    private static async Task<JsonTree> Hear(ClientWebSocket socket)
    {
        var buffer = new byte[10_000];
        WebSocketReceiveResult message = await socket.ReceiveAsync(buffer, CancellationToken.None);
        return JsonTree.Parse(Encoding.UTF8.GetString(buffer, 0, message.Count))!;
    }

    private Task<ClientWebSocket> Open(string uid, string session) => Open(_server, uid, session);

    private static async Task<ClientWebSocket> Open(GameServer server, string uid, string session)
    {
        ClientWebSocket socket = new ClientWebSocket();
        // Headers can only be set before connecting, as they travel with the handshake.
        socket.Options.SetRequestHeader("Client-Id", uid);
        socket.Options.SetRequestHeader("Session-Id", session);
        // The server's address starts with http, which a ClientWebSocket doesn't accept
        // everywhere, so the scheme is turned into ws.
        await socket.ConnectAsync(new Uri(server.Url.Replace("http", "ws") + "/gateway"), CancellationToken.None);
        return socket;
    }
}
