/*
 * Moves the process through time zones and checks that waiting times and the ends of contests stay
 * put while the displayed clock changes. A zone has two sides here: the TZ variable, which .NET
 * reads, and the game clock's own ManualOffset, which the first test sets along with it. Several
 * tests pin the server's clock with StandsAt and then ask for a sync, so that the client takes
 * over that time. Dispose puts the zone of the process back.
 */
using Dravo.Server;

namespace Dravo.Tests.Core;

/// <summary>The same evening west and east of the server: the device's zone changes what a clock shows, and nothing else.</summary>
[Collection("client")]
public sealed class ZoneTests : IDisposable
{
    /// <summary>
    /// Winter offsets, which hold on the tested day, 4 March 2030, before summer time begins in New
    /// York. The half hours catch sums that reckon in whole hours.
    /// </summary>
    private static readonly (string Name, double Hours)[] s_zones = [("America/New_York", -5), ("Asia/Kolkata", 5.5), ("Asia/Tokyo", 9), ("Pacific/Marquesas", -9.5)];

    /// <summary>
    /// Read before a test moves the process. Null means that the variable wasn't set, and handing
    /// null back removes it again.
    /// </summary>
    private readonly string? _own = Environment.GetEnvironmentVariable("TZ");

    public void Dispose() => MoveTo(_own);

    private static void MoveTo(string? zone)
    {
        Environment.SetEnvironmentVariable("TZ", zone);
        // .NET keeps the local zone once it has read it, so without this the new variable would go
        // unnoticed.
        TimeZoneInfo.ClearCachedData();
    }

    [Fact]
    public void What_is_left_of_a_time_is_the_same_everywhere()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        DateTime now = new DateTime(2030, 3, 4, 20, 0, 0, DateTimeKind.Utc);
        player.Server.Clock.StandsAt = now;
        player.Command("setHeroQuality", "quality", 7);
        foreach (string item in (string[])["G", "5044", "5045", "5046", "5047", "5048"]) player.Command("addItem", "id", item, "count", 1_000_000);
        HeroRecord hero = player.Actor.GetHeroController()!.GetHeroByID("100")!;
        // Starts the countdown of form "1", which is read in each zone below.
        player.Ask("hero_form/reqActivateHeroForm", JsonTree.Create("hero_uid", hero.Uid, "form_id", "1"));
        LotteryController invitations = player.Actor.GetLotteryController()!;
        // A free draw starts the wait for the next one: 10 minutes for the common kind and 24
        // hours for the diamond kind, as expected below.
        foreach (string kind in (string[])[LotteryController.Common, LotteryController.Diamond])
            player.Ask("/lottery/drop", JsonTree.Create("lottery_id", kind, "consec_ten", false, "free", true));
        player.Game.Run(4); // it is a new day for the client, which asks what has changed
        player.Ask("sync/slowSync");
        JsonTree news = JsonTree.Create("time", ServerClock.Text(now.AddMinutes(-5)));

        int[]? first = null;
        foreach ((string zone, double hours) in s_zones)
        {
            MoveTo(zone);
            World.Current.Clock.ManualOffset = TimeSpan.FromHours(hours);
            player.Ask("sync/slowSync");
            // Opened afresh in each zone and closed again below, so that its countdown is worked
            // out under that zone.
            UIMaterialShop.Show();
            player.Game.WaitFor("MaterialShopUI");
            int[] left =
            [
                (int)Math.Round(invitations.RemainingOf(LotteryController.Common) / 60), (int)Math.Round(invitations.RemainingOf(LotteryController.Diamond) / 60),
                HeroFormController.GetHeroFormCountDownSeconds(hero, "1") / 60, player.Game.Widget("MaterialShopUI", "countdown").GetComponent<XCountdown>()!.remainingSeconds / 60,
            ];
            UIMgr.instance.CloseUI("MaterialShopUI");
            Assert.Equal((zone, 10, 24 * 60), (zone, left[0], left[1]));
            Assert.All(left, static minutes => Assert.True(minutes > 0));
            // In the first round "first" is still null and takes these values, so the comparison
            // proves nothing yet; the later zones are measured against it. The zone stands in the
            // pair so that a failure names it.
            Assert.Equal((zone, string.Join(' ', first ??= left)), (zone, string.Join(' ', left)));
            Assert.Equal((zone, Localization.Get("s_minute", 5)), (zone, UIJackpotInform.GetTime(news)));
            // The one value that must follow the zone: 20:00 UTC is 15:00 in New York and 1:30 of
            // the next day in Kolkata.
            Assert.Equal((zone, now.AddHours(hours).ToString("t", LocalizationMgr.Habits)), (zone, XDateEx.ToShortTimeString(now)));
        }
    }

    [Fact]
    public void Whoever_sets_his_clock_back_waits_no_longer()
    {
        using PlayingClient player = new PlayingClient();
        player.Do(SampleScenes.City());
        DateTime now = GlobalManager.serverUTCTime;
        // The device loses 56 hours, yet after a frame the server's time may differ by no more
        // than a second.
        World.Current.Clock.ManualStart -= TimeSpan.FromHours(56);
        player.Game.Step();
        Assert.InRange((GlobalManager.serverUTCTime - now).TotalSeconds, -1, 1); // a look at the server may move it by a moment
    }

    /// <summary>On the eve of the last day of the Grand Cup.</summary>
    [Theory]
    [InlineData("America/New_York", "2027-03-14T03:00Z")]
    [InlineData("Europe/Berlin", "2026-10-24T20:00Z")]
    public void A_contest_of_tomorrow_ends_at_its_hour_though_summer_time_begins_or_ends(string zone, string eve)
    {
        MoveTo(zone);
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        ServerClock clock = player.Server.Clock;
        // Both eves are 22:00 local time on the evening before the clocks change, so the change
        // lies between this moment and the end of the contest.
        clock.StandsAt = JsonTree.Create("eve", eve).GetTime("eve");
        player.Ask("sync/slowSync");
        DateTimeOffset end = player.Actor.GetWorldRankMatchController()!.PhaseAt(GlobalManager.serverLocalTime).End;
        // The expected end comes from the server's clock, as tomorrow's day number and the
        // configured hour, and not from the client's reckoning.
        Assert.Equal(clock.At(clock.LocalNow.DayNumber() + 1, ConfigManager.misc.RankArenaTime[1]), end);
    }

    /// <summary>In the night between, clocks there go on by an hour or back.</summary>
    [Theory]
    [InlineData("Europe/Berlin", "2027-03-27T12:00Z", 13, 14)]
    [InlineData("America/New_York", "2027-11-06T16:00Z", 12, 11)]
    public void Summer_time_changes_what_the_clock_shows_and_no_time_that_is_left(string zone, string day, int hour, int hourOfNextDay)
    {
        MoveTo(zone);
        JsonTree record = JsonTree.Create("from", day);
        DateTime from = record.GetTime("from");
        record.SetString("to", ServerClock.Text(from.AddDays(1)));
        // Gets no offset of its own, so it follows the zone set above.
        GameClock clock = new GameClock();
        // A day apart in UTC stays 86400 seconds, whatever the clock shows: noon UTC is 13:00 in
        // Berlin and, after the change, 14:00 on the next day.
        Assert.Equal((24 * 3600, hour, hourOfNextDay),
            (XDateEx.SecondsTo(record.GetTime("to"), from), clock.ToLocal(from).Hour, clock.ToLocal(record.GetTime("to")).Hour));
    }
}
