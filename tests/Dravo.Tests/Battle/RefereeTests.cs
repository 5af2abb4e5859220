using Dravo.Desktop;

namespace Dravo.Tests.Battle;

/// <summary>What a player fights on his screen, fought again by the server's fight program from seed, sides and orders.</summary>
[Collection("client")]
[TakesLong]
public sealed class RefereeTests
{
    /// <summary>Presses, pauses, speeds and frame rates by chance: both end in the same step, with the same health and rage of everybody.</summary>
    [Fact]
    public void The_server_finds_what_the_player_saw()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Complete, FightProgram.CommandLine);
        List<string> found = [];
        playing.Server.World.Referee.Judged += (_, one, _) => found.Add(RestlessFighter.Outcome(one.Result, one.Steps, one.States, one.Findings));
        RestlessFighter fighter = new RestlessFighter(new XRandom(20_000));
        // A landscape that comes a second time is one from the cache.
        foreach (string mode in (string[])["campaign", "campaign", .. RestlessFighter.Modes])
        {
            (uint Seed, string Outcome, string How)[] seen = [.. fighter.Fight(mode)];
            Assert.Equal(seen.Length, found.Count);
            foreach ((int battle, (_, string outcome, string how)) in seen.Index())
                Assert.True(outcome == found[battle], $"{how}\nseen:  {outcome}\nfound: {found[battle]}");
            found.Clear();
        }
    }
}
