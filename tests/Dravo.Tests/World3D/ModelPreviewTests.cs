/*
 * Runs the widget that shows a figure on a stage of its own and draws it into a texture. The
 * constructor starts a game whose device writes to a temporary folder and puts the widget under
 * the interface root; Show then asks for a model and steps the game, as loading takes several
 * frames. The tests look at the stage in the world, found by the preview's number, and at what its
 * camera would see.
 */
using Dravo.Engine.Figures;
using Dravo.Engine.Scenes;
using SkiaSharp;

namespace Dravo.Tests.World3D;

[Collection("client")]
public sealed class ModelPreviewTests : IDisposable
{
    private readonly string _folder = Directory.CreateTempSubdirectory("dravo").FullName;
    private readonly GameDriver _game;
    private readonly XModelPreviewer _preview;

    public ModelPreviewTests()
    {
        _game = new GameDriver(device: new Device(_folder));
        _game.Step(2);
        _preview = new SceneObject("preview", GlobalManager.uiRoot).AddComponent<XModelPreviewer>();
        (_preview.Width, _preview.Height) = (300, 400);
    }

    private SceneObject Stage => GlobalManager.root.Find($"preview_{_preview.rttNo}")!;

    /// <summary>
    /// Passes over what is already marked as destroyed. Null while nothing has been loaded yet.
    /// </summary>
    private SceneObject? Shown => Stage.Find("stand_pos")!.Children.FirstOrDefault(c => !c.IsDestroyed);

    public void Dispose()
    {
        // The game goes first, as its device works in the folder that is deleted next.
        _game.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [Fact]
    public void Each_preview_has_a_stage_of_its_own_that_only_its_camera_sees()
    {
        Show("knight_m");
        Camera camera = Stage.Find("PreviewCamera")!.GetComponent<Camera>()!;
        XModelPreviewer other = new SceneObject("other", GlobalManager.uiRoot).AddComponent<XModelPreviewer>();
        other.PreviewModel("wizard_m", 1, "");
        _game.Step(5);
        // Stages stand at least 10 apart, so that two previews open at once keep out of each
        // other's picture.
        Assert.True(Vector3.Distance(Stage.Position, GlobalManager.root.Find($"preview_{other.rttNo}")!.Position) >= 10);
        Assert.Equal("RTT", Layers.Name(Shown!.Layer));
        Assert.Equal(Layers.Mask("RTT"), camera.CullingMask);
        // The main camera must leave out the layer of the stages, or the models would turn up in
        // the world as well.
        Assert.Equal(0u, GlobalManager.mainCamera!.CullingMask & Layers.Mask("RTT"));
        Assert.Same(camera.Target, _preview.Texture);
        // The texture is larger than the widget by the overhang, which leaves room for what
        // reaches beyond its edges.
        Assert.Equal(new Vector2(300, 400) * StageCamera.Overhang, camera.PixelSize);
    }

    [Fact]
    public void The_same_model_is_not_loaded_again_and_another_takes_its_place()
    {
        Show("knight_m");
        SceneObject knight = Shown!;
        Show("knight_m");
        Assert.Same(knight, Shown);
        Show("wizard_m");
        Assert.Single(Stage.Find("stand_pos")!.Children);
        Assert.NotSame(knight, Shown);
    }

    [Fact]
    public void Clicks_go_through_the_clips_and_each_ends_in_idling()
    {
        Show("knight_m");
        Animation body = Shown!.GetComponent<Animation>()!;
        // The sixth click begins the round again, which shows that "Win" is the last clip before
        // "Attack1".
        foreach (string clip in new[] { "Attack1", "Attack2", "Attack3", "Attack4", "Win", "Attack1" })
        {
            _preview.OnClick();
            Assert.Equal(clip, body.Current!.Name);
            // A tenth of a second beyond the clip's end, so that the change back to idling has
            // happened.
            _game.Run(_preview.GetAnimationLength(clip) + 0.1f);
            Assert.Equal("Idle", body.Current!.Name);
        }
    }

    [Fact]
    public void A_rider_sits_in_the_saddle_and_plays_what_keeps_him_there()
    {
        Show("wizard_m", "plains_horse");
        // With a mount the shown object is the horse, and the rider hangs from its saddle point.
        SceneObject rider = Shown!.Find("Ride_On")!.Child(0);
        _preview.PlayAnimation("Attack1");
        // One call moves both: the rider takes the clip made for riding, the horse the plain one
        // of the same name.
        Assert.Equal("Ride_Attack1", rider.GetComponent<Animation>()!.Current!.Name);
        Assert.Equal("Attack1", Shown!.GetComponent<Animation>()!.Current!.Name);
    }

    [Theory]
    [InlineData("host_m", "plains_horse")]
    [InlineData("shield_maiden_f", "")]
    [InlineData("reaper_m", "")]
    public void No_edge_cuts_a_raised_weapon(string figure, string mount)
    {
        Show(figure, mount);
        while (Shown is null) _game.Step(); // two figures take longer
        Camera camera = Stage.Find("PreviewCamera")!.GetComponent<Camera>()!;
        // A mounted preview holds two models, so the holder is picked by the name of his figure.
        Puppet holder = Shown!.GetComponentsInChildren<Model>().First(body => body.Figure == figure).Puppet;
        _preview.PlayAnimation("Win");
        for (float time = 0; time < _preview.GetAnimationLength("Win"); time += 0.1f)
        {
            _game.Run(0.1f);
            // The visuals are moved on by the same time as the game, so that the puppet is asked
            // where the tip is at this moment of the clip.
            World.Current.Visuals.Advance(0.1f);
            // The puppet's position is flipped to the other handedness before the camera projects
            // it. The picture reaches from 0 to 1 both ways, so a tip at 1.05 would be cut off.
            Vector3 tip = camera.WorldToViewport(Handedness.Flip(holder.Find(AttachPoint.WeaponTip).Translation));
            Assert.InRange(tip.X, 0, 1);
            Assert.InRange(tip.Y, 0, 1);
        }
    }

    [Fact]
    public void A_mount_alone_is_shown_and_a_missing_template_ends_the_load()
    {
        Show("", "plains_horse");
        Assert.NotNull(Shown);
        // The callback fails the test if it is ever called: a load that ends in an error must not
        // report a model.
        XLoadModel load = new XLoadModel(1, "no/such", 1, "", false, new XUIEventCallback(null, _ => Assert.Fail("nothing was loaded")));
        ResourceManager.ScheduleWaitForRequest(load);
        _game.Step(5);
        Assert.Equal(IWaitForLoad.STATE.ERROR, load.state);
        _game.ForgetErrors("no/such");
    }

    [Fact]
    public void Hiding_the_widget_takes_the_stage_down_even_while_it_loads()
    {
        _preview.PreviewModel("knight_m", 1, "");
        // Held on to before hiding, as looking it up by name would find nothing once it is gone.
        SceneObject stage = Stage;
        // No step has passed since the model was asked for, so the load is still under way when
        // the widget is hidden.
        _preview.Object.SetActive(false);
        _game.Step(5);
        Assert.False(stage.IsAlive());
        Assert.Null(_preview.Texture);
        Assert.Equal("", _preview.ResPath);
    }

    [Fact]
    public void The_shown_model_can_be_kept_as_a_picture()
    {
        Show("knight_m");
        // Four bytes for each pixel of a texture of 420 by 560, which is the widget's 300 by 400
        // enlarged by 1.4. The saved picture has the texture's size, not the widget's.
        _preview.Texture!.ReadBack = () => new byte[420 * 560 * 4]; // as a graphics card would
        _preview.SavePng();
        using SKBitmap saved = SKBitmap.Decode(Path.Combine(_folder, Shown!.Name + ".png"));
        Assert.Equal((420, 560), (saved.Width, saved.Height));
    }

    private void Show(string model, string mount = "")
    {
        _preview.PreviewModel(model, 1, mount);
        _game.Step(5);
    }
}
