using Dravo.Server;

namespace Dravo.Tests.Pvp;

/// <summary>Stars of the Noble Arena lead from seat to seat.</summary>
public sealed class NobleSeatTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Testers = ["*"], Seed = 1, ZoneMinutes = 0, Neighbours = 30 })
{
    /// <summary>The page says how many of the stars for a seat he has, and there can't be more than all.</summary>
    [Fact]
    public async Task On_the_highest_seat_they_are_complete_and_stay_so()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        int seat = _server.World.Tables.Misc.MaxNobility;
        await WinFor(client, seat);
        Assert.Equal((seat, Seat(seat).NeedStars), (client.Record.GetInt("arena.nobility"), client.Record.GetInt("arena.stars")));
    }

    /// <summary>Else nothing would grow back before the next login for whoever had all tries of the seat before.</summary>
    [Fact]
    public async Task More_tries_grow_back_on_a_higher_seat()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        int seat = Enumerable.Range(1, _server.World.Tables.Misc.MaxNobility - 1).First(seat => Seat(seat + 1).MaxChallengeTimes > Seat(seat).MaxChallengeTimes);
        await WinFor(client, seat);
        Assert.Equal((seat + 1, Seat(seat + 1).MaxChallengeTimes), (client.Record.GetInt("arena.nobility"), client.Record.GetInt("property_cd.challenge_times.max_value")));
    }

    private NobilityRow Seat(int seat) => _server.World.Tables.Need<NobilityRow>($"{seat}");

    /// <summary>Wins the last star for the next seat.</summary>
    private async Task WinFor(ServerClient client, int seat)
    {
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", "complete"));
        await client.Enter();
        await _server.World.Transactions.Run(client.Uid, new RequestBody(new JsonTree()), "", call =>
        {
            call.Player.Set("arena.nobility", seat);
            call.Player.Set("arena.stars", Seat(seat).NeedStars - 1);
        });
        await client.Enter();
        string opponent = (await client.Do("arena/openArenaView")).GetSubJsonTreeList("match")[0].GetString("uid");
        (string, object?)[] battle =
            [("opponent_uid", opponent), ("report_uid", (await client.Do("arena/startCombat", ("opponent_uid", opponent))).GetString("report_uid")), ("result", "success")];
        for (int fought = 0; fought < 3; fought++) await client.Do("arena/oneBattleOver", battle);
        Assert.Equal("success", (await client.Do("arena/endCombat", battle)).GetString("result"));
    }
}
