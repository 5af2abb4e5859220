/*
 * Takes angles in degrees and turns them into radians on the way into the math library, so that
 * callers work without radians.
 */
namespace Dravo.Engine.Figures;

/// <summary>Angles are written in degrees everywhere: pitch (nod), yaw (turn), roll (tilt).</summary>
public static class Angles
{
    public const float ToRadians = MathF.PI / 180;

    public static Quaternion ToQuaternion(Vector3 pitchYawRoll)
    {
        Vector3 radians = pitchYawRoll * ToRadians;
        // The library wants yaw first, so Y goes before X: (90, 0, 0) nods by a quarter turn.
        return Quaternion.CreateFromYawPitchRoll(radians.Y, radians.X, radians.Z);
    }

    public static Matrix4x4 ToMatrix(Vector3 pitchYawRoll)
    {
        return Matrix4x4.CreateFromQuaternion(ToQuaternion(pitchYawRoll));
    }

    public static float Sin(float degrees) => MathF.Sin(degrees * ToRadians);

    public static float Cos(float degrees) => MathF.Cos(degrees * ToRadians);
}
