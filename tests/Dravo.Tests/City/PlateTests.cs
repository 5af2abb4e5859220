/*
 * Drives the real client through the town's main screen and checks that the plates over the
 * buildings can be hit while the camera zooms or travels. Each test gets a PlayingClient of its
 * own, enters the City scene and then acts through its GameDriver. Presses and pointer positions
 * go in as a player's would, and the outcome is read from what UIMgr and UiInput report. How much
 * runs between two presses matters, because a plate moves with the camera.
 */
namespace Dravo.Tests.City;

/// <summary>The names over the buildings lead into them.</summary>
[Collection("client")]
[TakesLong]
public sealed class PlateTests
{
    [Fact]
    public void Nothing_lies_over_a_buildings_name_however_near_the_camera_is()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        player.Do(SampleScenes.City());
        GameDriver game = player.Game;
        game.WaitFor("MainUI");
        game.PointAt(game.World.Screen.Size / 2);
        List<string> faults = [];
        // The first pass, 0, checks the view as it opens; the next two turn the wheel 25 times one
        // way and then the other. Each pass starts from the view that the last one left.
        foreach (int way in (int[])[0, 1, -1])
        {
            for (int turn = 0; turn < 25; turn++)
            {
                game.World.Input.Report(new InputEvent(InputKind.Scroll, game.World.Input.PointerPosition, Amount: way));
                game.Step(2);
            }
            game.Run(2);
            // Plates whose TouchArea is off are left out, since nobody can press them. The list is
            // made anew after each zoom.
            BuildingPlate[] plates = [.. UIMgr.instance.FindUI("MainUI")!.GetComponentsInChildren<BuildingPlate>().Where(static plate => plate.Object.GetComponent<TouchArea>()!.Enabled)];
            Assert.NotEmpty(plates);
            foreach (BuildingPlate plate in plates)
            {
                game.PointAt(PlayerHand.PlaceOf(plate.Object));
                // Faults are gathered instead of asserted at once, so one run names each covered
                // plate together with what lies over it.
                if (UiInput.Current!.Touches[0].Hovered is var hit && hit != plate.Object) faults.Add($"{plate.Object.Name}, wheel {way}: {hit?.Name ?? "nothing"}");
            }
            // The next pass scrolls at the pointer's position, so it has to leave the last plate
            // first.
            game.PointAt(game.World.Screen.Size / 2);
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));
    }

    [Fact]
    public void On_the_way_to_a_house_names_leave_the_picture_instead_of_piling_up_at_its_edge()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        player.Do(SampleScenes.City());
        player.Game.WaitFor("MainUI");
        BuildingPlate[] plates = [.. UIMgr.instance.FindUI("MainUI")!.GetComponentsInChildren<BuildingPlate>().Where(static plate => plate.Object.GetComponent<TouchArea>()!.Enabled)];
        GlobalManager.FindObject("/zhucheng_logic/goblin")!.GetComponent<CityBuildingController>()!.OnClick();
        player.Game.Run(0.8f);
        // The plates were picked before the press, so this counts the same ones in the middle of
        // the journey: at least one still shows, at most four.
        Assert.InRange(plates.Count(static plate => plate.Object.GetComponent<Widget>()!.IsVisible), 1, 4);
    }

    [Fact]
    public void Who_opens_something_else_on_the_way_to_a_building_stays_there()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        player.Do(SampleScenes.City());
        player.Game.Click("MainUI", "pantheon");
        player.Game.Click("MainUI", "Hero");
        // This leaves the journey to the pantheon time to end; its page must not take the place of
        // the hero list.
        player.Game.Run(2);
        Assert.True(UIMgr.instance.IsUIActive("HeroListUI"));
    }

    /// <summary>On the page of the march "Sweep" lies there, and whatever lies beside a window closes it.</summary>
    [Theory]
    [InlineData("BloodBattleUI", "BloodBattleUI")]
    [InlineData("alchemy", "AlchemyUI")]
    public void What_is_pressed_just_as_a_buildings_page_opens_was_not_meant_for_that_page(string name, string screen)
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        player.Do(SampleScenes.City());
        // The place is measured while the main screen is still uncovered. Later the touch goes to
        // that bare point, whatever lies there by then.
        Vector2 campaign = PlayerHand.PlaceOf(player.Game.Widget("MainUI", "Campaign"));
        player.Game.Click("MainUI", name);
        player.Game.Until(() => UIMgr.instance.IsUIActive(screen), what: screen);
        player.Game.Step(2);
        string open = GameDriver.OpenScreens;
        player.Game.Touch(campaign);
        player.Game.Press(Key.Enter);
        player.Game.Step(4);
        Assert.Equal(open, GameDriver.OpenScreens);
        // The page may ignore early presses but must not stay deaf: a little later Escape has to
        // close it.
        player.Game.Press(Key.Escape); // who has thought better of it
        player.Game.Run(0.5f);
        Assert.False(UIMgr.instance.IsUIActive(screen));
    }

    [Theory]
    [InlineData("college", "WarCollegeUI")]
    [InlineData("nature_temple", "NatureTempleUI")]
    public void Who_follows_a_name_with_his_eyes_and_presses_it_again_comes_to_its_house(string name, string screen)
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Middle);
        player.Do(SampleScenes.City());
        player.Game.Click("MainUI", name);
        player.Game.Run(0.4f);
        // The place is kept, not the plate: 0.25 later the touch lands where the name was seen,
        // even if it has moved on.
        Vector2 seen = PlayerHand.PlaceOf(player.Game.Widget("MainUI", name));
        player.Game.Run(0.25f);
        player.Game.Touch(seen);
        player.Game.Run(2);
        Assert.True(UIMgr.instance.IsUIActive(screen), GameDriver.OpenScreens);
    }

    /// <summary>The arena's name slides by below the hand.</summary>
    [Fact]
    public void A_double_click_on_a_name_leads_to_its_house()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Do(SampleScenes.City());
        player.Game.Run(2.5f);
        player.Game.Click("MainUI", "pantheon");
        player.Game.Step();
        player.Game.Touch(player.Game.World.Input.PointerPosition);
        player.Game.WaitFor("PantheonUI");
    }
}
