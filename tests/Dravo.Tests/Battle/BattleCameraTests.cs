/*
 * Watched battles are set up here and judged by what the main camera shows. A case places fighters
 * or sends the camera controller to a named state, lets game time pass, and then reads a viewport
 * position, a callback count or the state of the camera. Viewport positions run from 0 to 1 across
 * the picture, so a range such as 0.04 to 0.96 means inside it with a margin. The camera is
 * reached through global state, so a field or a playing client has to exist before it is asked
 * for. The shared collection keeps these tests from running beside others that use the same
 * globals.
 */
namespace Dravo.Tests.Battle;

/// <summary>The camera keeps the fight in view, and the player turns it.</summary>
[Collection("client")]
public sealed class BattleCameraTests
{
    /// <summary>
    /// Looked up anew at each use, because every field or client brings its own world. Without a
    /// running one the main camera is null and this throws.
    /// </summary>
    private static CameraController Cameras => GlobalManager.mainCamera!.Object.GetComponent<CameraController>()!;

    /// <summary>
    /// The expected row lies halfway between the rearmost fighter of side A and the enemy, with a
    /// half dropped toward zero: (2 + 10) / 2 = 6, (2 + 17) / 2 = 9, (-3 + 0) / 2 = -1. The fighter
    /// in front, at row 4 in the first case, doesn't move it.
    /// </summary>
    [Theory]
    [InlineData(2, 4, 10, 6)]
    [InlineData(2, 2, 17, 9)]
    [InlineData(-3, 0, 0, -1)]
    public void It_looks_at_the_middle_of_both_sides(int last, int first, int enemy, int row)
    {
        using Field field = new Field(2, 1, isWatched: true).Still();
        // Place counts rows from the reference row, while the cases and GetGridCenter use absolute
        // ones, so the reference is subtracted before placing.
        int zero = field.Grid.GetRefPosGZ();
        field.Place(field.A(0), 1, last - zero);
        field.Place(field.A(1), 2, first - zero);
        field.Place(field.B(), 0, enemy - zero);
        field.Game.Run(6);
        Vector3 middle = field.Grid.GetGridCenter(field.Grid.GetRefPosGX(), row), seen = GlobalManager.mainCamera!.WorldToViewport(middle);
        Assert.Equal(0.5f, seen.X, 2);
        // The lens shift moves the picture up or down, so the middle of the fight is expected off
        // 0.5 by just that much.
        Assert.Equal(0.5f - GlobalManager.mainCamera.LensShift, seen.Y, 2);
    }

    [Fact]
    public void Who_has_stepped_aside_for_a_giant_stays_in_the_picture()
    {
        using Field field = new Field(isWatched: true).Still();
        field.Place(field.A(), 0, -6);
        field.Place(field.B(), 0, 1);
        FighterBody body = field.A().CheckAddComponent<FighterBody>();
        field.Game.Step();
        ElbowRoom.instance.Leave(body); // nobody else moves it from now on
        // The offset is written by hand, 2.4 units backward. That works only after the body has
        // left ElbowRoom, which would otherwise set it again.
        body.Room = field.Grid.GetForwardDirection() * -2.4f;
        field.Game.Run(8);
        // SeenPlace is asked instead of Position, since the step aside is held in the body's Room
        // and the picture has to contain where he is drawn.
        Assert.InRange(GlobalManager.mainCamera!.WorldToViewport(SeenPlace.Of(field.A())).X, 0.06f, 0.94f);
    }

    [Theory]
    [InlineData(1920, 800)]
    [InlineData(1024, 768)]
    [InlineData(800, 1280)]
    public void A_window_of_any_shape_shows_both_sides(int width, int height)
    {
        using Field field = new Field(isWatched: true).Still();
        // The shapes range from 2.4:1 down to 0.625:1. The size is told before the camera gets its
        // eight seconds, so it settles for the new window.
        World.Current.Screen.TellSize(width, height);
        field.Place(field.A(), 1, -6);
        field.Place(field.B(), 1, 6);
        field.Game.Run(8);
        foreach (SceneObject fighter in (SceneObject[])[field.A(), field.B()])
            Assert.InRange(GlobalManager.mainCamera!.WorldToViewport(fighter.Position).X, 0.04f, 0.96f);
    }

    [Fact]
    public void An_object_reports_once_that_it_is_in_view()
    {
        using Field field = new Field(isWatched: true).Still();
        field.Game.Run(1);
        int arrived = 0;
        CsCallbackFunc onComplete = _ => arrived++;
        Cameras.GotoState("FollowObject", JsonTree.Create(
            "target", field.B(), "to", ConfigManager.tables.Row<SceneCameraRow>("side"), "not_reset_look_at", true, "on_complete", onComplete));
        // Shortly after the order nothing may be reported yet. The longer run that follows leaves
        // the camera time to stay at its target, so a report repeated on each update would push
        // the count above 1.
        field.Game.Step(3);
        Assert.Equal(0, arrived);
        field.Game.Run(6);
        Assert.Equal(1, arrived);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_close_up_reports_once_when_it_arrives_or_is_ended(bool arrives)
    {
        using Field field = new Field(isWatched: true).Still();
        field.Game.Run(1);
        int over = 0;
        CsCallbackFunc onComplete = _ => over++;
        Cameras.GotoState("Closeup", JsonTree.Create("target", field.A(), "on_complete", onComplete));
        // Six seconds let the close-up arrive and report by itself; 0.2 seconds leave it on its
        // way with no report.
        field.Game.Run(arrives ? 6 : 0.2f);
        Assert.Equal(arrives ? 1 : 0, over);
        // Leaving the state has to bring the count to 1 in both cases: it adds the missing report
        // to an interrupted close-up and none to one that has arrived.
        Cameras.GotoState("Idle", false, pauseCurrent: false, new JsonTree());
        Assert.Equal(1, over);
    }

    /// <summary>
    /// A press after 0.2 seconds is ignored, one after 0.6 ends the close-up. The third case also
    /// proves that 0.6 seconds are too short for a report without a press, so the 1 in the second
    /// comes from the touch.
    /// </summary>
    [Theory]
    [InlineData(0.2f, false, 0)] // meant for the fight
    [InlineData(0.6f, false, 1)]
    [InlineData(0.6f, true, 0)]
    public void A_press_ends_the_cheering_and_no_lesson(float seconds, bool isLesson, int reports)
    {
        using Field field = new Field(isWatched: true).Still();
        field.Game.Run(1);
        int over = 0;
        CsCallbackFunc onComplete = _ => over++;
        // The lesson flag is handed over as can_transfer; with it set, the touch has to leave the
        // close-up alone.
        Cameras.GotoState("Closeup", JsonTree.Create("target", field.A(), "can_transfer", isLesson, "on_complete", onComplete));
        field.Game.Run(seconds);
        field.Game.Touch(World.Current.Screen.Size / 2);
        Assert.Equal(reports, over);
    }

    /// <summary>A battle that is left pauses its camera, and its graves lie on the next field.</summary>
    [Fact]
    public void All_winners_are_in_the_last_picture_and_what_it_hides_is_seen_again()
    {
        using Field field = new Field(6, 1, isWatched: true).Still();
        // Six winners are strewn over three columns and the rows -8, -5, -2, 1, 4 and 7, far wider
        // than one close-up would hold if they stayed there.
        for (int i = 0; i < 6; i++) field.Place(field.A(i), i % 3, i * 3 - 8);
        SceneObject grave = GlobalManager.instance.currentBattleState!.CreateCorpse(field.B().Position)!;
        // Whoever won far behind has his last enemy in his back when he stands for the picture.
        field.A().GetBehaviorController()!.m_refTarget = field.B();
        field.B().Position = field.A().Position + field.A().Forward * 2;
        field.Game.Step();
        // Whoever has lost because the time is up still stands, perhaps before the lens.
        Renderer[] hidden = [.. grave.GetComponentsInChildren<Renderer>(), .. field.B().GetComponentsInChildren<Renderer>().Where(static part => part.Enabled)];
        Cameras.GotoState("Closeup", JsonTree.Create("target", field.A(), "can_transfer", false));
        field.Game.Run(3);
        Assert.All(Enumerable.Range(0, 6), i => Assert.InRange(GlobalManager.mainCamera!.WorldToViewport(SeenPlace.Of(field.A(i))).X, 0.08f, 0.92f));
        Assert.All(Enumerable.Range(0, 6), i => Assert.Equal(0, field.A(i).GetComponentInChildren<Model>()!.DrawnTurn, 0.1f));
        Assert.DoesNotContain(hidden, static part => part.Enabled);
        // No step follows: leaving the close-up has to restore the renderers at once.
        Cameras.GotoState("Idle");
        Assert.All(hidden, static part => Assert.True(part.Enabled));
    }

    /// <summary>In the front row a rider is as tall as who stands behind him.</summary>
    [Fact]
    public void No_rider_hides_another_in_the_last_picture()
    {
        using Field field = new Field(6, 1, isWatched: true, change: static fighter => fighter.SetString("ride_path", "plains_horse")).Still();
        field.Game.Step();
        Cameras.GotoState("Closeup", JsonTree.Create("target", field.A(), "can_transfer", false));
        field.Game.Run(3);
        // Places are projected on the grid's right direction and sorted, so neighbours in the
        // picture are compared whatever their hero index is.
        float[] places = [.. Enumerable.Range(0, 6).Select(i => Vector3.Dot(SeenPlace.Of(field.A(i)), field.Grid.GetRightDirection())).Order()];
        // Six sorted places give five gaps between neighbours. Each must be at least as wide as a
        // mounted body and at most 3, so the group neither overlaps nor falls apart.
        Assert.All(places.Zip(places.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, field.A().GetComponent<FighterBody>()!.Bulk, 3));
    }

    [Fact]
    public void A_shake_gives_the_camera_back_where_it_was()
    {
        using Field field = new Field(isWatched: true).Still();
        // The camera needs to be at rest first, or its own approach would be taken for a part of
        // the shake.
        field.Game.Run(6);
        Vector3 before = Cameras.Object.Position;
        Cameras.GotoState("Shake", JsonTree.Create("keep_time", 0.5f, "intensity", new List<float> { 0.3f }));
        field.Game.Run(0.2f);
        // At 0.2 of the 0.5 seconds the shake is still on and may move the height only. A second
        // later the following state must be back at exactly the old position, so no offset may
        // remain.
        Assert.NotEqual(before.Y, Cameras.Object.Position.Y);
        Assert.Equal(before.X, Cameras.Object.Position.X);
        field.Game.Run(1);
        Assert.Equal("TwoFormationFollow", Cameras.current_state_name);
        Assert.Equal(before, Cameras.Object.Position);
    }

    [Fact]
    public void The_player_turns_it_beside_the_buttons_within_its_limits()
    {
        using PlayingClient playing = new PlayingClient();
        GameDriver game = playing.Game;
        playing.Actor.GetMainlineController()!.EnterMainlineLevel(JsonTree.Create("area_id", "1", "dungeon_id", "11", "level_id", "1101"));
        game.WaitFor("CombatUI");
        game.Drag(new Vector2(640, 420), new Vector2(900, 420));
        game.Run(8);
        float most = ConfigManager.tables.Row<SceneCameraRow>("side")!.MaxYaw;
        // The drag is long enough to reach the limit, so the angle has to end at MaxYaw and not
        // beyond it. The cast also demands that the camera is in a following state.
        Assert.Equal(most, ((CameraFollowState)Cameras.current_state!).yawAngle, 0.5f);
    }
}
