/*
 * Checks what happens to marches and fights when the game day changes while they are under way.
 * Both tests place the clock at minutes before or after the change and send the same requests on
 * either side of it, so the moment at which a fight begins is what differs between their cases.
 * MapOwner supplies the players and the requests, and a test sets the clock before a player
 * enters.
 */
using Dravo.Server;
using Dravo.Server.Features;

namespace Dravo.Tests.WorldMap;

/// <summary>At six the land of two days ago goes and everybody has new trips. Whoever was there by then finishes what he has begun.</summary>
public sealed class PastSixTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = 1, ZoneMinutes = 0 })
{
    [Theory]
    [InlineData(false, false)]
    [InlineData(false, true)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public async Task Whoever_stands_there_by_then_may_finish(bool isCave, bool hasBegun)
    {
        GoTo(day: 2);
        Land land = Land.Today(_server.World, "1", isCave, isCave ? "exp" : "wood", 40, 49).First(land => LandBook.Holder(_server.World, land) is null);
        // Forty minutes before the end leave the team 39 to get there before the clock stands at
        // one minute to the end.
        _server.Clock.StandsAt = land.End.AddMinutes(-40);
        using ServerClient player = await MapOwner.Enter(_server, "Rowan");
        string march = await MapOwner.March(player, land.Uid), report = "";
        _server.Clock.StandsAt = land.End.AddMinutes(-1);
        if (hasBegun) report = await Begin();
        _server.Clock.StandsAt = land.End.AddMinutes(5);
        // The land's time is over, but he still sees it because his team stands there. Tilda, who
        // has nobody there, gets an empty uid further down.
        Assert.Equal(land.Uid, (await Look(player)).GetString("uid"));
        if (!hasBegun) report = await Begin();
        JsonTree end = await MapOwner.Win(player, march, report);
        Assert.Equal("", end.GetString("gone"));
        // A cave gives its items with the victory and nobody stays, so the checks on guarding are
        // for fields.
        if (isCave)
        {
            Assert.NotEmpty(end.GetSubJsonTree("items")!);
            return;
        }

        // He finds his team there, and can call it home; for others there is nothing any more.
        JsonTree field = await Look(player);
        Assert.Equal((player.Uid, march), (field.GetString("owner_uid"), field.GetString("relation.uid")));
        using ServerClient other = await MapOwner.Enter(_server, "Tilda");
        Assert.Equal("", (await Look(other)).GetString("uid"));
        Assert.Equal("s_land_empty", await other.Try("castle/startOutCastle", ("castle_uid", land.Uid), ("teams", MapOwner.Teams(other))));
        Assert.Equal((int)ATTACK_STATE.RETURN_HOME, (await player.Do("castle/withdraw", ("relation_uid", march))).GetInt("relation.state"));
        // With the team called home, nothing ties him to the land any longer, and he sees as
        // little as the others.
        Assert.Equal("", (await Look(player)).GetString("uid"));

        async Task<string> Begin() => (await player.Do("castle/attackStart", ("relation_uid", march))).GetString("report_uid");

        Task<JsonTree> Look(ServerClient who) => who.Do("castle/getCastleDetailInfo", ("castle_uid", land.Uid));
    }

    [Theory]
    [InlineData(-10, 0)]
    [InlineData(10, 1)]
    public async Task A_fight_for_a_mine_is_a_trip_of_the_day_on_which_it_begins(int minutes, int trips)
    {
        GoTo(day: 2);
        DateTime six = _server.Clock.StartOf(_server.Clock.Day + 1);
        // Two hours are enough for the rally to gather and to reach the mine, even in the case
        // that attacks ten minutes early.
        _server.Clock.StandsAt = six.AddHours(-2);
        using ServerClient leader = await MapOwner.Enter(_server, "Rowan");
        await leader.Do("guild/createGuild", ("name", "The Map"), ("logo", "guild_logo_1"));
        string rally = (await leader.Do("castle/createJijie", ("target_uid", "mine-1"), ("time_type", 1), ("teams", MapOwner.Teams(leader)))).GetString("relation_uid");
        _server.Clock.StandsAt = six.AddMinutes(minutes);
        string report = (await leader.Do("castle/attackStart", ("relation_uid", rally))).GetString("report_uid");
        // Both cases end at a quarter past six on the new day. A fight begun at ten to six leaves
        // that day's count at 0, one begun at ten past makes it 1, so the beginning decides.
        _server.Clock.StandsAt = six.AddMinutes(15);
        await MapOwner.Win(leader, rally, report);
        Assert.Equal(trips, _server.World.Records.Get(leader.Uid).Tree.GetInt(Mine.Trips));
    }

    private void GoTo(int day) => _server.Clock.GoTo(day, hour: 12);
}
