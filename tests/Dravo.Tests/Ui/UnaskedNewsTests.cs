/*
 * Checks how a new level and floating gains arrive while a player is pressing, typing or reading.
 * The tests raise the level by a command or let rewards float, control the hand through the game
 * driver, and ask IsTold whether LevelUpUI is there. The order of pressing, command and letting go
 * matters, because the news is held back while the hand is down.
 */
using System.Numerics;

namespace Dravo.Tests.Ui;

/// <summary>What comes by itself comes in the midst of what a player does.</summary>
[Collection("client")]
public sealed class UnaskedNewsTests
{
    /// <summary>
    /// A spot near the corner of the window, used to press and touch beside things.
    /// </summary>
    private static readonly Vector2 s_beside = new(4, 4);

    /// <summary>
    /// A window that is already on its way out no longer counts as told, though its object may
    /// still be active.
    /// </summary>
    private static bool IsTold => UIMgr.instance.FindUI("LevelUpUI") is { ActiveSelf: true } ui && !ui.GetComponent<XUI>()!.IsLeaving;

    [Fact]
    public void News_waits_for_a_busy_hand_and_takes_no_press_that_was_meant_for_what_lay_there()
    {
        using PlayingClient play = new PlayingClient(SamplePlayer.Middle);
        play.Do(SampleScenes.City());
        play.WakeUp();
        // The hand goes down before the level changes and stays down, so the news has to wait
        // through the whole second that follows.
        play.Game.PressAt(s_beside);
        play.Command("setHeroLevel", "level", play.Record.GetInt("level") + 1);
        play.Game.Run(1);
        Assert.False(IsTold);

        play.Game.LetGo();
        play.Game.Until(static () => IsTold, what: "the new level");
        play.Game.Step(6);
        // Six frames after the window came, a touch and Escape are too early to be meant for it,
        // so neither may close it. The same touch half a second later does.
        play.Game.Touch(s_beside);
        play.Game.Press(Key.Escape);
        play.Game.Run(0.5f);
        Assert.True(IsTold);

        play.Game.Touch(s_beside);
        play.Game.Run(0.5f);
        Assert.False(IsTold);
    }

    /// <summary>A slow machine needs a while for that picture, and Enter would press the bright button of the page below.</summary>
    [Fact]
    public void A_key_pressed_before_its_first_picture_is_not_for_the_page_below()
    {
        using PlayingClient play = new PlayingClient(SamplePlayer.Middle);
        play.Do(SampleScenes.City());
        play.WakeUp();
        UIMgr.instance.ShowUI("HeroListUI");
        play.Game.WaitFor("HeroListUI");
        play.Game.PressAt(s_beside);
        play.Command("setHeroLevel", "level", play.Record.GetInt("level") + 1);
        play.Game.LetGo();
        play.Game.Until(static () => IsTold, what: "the new level");
        // Enter is pressed as soon as the window is there, with no frames in between. If it
        // reached HeroListUI, SimpleLevelUpUI would open.
        play.Game.Press(Key.Enter);
        play.Game.Run(1);
        Assert.False(UIMgr.instance.IsUIActive("SimpleLevelUpUI"));
    }

    /// <summary>The rewards of a quest ran across the hero's face who had his new level from it.</summary>
    [Fact]
    public void A_new_level_lies_over_the_gains_that_came_with_it()
    {
        using PlayingClient play = new PlayingClient(SamplePlayer.Middle);
        play.Do(SampleScenes.City());
        play.WakeUp();
        // Twenty gains are sent so that some are still floating when the level window appears.
        UIFlowTip.FlowGetRewards(Vector3.Zero, [.. Enumerable.Repeat(new ID_Count(ItemRow.Diamonds, 3), 20)], "flow_item", null);
        play.Game.Run(0.5f);
        play.Command("setHeroLevel", "level", play.Record.GetInt("level") + 1);
        play.Game.Until(static () => IsTold, what: "the new level");
        play.Game.Step(2);
        // Makes sure that a gain is still in the air; without one the comparison of depths would
        // say little.
        Assert.NotNull(UIMgr.instance.FindUI("FlowTipUI")!.GetComponentInChildren<XViewBox>());
        Assert.True(UIMgr.GetDepth(UIMgr.instance.FindUI("LevelUpUI")!) > UIMgr.GetDepth(UIMgr.instance.FindUI("FlowTipUI")!));
    }

    [Fact]
    public void Gains_that_float_over_a_page_leave_it_in_reach()
    {
        using PlayingClient play = new PlayingClient(SamplePlayer.Middle);
        play.Do(SampleScenes.City());
        play.WakeUp();
        play.Game.Run(1);
        UIFlowTip.FlowGetRewards(Vector3.Zero, [new ID_Count(ItemRow.Diamonds, 3)], "flow_item", null);
        play.Game.Run(0.5f);
        SceneObject icon = UIMgr.instance.FindUI("FlowTipUI")!.GetComponentInChildren<XViewBox>()!.Object;
        // Picking at the icon's own place has to find something else, so that the icon takes no
        // press from the page.
        Assert.NotEqual(icon, UiInput.Pick(PlayerHand.PlaceOf(icon)));
    }
}
