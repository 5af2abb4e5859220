/*
 * Draws a stage into a canvas of its own in Render, and Show then puts the finished picture into
 * the target that is open. Render first gathers sprites and lights of the effects and sets up the
 * shaders, then fills the shadow map, then draws the scene and last prepares the halo. With
 * KeepsScenery, sky and scenery come from a kept picture, and only figures, their shadows and
 * effects are drawn anew. The order matters, because shadow map, canvas and halo each switch the
 * framebuffer.
 */
using System.Numerics;
using Dravo.Engine.Effects;
using Dravo.Engine.Figures;
using Dravo.Engine.Scenes;
using Raylib_cs;

namespace Dravo.Desktop.World;

/// <summary>
/// The one renderer: sky, ground, scenery, figures, effects, shadows, fog, lights, glow and final pass.
/// For machines without a graphics card it can keep the scenery as a picture with depth.
/// </summary>
public sealed class StageRenderer : IDisposable
{
    /// <summary>
    /// Multiplied by the scene's FigureSize before it goes to the shader, so outlines grow with the
    /// figures.
    /// </summary>
    private const float OutlineWidth = 0.013f;

    private readonly Canvas canvas;
    private readonly WorldShaders shaders;
    private readonly SkyPainter sky;
    private readonly SpritePainter sprites = new();
    private readonly FinalPass finalPass;
    private readonly ShadowMap shadowMap = new(2048);
    private readonly EffectFrame effects = new();
    /// <summary>
    /// Null until the first frame with kept scenery, and again after ForgetKeptPicture. Nothing
    /// compares it with the stage or camera of the current frame.
    /// </summary>
    private KeptPicture? kept;

    public StageRenderer(string shaderFolder, int width, int height)
    {
        canvas = new Canvas(width, height);
        shaders = new WorldShaders(shaderFolder);
        sky = new SkyPainter(Path.Combine(shaderFolder, "sky.fs"));
        finalPass = new FinalPass(shaderFolder, width, height);
    }

    public FigurePainter Figures { get; } = new();

    /// <summary>
    /// Draws scenery once and copies it afterwards. The camera has to stand still, trees stop swaying,
    /// and lights of effects reach figures only.
    /// </summary>
    public bool KeepsScenery { get; set; }

    /// <summary>Call before the target is opened for drawing: it draws into pictures of its own.</summary>
    public void Render(Stage stage, Camera3D camera, float time)
    {
        EffectView view = EffectView.From(camera.Position, camera.Target);
        // The same frame object is filled anew each time; without clearing, sprites and lights of
        // earlier frames would pile up.
        effects.Clear();
        FighterMarks.Add(stage.Actors, effects, stage.ShowsTeams);
        foreach (RunningEffect effect in stage.Effects)
        {
            effect.Draw(view, effects);
        }
        shaders.SetScene(stage.Assets);
        shaders.SetView(camera.Position, time);
        // The shadow shader needs the sun's axes and area before anything is drawn into the shadow
        // map.
        PlaceSun(stage.Scene);

        if (KeepsScenery)
        {
            RenderOnKeptPicture(stage, camera, time);
        }
        else
        {
            // The shadow map ends on the window's framebuffer, so it has to be finished before the
            // canvas is opened.
            RenderShadows(() =>
            {
                DrawSceneryShadows(stage.Assets);
                Figures.DrawShadows(stage.Actors, shaders.Shadow);
            });
            canvas.Draw(() =>
            {
                DrawSky(stage.Scene, time, canvas.Width, canvas.Height);
                Raylib.BeginMode3D(camera);
                DrawScenery(stage, time);
                DrawActors(stage);
                sprites.Draw(effects.Sprites);
                Raylib.EndMode3D();
            });
        }
        // Reads the canvas, so it comes after all drawing into it and before Show, which uses the
        // halo.
        finalPass.PrepareHalo(canvas);
    }

    /// <summary>Draws the finished picture over the whole of what is being drawn now.</summary>
    public void Show(SceneDescription scene, int width, int height) => finalPass.Draw(canvas, scene.Finish, width, height);

    /// <summary>Call when another scene is shown or the camera has moved.</summary>
    public void ForgetKeptPicture()
    {
        kept?.Dispose();
        kept = null;
    }

    public void Dispose()
    {
        ForgetKeptPicture();
        Figures.Dispose();
        shadowMap.Dispose();
        finalPass.Dispose();
        sprites.Dispose();
        sky.Dispose();
        shaders.Dispose();
        canvas.Dispose();
    }

    private void RenderOnKeptPicture(Stage stage, Camera3D camera, float time)
    {
        if (kept == null)
        {
            // The shadow map serves twice when the picture is made. Here it holds scenery only,
            // whose shadows become part of the picture; below it is filled again with figures
            // only, so that the catcher doesn't darken the scenery's shadows a second time.
            RenderShadows(() => DrawSceneryShadows(stage.Assets));
            kept = new KeptPicture(canvas.Width, canvas.Height);
            kept.Render((width, height) =>
            {
                DrawSky(stage.Scene, time, width, height);
                Raylib.BeginMode3D(camera);
                DrawScenery(stage, time);
                Raylib.EndMode3D();
            });
        }
        RenderShadows(() => Figures.DrawShadows(stage.Actors, shaders.Shadow));
        canvas.Draw(() =>
        {
            // Brings colour and depth, so it replaces clearing the canvas, and figures are still
            // hidden behind scenery.
            kept.CopyTo(canvas);
            Raylib.BeginMode3D(camera);
            // Comes before the actors, so that shadows are mixed with the ground and not with the
            // figures.
            DrawCaughtShadows(stage);
            DrawActors(stage);
            sprites.Draw(effects.Sprites);
            Raylib.EndMode3D();
        });
    }

    private void PlaceSun(SceneDescription scene)
    {
        Vector3 toSun = Vector3.Normalize(scene.Sun.Direction);
        // A scene without this mark gets the default, the origin.
        shadowMap.Centre = scene.Marks.GetValueOrDefault("stage");
        // Half sizes: a reach of 10 covers 20 across and 34 along the other axis.
        shadowMap.Extent = new Vector2(scene.Sun.ShadowReach, scene.Sun.ShadowReach * 1.7f);
        foreach (ShaderProgram shader in new[] { shaders.Shadow, shaders.World, shaders.CaughtShadow })
        {
            shadowMap.Describe(shader, toSun);
        }
    }

    private void RenderShadows(Action draw)
    {
        shadowMap.Render(draw);
        // Only the shaders that read shadows get the map; the shadow shader itself writes it.
        shadowMap.Bind(shaders.World);
        shadowMap.Bind(shaders.CaughtShadow);
    }

    private void DrawSceneryShadows(SceneAssets assets)
    {
        foreach (Mesh mesh in assets.Scenery)
        {
            Figures.DrawStill(mesh, shaders.Shadow);
        }
    }

    private void DrawSky(SceneDescription scene, float time, int width, int height)
    {
        Raylib.ClearBackground(Color.Black);
        Rlgl.DisableColorBlend(); // alpha is the glow mask, not transparency
        sky.Draw(scene.Sky, time, width, height);
        // The batch is drawn with the blend state of this moment, so it must go out before anyone
        // turns blending on again.
        Rlgl.DrawRenderBatchActive();
    }

    private void DrawScenery(Stage stage, float time)
    {
        Rlgl.DisableColorBlend();
        // Lights of effects would be frozen into a kept picture and stay there after the effect is
        // over.
        shaders.SetLights(KeepsScenery ? [] : effects.Lights, stage.Scene.Lamps, time);
        Figures.DrawStill(stage.Assets.Ground, shaders.World);
        foreach (Mesh mesh in stage.Assets.Scenery)
        {
            Figures.DrawStill(mesh, shaders.World);
        }
        Rlgl.EnableColorBlend();
    }

    private void DrawActors(Stage stage)
    {
        Rlgl.DrawRenderBatchActive();
        Rlgl.DisableColorBlend();
        // Set again because the scenery may have been drawn without the effects' lights, or not at
        // all in this frame.
        shaders.SetLights(effects.Lights, stage.Scene.Lamps, 0);
        Figures.Draw(stage.Actors, shaders.World, areOutlines: false);
        shaders.Outline.Set("outlineWidth", OutlineWidth * stage.Scene.FigureSize);
        // The second pass draws the inside of the outline shapes, and the depth of the figures
        // drawn before hides what lies behind them.
        Figures.Draw(stage.Actors, shaders.Outline, areOutlines: true);
        Rlgl.EnableColorBlend();
    }

    private void DrawCaughtShadows(Stage stage)
    {
        // Blending stays on here, unlike for ground and figures, because the shadow has to be
        // mixed with the picture below it.
        Rlgl.DrawRenderBatchActive();
        shaders.CaughtShadow.Set("strength", 0.52f);
        Figures.DrawStill(stage.Assets.ShadowCatcher, shaders.CaughtShadow);
    }
}
