/*
 * Drives the testers' windows the way a hand would: a test shows a window, types into its input
 * fields, clicks its buttons by name and then waits until the effect shows in the player's data,
 * the clock or the log. A click only starts a command, so the game has to run on for more frames
 * before anything can be asserted. Every test has its own PlayingClient, and those on the clock
 * compare the client's time with that of the server behind it. Two tests go round the windows and
 * start the effect trial and the test battles directly.
 */
namespace Dravo.Tests.Tools;

/// <summary>The testers' console against the real server.</summary>
[Collection("client")]
public sealed class ConsoleTests
{
    [Fact]
    public void Buttons_send_what_the_fields_hold_and_move_the_clock()
    {
        using PlayingClient player = new PlayingClient();
        UITest.Show();
        player.Game.Run(0.5f);
        SceneObject console = UIMgr.instance.FindUI("TestUI")!;
        console.GetWidget<InputField>("item_id")!.Text = "5005";
        console.GetWidget<InputField>("item_count")!.Text = "7";
        // The count is read before the click, so the test asks for exactly 7 more and doesn't
        // depend on what the bag held at first.
        int had = player.Actor.GetItemController()!.GetItemCount("5005");
        Click("add_item");
        player.Game.Until(() => player.Actor.GetItemController()!.GetItemCount("5005") == had + 7, what: "the items");

        // The client's view of the server's time has to be read before the click, or there is
        // nothing to compare with. Waiting for 23 hours instead of 24 leaves an hour of room.
        DateTime before = GlobalManager.serverUTCTime;
        Click("forward2");
        player.Game.Until(() => GlobalManager.serverUTCTime > before.AddHours(23), what: "tomorrow");
        console.GetWidget<InputField>("time_scale")!.Text = "0";
        // Typing 0 must leave a scale of 5, while 2.5 is taken as it stands. No frame runs between
        // typing and asserting, so a change of the text has to act at once.
        Assert.Equal(5, TestManager.instance.time_scale);
        console.GetWidget<InputField>("time_scale")!.Text = "2.5";
        Assert.Equal(2.5f, TestManager.instance.time_scale);

        void Click(string button) => UiInput.Current!.Click(console.FindSubObjectRecursive(button)!);
    }

    [Fact]
    public void Every_button_finds_its_command()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        UITest.Show();
        player.Game.Run(0.5f);
        SceneObject console = UIMgr.instance.FindUI("TestUI")!;
        // All fields are filled before the first click, because the loop types nothing more. The
        // asserts at the end look for these values again, such as quality 3 and store level 30.
        foreach ((string field, string text) in ((string, string)[])[("level", "80"), ("quality", "3"), ("star_level", "4"), ("item_id", "5005"), ("item_count", "1"),
            ("world_currency_name", "wood"), ("world_currency_count", "777"), ("boss_score", "5"), ("Building", "store"), ("BuildingLevel", "30")])
            console.GetWidget<InputField>(field)!.Text = text;
        int wood = player.Record.GetInt("wood"), friends = player.Actor.GetFriendController()!.friendsCount;
        foreach (string button in UITest.CommandButtons)
        {
            // This one command is left out: the asserts after the loop still read the player's
            // heroes, wood and friends.
            if (button == "del_actor") continue;
            UiInput.Current!.Click(console.FindSubObjectRecursive(button)!);
            // Each answer is awaited before the next click, so the commands run one after another,
            // and a timeout names the button that hangs.
            player.Game.Until(static () => !GlobalManager.requestMgr.isAwaited, what: button);
        }
        JsonTree hero = player.Actor.GetHeroController()!.First();
        Assert.Equal(3, ConfigManager.tables.Row<ItemRow>(hero.GetString("equip.1.id"))!.Quality);
        Assert.Equal(3, ConfigManager.tables.Row<ItemRow>(hero.GetString("rune.slots.0.rune_id"))!.Quality);
        // The store has the 30 typed as BuildingLevel, and the endless mode starts at 80, the
        // number typed as level.
        Assert.Equal((30, 80, 0), (player.Record.GetInt("town.store.level"), player.Record.GetInt("endless.start_wave"), player.Record.GetInt("babel.level")));
        Assert.True(player.Record.GetInt("wood") > wood);
        Assert.True(player.Actor.GetFriendController()!.friendsCount > friends);
    }

    [Fact]
    public void The_cup_moves_on_to_the_day_that_a_tester_wants()
    {
        using PlayingClient player = new PlayingClient();
        UIRankArenaTest.Show();
        player.Game.Run(0.5f);
        (string Button, DayOfWeek Day)[] days = [("score", DayOfWeek.Wednesday), ("16->8", DayOfWeek.Thursday), ("2->1", DayOfWeek.Sunday), ("signup", DayOfWeek.Monday)];
        foreach ((string button, DayOfWeek day) in days)
        {
            // Read anew for each button, so that the range below measures one jump and not the sum
            // of them.
            TimeSpan before = player.Server.World.Clock.Shift;
            UiInput.Current!.Click(player.Game.Widget("RankArenaTestUI", button));
            player.Game.Until(() => player.Server.World.Clock.Shift != before, what: button);
            Assert.Equal(day, player.Server.World.Clock.LocalNow.DayOfWeek);
            // The clock may only go forward, and by no more than a week, as WeekDays.GoTo has it:
            // a moment that has already passed this week is sought in the next one.
            Assert.InRange(player.Server.World.Clock.Shift - before, TimeSpan.Zero, TimeSpan.FromDays(7));
            // The server's shift changes first and the client learns of it later, so its clock is
            // awaited, with five minutes of tolerance.
            player.Game.Until(() => Math.Abs((GlobalManager.serverUTCTime - player.Server.World.Clock.UtcNow).TotalMinutes) < 5, what: "the client's clock");
        }
    }

    [Fact]
    public void Every_effect_can_be_put_on_a_fighter_and_taken_off()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        player.Do(SampleScenes.City());
        Routine test = GlobalManager.instance.StartRoutine(player.Actor.GetComponent<EffectTestController>()!.Test());
        player.Game.Until(() => test.IsDone, 300, "the end of the test");
        // A routine that gave up early would be done as well. The log lines prove that it really
        // went through more than 50 effects.
        Assert.True(player.Game.LogLines.Count(static line => line.StartsWith("add effect ", StringComparison.Ordinal)) > 50);
        player.Do(SampleScenes.City());
    }

    [Fact]
    public void Test_battles_follow_each_other_and_lead_back()
    {
        using PlayingClient player = new PlayingClient();
        player.Command("activateAllHeros");
        // The number is one more than the battles played: with 3, the log must name battle 2 and
        // battle 1.
        player.Actor.GetTestController()!.AutoTestCombat(3);
        player.Game.Until(() => player.Game.LogLines.Contains("auto combat test ok"), 700, "the end of two battles");
        Assert.Contains("start test battle 2", player.Game.LogLines);
        Assert.Contains("start test battle 1", player.Game.LogLines);
        // Being in the city state isn't enough. It must also have finished starting, or the way
        // back counts as incomplete.
        player.Game.Until(() => player.Game.Root.currentState is CityStateV2 { isStartOK: true }, what: "the city");
    }
}
