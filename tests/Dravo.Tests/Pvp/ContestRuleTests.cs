/*
 * Checks the rules of contests as plain calculations, with no server or screen running. Reward
 * bands are read from a list in which limits and mails take turns, the cup's phase from a moment
 * and its two hours, and the way through the bracket from the number of a place.
 */
namespace Dravo.Tests.Pvp;

public sealed class ContestRuleTests
{
    /// <summary>
    /// The first 1 is a place and the last 1 is everybody, since limits after the 10 are shares of
    /// the size: place 11 of 1000 lies within 0.1, which is 100 places, and gets m5.
    /// </summary>
    private static readonly string[] s_week = ["1", "m1", "2", "m2", "3", "m3", "10", "m4", "0.1", "m5", "1", "m6"];

    [Theory]
    [InlineData(1, 1000, "m1")]
    [InlineData(4, 1000, "m4")]
    [InlineData(6, 1000, "m4")]
    [InlineData(11, 1000, "m5")]
    [InlineData(60, 10_000, "m5")]
    [InlineData(501, 1000, "m6")]
    [InlineData(21, 100, "m6")]
    [InlineData(0, 1000, null)]
    public void A_place_is_worth_the_first_band_that_holds_it(int rank, int size, string? mail) =>
        Assert.Equal(mail, WeeklyReward.MailFor(rank, size, s_week));

    [Fact]
    public void Bands_are_named_by_their_places() => Assert.Equal(
        ["", "", "", "4-10", "11-50", "1%-10%", "10%-30%", "30%-100%"],
        WeeklyReward.Read(["1", "a", "2", "a", "3", "a", "10", "a", "50", "a", "0.1", "a", "0.3", "a", "1", "a"]).Select(static reward => reward.Places));

    private static readonly TimeSpan s_zone = TimeSpan.FromHours(-5);

    /// <summary>Monday is 2026-12-21.</summary>
    [Theory]
    [InlineData(21, 0, CupPhase.SignUp, 23, 12)]
    [InlineData(23, 11, CupPhase.SignUp, 23, 12)]
    [InlineData(23, 13, CupPhase.Score, 23, 14)]
    [InlineData(23, 14, CupPhase.ScoreOver, 24, 12)]
    [InlineData(24, 11, CupPhase.ScoreOver, 24, 12)]
    [InlineData(24, 12, CupPhase.Sixteen, 27, 14)]
    [InlineData(26, 3, CupPhase.Sixteen, 27, 14)]
    [InlineData(27, 13, CupPhase.Sixteen, 27, 14)]
    [InlineData(27, 14, CupPhase.Over, 28, 0)]
    public void The_cup_has_its_week(int day, int hour, CupPhase phase, int endDay, int endHour) => Assert.Equal(
        (phase, new DateTimeOffset(2026, 12, endDay, endHour, 0, 0, s_zone)), CupWeek.At(new DateTimeOffset(2026, 12, day, hour, 30, 0, s_zone), 12, 14) is var (now, end) ? (now, end) : default);

    [Fact]
    public void Winners_meet_in_the_middle()
    {
        // A pair leads to 16 plus half of its even place: 1 and 2 to 17, 26 to 29, 30 to 31.
        Assert.Equal([17, 17, 24, 25, 28, 29, 30, 31], ((int[])[1, 2, 16, 17, 24, 26, 27, 30]).Select(CupWeek.Next));
        Assert.All(Enumerable.Range(17, 15), static place => Assert.Equal((place, place), (CupWeek.Next(CupWeek.Before(place).A), CupWeek.Next(CupWeek.Before(place).B))));
    }

    /// <summary>
    /// Halves go to the even neighbour: 1 of 8 is 12.5 and gives 12, 3 of 8 is 37.5 and gives 38.
    /// </summary>
    [Theory]
    [InlineData(2, 1, "67%")]
    [InlineData(3, 1, "75%")]
    [InlineData(0, 4, "0%")]
    [InlineData(1, 7, "12%")]
    [InlineData(3, 5, "38%")]
    public void A_chance_is_a_whole_number(int won, int lost, string chance) => Assert.Equal(chance, UITwmReward.WinChance(won, lost));
}
