using System.Numerics;
using Dravo.Engine;
using Dravo.Engine.Figures;

namespace Dravo.Desktop.World3D;

/// <summary>Where a camera stands and what it looks at, in the space of descriptions.</summary>
/// <param name="Opening">Vertical angle in degrees; the height that is seen, if it is orthographic.</param>
/// <param name="LensShift">See <see cref="Camera.LensShift"/>.</param>
public readonly record struct Viewpoint(Vector3 Eye, Vector3 Target, Vector3 Up, float Opening, bool IsOrthographic, float LensShift)
{
    private const float Near = 0.05f;
    private const float Far = 4000;

    /// <summary>The camera settles on its place ever more slowly; nobody sees the last thousandth of the way.</summary>
    private const float StillEnough = 0.015f;

    public static Viewpoint Of(Camera camera)
    {
        Vector3 eye = Handedness.Flip(camera.Object.Position);
        return new Viewpoint(
            eye, eye + Handedness.Flip(camera.Object.Forward), Handedness.Flip(camera.Object.Up),
            camera.IsOrthographic ? camera.OrthographicSize * 2 : camera.ViewAngle, camera.IsOrthographic, camera.LensShift);
    }

    public bool IsNear(in Viewpoint other) =>
        Vector3.Distance(Eye, other.Eye) < StillEnough && Vector3.Distance(Target, other.Target) < StillEnough && Vector3.Distance(Up, other.Up) < StillEnough
        && MathF.Abs(Opening - other.Opening) < StillEnough && MathF.Abs(LensShift - other.LensShift) <= 0.001f;

    /// <summary>From the space of descriptions to the picture. Distances go from -1 to 1, as the graphics card wants them.</summary>
    public Matrix4x4 MatrixFor(float aspect)
    {
        Matrix4x4 projection = IsOrthographic ? Matrix4x4.CreateOrthographic(Opening * aspect, Opening, Near, Far) : Matrix4x4.CreatePerspectiveFieldOfView(Opening * MathF.PI / 180, aspect, Near, Far);
        if (IsOrthographic) (projection.M33, projection.M43) = (-2 / (Far - Near), -(Far + Near) / (Far - Near));
        else (projection.M33, projection.M43) = (-(Far + Near) / (Far - Near), -2 * Far * Near / (Far - Near));
        projection.M32 += LensShift * 2;
        return Matrix4x4.CreateLookAt(Eye, Target, Up) * projection;
    }
}
