using Dravo.Server;

namespace Dravo.Tests.Pvp;

/// <summary>"New opponents" keeps its word.</summary>
public sealed class NewOpponentsTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = 1 })
{
    [Fact]
    public async Task Thirty_presses_show_many_people_and_nobody_twice_in_a_row()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", "middle"));
        await client.Do("test/execCmd", ("name", "addItem"), ("id", "diamond"), ("count", 1000));
        await client.Enter();
        await client.Do("twm/assessTw");
        await AreNew(async () => (await client.Do("arena/matchOpponents")).GetSubJsonTreeList("match").ConvertAll(static one => one.GetString("uid")));
        await AreNew(async () =>
        {
            await client.Do("twm/matchOpponents");
            return client.Record.GetSubJsonTreeList("twm.match.opponents").ConvertAll(static one => one.GetString("uid"));
        });
    }

    private static async Task AreNew(Func<Task<List<string>>> press)
    {
        HashSet<string> met = [];
        List<string> last = [];
        for (int presses = 0; presses < 30; presses++)
        {
            List<string> now = await press();
            Assert.Equal(3, now.Distinct().Count());
            Assert.Empty(now.Intersect(last));
            met.UnionWith(now);
            last = now;
        }
        Assert.True(met.Count >= 15, $"{met.Count} people");
    }
}
