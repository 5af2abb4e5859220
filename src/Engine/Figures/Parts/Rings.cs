namespace Dravo.Engine.Figures;

/// <summary>Closed paths for tubes.</summary>
public static class Rings
{
    /// <summary>A circle that stands upright and faces +z.</summary>
    public static Vector4[] Upright(float radius, float thickness, int points)
    {
        return Enumerable.Range(0, points + 1)
            .Select(i => i * 360f / points)
            .Select(angle => new Vector4(Angles.Sin(angle) * radius, Angles.Cos(angle) * radius, 0, thickness))
            .ToArray();
    }
}
