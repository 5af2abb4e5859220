/*
 * Walks a new player from the city's Team button through the line-up, the name page and the saved
 * teams, then checks what the record holds after naming and after renaming. The steps form one
 * chain, since each click needs the screen that the step before it opened. Ui looks a screen up
 * again at each call. Click presses a widget and runs the game for half a second, so that the page
 * can react before the next step.
 */
namespace Dravo.Tests.Modes;

/// <summary>From the hub to a team of one's own.</summary>
[Collection("client")]
public sealed class SavedTeamTests
{
    private static SceneObject Ui(string screen) => UIMgr.instance.FindUI(screen)!;

    private static void Click(PlayingClient player, string screen, string name)
    {
        UiInput.Current!.Click(Ui(screen).FindSubObjectRecursive(name)!);
        player.Game.Run(0.5f);
    }

    [Fact]
    public void The_first_team_is_lined_up_named_renamed_and_kept()
    {
        using PlayingClient player = new PlayingClient();
        player.Do(SampleScenes.City());
        Click(player, "MainUI", "Team");
        UiInput.Current!.Click(Ui("MessageBox").FindSubObjectRecursive("btnList")!.FindSubObjectRecursive("0")!);
        player.Game.Until(() => UIMgr.instance.IsUIActive("AdjustTeamUI"), what: "the line-up");
        player.Game.Run(0.5f);
        int members = player.Actor.GetMainlineController()!.team!.Count; // whom he fights with already stands there
        Click(player, "AdjustTeamUI", "Save");

        InputField name = Ui("TeamNameUI").GetWidget<InputField>("change_name")!;
        name.Text = "";
        // With an empty name the page has to stay open, so the next lines can fill the same field
        // and press again.
        Click(player, "TeamNameUI", "sure");
        Assert.True(UIMgr.instance.IsUIActive("TeamNameUI"));
        name.Text = "おいしいゆで卵とパンと茶";
        Click(player, "TeamNameUI", "sure");
        player.Game.Until(() => UIMgr.instance.IsUIActive("EditTeamUI"), what: "the kept team");
        Assert.Equal(("おいしいゆで卵とパンと茶", members), (player.Record.GetString("formation.1.name"), player.Record.GetSubJsonTree("formation.1.team")!.Count));

        player.Game.Run(0.5f);
        Assert.False(UIMgr.instance.IsUIActive("AdjustTeamUI"));
        Click(player, "EditTeamUI", "ChangeNameBtn");
        // The field found before the first save is used again, which relies on TeamNameUI keeping
        // its widgets between two showings.
        name.Text = "Supper";
        Click(player, "TeamNameUI", "sure");
        player.Game.Until(() => player.Record.GetString("formation.1.name") == "Supper", what: "the new name");
        Assert.Equal("Supper", Ui("EditTeamUI").GetWidget<XList>("list")![0].Object.GetComponentInChildren<Label>()!.Text);
        Assert.Equal(members, SavedTeams.HeroesOf(1).Count);
        player.Game.Click("EditTeamUI", "hero_list/0");
        player.Game.WaitFor("HeroDetailTeamUI");
    }
}
