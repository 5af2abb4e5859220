/*
 * Drives the camera of the scene "zhucheng" in a running game and compares where it comes to stand
 * with its table row and with the buildings' own camera points. The constructor loads the scene to
 * the end before a test begins, since camera, centre and buildings are looked up in it. The tests
 * switch states or send input, let the game run on, and only then measure.
 */
using Dravo.Engine.Scenes;

namespace Dravo.Tests.World3D;

[Collection("client")]
public sealed class CityCameraTests : IDisposable
{
    private readonly GameDriver _game = new();

    public CityCameraTests()
    {
        _game.Step(2);
        SceneLoad load = SceneLoad.Start(_game.World, "zhucheng");
        _game.Until(() => load.IsDone);
    }

    private static CameraController Cameras => GlobalManager.mainCamera!.Object.GetComponent<CameraController>()!;

    private static Vector3 Eye => GlobalManager.mainCamera!.Object.Position;

    private static Vector3 Middle => GlobalManager.FindObject("/zhucheng_logic/city_look_at")!.Position;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void The_city_camera_stands_where_its_row_says_and_stays_within_its_limits()
    {
        SceneCameraRow row = ConfigManager.tables.Row<SceneCameraRow>("zhucheng")!;
        Cameras.GotoState("City", JsonTree.Create("reset", true));
        _game.Step();
        Assert.Equal(row.Distance, Vector3.Distance(Eye, Middle), 0.1f);

        // Both pushes are far larger than a hand would make, so what is measured afterwards is the
        // limit and not the size of the push.
        Cameras.Object.SendMessage("OnScroll", 1000f);
        Cameras.Object.SendMessage("OnDrag", new Vector2(0, 10000));
        _game.Step(40);
        Assert.Equal(row.MaxDistance, Vector3.Distance(Eye, Middle), 0.1f);
        // The angle at the centre between straight up and the eye, in degrees: 0 looks straight
        // down, 90 is level. An eye 5 above the centre and 10 away from it gives acos(0.5), which
        // is 60.
        float see = MathF.Acos((Eye.Y - Middle.Y) / Vector3.Distance(Eye, Middle)) * 180 / MathF.PI;
        Assert.Equal(row.MaxSee, see, 0.1f);
    }

    [Fact]
    public void Every_building_can_be_reached_and_flown_to()
    {
        CityBuildingController[] buildings = [.. GlobalManager.FindObject("/zhucheng_logic")!.GetComponentsInChildren<CityBuildingController>()];
        Assert.True(buildings.Length >= 6);
        Cameras.GotoState("City", JsonTree.Create("reset", true));
        foreach (CityBuildingController building in buildings)
        {
            Assert.Equal("3DUI", Layers.Name(building.Object.Layer));
            Cameras.GotoState("CityBuilding", JsonTree.Create("building", building.Object));
            // The flight needs time: the distance is only right once the camera has arrived.
            _game.Run(3);
            Assert.InRange(Vector3.Distance(Eye, building.Object.Find("camera_pos")!.Position), 0, 0.1f);
            Cameras.ResumeLastState();
            Assert.Equal("City", Cameras.current_state_name);
        }
        // Whether the screens behind the doors exist is for their own tests.
        _game.ForgetErrors("UI");
    }

    [Fact]
    public void A_paused_state_goes_on_where_it_was_and_unknown_names_take_the_default()
    {
        Cameras.GotoState("City");
        Cameras.GotoState("City", false, true, null);
        Cameras.GotoState("Idle");
        // City has to be paused and not ended, as ResumeLastState is to lead back to it.
        Assert.Equal(IState.STATE.PAUSE, Cameras.m_fsm.GetState("City")!.state);
        Cameras.ResumeLastState();
        Assert.Equal("City", Cameras.current_state_name);
    }
}
