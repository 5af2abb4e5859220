namespace Dravo.Engine.Figures;

/// <summary>
/// The measures of a body. Parts are built from these numbers, so one helmet or pauldron fits every plan.
/// 1 unit is about half a hero.
/// </summary>
public sealed record BodyPlan
{
    public required string Name { get; init; }

    /// <summary>Clips missing here are taken from this plan.</summary>
    public string? ClipsFrom { get; init; }

    public bool IsFourLegged { get; init; }

    public float LegLength { get; init; } = 0.62f;
    public float LegRadius { get; init; } = 0.115f;
    public float HipWidth { get; init; } = 0.14f;
    public float AnkleHeight { get; init; } = 0.10f;
    public float FootLength { get; init; } = 0.20f;

    public float TorsoHeight { get; init; } = 0.47f;
    public float TorsoWidth { get; init; } = 0.255f;
    public float TorsoDepth { get; init; } = 0.185f;

    public float ShoulderWidth { get; init; } = 0.31f;
    public float UpperArm { get; init; } = 0.24f;
    public float Forearm { get; init; } = 0.25f;
    public float ArmRadius { get; init; } = 0.085f;
    public float HandRadius { get; init; } = 0.098f;

    public float HeadRadius { get; init; } = 0.325f;
    public Vector3 HeadOffset { get; init; } = new(0, 0.04f, 0.01f);

    /// <summary>Distance from the hind to the front legs; only on four legs.</summary>
    public float BodyLength { get; init; }

    /// <summary>Weapons and pauldrons grow with this.</summary>
    public float GearScale { get; init; } = 1;

    /// <summary>Height of the hip joint. The slack keeps the knees a little bent when the figure stands.</summary>
    public float HipHeight => LegLength + 0.05f;

    /// <summary>Clips are written for human legs; shorter legs take shorter steps.</summary>
    public float StepScale => ClipsFrom == "human" ? LegLength / 0.62f : 1;

    /// <summary>How far the middle of the body is above the ground when the figure lies.</summary>
    public float LyingHeight => IsFourLegged ? TorsoWidth : TorsoDepth * 1.05f;

    public bool HasLegs => LegLength > 0.1f;

    /// <summary>Whoever has a human's clips also sits in a saddle like one.</summary>
    public bool CanRide => Name == "human" || ClipsFrom == "human";

    public BodyPlan Widened(float bulk) => this with
    {
        LegRadius = LegRadius * bulk,
        HipWidth = HipWidth * bulk,
        TorsoWidth = TorsoWidth * bulk,
        TorsoDepth = TorsoDepth * bulk,
        ShoulderWidth = ShoulderWidth * bulk,
        ArmRadius = ArmRadius * bulk,
    };

    public static BodyPlan Find(string name)
    {
        return All.FirstOrDefault(plan => plan.Name == name)
            ?? throw new UnknownNameException("body plan", name, All.Select(static plan => plan.Name));
    }

    private static readonly BodyPlan s_beast = new()
    {
        Name = "beast",
        IsFourLegged = true,
        LegLength = 0.72f,
        LegRadius = 0.085f,
        HipWidth = 0.17f,
        AnkleHeight = 0.09f,
        FootLength = 0.11f,
        TorsoHeight = 0.30f,
        TorsoWidth = 0.28f,
        TorsoDepth = 0.28f,
        ShoulderWidth = 0.18f,
        UpperArm = 0.30f,
        Forearm = 0.28f,
        ArmRadius = 0.085f,
        HandRadius = 0.10f,
        HeadRadius = 0.28f,
        HeadOffset = new Vector3(0, 0.20f, 0.36f),
        BodyLength = 0.80f,
    };

    public static IReadOnlyList<BodyPlan> All { get; } =
    [
        new BodyPlan { Name = "human" },
        new BodyPlan
        {
            Name = "imp", ClipsFrom = "human",
            LegLength = 0.42f, LegRadius = 0.092f, HipWidth = 0.12f, AnkleHeight = 0.08f, FootLength = 0.17f,
            TorsoHeight = 0.34f, TorsoWidth = 0.21f, TorsoDepth = 0.18f,
            ShoulderWidth = 0.25f, UpperArm = 0.18f, Forearm = 0.18f, ArmRadius = 0.065f, HandRadius = 0.08f,
            HeadRadius = 0.29f, HeadOffset = new Vector3(0, 0.02f, 0.01f), GearScale = 0.85f,
        },
        new BodyPlan
        {
            Name = "brute", ClipsFrom = "human",
            LegLength = 0.50f, LegRadius = 0.19f, HipWidth = 0.25f, AnkleHeight = 0.12f, FootLength = 0.30f,
            TorsoHeight = 0.62f, TorsoWidth = 0.46f, TorsoDepth = 0.36f,
            ShoulderWidth = 0.52f, UpperArm = 0.42f, Forearm = 0.44f, ArmRadius = 0.17f, HandRadius = 0.18f,
            HeadRadius = 0.27f, HeadOffset = new Vector3(0, 0.02f, 0.20f), GearScale = 1.5f,
        },
        s_beast,
        // Only the head is elsewhere: fights reckon with the chest and feet of animals.
        s_beast with { Name = "hog", ClipsFrom = "beast", HeadRadius = 0.30f, HeadOffset = new Vector3(0, -0.13f, 0.36f) },
        // Whoever is ridden keeps the muzzle out of the rider's face.
        s_beast with { Name = "mount", ClipsFrom = "beast" },
        s_beast with { Name = "steed", ClipsFrom = "mount", HeadRadius = 0.27f, HeadOffset = new Vector3(0, 0.33f, 0.34f) },
        new BodyPlan
        {
            // Slimes and chests: a lump that hops. The head bone is its upper half or lid.
            Name = "hopper",
            LegLength = 0.05f, TorsoHeight = 0.40f, TorsoWidth = 0.45f, TorsoDepth = 0.40f,
            HeadRadius = 0.30f, ShoulderWidth = 0.45f, HeadOffset = Vector3.Zero,
        },
        new BodyPlan
        {
            // Like a hopper, but its head is a lid with the hinge at the back.
            Name = "chest", ClipsFrom = "hopper",
            LegLength = 0.05f, TorsoHeight = 0.40f, TorsoWidth = 0.45f, TorsoDepth = 0.40f,
            HeadRadius = 0.30f, HeadOffset = new Vector3(0, 0, -0.32f), ShoulderWidth = 0.45f,
        },
    ];
}
