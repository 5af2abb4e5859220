/*
 * Drives a whole client through the ways out of the city and back, and judges by the state name of
 * the main camera. The first test clicks the buildings under /zhucheng_logic, closes the screens
 * this opened and wants the camera in City again; the second leaves by a battle begun from
 * different screens. Both work on singletons such as UIMgr.instance, so what one round leaves open
 * is what the next one finds.
 */
namespace Dravo.Tests.City;

/// <summary>Whoever closes what he has opened in the city finds the city again.</summary>
[Collection("client")]
[TakesLong]
public sealed class WayBackTests
{
    [Fact]
    public void The_camera_comes_back_from_each_building()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Game.Root.GotoState(GlobalManager.SN_CITY, true, null);
        player.Game.WaitForState(GlobalManager.SN_CITY);
        player.Game.Run(1);
        CameraController camera = GlobalManager.mainCamera!.Object.GetComponent<CameraController>()!;
        CityBuildingController[] buildings = [.. GlobalManager.FindObject("/zhucheng_logic")!.GetComponentsInChildren<CityBuildingController>()];
        Assert.NotEmpty(buildings);
        foreach (CityBuildingController building in buildings)
        {
            // OpenScreens is one text joined by commas; the difference between its parts before
            // and after the click is what this building opened, so no table of buildings and
            // screens is needed.
            string[] before = GameDriver.OpenScreens.Split(", ");
            building.OnClick();
            if (camera.current_state_name != "CityBuilding") continue; // nothing to enter
            player.Game.Until(() => GameDriver.OpenScreens.Split(", ").Except(before).Any(), what: building.m_uiName);
            player.Game.Run(1);
            // Split takes a snapshot, so closing screens inside the loop does not disturb it.
            // Taken anew after the run, it also holds screens that came later than the first.
            foreach (string opened in GameDriver.OpenScreens.Split(", ").Except(before)) UIMgr.instance.CloseUI(opened);
            if (!UIMgr.instance.IsUIActive("MainUI")) UIMgr.instance.ShowUI("MainUI");
            player.Game.Run(1);
            Assert.True(camera.current_state_name == "City", $"{building.m_uiName}: {camera.current_state_name}, {GameDriver.OpenScreens}");
        }

        // Whoever thinks better of it on the way comes to the other building.
        foreach (string name in (string[])["alchemy", "pantheon"])
        {
            buildings.First(building => building.m_uiName == name).OnClick();
            player.Game.Step();
        }
        // Waiting for the second screen first gives the first one time to turn up, so the check
        // below cannot pass merely by coming too early.
        player.Game.WaitFor("PantheonUI");
        Assert.False(UIMgr.instance.IsUIActive("AlchemyUI"));

        // Where a scene has forgotten the camera's place one gets in nonetheless.
        UIMgr.instance.CloseUI("PantheonUI");
        CityBuildingController alchemy = buildings.First(static building => building.m_uiName == "alchemy");
        alchemy.Object.Find("camera_pos")!.Name = "camera";
        player.Game.Run(1);
        alchemy.OnClick();
        player.Game.WaitFor("AlchemyUI");
    }

    [Fact]
    public void The_camera_comes_back_from_a_battle_whichever_screen_opens_again()
    {
        using PlayingClient player = new PlayingClient(SamplePlayer.Complete);
        player.Do(SampleScenes.City());
        foreach (string door in (string[])["MainUI", "PveEntryUI", "BabelUI", "EndlessForestUI", "BloodBattleUI", "TwmUI"])
        {
            // Screens and their record are both emptied, else the screen that opens after the
            // battle might stem from the round before.
            UIMgr.instance.ResetAllUI();
            UIOpenRecordMgr.instance.ClearUIRecord();
            UIMgr.instance.ShowUI("MainUI");
            player.Game.WaitFor("MainUI");
            if (door != "MainUI") UIMgr.instance.ShowUI(door);
            player.Game.WaitFor(door);
            player.Actor.GetBabelController()!.StartBattle(71);
            player.Game.Until(() => GlobalManager.instance.isBattleStart, what: "the battle");
            UIBattlePause.OnExit();
            player.Game.WaitForState(GlobalManager.SN_CITY);
            player.Game.WaitFor(door);
            // The door stands on both sides only so that a failure names it; the comparison rests
            // on the camera's state.
            Assert.Equal((door, "City"), (door, GlobalManager.mainCamera!.Object.GetComponent<CameraController>()!.current_state_name));
        }
    }
}
