using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>What a camera can see at all, in the space of descriptions: for leaving out what lies beside the picture.</summary>
public readonly struct ViewFrustum
{
    private readonly Plane _left, _right, _low, _high;

    public ViewFrustum(Camera camera)
    {
        Vector3 eye = Handedness.Flip(camera.Object.Position);
        Vector3[] corners = [.. camera.Corners(1).Select(Handedness.Flip)];
        (_left, _right) = (Between(eye, corners[0], corners[1]), Between(eye, corners[2], corners[3]));
        (_low, _high) = (Between(eye, corners[3], corners[0]), Between(eye, corners[1], corners[2]));
    }

    public bool Touches(in BoxOfPoints box) =>
        Reaches(_left, box) && Reaches(_right, box) && Reaches(_low, box) && Reaches(_high, box);

    /// <summary>A plane whose normal looks into the view.</summary>
    private static Plane Between(Vector3 eye, Vector3 a, Vector3 b) => Plane.CreateFromVertices(eye, a, b);

    private static bool Reaches(in Plane plane, in BoxOfPoints box)
    {
        Vector3 furthest = new Vector3(
            plane.Normal.X > 0 ? box.Most.X : box.Least.X, plane.Normal.Y > 0 ? box.Most.Y : box.Least.Y, plane.Normal.Z > 0 ? box.Most.Z : box.Least.Z);
        return Plane.DotCoordinate(plane, furthest) >= 0;
    }
}

/// <summary>The least box round the points of a mesh.</summary>
public readonly record struct BoxOfPoints(Vector3 Least, Vector3 Most)
{
    public static BoxOfPoints Of(MeshData mesh)
    {
        Vector3 least = new(float.MaxValue), most = new(float.MinValue);
        for (int i = 0; i < mesh.Positions.Length; i += 3)
        {
            Vector3 point = new Vector3(mesh.Positions[i], mesh.Positions[i + 1], mesh.Positions[i + 2]);
            (least, most) = (Vector3.Min(least, point), Vector3.Max(most, point));
        }
        return new BoxOfPoints(least, most);
    }
}
