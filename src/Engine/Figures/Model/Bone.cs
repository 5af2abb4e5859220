namespace Dravo.Engine.Figures;

/// <summary>
/// Every bone a figure can have. Two-legged and four-legged figures share the list:
/// on four legs the arms are the front legs.
/// </summary>
public enum Bone
{
    Root,
    Hips,
    Torso,
    Head,
    Jaw,
    ArmL,
    ForeL,
    HandL,
    ArmR,
    ForeR,
    HandR,
    LegL,
    ShinL,
    FootL,
    LegR,
    ShinR,
    FootR,
    SkirtFront,
    SkirtBack,
    Cape,
    CapeTip,
    Tail,
    TailTip,
    WingL,
    WingR,
    Crown,
    Bowstring,
    Arrow,
}

public static class Bones
{
    /// <summary>The shader has room for this many; see figure.vs.</summary>
    public const int ShaderLimit = 32;

    public static readonly int Count = Enum.GetValues<Bone>().Length;

    // The bones of one side: +1 is left, -1 is right.

    public static Bone Arm(int side) => side > 0 ? Bone.ArmL : Bone.ArmR;

    public static Bone Fore(int side) => side > 0 ? Bone.ForeL : Bone.ForeR;

    public static Bone Hand(int side) => side > 0 ? Bone.HandL : Bone.HandR;

    public static Bone Leg(int side) => side > 0 ? Bone.LegL : Bone.LegR;

    public static Bone Shin(int side) => side > 0 ? Bone.ShinL : Bone.ShinR;

    public static Bone Foot(int side) => side > 0 ? Bone.FootL : Bone.FootR;

    public static Bone Wing(int side) => side > 0 ? Bone.WingL : Bone.WingR;
}

/// <summary>Left is the figure's own left: +x, because figures look along +z.</summary>
public enum Side
{
    Left = 1,
    Right = -1,
}
