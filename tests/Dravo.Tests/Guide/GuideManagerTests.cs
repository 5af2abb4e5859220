namespace Dravo.Tests.Guide;

/// <summary>How one lesson runs from row to row.</summary>
[Collection("client")]
public sealed class GuideManagerTests
{
    [Theory]
    [InlineData("41", "42")]
    [InlineData("12_3", "124")]
    [InlineData("a_b_7", "a_b8")]
    [InlineData("last", "")]
    [InlineData("2147483647", "")]
    public void The_next_step_follows_from_the_name_of_this_one(string step, string next) => Assert.Equal(next, GuideManager.NextStep(step));

    [Fact]
    public void A_lesson_passes_over_what_it_does_not_know_jumps_and_ends_after_the_step_in_which_it_was_cancelled()
    {
        using PlayingClient player = new PlayingClient();
        GameDriver game = player.Game;
        GuideManager guide = game.Root.guideMgr;
        guide.isMuted = false;
        JsonTree lessons = ConfigManager.GetConfig("guide_type")!, steps = ConfigManager.GetConfig("guide_list")!;
        (lessons.frozen, steps.frozen) = (false, false);
        lessons["test"] = JsonTree.Create("id", "test", "first_id", "9001");
        steps["9001"] = JsonTree.Create("command", "Wait"); // commands are spelt exactly
        steps["9002"] = JsonTree.Create("command", "check_and_goto", "goto_condition", "is_auto_battle", "goto_id", "9008");
        steps["9003"] = JsonTree.Create("command", "wait", "second", 3f);
        steps["9004"] = JsonTree.Create("command", "never reached");
        int over = 0;

        guide.StartGuide("test", new JsonTree(), () => over++);
        game.Run(1);
        guide.CancelGuide();
        guide.StartGuide("test", new JsonTree(), () => over += 10);
        game.Run(1);
        Assert.Equal((GuideManager.STATE.CANCEL, 0), (guide.state, over));
        game.Run(2);
        Assert.Equal((GuideManager.STATE.IDLE, 1), (guide.state, over));
        game.ExpectErrors("unknown guide command:Wait");
    }
}
