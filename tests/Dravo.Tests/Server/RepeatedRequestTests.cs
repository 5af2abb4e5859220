/*
 * Sends messages with chosen ids to a server in a temporary folder and checks which get the
 * earlier answer and which are carried out anew. The first tests cover one id used for different
 * requests, for the same request and by different senders. The rest deal with things that happen
 * around a player's requests: gifts from others across a restart, sessions opened in parallel,
 * portraits for new roles, and extreme clock and money values.
 */
using Dravo.Server;

namespace Dravo.Tests.Server;

/// <summary>Messages that come twice, at once or with a used id, and what others do meanwhile.</summary>
public sealed class RepeatedRequestTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-server-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    private GameServer Start() => GameServer.Start(new ServerOptions { DataFolder = _folder, PasswordRounds = 10 });

    [Fact]
    public async Task A_used_id_with_another_request_is_carried_out()
    {
        using GameServer server = Start();
        using ServerClient client = await ServerClient.InWorld(server);
        // Three requests share one id but differ in body or path. If the id alone decided, the
        // flag b and the new name would be missing at the end.
        await client.Ask("guide/setFinishFlag", "used", ("type_id", "a"));
        await client.Ask("guide/setFinishFlag", "used", ("type_id", "b"));
        await client.Ask("rename/updateActorName", "used", ("name", "Other"));
        Assert.Equal("Other", client.Record.GetString("name"));
        Assert.True(client.Record.HaveProperty("guide.b"));
    }

    [Fact]
    public async Task Requests_outside_the_world_are_safe_to_send_again()
    {
        using GameServer server = Start();
        using ServerClient client = new ServerClient(server);
        (string, object?)[] guest = [("login_mode", "guest"), ("sender", "one device")];
        // Both guests register at the same moment with the same id, so equal bodies mean that they
        // were given one account and not two.
        JsonTree[] made = await Task.WhenAll(client.Ask("qarvoUserMgr/register", "m1", guest), client.Ask("qarvoUserMgr/register", "m1", guest));
        Assert.Equal(made[0].GetJson("body"), made[1].GetJson("body"));

        await client.Register("Fenna", "old");
        (string, object?)[] change = [("username", "Fenna"), ("old_password", "old"), ("new_password", "new")];
        // The second round still sends the old password, which is wrong by then. It gets ok
        // because it is the same message again, not because the password is checked anew.
        for (var i = 0; i < 2; i++)
            Assert.Equal("ok", (await client.Ask("qarvoUserMgr/changePassword", "m2", change)).GetString("errorCode"));
        // Sent without the id m2 the same body counts as a new request, and the old password is
        // refused.
        Assert.Equal("s_error_username_or_password", await client.Try("qarvoUserMgr/changePassword", change));
    }

    /// <summary>Whoever sends the same message at the same second, or guesses its id, gets nothing that was meant for somebody else.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData("another device")]
    public async Task No_answer_is_given_to_another_sender(string? thief)
    {
        using GameServer server = Start();
        using ServerClient client = new ServerClient(server);
        (string, object?)[] From(string? sender) => [("login_mode", "guest"), ("username", ""), ("password", ""), .. sender is null ? Array.Empty<(string, object?)>() : [("sender", sender)]];
        // With the two values of thief this makes four pairs, among them one in which neither
        // message names a sender.
        foreach (string? sender in (string?[])[null, "one device"])
        {
            foreach (string path in server.World.Endpoints.OpenPaths)
            {
                JsonTree[] answers = [await client.Ask(path, "same", From(sender)), await client.Ask(path, "same", From(thief))];
                // Token and password are joined into one text per answer, and answers with neither
                // are dropped. Two equal texts would mean that the second sender was given the
                // first one's secret.
                string[] secrets = [.. answers.Select(static answer => answer.GetString("body.token") + answer.GetString("body.password")).Where(static secret => secret.Length > 0)];
                Assert.True(secrets.Distinct().Count() == secrets.Length, path);
            }
        }

        // Within the world each player has answers of his own.
        using ServerClient one = await ServerClient.InWorld(server, "One"), other = await ServerClient.InWorld(server, "Other");
        foreach (ServerClient player in (ServerClient[])[one, other])
        {
            // Both players use the same id and the same body, so if the answers weren't kept apart
            // by player, the second would lack his flag.
            await player.Ask("guide/setFinishFlag", "same", ("type_id", "a"));
            Assert.True(player.Record.HaveProperty("guide.a"));
        }
    }

    [Fact]
    public async Task What_others_changed_is_told_also_after_a_restart()
    {
        string uid, session;
        using (GameServer server = Start())
        {
            using ServerClient giver = await ServerClient.InWorld(server, "Giver");
            using ServerClient taker = await ServerClient.InWorld(server, "Taker");
            (uid, session) = (taker.Uid, taker.Session);
            await taker.Do("guide/setFinishFlag", ("type_id", "a"));
            // The giver's request changes the taker's record, without any request from the taker
            // himself.
            await server.World.Transactions.Run(giver.Uid, new RequestBody(new JsonTree()), "", call => call.Other(uid).Add("money", 5));
        }
        // The second server reads the same folder, so the first must have been disposed before.
        // The taker comes back with his old uid and session and doesn't enter anew, which means
        // that the session has to outlast the restart as well.
        using (GameServer server = Start())
        {
            using ServerClient taker = new ServerClient(server) { Uid = uid, Session = session };
            await taker.Do("sync/slowSync");
            // The 5 given come on top of the 2000 he had.
            Assert.Equal(2005, taker.Record.GetInt("money", 0));
        }
    }

    [Fact]
    public async Task Of_devices_that_enter_at_once_one_stays()
    {
        using GameServer server = Start();
        using ServerClient client = await ServerClient.InWorld(server);
        for (var round = 0; round < 20; round++)
        {
            // Task.Run spreads the ten calls over threads so that they really overlap. A race
            // shows only now and then, hence the twenty rounds.
            var sessions = await Task.WhenAll(Enumerable.Range(0, 10).Select(_ => Task.Run(() => server.World.Sessions.Open(client.Uid))));
            Assert.Single(sessions, session => server.World.Sessions.IsLive(session, client.Uid));
        }
    }

    [Theory]
    [InlineData("no portrait", "s_error_input")]
    [InlineData("101", "s_error_input")]
    [InlineData("2", "ok")]
    public async Task New_roles_have_portraits_that_are_free(string head, string expected)
    {
        using GameServer server = Start();
        using ServerClient client = await ServerClient.InWorld(server);
        Assert.Equal(expected, await client.Try("userMgr/newRole", ("token", client.Token), ("nation_id", "1"), ("name", "Fenna"), ("head_id", head), ("master_hero", "139")));
    }

    [Fact]
    public async Task Neither_a_moved_clock_nor_a_full_purse_stops_the_server()
    {
        using GameServer server = GameServer.Start(new ServerOptions { PasswordRounds = 10, Testers = ["*"] });
        using ServerClient client = await ServerClient.InWorld(server);
        // Each step is about 68 years, so 150 of them would come to some 10,200 years, more than a
        // DateTime can hold.
        for (var i = 0; i < 150; i++) await client.Do("test/execCmd", ("name", "modify_time"), ("seconds", int.MaxValue));
        await client.Do("sync/slowSync");
        // Adding the largest int to a purse that already holds money would overflow; the sum has
        // to stop at int.MaxValue.
        await server.World.Transactions.Run(client.Uid, new RequestBody(new JsonTree()), "", call =>
            Assert.Equal(int.MaxValue, call.Player.Add("money", int.MaxValue)));
    }
}
