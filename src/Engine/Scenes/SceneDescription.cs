namespace Dravo.Engine.Scenes;

/// <summary>A place to fight or to walk: the content of one file in content/scenes/.</summary>
public sealed record SceneDescription
{
    public required string Title { get; init; }

    /// <summary>Another name for this scene: everything else is taken from there. With props of its own it is another place in the same land.</summary>
    public string? Like { get; init; }

    /// <summary>What the light is like here, if not as there.</summary>
    public HourDescription? Hour { get; init; }

    /// <summary>Nothing but objects: no ground, no sky.</summary>
    public bool IsEmpty { get; init; }

    public SkyDescription Sky { get; init; } = new() { Top = Vector3.Zero, Middle = Vector3.Zero, Horizon = Vector3.Zero };

    public SunDescription Sun { get; init; } = new();

    public AmbientDescription Ambient { get; init; } = new();

    public FogDescription Fog { get; init; } = new();

    public FinishDescription Finish { get; init; } = new();

    public TerrainDescription Terrain { get; init; } = new();

    public GroundDescription Ground { get; init; } = new() { Tones = [Vector3.Zero] };

    public ScatterRule[] Scatter { get; init; } = [];

    public PlacedProp[] Props { get; init; } = [];

    /// <summary>Lamps, lava, crystals. The shader has room for eight lights, effects included.</summary>
    public LampDescription[] Lamps { get; init; } = [];

    /// <summary>Effects that always run here: snow, embers, smoke.</summary>
    public AmbientEffect[] Effects { get; init; } = [];

    /// <summary>Sounds that are always heard here: birds, sea, rain.</summary>
    public string[] Ambience { get; init; } = [];

    /// <summary>Views by name. Every scene has "main".</summary>
    public Dictionary<string, CameraMark> Cameras { get; init; } = [];

    /// <summary>Points that the game looks at or walks to, by name.</summary>
    public Dictionary<string, Vector3> Marks { get; init; } = [];

    /// <summary>Where fighters or citizens stand, by group: "left", "right", "citizens".</summary>
    public Dictionary<string, Vector2[]> Spawns { get; init; } = [];

    /// <summary>Where the sides of a fight begin; both look at each other along x.</summary>
    public BattlefieldDescription? Battlefield { get; init; }

    /// <summary>Things that the game finds by name, below "/&lt;scene&gt;_logic".</summary>
    public ObjectDescription[] Objects { get; init; } = [];

    /// <summary>Closed ways that citizens go round: x, height above the ground, z.</summary>
    public Vector3[][] Walks { get; init; } = [];

    /// <summary>Size of a hero here; smaller where the camera shows a whole city.</summary>
    public float FigureSize { get; init; } = 1;

    internal bool IsPlaceOfItsOwn => Props.Length > 0;

    /// <summary>This scene with all that it shares with its land: the light, the views, and where fighters stand.</summary>
    internal SceneDescription In(SceneDescription land) => !IsPlaceOfItsOwn ? land : land with
    {
        Title = Title,
        Terrain = Terrain,
        Ground = Ground,
        Props = Props,
        Scatter = Scatter,
        Lamps = Lamps,
        Effects = Effects,
    };
}

/// <summary>Places in the picture go from (0, 0) at the top left to (1, 1).</summary>
public sealed record SkyDescription
{
    public required Vector3 Top { get; init; }

    public required Vector3 Middle { get; init; }

    public required Vector3 Horizon { get; init; }

    /// <summary>Where the sky ends, as a share of the picture's height.</summary>
    public float HorizonHeight { get; init; } = 0.3f;

    public Vector2 SunPlace { get; init; } = new(0.1f, 0.02f);

    public Vector3 SunGlow { get; init; } = new(1, 0.78f, 0.45f);

    public float Clouds { get; init; }

    public Vector3 CloudLight { get; init; } = new(1, 0.97f, 0.90f);

    public Vector3 CloudShade { get; init; } = new(0.86f, 0.80f, 0.92f);

    public float Stars { get; init; }

    /// <summary>Radius of a moon where the sun glows, as a share of the picture's height.</summary>
    public float Moon { get; init; }
}

/// <summary>Colours of light are linear and may be brighter than 1.</summary>
public sealed record SunDescription
{
    public Vector3 Direction { get; init; } = new(-0.55f, 0.78f, 0.34f);

    public Vector3 Colour { get; init; } = new(1.12f, 0.90f, 0.60f);

    /// <summary>Half the width of the area that has shadows.</summary>
    public float ShadowReach { get; init; } = 13;

    /// <summary>Middle of the pool of light on the stage (x, z).</summary>
    public Vector2 PoolAt { get; init; }

    public float PoolRadius { get; init; } = 3.5f;

    /// <summary>Share of the sunlight outside the pool; 1 means there is none.</summary>
    public float OutsidePool { get; init; } = 1;
}

/// <summary>Light from all sides.</summary>
public sealed record AmbientDescription
{
    public Vector3 Sky { get; init; } = new(0.36f, 0.46f, 0.72f);

    public Vector3 Ground { get; init; } = new(0.30f, 0.24f, 0.26f);

    public Vector3 Rim { get; init; } = new(0.42f, 0.58f, 0.80f);
}

public sealed record FogDescription
{
    public Vector3 Colour { get; init; } = new(0.66f, 0.80f, 0.90f);

    public Vector3 TowardsSun { get; init; } = new(1, 0.89f, 0.72f);

    /// <summary>Distance from the camera at which it begins.</summary>
    public float Start { get; init; } = 16;

    public float Density { get; init; } = 0.026f;

    /// <summary>How fast it thins out with height.</summary>
    public float Falloff { get; init; } = 0.012f;

    public float Most { get; init; } = 0.8f;
}

/// <summary>The last step of each picture.</summary>
public sealed record FinishDescription
{
    public float Glow { get; init; } = 0.42f;

    public float Saturation { get; init; } = 1.14f;

    public float Contrast { get; init; } = 0.30f;

    public float Vignette { get; init; } = 0.30f;

    /// <summary>Where the shafts of sunlight come from; may lie outside the picture.</summary>
    public Vector2 ShaftsFrom { get; init; } = new(0.06f, -0.14f);

    public float Shafts { get; init; }
}

public sealed record BattlefieldDescription
{
    /// <summary>The field begins here; on the left in the picture.</summary>
    public Vector3 Hero { get; init; } = new(-14.4f, 0, 0);

    public Vector3 Opponent { get; init; } = new(14.4f, 0, 0);
}

public sealed record LampDescription
{
    public required Vector3 At { get; init; }

    public required Vector3 Colour { get; init; }

    public float Radius { get; init; } = 3;

    public float Strength { get; init; } = 1;

    public float Flicker { get; init; }
}

public sealed record AmbientEffect
{
    public required string Effect { get; init; }

    public Vector3 At { get; init; }
}

public sealed record CameraMark
{
    public required Vector3 From { get; init; }

    public required Vector3 To { get; init; }

    public float FieldOfView { get; init; } = 37;
}
