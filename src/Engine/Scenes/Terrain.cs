/*
 * Computes the height of the ground at any x and z as the sum of rolling hills, mounds and the
 * sinking towards the liquid. The constructor turns the optional path and liquid into areas once,
 * with Area.Nowhere for a missing one. HeightAt works from these and the stored hills, and PointAt
 * builds on HeightAt.
 */
namespace Dravo.Engine.Scenes;

/// <summary>Answers what is where: the height of the ground, the distance to the path and to the shore.</summary>
public sealed class Terrain
{
    /// <summary>From here on the ground sinks towards the liquid.</summary>
    private const float Bank = 0.35f;

    private readonly TerrainDescription _hills;
    private readonly float _liquidDepth;

    public Terrain(SceneDescription scene)
    {
        _hills = scene.Terrain;
        PathDescription? path = scene.Ground.Path;
        LiquidDescription? liquid = scene.Ground.Liquid;
        Path = path == null ? Area.Nowhere : new Area(path.Area, path.Ragged, 11);
        Liquid = liquid == null ? Area.Nowhere : new Area(liquid.Area, liquid.Ragged, 3);
        _liquidDepth = liquid?.Depth ?? 0;
    }

    public Area Path { get; }

    public Area Liquid { get; }

    public Vector3 PointAt(float x, float z, float above = 0) => new(x, HeightAt(x, z) + above, z);

    public float HeightAt(float x, float z)
    {
        float height = 0;
        if (_hills.Roll != 0)
        {
            // Only what exceeds FlatLength along x counts, so distance is measured from a line
            // along x rather than from a point. With a FlatLength of 10, the place x 14, z 3 has
            // an aside of 4 and lies 5 from the stage.
            float aside = MathF.Max(0, MathF.Abs(x) - _hills.FlatLength);
            float fromStage = MathF.Sqrt(aside * aside + z * z);
            float rise = Noise.Step(_hills.FlatRadius, _hills.FlatRadius + 7, fromStage);
            height = rise * _hills.Roll * (Noise.Rough(x * _hills.HillsPerUnit, z * _hills.HillsPerUnit, 51) * 2 - 0.6f);
        }
        foreach (Mound mound in _hills.Mounds)
        {
            float distance = Vector2.Distance(mound.At, new Vector2(x, z));
            height += mound.Height * Noise.Step(mound.Radius, 0, distance);
        }
        if (_liquidDepth != 0)
        {
            height -= _liquidDepth * Noise.Step(Bank, -0.2f, Liquid.DistanceTo(x, z, Bank));
        }
        return height;
    }
}
