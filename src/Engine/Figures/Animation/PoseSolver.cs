namespace Dravo.Engine.Figures;

/// <summary>
/// Turns a pose into one matrix for each bone. Legs are solved backwards from their feet:
/// a foot stays where the clip puts it while the hips sink, turn or lean.
/// </summary>
public sealed class PoseSolver(Skeleton skeleton)
{
    private readonly Matrix4x4[] _matrices = new Matrix4x4[Bones.Count];

    private readonly Bone[] _freeBones = Enum.GetValues<Bone>()
        .Except(skeleton.Limbs.SelectMany(limb => new[] { limb.Upper, limb.Lower, limb.Foot }))
        .ToArray();

    /// <summary>Bone space to figure space.</summary>
    public Span<Matrix4x4> Matrices => _matrices;

    public void Solve(Pose pose)
    {
        foreach (Bone bone in _freeBones)
        {
            _matrices[(int)bone] = Place(pose, bone);
        }
        for (int i = 0; i < skeleton.Limbs.Count; i++)
        {
            SolveLimb(pose, skeleton.Limbs[i]);
        }
        if (skeleton.Limbs.Count == 2)
        {
            SwingSkirt();
        }
    }

    private Matrix4x4 Place(Pose pose, Bone bone)
    {
        int i = (int)bone;
        Matrix4x4 own = Matrix4x4.CreateScale(pose.Scales[i])
            * Matrix4x4.CreateFromQuaternion(pose.Turns[i])
            * Matrix4x4.CreateTranslation(skeleton.OffsetOf(bone) + pose.Moves[i] * skeleton.Plan.StepScale);
        return bone == Bone.Root ? LiftWhenLying(own) : own * _matrices[(int)skeleton.ParentOf(bone)];
    }

    /// <summary>A figure that is tipped over rests on its back or side, not on its middle: thick ones lie higher.</summary>
    private Matrix4x4 LiftWhenLying(Matrix4x4 root)
    {
        Vector3 up = Vector3.TransformNormal(Vector3.UnitY, root);
        float tilt = new Vector2(up.X, up.Z).Length();
        root.M42 += tilt * skeleton.Plan.LyingHeight;
        return root;
    }

    private void SolveLimb(Pose pose, Limb limb)
    {
        Matrix4x4 root = _matrices[(int)Bone.Root];
        Matrix4x4 body = _matrices[(int)skeleton.ParentOf(limb.Upper)];
        Vector3 joint = Vector3.Transform(skeleton.OffsetOf(limb.Upper), body);
        Vector3 step = pose.Moves[(int)limb.Foot] * skeleton.Plan.StepScale;
        Vector3 foot = Vector3.Transform(skeleton.FootRest(limb) + step, root);

        float upper = limb.UpperLength;
        float lower = limb.LowerLength;
        Vector3 way = foot - joint;
        float distance = Math.Clamp(way.Length(), 0.05f, upper + lower - 0.002f);
        Vector3 direction = Vector3.Normalize(way);
        foot = joint + direction * distance; // a foot that is out of reach comes closer

        // The knee points where hips and root look on average; a turn of the upper leg spreads it.
        Vector3 ahead = Vector3.Transform(Vector3.UnitZ, pose.Turns[(int)limb.Upper]);
        ahead = Vector3.Normalize(Vector3.TransformNormal(ahead, root) + Vector3.TransformNormal(ahead, body));
        ahead = Vector3.Normalize(ahead - direction * Vector3.Dot(ahead, direction));

        float alongThigh = (upper * upper - lower * lower + distance * distance) / (2 * distance);
        float bend = MathF.Sqrt(MathF.Max(0, upper * upper - alongThigh * alongThigh));
        Vector3 knee = joint + direction * alongThigh + ahead * (bend * limb.KneeDirection);

        _matrices[(int)limb.Upper] = Hang(joint, knee, ahead);
        _matrices[(int)limb.Lower] = Hang(knee, foot, ahead);
        _matrices[(int)limb.Foot] = Matrix4x4.CreateFromQuaternion(pose.Turns[(int)limb.Foot])
            * (root with { Translation = Vector3.Zero })
            * Matrix4x4.CreateTranslation(foot);
    }

    /// <summary>A bone that hangs from one point towards another.</summary>
    private static Matrix4x4 Hang(Vector3 from, Vector3 to, Vector3 ahead)
    {
        Vector3 up = Vector3.Normalize(from - to);
        Vector3 front = Vector3.Normalize(ahead - up * Vector3.Dot(ahead, up));
        Vector3 side = Vector3.Cross(up, front);
        return new Matrix4x4(
            side.X, side.Y, side.Z, 0,
            up.X, up.Y, up.Z, 0,
            front.X, front.Y, front.Z, 0,
            from.X, from.Y, from.Z, 1);
    }

    /// <summary>The front of a skirt is lifted by the leading thigh, its back by the trailing one.</summary>
    private void SwingSkirt()
    {
        Matrix4x4 hips = _matrices[(int)Bone.Hips];
        if (!Matrix4x4.Invert(hips, out Matrix4x4 toHips))
        {
            return;
        }
        float ThighPitch(Bone thigh)
        {
            Vector3 down = Vector3.TransformNormal(-Vector3.UnitY, _matrices[(int)thigh] * toHips);
            return MathF.Atan2(-down.Z, -down.Y);
        }
        float left = ThighPitch(Bone.LegL);
        float right = ThighPitch(Bone.LegR);
        float front = MathF.Min(0, MathF.Min(left, right)) * 0.8f;
        float back = MathF.Max(0, MathF.Max(left, right)) * 0.9f;
        _matrices[(int)Bone.SkirtFront] = Matrix4x4.CreateRotationX(front) * hips;
        _matrices[(int)Bone.SkirtBack] = Matrix4x4.CreateRotationX(back) * hips;
    }
}
