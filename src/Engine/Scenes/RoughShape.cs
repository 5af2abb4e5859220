using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>Makes smooth shapes look broken or grown.</summary>
public static class RoughShape
{
    /// <param name="amount">How far points may move, as a share of their distance from the middle.</param>
    public static Shape Roughen(Shape smooth, float amount, int seed, float creaseDegrees)
    {
        Shape rough = new Shape { CreaseDegrees = creaseDegrees };
        foreach (Vector3 point in smooth.Points)
        {
            rough.Add(point + Push(point, seed) * amount * point.Length());
        }
        rough.Corners.AddRange(smooth.Corners);
        return rough;
    }

    /// <summary>The same place is always pushed the same way, or the surface would tear.</summary>
    private static Vector3 Push(Vector3 point, int seed)
    {
        int x = (int)MathF.Round(point.X * 200);
        int y = (int)MathF.Round(point.Y * 200);
        int z = (int)MathF.Round(point.Z * 200);
        float Along(int axis) => Noise.Hash(x + z * 7, y, seed * 3 + axis) * 2 - 1;
        return new Vector3(Along(0), Along(1), Along(2));
    }
}
