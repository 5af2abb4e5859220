namespace Dravo.Tests.WorldMap;

/// <summary>The picture of the land: whatever stands there for the player has a name, and a press leads to it.</summary>
[Collection("client")]
[TakesLong]
public sealed class LandTests
{
    /// <summary>The server's answer to a job's end may come when the player has left the map, or the whole castle.</summary>
    [Fact]
    public void The_list_of_jobs_may_be_told_news_that_nobody_sees()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Complete);
        playing.Do(SampleScenes.City());
        Roads.Open("WorldMapUI");
        playing.Game.WaitFor("WorldMapUI");
        TimeTaskListView list = playing.Game.Widget("WorldMapUI", "task_list_view").GetComponent<TimeTaskListView>()!;
        UIMgr.instance.CloseUI("WorldMapUI");
        playing.Game.Run(1);
        list.UpdateUI();
        list.Object.Destroy();
        playing.Game.Run(1);
        list.UpdateUI();
    }

    [Fact]
    public void Mines_and_the_boss_of_the_guild_stand_on_the_land_and_lead_to_their_screens()
    {
        using PlayingClient playing = new PlayingClient(SamplePlayer.Complete);
        GameDriver game = playing.Game;
        playing.Do(SampleScenes.City());
        Roads.Open("WorldMapUI");
        game.WaitFor("WorldMapUI");
        foreach (var (name, screen) in new[] { ("s_union_mine", "UnionMineOccupiedUI"), ("s_union_boss", "UnionBossCastleUI"), ("s_land_field_wood", "ResourceCastleUI") })
        {
            string shown = Localization.Get(name);
            int place = -1;
            game.Until(() => (place = Names().FindIndex(one => one.Contains(shown, StringComparison.Ordinal))) >= 0, what: $"{shown} on the land");
            game.Click("WorldMapUI", $"places/{place}/castle");
            game.WaitFor(screen);
            UIMgr.instance.CloseUI(screen);
        }

        List<string> Names()
        {
            XList places = game.Widget("WorldMapUI", "places").GetComponent<XList>()!;
            return [.. Enumerable.Range(0, places.count).Select(i => places[i].GetWidget<Label>("name")?.Text ?? "")];
        }
    }
}
