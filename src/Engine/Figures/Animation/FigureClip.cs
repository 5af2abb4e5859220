namespace Dravo.Engine.Figures;

/// <summary>A clip as one figure plays it. In the saddle the legs belong to the ride, and the clip moves only what is above.</summary>
public sealed record FigureClip(string Name, Clip Clip, Clip? Seat)
{
    private const string Ride = "Ride_";

    private static readonly string[] s_standing =
    [
        "Idle", "Run", "Walk", "Jump", "Attack1", "Attack2", "Attack3", "Attack4", "Channel",
        "Damage", "Idle2Stun", "Stun", "HitFly", "LeanBack", "Death", "Win",
    ];

    /// <summary>Blows of those who flash, leap or hold back. Fights last as long as these clips do, so all but the stance take next to no time.</summary>
    private static readonly (string Name, string File)[] s_sudden =
    [
        ("Attack2_2", "SuddenCut"), ("Attack2-2", "SuddenCut"), ("Attack2-3", "SuddenBlow"), ("Attack2_Attack", "SuddenBlow"), ("Attack2_Run", "Brace"),
    ];

    private static readonly Bone[] s_seatedBones = [Bone.Root, Bone.Hips, Bone.LegL, Bone.LegR, Bone.FootL, Bone.FootR];

    public static IReadOnlyList<FigureClip> FindAll(ClipLibrary library, BodyPlan plan, WeaponStyle style)
    {
        FigureClip[] standing =
        [
            .. s_standing.Select(name => new FigureClip(name, library.Find(plan, style, name), null)),
            new FigureClip("Attack2-1", library.Find(plan, style, "Attack2"), null), // who leaps at a foe strikes as he lands
        ];
        if (!plan.CanRide) return standing;
        standing = [.. standing, .. s_sudden.Select(c => new FigureClip(c.Name, library.Find(plan, style, c.File), null))];
        Clip seat = library.Find(plan, style, Ride + "Idle");
        Clip gallop = library.Find(plan, style, Ride + "Run");
        return
        [
            .. standing,
            .. standing.Select(c => c.Name is "Run" or "Walk"
                ? new FigureClip(Ride + c.Name, gallop, gallop)
                : new FigureClip(Ride + c.Name, c.Name == "Idle" ? seat : c.Clip, seat)),
        ];
    }

    public void Sample(float time, Pose pose)
    {
        pose.Reset();
        Clip.Sample(time, pose);
        if (Seat is null || Seat == Clip) return;
        Pose seated = s_seated ??= new Pose();
        seated.Reset();
        Seat.Sample(time % Seat.Length, seated);
        foreach (Bone bone in s_seatedBones) pose.CopyBone(seated, bone);
    }

    [ThreadStatic] private static Pose? s_seated;
}
