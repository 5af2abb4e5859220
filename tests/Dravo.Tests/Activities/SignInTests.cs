using Dravo.Server;

namespace Dravo.Tests.Activities;

public sealed class SignInTests() : ServerTests(new ServerOptions { PasswordRounds = 10, Seed = 3, Testers = ["*"] })
{
    /// <summary>More than a year of visits, over every turn of a month: one gift a day, never two, and the count begins anew.</summary>
    [Fact]
    public async Task Four_hundred_days()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        int first = _server.Clock.Day, expected = 0, month = 0;
        for (int day = first + 1; day <= first + 400; day++)
        {
            _server.Clock.StandsAt = _server.Clock.StartOf(day);
            DateTime date = new DateTime(day * TimeSpan.TicksPerDay);
            (expected, month) = (date.Month == month ? expected + 1 : 1, date.Month);
            Assert.True((await client.Do("signin/signin")).HaveProperty("normal"));
            Assert.Equal(expected, client.Record.GetInt("signin.signin_count"));
            Assert.Equal("s_signin_done", await client.Try("signin/signin"));
            Assert.Equal(_server.Clock.StartOf(day + 1), ServerClock.Parse(client.Record.GetString("signin.signin_time"), default).AddDays(1));
            if ((day - first) % 3 == 0) await client.Do("signin/getConsecSigninRewards");
            else Assert.Equal("s_error_consec_signin_count_no_enough", await client.Try("signin/getConsecSigninRewards"));
        }
    }

    /// <summary>Whoever takes his box late has lost no day.</summary>
    [Fact]
    public async Task Seven_days_bring_two_boxes_whenever_they_are_taken()
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        int first = _server.Clock.Day;
        for (int day = 1; day <= 7; day++)
        {
            _server.Clock.StandsAt = _server.Clock.StartOf(first + day);
            await client.Do("signin/signin");
        }
        for (int box = 0; box < 2; box++) await client.Do("signin/getConsecSigninRewards");
        Assert.Equal(1, client.Record.GetInt("signin.consec_signin_count"));
    }

    /// <summary>A series is over as soon as a day was missed, not with the next gift; a complete one waits for its player.</summary>
    [Theory]
    [InlineData(2, 0)]
    [InlineData(3, 3)]
    [InlineData(5, 3)]
    public async Task After_a_week_away(int signed, int left)
    {
        using ServerClient client = await ServerClient.InWorld(_server);
        int first = _server.Clock.Day;
        for (int day = 1; day <= signed; day++)
        {
            _server.Clock.StandsAt = _server.Clock.StartOf(first + day);
            await client.Do("signin/signin");
        }
        _server.Clock.StandsAt = _server.Clock.StartOf(first + signed + 7);
        await client.Enter();
        Assert.Equal(left, client.Record.GetInt("signin.consec_signin_count"));
    }
}
