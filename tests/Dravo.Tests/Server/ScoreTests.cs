/*
 * Tests rankings at two levels. The first test drives a ScoreList alone through random changes and
 * compares it with a dictionary that is sorted afresh. The second sets scores through the
 * transactions of a running server, lets one of them fail, and reads the ranking after a restart
 * from the same folder.
 */
using Dravo.Server;
using Dravo.Server.Storage;

namespace Dravo.Tests.Server;

public sealed class ScoreTests
{
    private static readonly DateTime s_start = new(2026, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <summary>A long ranking, changed at random, against one that is simply sorted anew.</summary>
    [Fact]
    public void A_list_is_in_order_after_any_change()
    {
        Dice dice = new Dice(7);
        ScoreList list = new ScoreList();
        Dictionary<string, Score> expected = [];
        for (var i = 0; i < 20_000; i++)
        {
            // With 20,000 rounds on 5,000 names, scores are often replaced, and names without a
            // score get removed too. Few points and few seconds make for many ties.
            var uid = $"p{dice.Below(5_000)}";
            if (dice.Chance(0.2))
            {
                list.Remove(uid);
                expected.Remove(uid);
            }
            else list.Put(expected[uid] = new Score(uid, dice.Below(300), s_start.AddSeconds(dice.Below(50))));
        }

        // More points come first, then the earlier time, then the uid in ordinal order, so no two
        // entries are ever equal in rank.
        List<string> order = expected.Values.OrderByDescending(static one => one.Points).ThenBy(static one => one.Time)
            .ThenBy(static one => one.Uid, StringComparer.Ordinal).Select(static one => one.Uid).ToList();
        Assert.Equal(order, list.Range(0, int.MaxValue).Select(static one => one.Uid));
        Assert.Equal(order.Count, list.Count);
        for (var rank = 0; rank < order.Count; rank += 37) Assert.Equal(rank, list.RankOf(order[rank]));
        // Five neighbours on each side of place 1000 are the places 995 to 1005, eleven in all.
        Assert.Equal(order.GetRange(995, 11), list.Around(order[1000], 5).Select(static one => one.Uid));
        // Near the top the window is cut: two on each side of place 1 would be -1 to 3, which
        // leaves 0 to 3.
        Assert.Equal(order.GetRange(0, 4), list.Around(order[1], 2).Select(static one => one.Uid));
        Assert.Equal((-1, 0), (list.RankOf("nobody"), list.Around("nobody", 5).Count));
    }

    [Fact]
    public async Task Scores_are_kept_with_the_request_or_not_at_all()
    {
        var folder = Directory.CreateTempSubdirectory("dravo-scores-").FullName;
        ServerOptions options = new ServerOptions { DataFolder = folder, PasswordRounds = 10 };
        string uid;
        using (GameServer server = GameServer.Start(options))
        {
            using ServerClient client = await ServerClient.InWorld(server);
            uid = client.Uid;
            Task Do(Action<PlayerCall> work) => server.World.Transactions.Run(uid, new RequestBody(new JsonTree()), "", work);
            await Do(call => call.SetScore("cup", "early", 50));
            await Do(call => call.SetScore("cup", uid, 50));
            // The refusal comes after both changes, so neither the 900 points nor the null for
            // "early" may be left.
            await Assert.ThrowsAsync<Refusal>(() => Do(call =>
            {
                call.SetScore("cup", uid, 900);
                call.SetScore("cup", "early", null);
                throw new Refusal("s_no_right");
            }));
        }
        // Both have 50 points, so "early" stands first by its earlier time, which must have been
        // stored along with the points.
        using (GameServer server = GameServer.Start(options))
            Assert.Equal([("early", 50L), (uid, 50L)], server.World.Scores["cup"].Range(0, 9).Select(static one => (one.Uid, one.Points)));
        Directory.Delete(folder, recursive: true);
    }
}
