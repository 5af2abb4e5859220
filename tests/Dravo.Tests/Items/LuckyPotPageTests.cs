/*
 * Plays the lucky pot through its page and presses the button a second time during the shaking, to
 * show that two touches use up one try.
 */
namespace Dravo.Tests.Items;

[Collection("client")]
public sealed class LuckyPotPageTests
{
    /// <summary>The pot shakes for a moment before it tells what came out.</summary>
    [Fact]
    public void Whoever_presses_on_while_the_pot_shakes_loses_no_try()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        player.Do(SampleScenes.City());
        player.Command("addItem", "id", "ticket_luck", "count", 5);
        UIJackpot.Show();
        player.Game.WaitFor("JackpotUI");
        player.Game.Until(() => player.Record.GetInt("jackpot.chance") >= 5, what: "the beans");
        player.Game.Run(1);
        int tries = player.Record.GetInt("jackpot.chance");
        // The place is worked out before the first touch, so the second one lands on the same spot
        // whatever covers the button by then.
        Vector2 button = PlayerHand.PlaceOf(player.Game.Widget("JackpotUI", "luckBtn"));
        player.Game.Touch(button);
        player.Game.WaitFor("LuckSuccessUI");
        // Still within the shaking, as LuckRewardUI is awaited only afterwards.
        player.Game.Run(0.4f);
        player.Game.Touch(button);
        player.Game.WaitFor("LuckRewardUI");
        Assert.Equal(tries - 1, player.Record.GetInt("jackpot.chance"));
    }
}
