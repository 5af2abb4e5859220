using Xunit.Abstractions;

namespace Dravo.Tests.Battle;

/// <summary>
/// No hero is a must and none is hopeless. The margins leave room for the chance in a few hundred fights; "bench rates" fights
/// as many as one likes.
/// </summary>
[Collection("client")]
[TakesLong]
public sealed class FairFightTests(ITestOutputHelper output)
{
    private const int Fights = 240;
    private const int FightsOfAKind = 16;
    private const int Classes = 6;

    [Fact]
    public void Equal_teams_fight_for_about_a_minute_and_everybody_is_worth_having()
    {
        using GameDriver game = new GameDriver();
        WinRates rates = WinRates.Of(Fights, seed: 7);
        output.WriteLine(rates.ToString());
        Assert.InRange(rates.MedianLength, 30, 70);
        Assert.All(rates.All, static rate =>
        {
            bool isClass = rate.Who.StartsWith("class", StringComparison.Ordinal);
            Assert.True(isClass ? rate.Won is > 0.38f and < 0.62f : rate.Won is > 0.28f and < 0.74f, $"{rate.Who} wins {rate.Won:P0}");
        });
    }

    [Fact]
    public void A_team_of_all_classes_beats_six_of_a_kind()
    {
        using GameDriver game = new GameDriver();
        float all = 0;
        for (int talent = 1; talent <= Classes; talent++)
        {
            float won = WinRates.OfMixedTeams(talent, FightsOfAKind, seed: 7);
            output.WriteLine($"against six of class {talent}: {won:P0}");
            Assert.True(won > 0.4f, $"six of class {talent} win {1 - won:P0}");
            all += won / Classes;
        }
        Assert.True(all > 0.6f, $"teams of all classes win only {all:P0}");
    }
}
