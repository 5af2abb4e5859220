namespace Dravo.Tests.Ui;

/// <summary>All pages share one top bar, which is kept: each has to find its own name there.</summary>
[Collection("client")]
public sealed class TopBarTests
{
    private static readonly (string Screen, string Title)[] s_pages =
        [("ArenaEntryUI", "Arena"), ("BloodBattleUI", ""), ("PveEntryUI", "Challenges"), ("ArenaUI", "Noble Arena")];

    [Fact]
    public void The_top_bar_names_the_page_below_it()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        // The march says its name itself: the one before it must be gone.
        foreach (var (screen, title) in s_pages)
        {
            UIMgr.instance.ResetAllUI();
            // A window that has brought the bar takes it along, but not that of the next page.
            UIMgr.instance.ShowUI("WorldBossUI");
            player.Game.WaitFor("SystemBar");
            UIMgr.instance.ShowUI(screen);
            player.Game.WaitFor(screen);
            player.Game.Run(0.5f);
            player.Game.WaitFor("SystemBar");
            Assert.Equal((screen, title), (screen, UIMgr.instance.FindUI("SystemBar")!.GetComponent<XUI>()!.xLabel("name")!.Text));
        }
    }

    [Fact]
    public void Back_closes_the_window_that_has_brought_the_bar_and_no_other()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Do(SampleScenes.City());
        Roads.Open("guild_marches");
        player.Game.Click("UnionMainUI", "bosses");
        player.Game.WaitFor("UnionBossListUI");
        player.Game.Click("SystemBar", "back");
        player.Game.Run(0.5f);
        Assert.Equal((false, true), (UIMgr.instance.IsUIActive("UnionBossListUI"), UIMgr.instance.IsUIActive("UnionMainUI")));
    }
}
