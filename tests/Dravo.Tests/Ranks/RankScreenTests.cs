/*
 * Drives the real screens of a running client: it opens them, clicks, waits for answers and reads
 * the widgets. PlayingClient supplies a grown player and the game, Rows finds a list on a screen,
 * and Answered has to follow each click that asks the server, or the rows would still be the old
 * ones.
 */
namespace Dravo.Tests.Ranks;

/// <summary>Rank lists, the best owners of a hero and the teams of others, over a server full of neighbours.</summary>
[Collection("client")]
public sealed class RankScreenTests : IDisposable
{
    private readonly PlayingClient _player = new(SamplePlayer.Complete);

    private GameDriver Game => _player.Game;

    public void Dispose() => _player.Dispose();

    private XList Rows(string screen, string list) => Game.Widget(screen, list).GetComponent<XList>()!;

    /// <summary>
    /// The first steps let the request get under way, or the wait could end before anything was
    /// asked. The last ones give the screen time to draw the answer.
    /// </summary>
    private void Answered()
    {
        Game.Step(3);
        Game.Until(static () => !GlobalManager.requestMgr.isAwaited, what: "an answer");
        Game.Step(3);
    }

    [Fact]
    public void The_own_row_is_known_by_the_name_of_now_and_a_click_shows_a_players_team()
    {
        UIMgr.instance.ShowUI("RankUI", Dravo.Rules.JsonTree.Create("param_1", "pass"));
        Game.WaitFor("RankUI");
        Answered();
        Assert.Equal("pass", Game.Widget("RankUI", "category_1").GetComponent<UIToggleEx>()!.currentTab!.Object.Name);
        // The name changes while the screen is open. The next tab has to mark the own row by the
        // new name, not by the one known when the screen was opened.
        _player.Ask("/rename/updateActorName", Dravo.Rules.JsonTree.Create("name", "Marigold"));
        Game.Click("RankUI", "category_1/power");
        Answered();
        Widget own = Assert.Single(Rows("RankUI", "nation_list"), static row => row.IsSelected);
        Assert.StartsWith("Marigold", own.GetWidget<Label>("name2")!.Text);

        // The second page numbers on.
        Game.Click("RankUI", "pageRight");
        Answered();
        // A page holds ten rows, so the first row of the second is number 11.
        Assert.Equal("No.11", Rows("RankUI", "nation_list")[0].GetWidget<Label>("icon_num")!.Text);
        Game.Click("RankUI", "nation_list/0");
        Game.WaitFor("ModeFormationViewUI");
        Assert.NotEqual("", Game.TextOf("ModeFormationViewUI", "name"));
        Game.ClickBeside("ModeFormationViewUI");
        Game.Until(static () => !UIMgr.instance.IsUIActive("ModeFormationViewUI"));
    }

    [Fact]
    public void Teams_with_gaps_between_their_numbers_fill_the_rows_in_order()
    {
        JsonTree team = Dravo.Rules.JsonTree.Create("heroes", _player.Record.GetSubJsonTree("hero")!.Clone());
        // Two teams under the numbers 2 and 7 have to give two rows, not seven, and a level of 0
        // is shown as no text.
        JsonTree player = Dravo.Rules.JsonTree.Create("name", "Fen", "level", 0, "formation", Dravo.Rules.JsonTree.Create("2", team, "7", team.Clone()));
        UIMgr.instance.ShowUI("ModeFormationViewUI", Dravo.Rules.JsonTree.Create("player", player));
        Game.WaitFor("ModeFormationViewUI");
        Assert.Equal((2, ""), (Rows("ModeFormationViewUI", "formation").count, Game.TextOf("ModeFormationViewUI", "level")));
    }

    [Fact]
    public void The_ranking_of_a_hero_is_drawn_anew_each_time()
    {
        UIHeroRank.Ask("100", UIHeroRank.Show);
        Game.WaitFor("HeroRankUI");
        int before = Rows("HeroRankUI", "hero_list").count;
        JsonTree entry = Dravo.Rules.JsonTree.Create("hero", Dravo.Rules.JsonTree.Create("id", "100", "level", 3), "cp", 12, "name", "Somebody");
        // The screen is still open, so this second call has to replace the rows with the single
        // made-up entry rather than add to them.
        UIMgr.instance.ShowUI("HeroRankUI", Dravo.Rules.JsonTree.Create("hero_id", "100", "rank", new List<object?> { entry }));
        Game.Run(0.5f);
        // With only one row before, the count of 1 below would prove nothing.
        Assert.True(before > 1);
        Assert.Equal((1, "Somebody"), (Rows("HeroRankUI", "hero_list").count, Game.TextOf("HeroRankUI", "name")));
        Game.Click("HeroRankUI", "hero_list/0");
        Game.WaitFor("HeroViewUI");
        // The 12 comes from the entry itself; the screen must show it and not work out a power of
        // its own.
        Assert.Equal("12", Game.TextOf("HeroViewUI", "hero_power"));
    }

    [Fact]
    public void The_pen_beside_a_hero_renames_the_hero()
    {
        // Kept to show at the end that the dialog changed the hero's name and left the player's
        // alone.
        string player = _player.Record.GetString("name");
        JsonTree hero = GlobalManager.main_actor!.GetHeroController()!.GetHeroByID("101")!;
        UIMgr.instance.ShowUI("HeroListUI", Dravo.Rules.JsonTree.Create("hero", hero));
        Game.Click("HeroListUI", "change_name");
        Game.WaitFor("ChangeNameUI");
        Game.Type("ChangeNameUI", "change_name", "Bramble");
        Game.Click("ChangeNameUI", "sure");
        Game.ClickAnswer(0);
        // The record keeps heroes by uid, not by the id 101 used to find this one, and the given
        // name stands in name2.
        Game.Until(() => _player.Record.GetString($"hero.{hero.GetString("uid")}.name2") == "Bramble", what: "the hero's new name");
        Game.Run(0.5f);
        Assert.Equal((player, "Bramble"), (_player.Record.GetString("name"), Game.TextOf("HeroListUI", "HeroName")));
    }
}
