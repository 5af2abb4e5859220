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
    /// <param name="filled">Aspect of the upper part of the picture that they fill; the whole picture's own fills it all.</param>
    /// <param name="room">Share of the picture's width that stays free on each side.</param>
    public static View Around(IEnumerable<Vector3> points, float height, float aspect, float filled, float room = 0.02f)
    {
        (Vector3 right, Vector3 up, Vector3 forward) = Axes(height);
        float slopeX = s_slope * aspect * (1 - 2 * room), slopeY = s_slope * aspect * (1 / filled - 2 * room);
        // Each point keeps the eye behind a plane through it along each edge of the picture.
        (float left, float below, float farRight, float above) = (float.MaxValue, float.MaxValue, float.MinValue, float.MinValue);
        (float nearest, float farthest) = (float.MaxValue, float.MinValue);
        foreach (Vector3 point in points)
        {
            (float x, float y, float z) = (Vector3.Dot(point, right), Vector3.Dot(point, up), Vector3.Dot(point, forward));
            left = MathF.Min(left, x + slopeX * z);
            farRight = MathF.Max(farRight, x - slopeX * z);
            below = MathF.Min(below, y + slopeY * z);
            above = MathF.Max(above, y - slopeY * z);
            (nearest, farthest) = (MathF.Min(nearest, z), MathF.Max(farthest, z));
        }
        float back = MathF.Max((farRight - left) / 2 / slopeX, (above - below) / 2 / slopeY);
        float rest = (1 / aspect - 1 / filled) * s_slope * aspect * (back + (nearest + farthest) / 2); // half of what is seen below the filled part
        return new View(right * ((left + farRight) / 2) + up * ((below + above) / 2 - rest) - forward * back, forward);
    }

    /// <summary>Comes nearer to what stands in the middle of the studio, and moves it in the picture by shares of its width.</summary>
    public View Closer(float zoom, Vector2 shift, float aspect)
    {
        float away = -Vector3.Dot(Eye, Forward) / zoom;
        Vector2 aside = shift * (2 * s_slope * aspect * away);
        return this with { Eye = Eye + Forward * (away * (zoom - 1)) - Vector3.UnitX * aside.X - Vector3.Cross(Vector3.UnitX, Forward) * aside.Y };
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
