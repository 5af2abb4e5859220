/*
 * Loads the shaders of the world and sends them the values that hold for a whole picture. AllLit
 * gathers the shaders on which light falls, and Set reaches just these; Outline, CaughtShadow and
 * Sprite stand outside and are told separately what they need. PictureViews, for one, calls
 * SetAir, SetView, SetCamera and SetLights before it draws, while SetLandscape adds the ground to
 * the air. Values stay until they are set again, so views that share this object must not rely on
 * what an earlier one left. The traits are chosen once, by isSimple, at construction.
 */
using System.Numerics;
using Dravo.Desktop.Graphics;
using Dravo.Engine.Effects;
using Dravo.Engine.Scenes;

namespace Dravo.Desktop.World3D;

/// <summary>The shaders for everything solid, and the light they share.</summary>
/// <param name="isSimple">For machines without a graphics card.</param>
public sealed class WorldShaders(string folder, bool isSimple) : IDisposable
{
    /// <summary>The shader has room for this many lamps and lights of effects.</summary>
    private const int MostLights = 8;

    /// <summary>
    /// Filled anew by SetLights and sent whole; places from "lampCount" on may still hold lights of
    /// an earlier call.
    /// </summary>
    private readonly Vector4[] _lightPlaces = new Vector4[MostLights];
    private readonly Vector4[] _lightColours = new Vector4[MostLights];
    private readonly Shader _ground = Lit(folder, isSimple ? ["GROUND", "KEPT"] : ["GROUND"]);
    private readonly Shader _shore = Lit(folder, isSimple ? ["GROUND", "LIQUID", "KEPT"] : ["GROUND", "LIQUID"]);
    /// <summary>
    /// The order matters: FindGroundCorners takes 0 for dry ground and 1 for ground with liquid. It
    /// is empty unless the shaders are simple, so that method may be called only then.
    /// </summary>
    private readonly Shader[] _corners = isSimple ? [Corners(folder, "GROUND"), Corners(folder, "GROUND", "LIQUID")] : [];
    /// <summary>
    /// Gathered at the first use of AllLit and kept, so that the many calls in a frame share one
    /// array.
    /// </summary>
    private Shader[]? _lit;

    /// <summary>For scenery. A simple one is for <see cref="KeptLight"/>, like the ground's, and lights corners.</summary>
    public Shader Scenery { get; } = isSimple ? Corners(folder) : Lit(folder);

    public Shader KeptScenery { get; } = new(Path.Combine(folder, "kept_light.vs"), Path.Combine(folder, "kept_light.fs"));

    public Shader KeptGround { get; } = new(Path.Combine(folder, "kept_light.vs"), Path.Combine(folder, "kept_light.fs"), "GROUND");

    /// <summary>For figures and props.</summary>
    public Shader Figure { get; } = Lit(folder, isSimple ? ["SIMPLE"] : []);

    public Shader DissolvingFigure { get; } = Lit(folder, isSimple ? ["SIMPLE", "DISSOLVES"] : ["DISSOLVES"]);

    public Shader Outline { get; } = new(Path.Combine(folder, "world.vs"), Path.Combine(folder, "outline.fs"));

    public Shader Shadow { get; } = new(Path.Combine(folder, "shadow.vs"), Path.Combine(folder, "shadow.fs"));

    public Shader CaughtShadow { get; } = new(Path.Combine(folder, "world.vs"), Path.Combine(folder, "caught_shadow.fs"));

    /// <summary>For the flat pieces of effects.</summary>
    public Shader Sprite { get; } = new(Path.Combine(folder, "sprite.vs"), Path.Combine(folder, "sprite.fs"));

    public Shader FindGround(GroundDescription ground) => ground.Liquid is null ? _ground : _shore;

    /// <summary>The same for its corners, if they are simple.</summary>
    public Shader FindGroundCorners(GroundDescription ground) => _corners[ground.Liquid is null ? 0 : 1];

    /// <summary>All shaders on which the scene's light falls.</summary>
    public Shader[] AllLit => _lit ??= [Scenery, KeptScenery, KeptGround, Figure, DissolvingFigure, _ground, _shore, .. _corners];

    /// <summary>For pictures on nothing: alpha tells where a figure is instead of how much it glows.</summary>
    public bool AlphaIsCover
    {
        set
        {
            // These three paint the props, bodies and outlines of such pictures. The setting lasts
            // until it is changed, so whoever turns it on has to turn it off.
            Figure.Set("cover", value ? 1f : 0);
            DissolvingFigure.Set("cover", value ? 1f : 0);
            Outline.Set("cover", value ? 1f : 0);
        }
    }

    public void SetLandscape(Landscape landscape)
    {
        SceneDescription scene = landscape.Description;
        SetAir(scene);
        SetGround(landscape);
    }

    /// <summary>Tells something to all shaders on which light falls.</summary>
    public void Set(string name, SettingValue value)
    {
        foreach (Shader shader in AllLit) shader.Set(name, value);
    }

    /// <summary>Light and fog.</summary>
    public void SetAir(SceneDescription scene)
    {
        Set("sunColour", scene.Sun.Colour);
        Set("skyColour", scene.Ambient.Sky);
        Set("groundColour", scene.Ambient.Ground);
        Set("rimColour", scene.Ambient.Rim);
        // The pool's place fills x and y, its radius z, and the value for outside it w.
        Set("pool", new Vector4(scene.Sun.PoolAt, scene.Sun.PoolRadius, scene.Sun.OutsidePool));
        Set("fogTowardsSun", scene.Fog.TowardsSun);
        // The outline takes no light but has to fade into the same fog as its figure, so it is
        // added here.
        foreach (Shader shader in AllLit.Append(Outline))
        {
            shader.Set("fogColour", scene.Fog.Colour);
            shader.Set("fog", new Vector4(scene.Fog.Start, scene.Fog.Density, scene.Fog.Falloff, scene.Fog.Most));
        }
    }

    /// <summary>From the space of descriptions to the picture.</summary>
    public void SetCamera(in Matrix4x4 camera)
    {
        foreach (Shader shader in AllLit) shader.Set("camera", camera);
        Outline.Set("camera", camera);
        // Neither this nor the sprite shader is in AllLit, so without these lines they would keep
        // the camera of the picture before.
        CaughtShadow.Set("camera", camera);
        Sprite.Set("camera", camera);
    }

    public void SetView(Vector3 eye, float time)
    {
        Set("eye", eye);
        Set("time", time);
        // Reaches only the lit shaders. Outline keeps the width that its own view gives it.
        Set("outlineWidth", 0f);
        Set("tint", new Vector4(1, 1, 1, 0));
        Outline.Set("eye", eye);
    }

    /// <summary>Effects come first, because they last only a moment; lamps take the places that are left.</summary>
    public void SetLights(IReadOnlyList<PointLight> effects, IReadOnlyList<LampDescription> lamps, float time)
    {
        int count = 0;
        // With six lights of effects and five lamps, all six and the first two lamps get in; from
        // eight effects on, no lamp does.
        for (int i = 0; i < effects.Count && count < MostLights; i++)
        {
            AddLight(count++, effects[i].Place, effects[i].Radius, effects[i].Colour);
        }
        for (int i = 0; i < lamps.Count && count < MostLights; i++)
        {
            // A flicker of 0 leaves 1, a steady light; 0.2 with a noise of 0.5 gives 0.9. The
            // lamp's number goes into the noise, so that lamps need not flicker in step.
            float unrest = 1 - lamps[i].Flicker * Noise.Smooth(time * 7, i, 3);
            AddLight(count++, lamps[i].At, lamps[i].Radius, lamps[i].Colour * lamps[i].Strength * unrest);
        }
        foreach (Shader shader in AllLit)
        {
            shader.Set("lampPlaces", _lightPlaces);
            shader.Set("lampColours", _lightColours);
            shader.Set("lampCount", count);
        }
    }

    public void Dispose()
    {
        // AllLit also holds the private ground and corner shaders, so only the four outside it are
        // left to name.
        foreach (Shader shader in AllLit) shader.Dispose();
        Outline.Dispose();
        Shadow.Dispose();
        CaughtShadow.Dispose();
        Sprite.Dispose();
    }

    private static Shader Lit(string folder, params string[] traits) =>
        new(Path.Combine(folder, "world.vs"), Path.Combine(folder, "world.fs"), traits);

    /// <summary>
    /// Built from the same fragment file as Lit but without a vertex file, with CORNERS always
    /// among its traits.
    /// </summary>
    private static Shader Corners(string folder, params string[] traits) => new(null, Path.Combine(folder, "world.fs"), ["CORNERS", .. traits]);

    private void SetGround(Landscape landscape)
    {
        GroundDescription ground = landscape.Description.Ground;
        foreach (Shader shader in AllLit) shader.Set("groundPicture", landscape.GroundPicture);
        Set("groundSize", ground.Size);
        // The middle tone, rounded up: index 2 of four or of five. There must be at least one
        // tone, or the index fails.
        Set("farGround", ground.Tones[ground.Tones.Length / 2]);
        // Dry ground sends zeros, or the colours of the last landscape's liquid would stay in the
        // shaders.
        Set("liquidShallow", ground.Liquid?.Shallow ?? Vector3.Zero);
        Set("liquidDeep", ground.Liquid?.Deep ?? Vector3.Zero);
        Set("liquidFoam", ground.Liquid?.Foam ?? Vector3.Zero);
        Set("liquidGlow", ground.Liquid?.Glow ?? 0);
    }

    private void AddLight(int number, Vector3 place, float radius, Vector3 colour)
    {
        // The place goes into x, y and z and the radius into w, never below 0.01, so a lamp with
        // radius 0 still gets a positive one.
        _lightPlaces[number] = new Vector4(place, MathF.Max(0.01f, radius));
        _lightColours[number] = new Vector4(colour, 0);
    }
}
