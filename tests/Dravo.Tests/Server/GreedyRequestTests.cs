/*
 * Floods the server's player endpoints and measures how large the stored trees become. Send skips
 * HTTP and runs an endpoint for a uid directly, which lets neighbours act as callers too. Lengths
 * then counts the members of all trees in a record, and the tests compare these counts with fixed
 * limits, with an earlier count or with the number of rounds.
 */
using Dravo.Server;
using Dravo.Server.Players;

namespace Dravo.Tests.Server;

/// <summary>However often requests are sent, and by however many: what the server holds of one player has an end.</summary>
[TakesLong]
public sealed class GreedyRequestTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Seed = 3, Testers = ["*"] })
{
    // Must stay above MostMembers: an endpoint that kept one made-up name per round would reach
    // 600 and break the limit of 500.
    private const int Rounds = 600;
    private const int Crowd = 120;

    /// <summary>No tree of a sound record has more members, but for flags of the guide.</summary>
    private const int MostMembers = 500;
    // Half of Crowd, so a tree that keeps an entry for each of the 120 callers is noticed.
    private const int MostFromOthers = 60;

    // All of these go into each request together, so one body serves endpoints that read different
    // names.
    private static readonly string[] s_names = ["type_id", "id", "uid", "who", "name", "code", "select_id", "hero_id", "mode", "words", "text", "title", "channel", "no"];

    /// <summary>Under these a request names somebody else.</summary>
    private static readonly string[] s_targets = ["uid", "opponent_uid", "target_uid", "who", "mem_uid", "req_uid", "player_uid"];

    [Fact]
    public async Task Nobody_fills_his_own_record_with_names_that_he_makes_up()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        // The test command is left out, and the order is fixed so that runs can be compared.
        foreach (var path in _server.World.Endpoints.PlayerPaths.Where(static path => path != "test/execCmd").Order())
            for (var round = 0; round < Rounds; round++) await Send(client.Uid, path, s_names.Select(name => (name, (object?)$"made-up-{round}")));

        Assert.Empty(TooLong(client.Uid, MostMembers));
    }

    [Fact]
    public async Task A_crowd_does_not_fill_the_record_of_one()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", "complete"));
        // Counted after growSample, so that what the command adds is not blamed on the crowd.
        Dictionary<string, int> before = Lengths(client.Uid);
        List<string> crowd = [.. _server.World.Village.In("1").All.Select(static one => one.Role.Uid).Take(Crowd)];
        foreach (var path in _server.World.Endpoints.PlayerPaths.Where(static path => path != "test/execCmd").Order())
            foreach (var uid in crowd) await Send(uid, path, s_targets.Select(name => (name, (object?)client.Uid)));

        // A tree that did not exist before counts from 0. One that had 10 members may have 70 now,
        // but not 71.
        Assert.DoesNotContain(Lengths(client.Uid), tree => tree.Value - before.GetValueOrDefault(tree.Key) > MostFromOthers);
    }

    [Fact]
    public async Task Nobody_leaves_more_and_more_to_be_done_later()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", "20"));
        // Somebody who is not yet a friend, so that the request has something to start.
        string neighbour = _server.World.Village.In("1").All.Select(static one => one.Role.Uid).First(uid => !client.Record.HaveProperty($"friend.friends.{uid}"));
        for (var round = 0; round < Rounds; round++)
            foreach (var path in (string[])["friend/requestAddFriend", "friend/cancelRequestAddFriend"]) await Send(client.Uid, path, [("uid", neighbour)]);

        // Paths begin with a dot, so two dots mean trees two levels below the root. Together they
        // may hold 1 to 300 entries: one left behind per round would make 600, and none at all
        // would mean that the test looks in the wrong place.
        Assert.InRange(Lengths("shared:due").Where(static tree => tree.Key.Count(static letter => letter == '.') == 2).Sum(static sheaf => sheaf.Value), 1, Rounds / 2);
    }

    private async Task Send(string uid, string path, IEnumerable<(string, object?)> body)
    {
        try
        {
            // The path must belong to a known endpoint. Errors other than a Refusal pass through
            // and fail the test.
            await _server.World.Transactions.Run(uid, new RequestBody(Trees.Of([.. body])), "", _server.World.Endpoints.FindPlayerEndpoint(path)!);
        }
        catch (Refusal)
        {
            // That is one way to have an end.
        }
    }

    // Names the path and the count, so a failed test shows which tree has grown.
    private List<string> TooLong(string uid, int most) => [.. Lengths(uid).Where(tree => tree.Value > most).Select(static tree => $"{tree.Key}: {tree.Value}")];

    private Dictionary<string, int> Lengths(string uid)
    {
        Dictionary<string, int> lengths = [];
        lock (_server.World.Gate) Count("", _server.World.Records.Get(uid).Tree);
        return lengths;

        void Count(string path, JsonTree tree)
        {
            // Counts direct members only; trees below get entries of their own, such as
            // ".friend.friends". The root has the empty path.
            lengths[path] = tree.Count;
            foreach (var (key, value) in tree)
                if (value is JsonTree below) Count($"{path}.{key}", below);
        }
    }
}
