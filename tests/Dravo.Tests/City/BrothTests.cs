/*
 * Moves the slider of the broth screen and checks the offered amount against the free room and the
 * batch size.
 */
namespace Dravo.Tests.City;

[Collection("client")]
public sealed class BrothTests
{
    /// <summary>A pot of 60,000 with 12,000 in it; the player can pay for more than fits.</summary>
    [Theory]
    [InlineData(0.5f)]
    [InlineData(1)]
    public void Broth_for_later_is_made_in_whole_batches_that_the_pot_holds(float share)
    {
        const int room = 60_000 - 12_000;
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        Screens.OpenSample("BloodProduceUI");
        player.Game.WaitFor("BloodProduceUI");
        XUI screen = UIMgr.instance.FindUI("BloodProduceUI")!.GetComponent<XUI>()!;
        Slider bar = screen.xWidget<Slider>("resource/bar")!;
        bar.Value = share;
        // Called by hand in place of a player letting go of the slider.
        bar.DragFinished!();
        int amount = int.Parse(screen.xLabel("resource/blood/value")!.Text, System.Globalization.NumberStyles.AllowThousands), batch = ConfigManager.misc.BloodPoolProduce[3];
        Assert.Equal(0, amount % batch);
        // One batch either way leaves room for rounding: half of 48,000 may come out up to one
        // batch beside 24,000.
        Assert.InRange(amount, room * share - batch, room * share + batch);
        Assert.StartsWith("+", screen.xLabel("info/countdown/addTime")!.Text);
    }
}
