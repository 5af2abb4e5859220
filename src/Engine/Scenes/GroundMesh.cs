/*
 * Builds a grid that follows the terrain: the ground itself, or a slightly raised piece for
 * shadows. Spread chooses the lines along each axis, the private Build puts a corner on each
 * crossing row by row, and Connect joins them by the same numbering. Corners are numbered in a
 * ushort, so columns times rows must not pass 65,536.
 */
using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>The surface of the terrain as a grid, fine near the stage and coarse far away.</summary>
public static class GroundMesh
{
    /// <summary>Value of the gloss channel that tells the shader "this is the painted ground".</summary>
    private const float GroundMark = -1;

    private const int Cells = 96;

    /// <summary>How far the grid goes on beyond the painted square.</summary>
    private const float Horizon = 90;

    public static MeshData Build(GroundDescription ground, Terrain terrain)
    {
        float half = ground.Size / 2;
        float[] bounds = ground.Bounds ?? [-Horizon, -Horizon, Horizon, Horizon];
        float[] columns = Spread(bounds[0], bounds[2], half);
        float[] rows = Spread(bounds[1], bounds[3], half);
        return Build(terrain, columns, rows, 0);
    }

    /// <summary>A flat piece just above the ground that catches shadows; see KeptPicture.</summary>
    public static MeshData BuildCatcher(Terrain terrain, float reach)
    {
        // Reach serves as half too, so the lines are evenly spaced, reach / 48 apart.
        float[] lines = Spread(-reach, reach, reach);
        return Build(terrain, lines, lines, 0.012f);
    }

    private static MeshData Build(Terrain terrain, float[] columns, float[] rows, float above)
    {
        int count = columns.Length * rows.Length;
        var positions = new float[count * 3];
        var normals = new float[count * 3];
        for (int i = 0; i < count; i++)
        {
            // Row by row: with 145 columns, corner 146 is column 1 of row 1. Connect counts on
            // this order.
            float x = columns[i % columns.Length];
            float z = rows[i / columns.Length];
            terrain.PointAt(x, z, above).CopyTo(positions, i * 3);
            FindNormal(terrain, x, z).CopyTo(normals, i * 3);
        }
        return new MeshData
        {
            Positions = positions,
            Normals = normals,
            OutlineNormals = [],
            Surfaces = Enumerable.Repeat(new[] { GroundMark, 0 }, count).SelectMany(pair => pair).ToArray(),
            Bones = new float[count * 2],
            Colours = Enumerable.Repeat((byte)255, count * 4).ToArray(),
            Indices = Connect(columns.Length, rows.Length),
        };
    }

    /// <summary>Lines of a grid: even inside the painted square, wider and wider outside.</summary>
    private static float[] Spread(float from, float to, float half)
    {
        // The set sorts the lines and drops doubles, such as 0 and -0. Both ends are in it
        // wherever the steps fall.
        SortedSet<float> lines = new SortedSet<float> { from, to };
        float step = half * 2 / Cells;
        // Runs to the farther end; the check below drops mirrored lines beyond the nearer one.
        // With Size 36 and no bounds, lines are 0.375 apart up to 18 and 3 apart from there to 90,
        // 145 in all.
        for (float place = 0; place < MathF.Max(-from, to); place += place < half ? step : step * 8)
        {
            foreach (float line in new[] { place, -place })
            {
                if (line > from && line < to)
                {
                    lines.Add(line);
                }
            }
        }
        return lines.ToArray();
    }

    private static Vector3 FindNormal(Terrain terrain, float x, float z)
    {
        const float step = 0.1f;
        // The heights are compared over 0.2 units. Level ground gives (0, 1, 0), and a rise of 0.2
        // along x gives a normal that leans 45 degrees towards negative x.
        float alongX = terrain.HeightAt(x + step, z) - terrain.HeightAt(x - step, z);
        float alongZ = terrain.HeightAt(x, z + step) - terrain.HeightAt(x, z - step);
        return Vector3.Normalize(new Vector3(-alongX, step * 2, -alongZ));
    }

    private static ushort[] Connect(int columns, int rows)
    {
        List<ushort> indices = new List<ushort>();
        for (int row = 0; row < rows - 1; row++)
        {
            for (int column = 0; column < columns - 1; column++)
            {
                int near = row * columns + column;
                int far = near + columns;
                // Two triangles share the diagonal from near to far + 1 and wind the same way, so
                // both face the same side. With 145 columns the first cell gives 0, 145, 146 and
                // 0, 146, 1.
                foreach (int corner in new[] { near, far, far + 1, near, far + 1, near + 1 })
                {
                    indices.Add((ushort)corner);
                }
            }
        }
        return indices.ToArray();
    }
}
