using Dravo.Desktop.Studio;
using Dravo.Engine.Figures;

namespace Dravo.Tests.World3D;

/// <summary>Whoever waits or walks is seen from the side of the hand that holds his weapon. Upright, it would stand before his face.</summary>
[TakesLong]
public class FaceTests
{
    /// <summary>Share of a head that a weapon may cover while it passes.</summary>
    private const float Tolerable = 0.2f;

    /// <param name="turn">How far they look aside, in degrees: 72 in fights, 50 where they are lined up.</param>
    /// <param name="height">From how high the camera looks down, in degrees.</param>
    [Theory]
    [InlineData("Idle", 72, 24)]
    [InlineData("Run", 72, 24)]
    [InlineData("Walk", 72, 24)]
    [InlineData("Ride_Idle", 72, 24)]
    [InlineData("Ride_Run", 72, 24)]
    [InlineData("Idle", 50, 3)]
    [InlineData("Ride_Idle", 50, 3)]
    public void Nobody_hides_behind_his_weapon(string clip, float turn, float height)
    {
        List<string> hidden = [];
        foreach (FigureModel figure in FigureLibrary.Shared.Names.Select(FigureLibrary.Shared.Find))
        {
            if (figure.Description.MainHand is null || figure.Clips.FirstOrDefault(known => known.Name == clip) is not { } played) continue;
            float share = HiddenShare(figure, played, Matrix4x4.CreateRotationY(turn * MathF.PI / 180) * LookFrom(height));
            if (share > Tolerable) hidden.Add($"{figure.Description.Id} {share:P0}");
        }
        Assert.Equal("", string.Join(", ", hidden));
    }

    /// <summary>How much of the head is behind the weapon at the worst moment.</summary>
    private static float HiddenShare(FigureModel figure, FigureClip clip, Matrix4x4 view)
    {
        MeshData mesh = figure.Mesh(DetailLevel.Least);
        int[][] weapon = [.. mesh.Indices.Select(static corner => (int)corner).Chunk(3).Where(face => mesh.Bones[face[0] * 2] == (int)Bone.HandR)];
        Puppet puppet = new(figure);
        Pose pose = new();
        float worst = 0;
        for (float time = 0; time < clip.Clip.Length; time += clip.Clip.Length / 8)
        {
            clip.Sample(time, pose);
            puppet.Update(1, pose, Matrix4x4.Identity);
            Matrix4x4 hand = puppet.BoneMatrices[(int)Bone.HandR] * view, head = puppet.BoneMatrices[(int)Bone.Head] * view;
            Vector3[][] faces = [.. weapon.Select(face => Array.ConvertAll(face, corner => Vector3.Transform(mesh.Corner(corner), hand)))];
            Vector3[] points = [.. PointsOn(head, figure.Skeleton.Plan.HeadRadius)];
            worst = MathF.Max(worst, points.Count(point => Array.Exists(faces, face => Covers(face, point))) / (float)points.Length);
        }
        return worst;
    }

    /// <summary>x to the right of the picture, y up in it, z towards the camera.</summary>
    private static Matrix4x4 LookFrom(float height)
    {
        (Vector3 right, Vector3 up, Vector3 forward) = View.Axes(height);
        return new Matrix4x4(right.X, up.X, -forward.X, 0, right.Y, up.Y, -forward.Y, 0, right.Z, up.Z, -forward.Z, 0, 0, 0, 0, 1);
    }

    private static IEnumerable<Vector3> PointsOn(Matrix4x4 head, float radius)
    {
        const float step = 0.2f, edge = 0.8f;
        Vector3 middle = Vector3.Transform(new Vector3(0, radius * 0.92f, 0), head);
        for (float x = -edge; x <= edge; x += step)
            for (float y = -edge; y <= edge; y += step)
                if (x * x + y * y <= edge * edge) yield return middle + new Vector3(x, y, 0) * radius;
    }

    private static bool Covers(Vector3[] face, Vector3 point)
    {
        if (face.Average(static corner => corner.Z) < point.Z) return false;
        float[] sides = [Side(face[0], face[1], point), Side(face[1], face[2], point), Side(face[2], face[0], point)];
        return Array.TrueForAll(sides, static side => side > 0) || Array.TrueForAll(sides, static side => side < 0);
    }

    private static float Side(Vector3 from, Vector3 to, Vector3 point) => (to.X - from.X) * (point.Y - from.Y) - (to.Y - from.Y) * (point.X - from.X);
}
