/*
 * Asks a server with 40 neighbours for its rank lists and checks their size, order and paging and
 * the player's own row. Test commands first make the player strong enough to be seen, then Page or
 * a direct request fetches the rows. Page also checks the total with each call, so every test that
 * uses it covers the count, too.
 */
using Dravo.Server;

namespace Dravo.Tests.Ranks;

/// <summary>Rank lists hold everybody, page after page, and follow what players do.</summary>
public sealed class RankTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Neighbours = Houses })
{
    // Enters both the server's options and the expected totals, so that the two can't drift apart.
    private const int Houses = 40;

    // A nation's list holds its neighbours and the player, 40 + 1 = 41; the world's holds those of
    // three nations and the player, 3 * 40 + 1 = 121.
    private static async Task<List<JsonTree>> Page(ServerClient client, string category, string type, int page = 1)
    {
        JsonTree reply = await client.Do("/rank/getRankList", ("category", category), ("rank_type", type), ("sub_type", ""), ("page", page));
        Assert.Equal((category == "nation" ? 1 : 3) * Houses + 1, reply.GetInt("count"));
        return reply.GetSubJsonTreeList("rank");
    }

    // The last value is the field of a row that holds the score; it need not be named like the
    // list, as "wz_stars" and "stars" show.
    [Theory]
    [InlineData("nation", "level", "level")]
    [InlineData("nation", "cp", "cp")]
    [InlineData("nation", "wz_stars", "stars")]
    [InlineData("world", "cp", "cp")]
    public async Task Pages_follow_each_other_and_everybody_is_on_one(string category, string type, string score)
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "activateAllMainline"));
        List<JsonTree> all = [];
        // The next page follows from the rows so far: after 10 rows page 2, after 40 page 5. A
        // short page has to end the loop, because a page beyond the end gives the last one again:
        // with 41 rows, 41 / 10 + 1 is 5 once more, and the loop would not end.
        for (List<JsonTree> page = await Page(client, category, type); page.Count > 0; page = await Page(client, category, type, all.Count / 10 + 1))
        {
            all.AddRange(page);
            if (page.Count < 10) break;
        }
        // A player who stood on two pages would make the distinct uids fewer than the rows.
        Assert.Equal(all.Count, all.Select(row => row.GetString("uid")).Distinct().Count());
        // Compares the scores with themselves sorted, so equal scores may stand in either order.
        Assert.Equal(all.Select(row => row.GetInt(score)).OrderDescending(), all.Select(row => row.GetInt(score)));
        JsonTree own = Assert.Single(all, row => row.GetString("uid") == client.Uid);
        Assert.Equal((client.Record.GetString("name"), client.Record.GetInt("level"), client.Record.GetInt("t_cp"), client.Record.GetSubJsonTree("hero")!.Count),
            (own.GetString("name"), own.GetInt("level"), own.GetInt("cp"), own.GetInt("hero_count")));
        // Beyond the end stands the last page, before the beginning the first.
        Assert.Equal(all[^1].GetString("uid"), (await Page(client, category, type, 1000))[^1].GetString("uid"));
        Assert.Equal(all[0].GetString("uid"), (await Page(client, category, type, 0))[0].GetString("uid"));
    }

    [Fact]
    public async Task The_best_owners_of_a_hero_stand_in_his_list()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        // The hero has to be owned and strong, for this list holds only the best owners, and the
        // player must be among them.
        await client.Do("test/execCmd", ("name", "activateAllHeros"));
        await client.Do("test/execCmd", ("name", "setHeroLevel"), ("level", 100));
        await client.Do("test/execCmd", ("name", "setHeroQuality"), ("quality", 7));
        await client.Do("test/execCmd", ("name", "setHeroStar"), ("star_level", 7));
        JsonTree reply = await client.Do("/rank/getRankList", ("category", "world"), ("rank_type", "s_hero_cp"), ("sub_type", "101"));
        List<JsonTree> rows = reply.GetSubJsonTreeList("rank");
        JsonTree own = Assert.Single(rows, row => row.GetString("uid") == client.Uid);
        Assert.Equal(("Rowan", "1"), (own.GetString("name"), own.GetString("nation_id")));
        // The power in the row has to be that of the hero shown with it, not the player's whole
        // power.
        Assert.All(rows, row => Assert.Equal(("101", row.GetInt("cp")), (row.GetString("hero.id"), row.GetInt("hero.t_cp"))));
        Assert.Equal(rows.Select(row => row.GetInt("cp")).OrderDescending(), rows.Select(row => row.GetInt("cp")));
        // With 121 players on the server, at most 20 rows show that the list is cut off.
        Assert.InRange(rows.Count, 5, 20);
    }

    // The first case has an unknown type, the second an unknown category, and the last two a hero
    // that has no list.
    [Theory]
    [InlineData("nation", "charm", "")]
    [InlineData("moon", "cp", "")]
    [InlineData("world", "s_hero_cp", "999")]
    [InlineData("world", "s_hero_cp", "201")]
    public async Task Lists_that_do_not_exist_are_refused(string category, string type, string subType)
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        Assert.Equal("s_error_input", await client.Try("rank/getRankList", ("category", category), ("rank_type", type), ("sub_type", subType), ("page", 1)));
    }
}
