/*
 * Turns angles into quaternions and back, builds a rotation from a direction, and swings one
 * vector towards another. Angles go in and come out in degrees and are turned into radians only
 * within. Directions too short to be normalized, or parallel where a cross product is needed, get
 * a branch of their own, since dividing by a length near zero would spread NaN or wild values.
 */
namespace Dravo.Engine;

/// <summary>Turns in degrees and along directions, for a left-handed world.</summary>
public static class Rotations
{
    /// <summary>
    /// Radians in one degree: multiply to get radians, divide to get degrees.
    /// </summary>
    private const float Radians = MathF.PI / 180;

    /// <summary>
    /// Turns about Z first, then X, then Y. ToEuler is built for this order, so the two must change
    /// together.
    /// </summary>
    public static Quaternion Euler(Vector3 degrees) =>
        Quaternion.CreateFromYawPitchRoll(degrees.Y * Radians, degrees.X * Radians, degrees.Z * Radians);

    public static Quaternion Euler(float x, float y, float z) => Euler(new Vector3(x, y, z));

    /// <summary>Each angle from 0 up to, but not including, 360.</summary>
    public static Vector3 ToEuler(Quaternion q)
    {
        // The sine of the X angle. Close to 1 or -1, from about 89.7 degrees on, Y and Z turn
        // about the same axis and can't be told apart; Z is then set to 0 and Y takes the whole
        // turn. An X of -90 comes out as 270.
        float sinX = 2 * (q.W * q.X - q.Y * q.Z);
        if (MathF.Abs(sinX) > 0.99999f)
            return Positive(new Vector3(MathF.CopySign(90, sinX), 2 * Steady.Atan2(q.Y, q.W) / Radians, 0));
        return Positive(new Vector3(
            Steady.Asin(sinX) / Radians,
            Steady.Atan2(2 * (q.W * q.Y + q.X * q.Z), 1 - 2 * (q.X * q.X + q.Y * q.Y)) / Radians,
            Steady.Atan2(2 * (q.W * q.Z + q.X * q.Y), 1 - 2 * (q.X * q.X + q.Z * q.Z)) / Radians));
    }

    /// <summary>
    /// Builds three axes at right angles, with z along forward. A forward of almost no length gives
    /// no turn.
    /// </summary>
    public static Quaternion Look(Vector3 forward, Vector3 up)
    {
        if (forward.LengthSquared() < 1e-10f) return Quaternion.Identity;
        Vector3 z = Vector3.Normalize(forward);
        Vector3 x = Vector3.Cross(up, z);
        // Up along forward leaves no sideways direction, so the world's X axis steps in: with both
        // (0, 1, 0), y becomes (0, 0, -1).
        x = x.LengthSquared() < 1e-10f ? Vector3.UnitX : Vector3.Normalize(x);
        Vector3 y = Vector3.Cross(z, x);
        // The axes stand in the rows, because Matrix4x4 multiplies row vectors.
        return Quaternion.Normalize(Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            x.X, x.Y, x.Z, 0, y.X, y.Y, y.Z, 0, z.X, z.Y, z.Z, 0, 0, 0, 0, 1)));
    }

    /// <summary>Turns a vector towards another one and blends their lengths; the share is held between 0 and 1.</summary>
    public static Vector3 Slerp(Vector3 from, Vector3 to, float share)
    {
        share = Math.Clamp(share, 0, 1);
        float fromLength = from.Length(), toLength = to.Length();
        // A vector of almost no length has no direction to turn from, so a straight blend is used.
        if (fromLength < 1e-6f || toLength < 1e-6f) return Steady.Lerp(from, to, share);
        Vector3 a = from / fromLength, b = to / toLength;
        // Rounding can push the product just past 1, where the arc cosine has no value.
        float angle = Steady.Acos(Math.Clamp(Vector3.Dot(a, b), -1, 1));
        // What is left of b without its part along a; together they span the plane of the turn.
        Vector3 across = b - a * Vector3.Dot(a, b);
        // Opposite directions have no shortest way: any axis across does.
        if (across.LengthSquared() < 1e-10f) across = angle < 1 ? Vector3.Zero : Vector3.Cross(a, MathF.Abs(a.Y) < 0.9f ? Vector3.UnitY : Vector3.UnitX);
        if (across != Vector3.Zero) across = Vector3.Normalize(across);
        // Direction and length are blended apart: halfway from (2, 0, 0) to (0, 4, 0) is a turn of
        // 45 degrees with length 3, about (2.12, 2.12, 0).
        return (a * Steady.Cos(angle * share) + across * Steady.Sin(angle * share)) * (fromLength + (toLength - fromLength) * share);
    }

    private static Vector3 Positive(Vector3 angles) => new(Positive(angles.X), Positive(angles.Y), Positive(angles.Z));

    private static float Positive(float angle)
    {
        // The remainder keeps the sign of the angle: -450 leaves -90, which becomes 270.
        float rest = angle % 360;
        return rest < 0 ? rest + 360 : rest;
    }
}
