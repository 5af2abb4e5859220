/*
 * Walks through events of the calendar as a player sees them: a tent with draws, a contest with
 * steps and a package, seven daily visits, and a page left open while a contest begins. GoTo
 * brings client and server to a date, the windows are pressed through the game driver, and results
 * are read from the windows, the record and the controllers. The payment is made past the client,
 * on the server's own page.
 */
using Dravo.Tests.Payments;

namespace Dravo.Tests.Activities;

/// <summary>From the doors in the city to the last gift, with a server that ends on the way.</summary>
[Collection("client")]
[TakesLong]
public sealed class MonthRoadTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo-month-").FullName;

    public void Dispose() => Directory.Delete(_folder, recursive: true);

    /// <summary>Noon of the next such day.</summary>
    private static void GoTo(PlayingClient player, int month, int day)
    {
        DateTimeOffset now = GlobalManager.serverLocalTime, wanted = new DateTimeOffset(now.Year, month, day, 12, 0, 0, now.Offset);
        // A date already past this year is taken from the next: on 12 March, 10 March means next
        // year's. Time therefore never runs back for the player.
        if (wanted < now) wanted = wanted.AddYears(1);
        player.WakeUp(wanted);
    }

    [Fact]
    public void The_guest_in_the_city_leads_to_his_tent()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle, folder: _folder);
        GoTo(player, 3, 10);
        player.Game.Until(() => PlayerHand.Find("MainUI", "act_area").ActiveSelf, what: "the guest");
        player.Game.Click("MainUI", "act_area/guest");
        player.Game.Click("MajorFestivalsUI", "commonCulture");
        int money = player.Record.GetInt("money");
        player.Game.Click("CultureUI", "buy");
        player.Game.WaitFor("BoxRewardUI");
        // The server ends while the reward is still on the screen. The draw must neither be lost
        // nor counted twice, as the count of 1 and the total of 11 below show.
        player.RestartServer();
        player.Game.Run(4);
        player.Game.Click("BoxRewardUI", "OK");
        player.Game.Until(() => player.Game.TextOf("MajorFestivalsUI", "commonCount") == "1", what: "the count");
        // The first draw was free: two free ones are left and the money is what it was.
        Assert.Equal(("2", money), (player.Game.TextOf("CultureUI", "free_times"), player.Record.GetInt("money")));
        player.Game.Click("CultureUI", "buy_ten");
        player.Game.WaitFor("BoxRewardUI");
        Assert.True(player.Record.GetInt("money") < money);
        // One free draw and ten paid ones. The first was made before the restart, so the count has
        // outlasted it.
        Assert.Equal(11, player.Actor.GetActivityController()!.GetActivity("tent_3")!.GetInt("lottery_times_1"));
    }

    [Fact]
    public void Steps_of_a_contest_are_claimed_and_a_package_is_paid()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        GoTo(player, 4, 17);
        // Spending 200 stamina is reported as a deed instead of being played, and gives the score
        // of 200 awaited below.
        player.Command("did", "id", "pay", "of", "stamina", "count", 200);
        // The box comes into the list a while after the day has changed, and pressing it sooner
        // would find nothing.
        player.Game.Until(() => UIMgr.instance.FindUI("MainUI")!.FindSubObjectRecursive("4") is not null, what: "the box of the contest");
        player.Game.Click("MainUI", "activityList/4");
        player.Game.WaitFor("ScoreMainUI");
        player.Game.Until(() => player.Game.TextOf("ScoreMainUI", "intergration_value") == "200", what: "the score");
        player.Game.Click("ScoreMainUI", "reward_list/receive");
        player.Game.Until(() => player.Game.TextOf("ScoreMainUI", "reward_list/receive") == Localization.Get("s_taken"), what: "the gift");
        UIMgr.instance.CloseUI("ScoreMainUI");

        player.Game.Click("MainUI", "GiftPackage");
        player.Game.Click("PushUI", "package_list/buy_btn");
        // This client has no way to pay, so he orders and pays past it.
        player.Game.WaitFor("AltPayPromptUI");
        // The package of the lowest price type has to be the one that stands first in the window,
        // since the sold_out mark looked for at the end is found there.
        JsonTree package = player.Record.GetSubJsonTree("gift_package.package")!.Values.OfType<JsonTree>().MinBy(static one => one.GetInt("price_type"))!;
        (string uid, string product) = (player.Record.GetString("uid"), $"gift_package_{package.GetInt("price_type")}");
        // The same number goes into the order and into the address of its page; that is how the
        // page finds the order.
        string order = $"{uid}_c-1-1";
        player.Ask("pay/start_pay", JsonTree.Create("sku", JsonTree.Create("id", product, "gift_package_id", package.GetString("id")), "c_order_id", order));
        Assert.Contains("Thank you", PayAt(Till.PageOf(player.Server.Url, uid, order, product)));
        // He paid outside the client, so the result is asked for here before the window is
        // expected to change.
        player.Ask("pay/queryOrderResult");
        player.Game.Until(() => PlayerHand.Find("PushUI", "package_list/sold_out").ActiveSelf, what: "the package");
    }

    [Fact]
    public void Seven_visits_bring_a_guest()
    {
        using PlayingClient player = new PlayingClient();
        for (int day = 0; day < 7; day++)
        {
            // Seven days in a row, from 2 to 8 May. The place in the list counts from 0, so the
            // last visit is ItemList/6.
            GoTo(player, 5, 2 + day);
            player.Game.Click("MainUI", "SignIn");
            player.Game.Click("SignInUI", $"ItemList/{day}");
            player.Game.WaitFor("SignInRewardsUI");
            Assert.Equal(day == 6, PlayerHand.Find("SignInRewardsUI", "hero").ActiveSelf);
            // On the seventh day the window of the new hero follows without a press on ok.
            if (day == 6) player.Game.WaitFor("GetHeroUI");
            else player.Game.Click("SignInRewardsUI", "ok");
            player.Game.Run(2);
        }
        Assert.True(player.Actor.GetHeroController()!.IsOwnHero("101"));
    }

    [Fact]
    public void Who_waits_on_a_contests_page_sees_it_begin()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle, folder: _folder);
        GoTo(player, 4, 15);
        ActivityRecord walk = player.Actor.GetActivityController()!.GetActivity("walk")!;
        // The clock is set just short of the beginning, and the sync tells the client of it before
        // the page opens.
        player.Server.Clock.StandsAt = walk.StartTime.AddSeconds(-2.5);
        player.Ask("sync/slowSync");
        UIScoreMain.Show(["walk"]);
        player.Game.Until(() => Time() == Localization.Get("s_act_start"), what: "the contest ahead");
        player.Server.Clock.StandsAt = walk.StartTime;
        // No request is made and the page isn't opened again, so the text has to change by itself.
        // It names what is being waited for: s_act_start before the contest, and s_act_over while
        // it runs.
        player.Game.Until(() => Time() == Localization.Get("s_act_over"), what: "the contest that has begun");

        string Time() => player.Game.TextOf("ScoreMainUI", "time");
    }

    /// <summary>
    /// The tests here aren't async, so the payment is waited for on the spot. A failure comes
    /// through as it was thrown, without an AggregateException around it.
    /// </summary>
    private static string PayAt(string page) => Till.Pay(page).GetAwaiter().GetResult();
}
