using System.Numerics;
using Dravo.Engine.Effects;
using Dravo.Engine.Scenes;
using Raylib_cs;

namespace Dravo.Desktop.World3D;

/// <summary>The shaders for everything solid, and the light they share.</summary>
public sealed class WorldShaders(string folder) : IDisposable
{
    /// <summary>The shader has room for this many lamps and lights of effects.</summary>
    private const int MostLights = 8;

    /// <summary>A texture slot that Raylib's DrawMesh leaves alone; the shadow map has 10.</summary>
    private const int GroundSlot = 11;

    private readonly Vector4[] _lightPlaces = new Vector4[MostLights];
    private readonly Vector4[] _lightColours = new Vector4[MostLights];

    public ShaderProgram World { get; } = new(Path.Combine(folder, "world.vs"), Path.Combine(folder, "world.fs"));

    public ShaderProgram Outline { get; } = new(Path.Combine(folder, "world.vs"), Path.Combine(folder, "outline.fs"));

    public ShaderProgram Shadow { get; } = new(Path.Combine(folder, "shadow.vs"), Path.Combine(folder, "shadow.fs"));

    public ShaderProgram CaughtShadow { get; } = new(Path.Combine(folder, "world.vs"), Path.Combine(folder, "caught_shadow.fs"));

    /// <summary>For pictures on nothing: alpha tells where a figure is instead of how much it glows.</summary>
    public bool AlphaIsCover
    {
        set
        {
            World.Set("cover", value ? 1f : 0);
            Outline.Set("cover", value ? 1f : 0);
        }
    }

    public void SetLandscape(Landscape landscape)
    {
        SceneDescription scene = landscape.Description;
        SetAir(scene);
        SetGround(landscape);
    }

    /// <summary>Light and fog.</summary>
    public void SetAir(SceneDescription scene)
    {
        World.Set("sunColour", scene.Sun.Colour);
        World.Set("skyColour", scene.Ambient.Sky);
        World.Set("groundColour", scene.Ambient.Ground);
        World.Set("rimColour", scene.Ambient.Rim);
        World.Set("pool", new Vector4(scene.Sun.PoolAt, scene.Sun.PoolRadius, scene.Sun.OutsidePool));
        World.Set("fogTowardsSun", scene.Fog.TowardsSun);
        foreach (ShaderProgram shader in new[] { World, Outline })
        {
            shader.Set("fogColour", scene.Fog.Colour);
            shader.Set("fog", new Vector4(scene.Fog.Start, scene.Fog.Density, scene.Fog.Falloff, scene.Fog.Most));
        }
    }

    public void SetView(Vector3 eye, float time)
    {
        World.Set("eye", eye);
        World.Set("time", time);
        World.Set("outlineWidth", 0f);
        World.Set("tint", new Vector4(1, 1, 1, 0));
        Outline.Set("eye", eye);
    }

    /// <summary>Effects come first, because they last only a moment; lamps take the places that are left.</summary>
    public void SetLights(IReadOnlyList<PointLight> effects, IReadOnlyList<LampDescription> lamps, float time)
    {
        int count = 0;
        for (int i = 0; i < effects.Count && count < MostLights; i++)
        {
            AddLight(count++, effects[i].Place, effects[i].Radius, effects[i].Colour);
        }
        for (int i = 0; i < lamps.Count && count < MostLights; i++)
        {
            float unrest = 1 - lamps[i].Flicker * Noise.Smooth(time * 7, i, 3);
            AddLight(count++, lamps[i].At, lamps[i].Radius, lamps[i].Colour * lamps[i].Strength * unrest);
        }
        World.Set("lampPlaces", _lightPlaces);
        World.Set("lampColours", _lightColours);
        World.Set("lampCount", count);
    }

    public void Dispose()
    {
        World.Dispose();
        Outline.Dispose();
        Shadow.Dispose();
        CaughtShadow.Dispose();
    }

    private void SetGround(Landscape landscape)
    {
        GroundDescription ground = landscape.Description.Ground;
        Rlgl.ActiveTextureSlot(GroundSlot);
        Rlgl.EnableTexture(landscape.GroundPicture.Id);
        Rlgl.ActiveTextureSlot(0);
        World.Set("groundPicture", GroundSlot);
        World.Set("groundSize", ground.Size);
        World.Set("farGround", ground.Tones[ground.Tones.Length / 2]);
        World.Set("liquidShallow", ground.Liquid?.Shallow ?? Vector3.Zero);
        World.Set("liquidDeep", ground.Liquid?.Deep ?? Vector3.Zero);
        World.Set("liquidFoam", ground.Liquid?.Foam ?? Vector3.Zero);
        World.Set("liquidGlow", ground.Liquid?.Glow ?? 0);
    }

    private void AddLight(int number, Vector3 place, float radius, Vector3 colour)
    {
        _lightPlaces[number] = new Vector4(place, MathF.Max(0.01f, radius));
        _lightColours[number] = new Vector4(colour, 0);
    }
}
