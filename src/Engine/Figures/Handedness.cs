namespace Dravo.Engine.Figures;

/// <summary>
/// The game's world is left-handed. Descriptions of figures, scenes and effects are right-handed, as the graphics library
/// draws them: x changes its sign on the way from one to the other.
/// </summary>
public static class Handedness
{
    public static Vector3 Flip(Vector3 v) => v with { X = -v.X };

    public static Matrix4x4 Flip(Matrix4x4 m)
    {
        (m.M12, m.M13, m.M21, m.M31, m.M41) = (-m.M12, -m.M13, -m.M21, -m.M31, -m.M41);
        return m;
    }

    public static Quaternion Flip(Quaternion q) => new(q.X, -q.Y, -q.Z, q.W);
}
