/*
 * Runs a countdown bar for 50 seconds and checks that it moved by as much, even where a frame is
 * tiny: 1 / 60 / 604800 is about 2.8e-8, less than the gap between neighbouring floats there.
 */
namespace Dravo.Tests.Ui;

[Collection("client")]
public sealed class LongBarTests
{
    [Theory]
    [InlineData(3600, 60)]
    [InlineData(86400, 144)]
    [InlineData(604800, 60)]
    public void A_bar_of_days_moves_as_fast_as_time(int total, int framesPerSecond)
    {
        using GameDriver game = new GameDriver();
        game.Step(2);
        SceneObject screen = UiTemplates.CreateFromText("""<screen><bar name="bar" class="XCountDownSlideBar" width="200" height="20"/></screen>""", "Test", UIMgr.uiRoot);
        game.Step();
        XCountDownSlideBar bar = screen.FindSubObjectRecursive("bar")!.GetComponent<XCountDownSlideBar>()!;
        bar.StartCountDown(total / 4, total, false);
        double before = bar.GetSlideValue();
        for (int i = 0; i < 50 * framesPerSecond; i++) game.World.Step(1f / framesPerSecond);
        // The value is a fraction of the bar; times total it gives seconds.
        Assert.InRange((bar.GetSlideValue() - before) * total, 49, 51);
    }
}
