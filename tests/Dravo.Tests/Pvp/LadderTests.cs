using Dravo.Server.Players;

namespace Dravo.Tests.Pvp;

/// <summary>Places on the ladder change by battles that were fought, and by nothing else.</summary>
[Collection("client")]
[TakesLong]
public sealed class LadderTests
{
    /// <summary>What is sent for a battle that was never begun, or twice, moves nobody.</summary>
    [Fact]
    public void Results_count_once_and_only_for_battles_that_were_begun()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        TwmController ladder = player.Actor.GetTwmController()!;
        player.Ask("/twm/syncData");
        string rival = ladder.GetMatchedActorList()[0].GetString("uid");
        JsonTree won = JsonTree.Create("opponent_uid", rival, "result", "success");
        int place = ladder.rank;
        player.Ask("twm/endCombat", won);
        Assert.Equal(place, ladder.rank);
        player.Ask("twm/startCombat", JsonTree.Create("opponent_uid", rival));
        int tries = ladder.challenge_times;
        player.Ask("twm/endCombat", JsonTree.Create("opponent_uid", "n1-7", "result", "success"));
        Assert.Equal(place, ladder.rank);
        player.Ask("twm/endCombat", won);
        Assert.True(ladder.rank < place);
        place = ladder.rank;
        player.Ask("twm/endCombat", won);
        Assert.Equal((place, tries), (ladder.rank, ladder.challenge_times));
    }
}
