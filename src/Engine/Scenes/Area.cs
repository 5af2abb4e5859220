/*
 * Measures how far a point lies from a region made of ellipses and thick lines. The public
 * DistanceTo takes the smallest distance to a shape, which joins overlapping shapes into one
 * region, and then shifts it by noise so that the edge wanders.
 */
using System.Runtime.CompilerServices;

namespace Dravo.Engine.Scenes;

/// <summary>A region of the ground with a ragged edge. Negative distances are inside.</summary>
public sealed class Area(IEnumerable<AreaShape> shapes, float ragged, int seed)
{
    private readonly AreaShape[] _shapes = [.. shapes];

    /// <summary>An area nobody ever stands in.</summary>
    public static Area Nowhere { get; } = new([], 0, 0);

    /// <param name="range">How near to the edge the caller needs exact numbers; beyond, its raggedness is not worth the time.</param>
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public float DistanceTo(float x, float z, float range = float.MaxValue)
    {
        // The answer for an area without shapes, and a cap on the distance before noise is added.
        float distance = 1000;
        foreach (AreaShape shape in _shapes)
        {
            distance = MathF.Min(distance, DistanceTo(shape, x, z));
        }
        // Noise matters only near the edge. With range 0.4 and ragged 0.5, points more than 0.9
        // away skip it.
        if (MathF.Abs(distance) > range + ragged)
        {
            return distance;
        }
        float wander = Noise.Rough(x * 0.6f, z * 0.6f, seed) - 0.5f;
        return distance + wander * ragged * 2;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    private static float DistanceTo(AreaShape shape, float x, float z)
    {
        if (shape.Ellipse is [float centreX, float centreZ, float radiusX, float radiusZ])
        {
            float alongX = (x - centreX) / radiusX;
            float alongZ = (z - centreZ) / radiusZ;
            // Exact for a circle, an estimate otherwise: with radii 4 and 2, a point 6 along x
            // from the centre gets (1.5 - 1) * 2 = 1.
            return (MathF.Sqrt(alongX * alongX + alongZ * alongZ) - 1) * MathF.Min(radiusX, radiusZ);
        }
        if (shape.Line is { Length: >= 4 } line)
        {
            float nearest = float.MaxValue;
            // Neighbouring segments share a point: six numbers give segments at i = 0 and i = 2.
            for (int i = 0; i + 3 < line.Length; i += 2)
            {
                nearest = MathF.Min(nearest, DistanceToSegment(x, z, line[i], line[i + 1], line[i + 2], line[i + 3]));
            }
            return nearest - shape.Width;
        }
        throw new ContentException("A shape needs an ellipse of four numbers or a line of at least two points.");
    }

    private static float DistanceToSegment(float x, float z, float fromX, float fromZ, float toX, float toZ)
    {
        float alongX = toX - fromX;
        float alongZ = toZ - fromZ;
        // The squared length, which the projection below needs as its divisor to become a share
        // from 0 to 1.
        float length = alongX * alongX + alongZ * alongZ;
        float share = Math.Clamp(((x - fromX) * alongX + (z - fromZ) * alongZ) / length, 0, 1);
        float offX = x - fromX - alongX * share;
        float offZ = z - fromZ - alongZ * share;
        return MathF.Sqrt(offX * offX + offZ * offZ);
    }
}
