using System.Numerics;

namespace Dravo.Engine.Scenes;

/// <summary>Description in, finished scene out. Needs no window, so it can run while something else is shown.</summary>
public sealed class SceneBuilder(PropLibrary props)
{
    /// <summary>Points along each side of the painted ground.</summary>
    public int GroundPictureSize { get; init; } = 2048;

    public SceneModel Build(SceneDescription scene)
    {
        var terrain = new Terrain(scene);
        var mesh = new SceneryMesh();
        var scatterer = new Scatterer(terrain);
        foreach (PlacedProp prop in scene.Props.SelectMany(prop => prop.Pieces()))
        {
            Place(prop, terrain, mesh, scatterer);
        }
        foreach (ScatterRule rule in scene.Scatter)
        {
            Scatter(rule, mesh, scatterer);
        }
        GroundPicture picture = new GroundPainter(scene.Ground, terrain, GroundPictureSize).Paint();
        return new SceneModel(scene, terrain, GroundMesh.Build(scene.Ground, terrain), picture, mesh.Build());
    }

    private void Place(PlacedProp prop, Terrain terrain, SceneryMesh mesh, Scatterer scatterer)
    {
        PropModel model = props.Build(prop, prop.Seed);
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
        PropModel[] variants = Enumerable.Range(0, rule.Variants)
            .Select(variant => props.Build(rule, rule.Seed * 100 + variant))
            .ToArray();
        int number = 0;
        foreach (Matrix4x4 place in scatterer.FindPlaces(rule))
        {
            mesh.Add(variants[number++ % variants.Length], place);
        }
    }
}
