using System.Numerics;
using System.Text.RegularExpressions;
using Dravo.Engine.Style;
using Dravo.Server.Players;

namespace Dravo.Tests.Player;

/// <summary>What is open when the server's day begins.</summary>
[Collection("client")]
[TakesLong]
public sealed partial class NewDayTests
{
    /// <summary>Each of them shows something that is there anew every morning.</summary>
    private static readonly string[] s_pages =
    [
        "DailyTaskUI", "EndlessForestUI", "BloodBattleUI", "TwmUI", "ArenaUI", "ArenaEntryUI", "PveEntryUI", "LevelInfoUI", "LotteryUI", "SignInUI",
        "OnlineRewardUI", "BuyMoneyUI", "RestockUI", "ShopUI", "RechargeShopUI", "FriendListUI", "MainUI",
    ];

    [Fact]
    public void A_page_that_was_open_at_six_shows_the_new_day_like_one_that_is_opened_then()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Game.Root.GotoState("City", false, null);
        player.Game.WaitForState("City");
        List<string> faults = [];
        foreach (string page in s_pages)
        {
            GoTo(player, -TimeSpan.FromMinutes(1));
            UseUp(player);
            Open(player, page);
            GoTo(player, TimeSpan.FromMinutes(1));
            player.Game.Until(() => player.Record.GetInt("endless.times") > 0, what: "the new day");
            Rest(player);
            HashSet<string> open = Look(page);
            UIMgr.instance.CloseUI(page);
            player.Game.Run(0.5f);
            Open(player, page);
            HashSet<string> anew = Look(page);
            UIMgr.instance.CloseUI(page);
            if (!open.SetEquals(anew)) faults.Add($"{page} shows\n  {string.Join("\n  ", open.Except(anew))}\ninstead of\n  {string.Join("\n  ", anew.Except(open))}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void Who_looks_through_a_page_at_six_stays_on_his_tab_and_where_he_has_scrolled()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Game.Root.GotoState("City", false, null);
        player.Game.WaitForState("City");
        foreach (string page in (string[])["PacketUI", "ShopUI", "AchievementUI", "AdjustTeamUI"])
        {
            Open(player, page);
            SceneObject screen = UIMgr.instance.FindUI(page)!;
            UIToggleEx tabs = screen.GetComponentsInChildren<UIToggleEx>()[0];
            UiInput.Current!.Click(tabs.Object.Children.Last(static tab => tab.ActiveSelf).GetComponentInChildren<Button>()!.Object);
            Rest(player);
            foreach (ScrollView view in screen.GetComponentsInChildren<ScrollView>())
            {
                view.Move(new Vector2(0, 100));
                view.Restrict(instant: true);
            }
            string before = Place();
            UIMgr.instance.DrawAnew();
            Rest(player);
            Assert.Equal(before, Place());
            UIMgr.instance.CloseUI(page);

            string Place() => $"{page}: {tabs.currentTab!.Name} {string.Join(' ', screen.GetComponentsInChildren<ScrollView>().Select(static view => view.Object.LocalPosition.Y))}";
        }
    }

    [Fact]
    public void Nothing_comes_before_the_window_that_is_open_at_six()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Game.Root.GotoState("City", false, null);
        player.Game.WaitForState("City");
        Open(player, "WorldMapUI");
        Open(player, "SearchUI");
        string before = Order();
        Assert.EndsWith("SearchUI", before);
        UIMgr.instance.DrawAnew();
        Rest(player);
        Assert.Equal(before, Order());

        static string Order() => string.Join(' ', Screens.Names.Where(UIMgr.instance.IsUIActive)
            .OrderBy(static name => UIMgr.instance.FindUI(name)!.GetComponent<XUI>()!.depth).ThenBy(static name => name));
    }

    /// <summary>To some time before or after the hour at which the next day begins.</summary>
    private static void GoTo(PlayingClient player, TimeSpan fromSix)
    {
        DateTimeOffset now = GlobalManager.serverLocalTime, six = now.Midnight().AddHours(6);
        if (fromSix < TimeSpan.Zero && six + fromSix < now) six = six.AddDays(1);
        player.Command("modify_time", "seconds", (int)(six + fromSix - now).TotalSeconds);
        Rest(player);
    }

    /// <summary>He has done and bought today what one can.</summary>
    private static void UseUp(PlayingClient player)
    {
        player.Server.World.Transactions.RunOutside(call =>
        {
            PlayerWriter writer = call.Other(player.Record.GetString("uid"));
            foreach (string tries in (string[])["endless.times", "twm.challenge_times", "arena.match_times", "blood_battle.reset_times", "lottery.common.free_times"])
                writer.Set(tries, 0);
            foreach (string counter in writer.Keys("vip").Where(static key => key.EndsWith("_times", StringComparison.Ordinal))) writer.Set($"vip.{counter}", 1);
            foreach (string quest in writer.Keys("tasks")) writer.Set($"tasks.{quest}.value", 1);
        }).Wait();
        player.Ask("signin/signin");
        Assert.Equal(0, player.Record.GetInt("endless.times"));
    }

    private static void Open(PlayingClient player, string page)
    {
        Screens.OpenSample(page);
        player.Game.Until(() => UIMgr.instance.IsUIActive(page) && UIMgr.instance.FindUI(page)!.GetComponent<XUI>()!.IsInitOver(), what: page);
        Rest(player);
    }

    private static void Rest(PlayingClient player)
    {
        player.Game.Run(2);
        player.Game.Until(static () => !GlobalManager.requestMgr.isAwaited, what: "the answers");
        player.Game.Run(1);
    }

    /// <summary>All that one reads there, but for what the clock changes, and opponents, who grow all the time.</summary>
    private static HashSet<string> Look(string page)
    {
        HashSet<string> seen = [];
        Walk(UIMgr.instance.FindUI(page)!, "");
        return seen;

        void Walk(SceneObject o, string path)
        {
            if (!o.ActiveSelf || o.Name == "combat_power") return;
            if (o.GetComponent<Label>() is { } label) seen.Add($"{path}/{o.Name}: {Time().Replace(label.Text, "-")}");
            if (o.GetComponent<SpriteWidget>() is { } sprite) seen.Add($"{path}/{o.Name}: {sprite.Sprite}");
            foreach (SceneObject child in o.Children) Walk(child, $"{path}/{o.Name}");
        }
    }

    [GeneratedRegex(@"(\d+:)?\d+:\d\d")]
    private static partial Regex Time();
}
