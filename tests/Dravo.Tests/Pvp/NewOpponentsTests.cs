/*
 * Checks whom the arena and the ladder offer as opponents: how often the faces change, how strong
 * they are and what a victory over them brings about. The arena's offer is read from the reply,
 * the ladder's from the client's record, where it stands under twm.match.opponents. AreNew takes
 * either way of asking as a function and presses it thirty times. The other two tests compare the
 * offers with powers and ranks that the server holds.
 */
using Dravo.Server;
using Dravo.Server.Players;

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
        // Comes before the ladder is asked for opponents, here as in the ladder's own test below.
        await client.Do("twm/assessTw");
        await AreNew(async () => (await client.Do("arena/matchOpponents")).GetSubJsonTreeList("match").ConvertAll(static one => one.GetString("uid")));
        await AreNew(async () =>
        {
            await client.Do("twm/matchOpponents");
            return client.Record.GetSubJsonTreeList("twm.match.opponents").ConvertAll(static one => one.GetString("uid"));
        });
    }

    /// <summary>Three teams fight. Whoever has put all he had into one meets others who are as strong as all of his heroes together.</summary>
    [Fact]
    public async Task Who_raises_only_six_heroes_finds_fair_opponents_for_three_teams()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", "70"));
        await _server.World.Transactions.RunOutside(call =>
        {
            PlayerWriter player = call.Other(client.Uid);
            // Takes all heroes but the six strongest. ToList settles the choice before the loop
            // changes the very powers by which it is sorted.
            foreach (string hero in player.Keys("hero").OrderByDescending(uid => player.Int($"hero.{uid}.t_cp")).Skip(6).ToList())
            {
                foreach (string raised in (string[])["level", "quality"]) player.Set($"hero.{hero}.{raised}", 1);
                player.Remove($"hero.{hero}.equip");
                // Has to follow the changes to level, quality and equipment, so that the hero's
                // values are worked out from all of them before the player's power is read below.
                player.RefreshHero(hero);
            }
        });
        int power = _server.World.Roles.Find(client.Uid)!.Power;
        List<JsonTree> offered = (await client.Do("arena/matchOpponents")).GetSubJsonTreeList("match");
        Assert.Equal(3, offered.Count);
        // Compares the whole power of each person, not that of a team: a player with 10000 may
        // meet people from 8000 to 13000.
        Assert.All(offered, one => Assert.InRange(_server.World.Roles.Find(one.GetString("uid"))!.Power, power * 0.8, power * 1.3));
    }

    /// <summary>A weaker one, and a stronger one whose place can be won. Only who has lost his place comes back for it.</summary>
    [Fact]
    public async Task The_ladder_offers_fights_that_can_be_won_and_beating_a_weaker_one_costs_nothing()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", "middle"));
        await client.Do("twm/assessTw");
        await client.Do("twm/matchOpponents");
        int own = client.Record.GetInt("twm.rank");
        // The ladder is fought with the team saved for the arena, so the player's strength is the
        // sum over those heroes, not over all he has.
        int power = client.Record.GetSubJsonTree("mode_form.arena.0.heroes")!.Keys.Sum(hero => client.Record.GetInt($"hero.{hero}.t_cp"));
        // Sorted by power, so offered[0] is the weakest of the three and offered[2] the strongest.
        List<JsonTree> offered = [.. client.Record.GetSubJsonTreeList("twm.match.opponents").OrderBy(static one => one.GetInt("t_cp"))];
        // The weakest must be below the player but not hopeless: with a power of 1001, from 500 to
        // 1000.
        Assert.InRange(offered[0].GetInt("t_cp"), power / 2, power - 1);
        // Smaller ranks are better and 0 is the best, so the strongest one must hold a place worth
        // winning.
        Assert.InRange(offered[2].GetInt("twm.rank"), 0, own - 1);
        Assert.All(offered, static one => Assert.Equal(one.GetInt("t_cp"), one.GetSubJsonTreeList("formation.0.heroes").Sum(static face => face.GetInt("t_cp"))));

        Assert.False(await IsSoughtAfterBeating(offered.Find(one => one.GetInt("twm.rank") > own)!));
        Assert.Equal(own, client.Record.GetInt("twm.rank"));
        // The list is read anew from the record, since a fight lies between it and the one above.
        // This opponent stands higher and loses his place, so he must want it back.
        Assert.True(await IsSoughtAfterBeating(client.Record.GetSubJsonTreeList("twm.match.opponents").Find(one => one.GetInt("twm.rank") < own)!));

        // Fights and wins the battle itself, then looks into the ladder's shared record for a
        // revenge noted against this player. Each call may thus change the rank.
        async Task<bool> IsSoughtAfterBeating(JsonTree opponent)
        {
            await client.Do("twm/startCombat", ("opponent_uid", opponent.GetString("uid")));
            await client.Do("twm/endCombat", ("opponent_uid", opponent.GetString("uid")), ("result", "success"));
            return _server.World.Records.Get($"shared:ladder:{client.Record.GetString("nation_id")}").Tree.HaveProperty($"revenge.{client.Uid}");
        }
    }

    // Wants three different people at each press and none from the press before; the first is
    // compared with an empty list and passes.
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
        // Two groups of three taking turns would pass the checks above with only 6 people, so the
        // number of all people met is checked too.
        Assert.True(met.Count >= 15, $"{met.Count} people");
    }
}
