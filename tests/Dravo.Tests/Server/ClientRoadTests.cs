/*
 * Connects the game's client code to a real server in the same process and follows one player from
 * registration to a pushed message. Ask turns the client's callback requests into plain calls by
 * driving the game until the reply is there. The server must be running before the client gets its
 * configuration, and static client state is reset at the end.
 */
using Dravo.Server;

namespace Dravo.Tests.Server;

/// <summary>The game's own client on the other end: requests, change sets and the gateway as they really travel.</summary>
[Collection("client")]
public sealed class ClientRoadTests : IDisposable
{
    private readonly GameServer _server = GameServer.Start(new ServerOptions { PasswordRounds = 10, IsHurried = true });
    private readonly GameDriver _game = new();

    public ClientRoadTests()
    {
        // Field initialisers run before this body, so the server is up and can say how it is
        // reached.
        JsonTree configuration = JsonTree.Parse(_server.ClientConfiguration)!;
        configuration.Replace(configuration.GetSubJsonTree("regions.local.0")!);
        ResourceManager.SetCurrentServerConfig(configuration);
    }

    public void Dispose()
    {
        // The configuration is static and would otherwise outlive this test.
        ResourceManager.serverConfig = new JsonTree();
        _game.Dispose();
        _server.Dispose();
        // Asked after the server has closed, so errors during its end count as well.
        Assert.Equal(0, _server.Errors);
    }

    [Fact]
    public void Requests_change_sets_and_pushes_reach_the_main_actor()
    {
        // Each reply feeds the next request: the token comes from here, the uid from newRole, and
        // the session id from enterWorld.
        JsonTree account = Ask("qarvoUserMgr/register", ("login_mode", "guest"));
        JsonTree role = Ask("/userMgr/newRole", ("token", account.GetString("token")), ("nation_id", "1"), ("name", "Rowan"), ("master_hero", "139"));
        JsonTree record = Ask("userMgr/enterWorld", ("token", account.GetString("token")), ("select_uid", role.GetString("actor_uid")));
        GlobalManager.instance.globalProperties.SetString("session_id", record.GetString("session_id"), false);

        SceneObject actor = new Dravo.Engine.SceneObject("Rowan");
        EventController events = actor.AddComponent<EventController>();
        PropController properties = actor.AddComponent<PropController>();
        properties.SetJson(record);
        GlobalManager.main_actor = actor;
        GatewayController gateway = actor.AddComponent<GatewayController>();
        _game.Until(() => gateway.isStarted, what: "the gateway");

        Ask("guide/setFinishFlag", ("type_id", "first"));
        // The test does not apply the reply itself, so the flag is here only if the client has
        // carried the change set to the main actor.
        Assert.True(properties.GetBool("guide.first", false));

        var heard = "";
        // Listening starts before the push, or the message could pass unheard.
        events.SetEventListener("notify_chat_list", null, e => heard = $"{e.ps}", false);
        _server.World.Gateway.Push(record.GetString("uid"), "notify_chat_list", """{"world":[]}""");
        _game.Until(() => heard.Length > 0, what: "the push");
        Assert.Equal("""{"world":[]}""", heard);
    }

    private JsonTree Ask(string path, params (string Key, object? Value)[] body)
    {
        JsonTree? reply = null;
        GlobalManager.requestMgr!.Request(path, Trees.Of(body), (_, _, error, answer) =>
        {
            Assert.Equal("ok", error);
            reply = answer;
        }, isHandleError: true);
        _game.Until(() => reply is not null, what: path);
        return reply!;
    }
}
