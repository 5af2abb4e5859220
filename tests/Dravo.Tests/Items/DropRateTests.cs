namespace Dravo.Tests.Items;

[Collection("client")]
public sealed class DropRateTests
{
    /// <summary>On some days common levels leave twice as much behind, and the list of chances says so.</summary>
    [Theory]
    [InlineData("1101", 2)]
    [InlineData("1108", 1)]
    public void The_list_of_chances_knows_what_day_it_is(string level, int factor)
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        int year = GlobalManager.serverLocalTime.Year + 1, usual = ConfigManager.tables.Need<LevelsRow>(level).DropDraws;
        foreach ((int day, int draws) in (ReadOnlySpan<(int, int)>)[(6, factor * usual), (8, usual)])
        {
            player.WakeUp(new DateTimeOffset(year, 10, day, 12, 0, 0, GlobalManager.serverLocalTime.Offset));
            player.Game.Run(6); // the server catches up with most of a year
            UIItemDropRate.Show(level);
            player.Game.WaitFor("ItemDropRateUI");
            Assert.Equal(Localization.Get("s_drop_draws", draws), player.Game.TextOf("ItemDropRateUI", "draws"));
        }
    }
}
