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
        await client.Do("test/execCmd", ("name", "growSample"), ("stage", "complete"));
        await client.Enter();
        (int seat, int stars) = (_server.World.Tables.Misc.MaxNobility, 0);
        await _server.World.Transactions.Run(client.Uid, new RequestBody(new JsonTree()), "", call =>
        {
            stars = call.Tables.Row<NobilityRow>($"{seat}")!.NeedStars;
            call.Player.Set("arena.nobility", seat);
            call.Player.Set("arena.stars", stars - 1);
        });
        await client.Enter();
        string opponent = (await client.Do("arena/openArenaView")).GetSubJsonTreeList("match")[0].GetString("uid");
        (string, object?)[] battle =
            [("opponent_uid", opponent), ("report_uid", (await client.Do("arena/startCombat", ("opponent_uid", opponent))).GetString("report_uid")), ("result", "success")];
        for (int fought = 0; fought < 3; fought++) await client.Do("arena/oneBattleOver", battle);
        Assert.Equal("success", (await client.Do("arena/endCombat", battle)).GetString("result"));
        Assert.Equal((seat, stars), (client.Record.GetInt("arena.nobility"), client.Record.GetInt("arena.stars")));
    }
}
