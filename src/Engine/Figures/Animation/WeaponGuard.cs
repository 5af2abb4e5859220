namespace Dravo.Engine.Figures;

/// <summary>
/// Keeps what a hand holds above the ground: clips are shared by short daggers and clubs as long as their bearer, so the
/// hand gives way instead of the clip.
/// </summary>
public sealed class WeaponGuard(FigureModel model)
{
    private const float Clearance = 0.07f;

    private readonly (Bone Hand, Vector3 Tip)[] _weapons =
    [
        (Bone.HandR, model.AttachPoints[AttachPoint.Weapon1].Offset),
        (Bone.HandL, model.AttachPoints[AttachPoint.Weapon2].Offset),
    ];

    /// <param name="bones">In the figure's own space, where the ground is at height 0.</param>
    public void LiftFromGround(Span<Matrix4x4> bones)
    {
        if (model.Skeleton.Plan.IsFourLegged) return;
        foreach ((Bone hand, Vector3 tip) in _weapons)
        {
            ref Matrix4x4 bone = ref bones[(int)hand];
            Vector3 grip = bone.Translation;
            Vector3 way = Vector3.Transform(tip, bone) - grip;
            float length = way.Length();
            if (grip.Y + way.Y >= Clearance || length < 0.3f) continue;
            float drop = Math.Clamp(Clearance - grip.Y, -length, length);
            Vector3 level = way with { Y = 0 };
            if (level.LengthSquared() < 1e-6f) continue; // straight down: no side to give way to
            Vector3 lifted = Vector3.Normalize(level) * MathF.Sqrt(length * length - drop * drop) + Vector3.UnitY * drop;
            Quaternion turn = Between(way / length, lifted / length);
            bone = (bone with { Translation = Vector3.Zero }) * Matrix4x4.CreateFromQuaternion(turn) * Matrix4x4.CreateTranslation(grip);
        }
    }

    private static Quaternion Between(Vector3 from, Vector3 to) =>
        Quaternion.Normalize(new Quaternion(Vector3.Cross(from, to), 1 + Vector3.Dot(from, to)));
}
