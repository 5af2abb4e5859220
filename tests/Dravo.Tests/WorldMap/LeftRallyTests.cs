/*
 * Checks that a rally against the guild's boss counts once when its leader leaves between battles.
 * The fight program gives the same result for each battle: the defender wins and the boss loses
 * 1000. The leader calls the rally, begins the attack, perhaps reports the end of the first
 * battle, and then enters again as if the game had been closed. The server has to finish what was
 * left, and the boss's health is compared before and after.
 */
using Dravo.Server;

namespace Dravo.Tests.WorldMap;

/// <summary>Whoever closes the game between two battles of a rally has done to the boss what he has done, and no more.</summary>
public sealed class LeftRallyTests() : ServerTests(new ServerOptions
{
    PasswordRounds = 10,
    Testers = ["*"],
    Seed = 1,
    Neighbours = 0,
    // Each battle takes 1000 from him and costs the team that is up.
    FightProgram = ["perl", "-ne", """$| = 1; my ($a) = /"a_team":(\d+)/; $a //= 0; my ($h) = /"a_player":.*?"formation":\{.*?"$a":\{"heroes":\{"([^"]+)"/; print qq({"winner":"b","use_time":0,"steps":9,"dead_count":1,"hp_dmg":1000,"hero_state":{"$h":{"hp":0,"max_hp":100,"hp_percent":0,"S":"D"}},"record":{"seq":{"data":"x"}}}\n)"""],
})
{
    // False leaves while the first battle is still unreported, true after its end has been told.
    // The damage must be the same.
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task What_a_rally_has_done_to_a_boss_counts_once(bool hasSeenTheEnd)
    {
        using ServerClient leader = await MapOwner.Enter(_server, "Rowan");
        await leader.Do("guild/createGuild", ("name", "The Map"), ("logo", "guild_logo_1"));
        JsonTree boss = await Boss(leader);
        string rally = (await leader.Do("castle/createJijie", ("target_uid", boss.GetString("uid")), ("time_type", 0), ("teams", MapOwner.Teams(leader, 0, 3)))).GetString("relation_uid");
        // One turn for the gathering and one for the road: each asks for the present arrival time
        // and sets the clock a second past it.
        for (int leg = 0; leg < 2; leg++)
            _server.Clock.StandsAt = (await leader.Do("castle/refreshMyRelation", ("relation_uid", rally))).GetTime("relation.arrive_time").AddSeconds(1);
        JsonTree begun = await leader.Do("castle/attackStart", ("relation_uid", rally));
        // The steps match the 9 that the fight program reports, and the seed is the one this
        // attack began with.
        if (hasSeenTheEnd) await leader.Do("contest/over", ("steps", 9), ("orders", new List<string> { "1 auto " }), ("seed", $"{begun.GetInt("seed")}"));
        await leader.Enter();
        // The contest left behind is settled on the server's side, so the test syncs and looks
        // into the record until it is gone. Reading health earlier could miss the damage.
        await Soon.Until(async () =>
        {
            await leader.Do("sync/slowSync");
            lock (_server.World.Gate) return !_server.World.Records.Get(leader.Uid).Tree.HaveProperty("private.contest");
        }, "the end of what was left");
        // Nothing counted would give 0, and a second battle or a second count 2000.
        Assert.Equal(1000, Health(boss) - Health(await Boss(leader)));
    }

    private static async Task<JsonTree> Boss(ServerClient player) => (await player.Do("monster/getUnionBossList")).GetSubJsonTreeList("list")[0];

    // Reads only the first hero in the boss's state, which is enough as long as the same one is
    // read before and after.
    private static int Health(JsonTree boss) => boss.GetSubJsonTree("hero_state")!.Values.OfType<JsonTree>().First().GetInt("hp");
}
