/*
 * Works out where effects, weapons and riders are fixed on a figure, partly from the numbers of
 * its body plan and partly from the vertices of its mesh. FindAll fills the table; the height
 * above the head and the weapon ends come from scans of the vertices that VerticesOn assigns to a
 * bone. Each offset is measured from the bone it is paired with, so the two must be used together.
 */
namespace Dravo.Engine.Figures;

/// <summary>Measures a finished mesh, so that attach points fit without being written down for every figure.</summary>
public sealed class AttachPointFinder(Skeleton skeleton, MeshData mesh)
{
    public Dictionary<string, AttachPoint> FindAll(FigureDescription description)
    {
        BodyPlan plan = skeleton.Plan;
        Vector3 chest = new Vector3(0, plan.TorsoHeight * 0.55f, plan.TorsoDepth);
        Dictionary<string, AttachPoint> points = new Dictionary<string, AttachPoint>
        {
            [AttachPoint.Top] = new(Bone.Root, new Vector3(0, FindHeight() + 0.12f, 0)),
            [AttachPoint.Bottom] = new(Bone.Root, Vector3.Zero),
            [AttachPoint.Center] = new(plan.IsFourLegged ? Bone.Hips : Bone.Torso, new Vector3(0, 0.1f, plan.BodyLength / 2)),
            [AttachPoint.HitPoint] = new(Bone.Torso, chest),
            [AttachPoint.MainHand] = new(Bone.HandR, Vector3.Zero),
            [AttachPoint.SecondHand] = new(Bone.HandL, Vector3.Zero),
            [AttachPoint.WeaponTip] = new(Bone.HandR, FindFarthest(Bone.HandR)),
            [AttachPoint.Weapon1] = new(Bone.HandR, FindFarthest(Bone.HandR)),
            [AttachPoint.Weapon2] = new(Bone.HandL, FindFarthest(Bone.HandL)),
            [AttachPoint.Body1] = new(Bone.Torso, new Vector3(0, plan.TorsoHeight * 0.8f, -plan.TorsoDepth)),
            [AttachPoint.Body2] = new(Bone.Hips, Vector3.Zero),
        };
        if (description.Role == "mount")
        {
            // With the beast's measures, 0.30 * 1.05 + 0.15 puts the seat 0.465 above the hip
            // bone, and 0.80 * 0.5 puts it 0.4 forward, midway between hind and front legs.
            Vector3 seat = new Vector3(0, plan.TorsoHeight * 1.05f + 0.15f, plan.BodyLength * 0.5f);
            points[AttachPoint.RideOn] = new AttachPoint(Bone.Hips, seat);
        }
        return points;
    }

    /// <summary>Height of trunk and head at rest. Raised weapons and wings do not count.</summary>
    private float FindHeight()
    {
        float highest = 0;
        foreach (Bone bone in new[] { Bone.Hips, Bone.Torso, Bone.Head })
        {
            float origin = RestHeight(bone);
            // Appending the height so far keeps Max from throwing on a bone without vertices.
            highest = VerticesOn(bone).Select(vertex => origin + vertex.Y).Append(highest).Max();
        }
        return highest;
    }

    private float RestHeight(Bone bone)
    {
        float height = 0;
        // Adds up the y offsets towards Root and stops before it, so Root's own offset is not
        // counted.
        for (Bone at = bone; at != Bone.Root; at = skeleton.ParentOf(at))
        {
            height += skeleton.OffsetOf(at).Y;
        }
        return height;
    }

    private Vector3 FindFarthest(Bone bone)
    {
        // The appended zero makes an empty hand yield the bone's own origin; MaxBy would throw on
        // no vertices.
        return VerticesOn(bone).Append(Vector3.Zero).MaxBy(vertex => vertex.LengthSquared());
    }

    private IEnumerable<Vector3> VerticesOn(Bone bone)
    {
        for (int i = 0; i < mesh.VertexCount; i++)
        {
            // Bones has two entries for each vertex; only the first decides here, so a vertex
            // counts for one bone at most.
            if ((int)mesh.Bones[i * 2] == (int)bone)
            {
                yield return new Vector3(mesh.Positions[i * 3], mesh.Positions[i * 3 + 1], mesh.Positions[i * 3 + 2]);
            }
        }
    }
}
