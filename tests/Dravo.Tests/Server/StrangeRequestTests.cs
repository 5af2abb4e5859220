/*
 * Gives one player a stock of things, then sends 1500 requests to paths drawn at random, with
 * fields that are mostly plausible and now and then nonsense. The answers are counted by their
 * code, so that the test can tell a mixture that really reaches the features from one that is
 * nearly all refused. At the end the server's data of the player is held against the record that
 * his client has kept along the way.
 */
using Dravo.Server;

namespace Dravo.Tests.Server;

/// <summary>Requests that no client of ours would send: each is answered or refused, but none breaks anything.</summary>
[TakesLong]
public sealed class StrangeRequestTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Seed = 3, Testers = ["*"] })
{
    private const int Requests = 1500;

    private static readonly string[] s_things = ["5004", "5005", "chest_wood", "chest_gem", "5060", "kitchen_helm", "5032"];
    private static readonly string[] s_levels = ["1101", "1102", "1108"];

    private static readonly object?[] s_nonsense =
    [
        -1, 0, 1_000_000, int.MaxValue, int.MinValue, long.MaxValue, 0.5, true, null, "", ".", "..", "-1", "hero", "private", "1101.reward",
        new string('x', 5000), new JsonTree(), new List<object?> { 1, "2" },
    ];

    // The fixed seed repeats the same draws as long as their order stays; one more path, field or
    // value in the pools shifts those that follow.
    private readonly Dice _dice = new(5);

    [Fact]
    public async Task Strange_requests_break_nothing()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        foreach (var id in s_things.Append("5019")) await client.Do("test/execCmd", ("name", "addItem"), ("id", id), ("count", 3000));
        Dictionary<string, object?[]> sensible = SensibleValues([.. client.Record.GetSubJsonTree("hero")!.Keys]);
        // Sorted, so that the same draw means the same path in every run.
        string[] paths = [.. _server.World.Endpoints.PlayerPaths.Where(static path => path != "test/execCmd").Order()];
        Dictionary<string, int> answers = new Dictionary<string, int>();
        for (var i = 0; i < Requests; i++)
        {
            // A request carries all the fields, whether its path reads them or not, and each is
            // drawn for itself: a path that reads three gets three sensible values in 0.9³, about
            // 73 of 100 cases.
            var answer = await client.Try(OneOf(paths), [.. sensible.Select(value => (value.Key, OneOf(_dice.Chance(0.9) ? value.Value : s_nonsense)))]);
            answers[answer] = answers.GetValueOrDefault(answer) + 1;
        }

        Assert.DoesNotContain("s_error_server", answers.Keys);
        // From 300 to 1200 of the 1500 have to succeed; if none did, the lookup of "ok" would
        // itself throw.
        Assert.InRange(answers["ok"], Requests / 5, Requests * 4 / 5);
        JsonTree data = (await client.Do("sync/syncActorData")).GetSubJsonTree("actor_data")!;
        foreach (var amount in new[] { "money", "diamond", "stamina", "energy", "skill_points" })
        {
            Assert.True(data.GetInt(amount) >= 0, amount);
            Assert.Equal(data.GetInt(amount), client.Record.GetInt(amount));
        }
        // A stack that is used up has to be gone, not stay with a count of 0.
        Assert.All(data.GetSubJsonTree("items")!.Values.OfType<JsonTree>(), static item => Assert.True(item.GetInt("count") > 0));
    }

    // Needs at least one hero, for heroes[0] stands in several of the values.
    private static Dictionary<string, object?[]> SensibleValues(string[] heroes) => new()
    {
        ["id"] = ["101", "117"],
        ["item_id"] = s_things,
        ["count"] = [1, 2],
        ["hero_uid"] = heroes,
        ["hero_id"] = ["100"],
        ["hero_use_info"] = [Trees.Of(("5004", Trees.Of(("itemAdd", 1)))), Trees.Of((heroes[0], 1))],
        ["skill_id"] = ["1001", "1002", "1391"],
        ["times"] = [1, 2],
        ["memory_id"] = ["2", "3", "4"],
        ["level_id"] = s_levels,
        ["multi"] = [true, false],
        ["area_id"] = ["1", "2"],
        ["box_index"] = ["1", "2"],
        ["result"] = ["success", "fail"],
        ["dead_count"] = [0, 1],
        ["mode"] = ["mainline", "babel"],
        ["formation"] = [Trees.Of(("0", Trees.Of(("heroes", Trees.Of((heroes[0], new JsonTree()))))))],
        ["no"] = [1, 2],
        ["name"] = ["One", "Two"],
        ["name2"] = ["Three"],
        ["team"] = [Trees.Of((heroes[0], new JsonTree()))],
        ["pp_id"] = ["1", "101"],
        ["type_id"] = ["a", "b"],
        ["select_id"] = ["GATK3"],
        ["channel"] = ["world"],
        ["words"] = ["Hello"],
    };

    private T OneOf<T>(T[] values) => values[_dice.Below(values.Length)];
}
