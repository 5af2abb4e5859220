/*
 * Makes the terrain first, then paints the ground, builds its mesh and gathers the scenery side by
 * side, all from that one terrain. Scenery goes in stages: placed props are split into pieces,
 * modelled in parallel and put down one by one, then the scatter rules fill in around them.
 * Mistakes caught by TryTo go to told and the build goes on; others end it.
 */
using System.Runtime.ExceptionServices;
using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>Description in, finished scene out. Needs no window, so it can run while something else is shown.</summary>
/// <param name="processors">How many may be busy with it; may change meanwhile, and counts from the next step on.</param>
/// <param name="told">Hears of props that are described wrongly, on any thread. The scene is built without them.</param>
public sealed class SceneBuilder(PropLibrary props, ParallelOptions processors, Action<Exception> told)
{
    /// <summary>A mistake in the description arrives as it would from one processor.</summary>
    public SceneModel Build(SceneDescription scene)
    {
        Terrain terrain = new Terrain(scene);
        GroundPicture? picture = null;
        MeshData? ground = null;
        IReadOnlyList<MeshData> scenery = [];
        try
        {
            Parallel.Invoke(
                processors,
                () => picture = new GroundPainter(scene.Ground, terrain, scene.Ground.Points).Paint(processors),
                () => scenery = BuildScenery(scene, terrain),
                () => ground = GroundMesh.Build(scene.Ground, terrain));
        }
        catch (AggregateException mistakes)
        {
            // Rethrows the first mistake itself with its stack trace, so a caller can catch its
            // own type. This doesn't return, so ground and picture are set further down.
            ExceptionDispatchInfo.Throw(mistakes.Flatten().InnerExceptions[0]);
        }
        return new SceneModel(scene, terrain, ground!, picture!, scenery);
    }

    private IReadOnlyList<MeshData> BuildScenery(SceneDescription scene, Terrain terrain)
    {
        SceneryMesh mesh = new SceneryMesh();
        Scatterer scatterer = new Scatterer(terrain);
        List<PlacedProp> placed = new List<PlacedProp>();
        foreach (PlacedProp prop in scene.Props) TryTo(() => placed.AddRange(prop.Pieces()));
        PropModel?[] models = new PropModel?[placed.Count];
        // Each run writes only the slot of its own index; a model that fails leaves null there and
        // is skipped below.
        Parallel.For(0, placed.Count, processors, i => TryTo(() => models[i] = props.Build(placed[i], placed[i].Seed)));
        // One after the other in list order, so that neither the mesh nor the circles depend on
        // which thread was first.
        for (int i = 0; i < placed.Count; i++)
        {
            if (models[i] is { } model) Place(placed[i], model, terrain, mesh, scatterer);
        }
        // Comes after the placed props, because their circles must be known before places are
        // sought.
        foreach (ScatterRule rule in scene.Scatter)
        {
            TryTo(() => Scatter(rule, mesh, scatterer));
        }
        return mesh.Build();
    }

    private void TryTo(Action build)
    {
        try
        {
            build();
        }
        catch (Exception mistake)
        {
            told(mistake is AggregateException several ? several.Flatten().InnerExceptions[0] : mistake);
        }
    }

    private static void Place(PlacedProp prop, PropModel model, Terrain terrain, SceneryMesh mesh, Scatterer scatterer)
    {
        Vector3 at = terrain.PointAt(prop.At.X, prop.At.Z, prop.At.Y);
        mesh.Add(model, PropLibrary.PlacementOf(prop, at));
        scatterer.KeepFree(at, prop.KeepFree);
        if (prop.Mirror)
        {
            Vector3 mirrored = terrain.PointAt(-prop.At.X, prop.At.Z, prop.At.Y);
            // Mirroring in x keeps a turn about x and reverses those about y and z: (10, 30, 0) at
            // x = 4 becomes (10, -30, 0) at x = -4.
            PlacedProp other = prop with { Turn = prop.Turn * new Vector3(1, -1, -1) };
            mesh.Add(model, Matrix4x4.CreateScale(-1, 1, 1) * PropLibrary.PlacementOf(other, mirrored));
        }
    }

    private void Scatter(ScatterRule rule, SceneryMesh mesh, Scatterer scatterer)
    {
        PropModel[] variants = new PropModel[rule.Variants];
        // All variants are ready before the first is added, so a failure here leaves nothing of
        // the rule in the mesh. Seed 2 with 4 variants builds from 200 to 203.
        Parallel.For(0, variants.Length, processors, i => variants[i] = props.Build(rule, rule.Seed * 100 + i));
        int number = 0;
        foreach (Matrix4x4 place in scatterer.FindPlaces(rule))
        {
            // Variants take turns: of 4, the sixth place gets the one at index 1.
            mesh.Add(variants[number++ % variants.Length], place);
        }
    }
}
