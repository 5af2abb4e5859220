using System.Globalization;

namespace Dravo.Tests.Ui;

[Collection("client")]
public sealed class MeantPressTests
{
    /// <param name="presses">Seconds after a click that hurried, on the very spot where a button then came.</param>
    [Theory]
    [InlineData("0.5", false)] // nobody has seen the button yet
    [InlineData("1", true)]
    [InlineData("0.5 1 1.5 2", false)] // the hand goes on and on
    [InlineData("0.5 1 1.7", false)] // and one of its clicks is heard late
    [InlineData("0.5 1 1.8", true)]
    public void Only_a_new_wish_pays(string presses, bool isMeant)
    {
        using GameDriver game = new GameDriver();
        MeantPress again = new MeantPress();
        Assert.True(again.IsMeant()); // whoever has hurried nothing is heard at once
        again.Hurry();
        again.Offer();
        double start = game.World.Clock.UnscaledTime;
        bool last = false;
        foreach (string press in presses.Split(' '))
        {
            game.Run((float)(start + double.Parse(press, CultureInfo.InvariantCulture) - game.World.Clock.UnscaledTime));
            last = again.IsMeant();
        }
        Assert.Equal(isMeant, last);
    }
}
