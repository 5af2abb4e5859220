/*
 * Works out the parent, offset and resting place of the bones for one body plan. The constructor
 * depends on its order: the Place methods fill _parents and _offsets, then the limbs get their
 * lengths, and last FindPlace combines both into _places. The arrays are indexed by the number of
 * the bone. After construction the methods only read them.
 */
namespace Dravo.Engine.Figures;

/// <summary>A leg that keeps its foot where the clip puts it; the knee follows by itself.</summary>
public sealed record Limb(Bone Upper, Bone Lower, Bone Foot, float UpperLength, float LowerLength, float KneeDirection);

/// <summary>Where each bone sits on its parent when the figure stands still.</summary>
public sealed class Skeleton
{
    private readonly Bone[] _parents = new Bone[Bones.Count];
    private readonly Vector3[] _offsets = new Vector3[Bones.Count];
    private readonly Vector3[] _places;

    public Skeleton(BodyPlan plan)
    {
        Plan = plan;
        if (plan.IsFourLegged)
        {
            PlaceFourLegged(plan);
        }
        else
        {
            PlaceTwoLegged(plan);
        }
        PlaceExtras(plan);
        Limbs = plan.HasLegs ? CreateLimbs(plan) : [];
        // FindPlace reads Limbs and _offsets, so this has to stay the last step. The position in
        // the list becomes the index used by PlaceOf, which holds as long as the Bone values run
        // from 0 without gaps.
        _places = [.. Enum.GetValues<Bone>().Select(FindPlace)];
    }

    public BodyPlan Plan { get; }

    public IReadOnlyList<Limb> Limbs { get; }

    public Bone ParentOf(Bone bone) => _parents[(int)bone];

    public Vector3 OffsetOf(Bone bone) => _offsets[(int)bone];

    /// <summary>Where a bone begins while the figure stands on straight legs, seen from the ground between its feet.</summary>
    public Vector3 PlaceOf(Bone bone) => _places[(int)bone];

    /// <summary>Where a foot rests, measured from the root on the ground.</summary>
    public Vector3 FootRest(Limb limb)
    {
        Vector3 hip = OffsetOf(limb.Upper);
        // Adds offsets up the chain and stops before the root. For an animal's front leg with
        // BodyLength 0.8 the z parts are 0 (arm), 0.8 (torso) and -0.4 (hips), so the foot rests
        // at z 0.4. The summed height is then replaced by that of the ankle.
        for (Bone bone = ParentOf(limb.Upper); bone != Bone.Root; bone = ParentOf(bone))
        {
            hip += OffsetOf(bone);
        }
        return hip with { Y = Plan.AnkleHeight };
    }

    private void PlaceTwoLegged(BodyPlan plan)
    {
        Place(Bone.Hips, Bone.Root, 0, plan.HipHeight, 0);
        Place(Bone.Torso, Bone.Hips, 0, 0.05f, 0);
        Place(Bone.Head, Bone.Torso, new Vector3(0, plan.TorsoHeight, 0) + plan.HeadOffset);
        foreach (int side in new[] { 1, -1 })
        {
            Place(Bones.Arm(side), Bone.Torso, side * plan.ShoulderWidth, plan.TorsoHeight - 0.05f, 0);
            Place(Bones.Fore(side), Bones.Arm(side), side * 0.02f, -plan.UpperArm, 0);
            Place(Bones.Hand(side), Bones.Fore(side), 0, -plan.Forearm, 0.01f);
            Place(Bones.Leg(side), Bone.Hips, side * plan.HipWidth, -0.04f, 0);
        }
        Place(Bone.Cape, Bone.Torso, 0, plan.TorsoHeight, -plan.TorsoDepth * 0.92f);
        Place(Bone.Tail, Bone.Hips, 0, 0, -plan.TorsoDepth * 0.8f);
    }

    /// <summary>
    /// The hips sit half a body length behind the root and the torso a whole length before the
    /// hips, which leaves the root midway. The arms serve as front legs; their fore and hand bones
    /// get no offset here, because the limbs settle them.
    /// </summary>
    private void PlaceFourLegged(BodyPlan plan)
    {
        Place(Bone.Hips, Bone.Root, 0, plan.HipHeight, -plan.BodyLength / 2);
        Place(Bone.Torso, Bone.Hips, 0, 0, plan.BodyLength);
        Place(Bone.Head, Bone.Torso, plan.HeadOffset);
        foreach (int side in new[] { 1, -1 })
        {
            Place(Bones.Arm(side), Bone.Torso, side * plan.ShoulderWidth, -0.04f, 0);
            Place(Bones.Leg(side), Bone.Hips, side * plan.HipWidth, -0.04f, 0);
        }
        Place(Bone.Cape, Bone.Torso, 0, plan.TorsoHeight, -0.2f);
        Place(Bone.Tail, Bone.Hips, 0, 0.12f, -0.30f);
    }

    private void PlaceExtras(BodyPlan plan)
    {
        // An animal's jaw hangs in the corner of its mouth.
        Place(Bone.Jaw, Bone.Head, plan.IsFourLegged ? new Vector3(0, 0.25f, 0.45f) * plan.HeadRadius : Vector3.Zero);
        Place(Bone.SkirtFront, Bone.Hips, 0, 0, 0);
        Place(Bone.SkirtBack, Bone.Hips, 0, 0, 0);
        // The cloth and tail pieces are shaped to meet at this offset and the next, so changing
        // either opens a gap or a step at the joint.
        Place(Bone.CapeTip, Bone.Cape, 0, -0.42f, -0.05f);
        Place(Bone.TailTip, Bone.Tail, 0, 0, -0.34f);
        Place(Bone.WingL, Bone.Torso, 0.09f, plan.TorsoHeight * 0.75f, -plan.TorsoDepth * 0.9f);
        Place(Bone.WingR, Bone.Torso, -0.09f, plan.TorsoHeight * 0.75f, -plan.TorsoDepth * 0.9f);
        Place(Bone.Crown, Bone.Head, 0, plan.HeadRadius * 1.2f, 0);
        Place(Bone.Bowstring, Bone.HandL, 0, 0.10f * plan.GearScale, 0);
        Place(Bone.Arrow, Bone.HandL, 0, 0, 0);
    }

    /// <summary>
    /// The hip joint lies 0.04 below the hips, as in the Place methods. With HipHeight 0.6 and
    /// AnkleHeight 0.08 the way down is 0.48 and reach is 0.50, so each half measures 0.25.
    /// </summary>
    private Limb[] CreateLimbs(BodyPlan plan)
    {
        // Together a little longer than the way to the ground, so that a standing leg is never quite straight.
        float reach = plan.HipHeight - 0.04f - plan.AnkleHeight + 0.02f;
        Limb Create(Bone upper, Bone lower, Bone foot, float kneeDirection)
        {
            return new Limb(upper, lower, foot, reach * 0.5f, reach * 0.5f, kneeDirection);
        }
        if (!plan.IsFourLegged)
        {
            return
            [
                Create(Bone.LegL, Bone.ShinL, Bone.FootL, 1),
                Create(Bone.LegR, Bone.ShinR, Bone.FootR, 1),
            ];
        }
        return
        [
            Create(Bone.LegL, Bone.ShinL, Bone.FootL, -1),
            Create(Bone.LegR, Bone.ShinR, Bone.FootR, -1),
            Create(Bone.ArmL, Bone.ForeL, Bone.HandL, 1),
            Create(Bone.ArmR, Bone.ForeR, Bone.HandR, 1),
        ];
    }

    private void Place(Bone bone, Bone parent, float x, float y, float z) => Place(bone, parent, new Vector3(x, y, z));

    private void Place(Bone bone, Bone parent, Vector3 offset)
    {
        _parents[(int)bone] = parent;
        _offsets[(int)bone] = offset;
    }

    /// <summary>
    /// Lower and foot bones hang straight below the upper one and do not follow _parents. A foot
    /// therefore ends 0.02 below AnkleHeight, the slack built into reach, whereas FootRest gives
    /// AnkleHeight itself. Other bones recurse through their parents to the root at zero.
    /// </summary>
    private Vector3 FindPlace(Bone bone)
    {
        foreach (Limb limb in Limbs)
        {
            if (bone == limb.Lower) return FindPlace(limb.Upper) - Vector3.UnitY * limb.UpperLength;
            if (bone == limb.Foot) return FindPlace(limb.Lower) - Vector3.UnitY * limb.LowerLength;
        }
        return bone == Bone.Root ? Vector3.Zero : OffsetOf(bone) + FindPlace(ParentOf(bone));
    }
}
