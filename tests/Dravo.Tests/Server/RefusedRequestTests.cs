using Dravo.Server;

namespace Dravo.Tests.Server;

/// <summary>
/// What a client sends is never believed: whatever is not its player's due is refused and changes nothing. The lines stand
/// in the <see cref="RequestCases"/> of each feature.
/// </summary>
public sealed class RefusedRequestTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"] })
{
    [Fact]
    public async Task Nobody_gets_what_is_not_his_due()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        _server.Clock.StandsAt = _server.Clock.UtcNow; // nothing may grow back meanwhile
        await client.Do("vip/buySkillPoints");
        var before = await Data(client);
        List<string> wrong = new List<string>();
        foreach (var (path, body, expected) in RequestCases.All.SelectMany(cases => cases.Cheats(Companion(client))))
        {
            var answer = await client.Try(path, body);
            if (answer != expected) wrong.Add($"{path} {Trees.Of(body)}: {answer}, not {expected}");
            if (await Data(client) is var now && now != before) wrong.Add($"{path} {Trees.Of(body)} has changed the record");
        }
        Assert.Empty(wrong);
    }

    /// <summary>A lost answer makes the client ask again, and an attacker asks many times at once. They must get what was given first, and no more.</summary>
    [Fact]
    public async Task What_is_asked_for_again_is_given_once()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        _server.Clock.StandsAt = _server.Clock.UtcNow; // nothing else may change him
        ServerClient[] twins = [.. Enumerable.Range(0, 4).Select(_ => new ServerClient(_server) { Uid = client.Uid, Session = client.Session })];
        foreach (var (id, count) in RequestCases.All.SelectMany(static cases => cases.Gifts))
            await client.Do("test/execCmd", ("name", "addItem"), ("id", id), ("count", count));
        foreach (var (path, body) in RequestCases.All.SelectMany(cases => cases.Orders(Companion(client))))
        {
            var (message, before) = (ServerClient.NewMessage(), Changes(client));
            JsonTree[] first = await Task.WhenAll(twins.Select(twin => twin.Ask(path, message, body)));
            Assert.All(first, reply => Assert.Equal((path, "ok", first[0].GetJson("body")), (path, reply.GetString("errorCode"), reply.GetJson("body"))));
            Assert.InRange(Changes(client) - before, 0, 1);
            var (after, changes) = (await Data(client), Changes(client));
            JsonTree later = await client.Ask(path, message, body);
            Assert.Equal((path, first[0].GetJson("body"), after, changes), (path, later.GetJson("body"), await Data(client), Changes(client)));
        }
        foreach (ServerClient twin in twins) twin.Dispose();
    }

    private long Changes(ServerClient client)
    {
        lock (_server.World.Gate) return _server.World.Records.Get(client.Uid).Sequence;
    }

    /// <summary>A request that answers an empty body and changes nothing only reads. All others can be cheated with.</summary>
    [Fact]
    public async Task Every_request_that_is_more_than_a_look_has_its_lines()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        HashSet<string> known = RequestCases.All.SelectMany(static cases => cases.Cheats("h").Select(static one => one.Path)
            .Concat(cases.Orders("h").Select(static one => one.Path))).ToHashSet();
        List<string> missing = new List<string>();
        foreach (var path in _server.World.Endpoints.PlayerPaths.Except(known).Order())
        {
            var before = await Data(client);
            if (await client.Try(path) != "ok" || await Data(client) != before) missing.Add(path);
        }
        Assert.True(missing.Count == 0, $"put a line for each way to cheat into the RequestCases beside your tests: {string.Join(", ", missing)}");
    }

    private static string Companion(ServerClient client) =>
        client.Record.GetSubJsonTree("hero")!.First(static hero => ((JsonTree)hero.Value!).GetString("id") == "100").Key;

    private static async Task<string> Data(ServerClient client) => (await client.Do("sync/syncActorData")).GetJson("actor_data");
}
