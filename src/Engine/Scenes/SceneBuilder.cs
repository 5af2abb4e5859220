using System.Runtime.ExceptionServices;

namespace Dravo.Engine.Scenes;

/// <summary>Description in, finished scene out. Needs no window, so it can run while something else is shown.</summary>
public sealed class SceneBuilder(PropLibrary props)
{
    /// <summary>Points along each side of the painted ground.</summary>
    public int GroundPictureSize { get; init; } = 2048;

    public SceneModel Build(SceneDescription scene)
    {
        Terrain terrain = new Terrain(scene);
        Task<GroundPicture> picture = Task.Run(() => new GroundPainter(scene.Ground, terrain, GroundPictureSize).Paint());
        SceneryMesh mesh = new SceneryMesh();
        Scatterer scatterer = new Scatterer(terrain);
        PlacedProp[] placed = [.. scene.Props.SelectMany(prop => prop.Pieces())];
        PropModel[] models = BuildAll(placed, prop => props.Build(prop, prop.Seed));
        for (int i = 0; i < placed.Length; i++)
        {
            Place(placed[i], models[i], terrain, mesh, scatterer);
        }
        foreach (ScatterRule rule in scene.Scatter)
        {
            Scatter(rule, mesh, scatterer);
        }
        return new SceneModel(scene, terrain, GroundMesh.Build(scene.Ground, terrain), picture.GetAwaiter().GetResult(), mesh.Build());
    }

    private static void Place(PlacedProp prop, PropModel model, Terrain terrain, SceneryMesh mesh, Scatterer scatterer)
    {
        Vector3 at = terrain.PointAt(prop.At.X, prop.At.Z, prop.At.Y);
        mesh.Add(model, PropLibrary.PlacementOf(prop, at));
        scatterer.KeepFree(at, prop.KeepFree);
        if (prop.Mirror)
        {
            Vector3 mirrored = terrain.PointAt(-prop.At.X, prop.At.Z, prop.At.Y);
            PlacedProp other = prop with { Turn = prop.Turn * new Vector3(1, -1, -1) };
            mesh.Add(model, Matrix4x4.CreateScale(-1, 1, 1) * PropLibrary.PlacementOf(other, mirrored));
        }
    }

    private void Scatter(ScatterRule rule, SceneryMesh mesh, Scatterer scatterer)
    {
        PropModel[] variants = BuildAll([.. Enumerable.Range(rule.Seed * 100, rule.Variants)], seed => props.Build(rule, seed));
        int number = 0;
        foreach (Matrix4x4 place in scatterer.FindPlaces(rule))
        {
            mesh.Add(variants[number++ % variants.Length], place);
        }
    }

    /// <summary>On all cores. A mistake in a description arrives as it would from one.</summary>
    private static PropModel[] BuildAll<T>(T[] looks, Func<T, PropModel> build)
    {
        PropModel[] models = new PropModel[looks.Length];
        try
        {
            Parallel.For(0, looks.Length, i => models[i] = build(looks[i]));
        }
        catch (AggregateException mistakes)
        {
            ExceptionDispatchInfo.Throw(mistakes.InnerExceptions[0]);
        }
        return models;
    }
}
