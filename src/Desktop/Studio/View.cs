using System.Numerics;

namespace Dravo.Desktop.Studio;

/// <summary>Where the studio's camera stands and looks, in the space of descriptions. It sees little from far away: near ones have large noses.</summary>
public readonly record struct View(Vector3 Eye, Vector3 Forward)
{
    /// <summary>Vertical, in degrees.</summary>
    public const float Opening = 14;

    private static readonly float s_slope = MathF.Tan(Opening * MathF.PI / 360);

    /// <summary>Shows all of these points as large as possible.</summary>
    /// <param name="height">From how high it looks down, in degrees.</param>
    /// <param name="room">Share of the picture that stays free on each side.</param>
    public static View Around(IEnumerable<Vector3> points, float height, float aspect, float room = 0.02f)
    {
        (Vector3 right, Vector3 up, Vector3 forward) = Axes(height);
        float slopeY = s_slope * (1 - 2 * room), slopeX = slopeY * aspect;
        // Each point keeps the eye behind a plane through it along each edge of the picture.
        (float left, float below, float farRight, float above) = (float.MaxValue, float.MaxValue, float.MinValue, float.MinValue);
        foreach (Vector3 point in points)
        {
            (float x, float y, float z) = (Vector3.Dot(point, right), Vector3.Dot(point, up), Vector3.Dot(point, forward));
            left = MathF.Min(left, x + slopeX * z);
            farRight = MathF.Max(farRight, x - slopeX * z);
            below = MathF.Min(below, y + slopeY * z);
            above = MathF.Max(above, y - slopeY * z);
        }
        float back = MathF.Max((farRight - left) / 2 / slopeX, (above - below) / 2 / slopeY);
        return new View(right * ((left + farRight) / 2) + up * ((below + above) / 2) - forward * back, forward);
    }

    /// <summary>Shows a point at a place of the picture.</summary>
    /// <param name="at">From (0, 0) in the middle, in units of the world at that distance.</param>
    /// <param name="width">What the picture shows across at that distance, in units of the world.</param>
    public static View Of(Vector3 point, Vector2 at, float width, float height, float aspect)
    {
        (Vector3 right, Vector3 up, Vector3 forward) = Axes(height);
        return new View(point - right * at.X - up * at.Y - forward * (width / 2 / s_slope / aspect), forward);
    }

    public static (Vector3 Right, Vector3 Up, Vector3 Forward) Axes(float height)
    {
        (float sin, float cos) = MathF.SinCos(height * MathF.PI / 180);
        return (Vector3.UnitX, new Vector3(0, cos, -sin), new Vector3(0, -sin, -cos));
    }
}
