/*
 * Shows the yellow diamond club on the screens of a running client, first without a platform and
 * then with the settings of one. Membership is set by a command, the buttons are clicked through
 * the GameDriver, and the player's record tells when a gift has arrived. A small host of its own
 * notes what the game asks of the phone.
 */
using Dravo.Server;

namespace Dravo.Tests.Activities;

[Collection("client")]
public sealed class YellowDiamondScreenTests
{
    [Fact]
    public void A_plain_game_shows_no_trace_of_the_club()
    {
        using PlayingClient play = new PlayingClient(SamplePlayer.Middle);
        play.Game.Root.GotoState("City", false, null);
        play.Game.WaitFor("MainUI");
        Assert.Null(play.Actor.GetYellowDiamondController());
        // The widgets exist in the screen, but they are hidden.
        foreach (string widget in (string[])["yellow", "yellowDiamond"]) Assert.False(play.Game.Widget("MainUI", widget).ActiveInHierarchy);
    }

    [Fact]
    public void Members_take_one_gift_after_the_other()
    {
        using PlayingClient play = new PlayingClient(settings: Trees.Of(("login_platform", "tencent"), ("channel_key", "a key")));
        play.Game.ForgetErrors("bad login adapter config!"); // the platform signs its players in itself
        // Level 26 makes the gifts for 10 and 20 due and leaves the one for 30 as the next.
        play.Command("setHeroLevel", "level", 26);
        play.Command("setMembership", "level", 3);
        play.Game.Root.GotoState("City", false, null);
        play.Game.WaitFor("MainUI");
        play.Game.Run(1);
        play.Game.Click("MainUI", "yellow");
        Take("NoviceYellowDiamondUI", "novice_vip_reward");
        Assert.False(play.Game.Widget("NoviceYellowDiamondUI", "GetBtn").GetComponent<Button>()!.IsInteractable);

        play.Game.Click("YellowDiamondMainUI", "FuncTab/level");
        Take("LevelYellowDiamondUI", "level_reward_10");
        Take("LevelYellowDiamondUI", "level_reward_20");
        Assert.Equal("The next gift comes at level 30.", play.Game.TextOf("LevelYellowDiamondUI", "desc"));
        Assert.False(play.Game.Widget("LevelYellowDiamondUI", "GetBtn").GetComponent<Button>()!.IsInteractable);

        Platform platform = new Platform();
        // The host is static and outlives this test, so it is taken away again even when a click
        // fails.
        PhoneHost.Current = platform;
        try
        {
            play.Game.Click("YellowDiamondMainUI", "tencentYellowBtn");
            play.Game.Click("TencentYellowDiamondUI", "yearBtn");
            play.Game.WaitFor("MainUI");
        }
        finally
        {
            PhoneHost.Current = null;
        }
        // One call and no other, however many screens were open on the way.
        Assert.Equal(["OnYellowDiamondYear"], platform.Asked);

        // The click returns before the gift is there. The mark in the record shows that it has
        // come, and two more steps pass before the caller looks at the screen again.
        void Take(string screen, string mark)
        {
            play.Game.Click(screen, "GetBtn");
            play.Game.Until(() => play.Record.GetBool($"qqinfo.{mark}"), what: mark);
            play.Game.Step(2);
        }
    }

    private sealed class Platform : IPhoneHost
    {
        public List<string> Asked { get; } = [];

        /// <summary>
        /// Notes only the name of the method. The caller gets null, whatever it asked for.
        /// </summary>
        public object? Call(string target, string method, params ReadOnlySpan<object?> arguments)
        {
            Asked.Add(method);
            return null;
        }
    }
}
