namespace Dravo.Engine.Sound.Synthesis;

/// <summary>
/// The content of one file in sounds/. README.md explains the values by example.
/// The first word of the file's name is the family, which decides how loud and how bright the sound may be.
/// </summary>
public sealed record SoundDescription
{
    /// <summary>How many different takes to make. Play them in turn when a sound repeats often.</summary>
    public int Takes { get; init; } = 1;

    /// <summary>How far pitch and level of each layer differ between takes: 0.05 is up to 5 %.</summary>
    public float Variation { get; init; } = 0.03f;

    /// <summary>Decibels above or below the loudness of the family.</summary>
    public float Louder { get; init; }

    /// <summary>Length in seconds of a sound that repeats for ever. Zero plays once.</summary>
    public double Loop { get; init; }

    public RoomDescription? Room { get; init; }

    public EchoDescription? Echo { get; init; }

    public required LayerDescription[] Layers { get; init; }
}

/// <summary>The content of one file in instruments/. Pitches of its layers are multiples of the note.</summary>
public sealed record InstrumentDescription
{
    /// <summary>The key in the middle of its range, where it is made as loud as the others. 62 is D4.</summary>
    public int Reference { get; init; } = 62;

    /// <summary>False for drums and rattles.</summary>
    public bool Tuned { get; init; } = true;

    public required LayerDescription[] Layers { get; init; }
}

/// <summary>One source of sound with everything that shapes it, in the order in which it is applied.</summary>
public sealed record LayerDescription
{
    public required string Source { get; init; }

    /// <summary>Hertz, in instruments multiples of the note.</summary>
    public Curve Pitch { get; init; } = 1;

    public double Start { get; init; }

    /// <summary>Seconds. Without it, a layer lasts as long as its decay or, in instruments, as long as the note.</summary>
    public double Length { get; init; }

    public float Attack { get; init; } = 0.001f;

    /// <summary>Seconds until the layer has faded by 60 dB. Zero holds it until its release.</summary>
    public float Decay { get; init; }

    public float Release { get; init; } = 0.01f;

    public Curve? Volume { get; init; }

    public float Level { get; init; } = 1;

    public float Pan { get; init; }

    public Wobble? Vibrato { get; init; }

    public Wobble? Tremolo { get; init; }

    public Modulation? Modulation { get; init; }

    public float Drive { get; init; }

    public BodyDescription? Body { get; init; }

    /// <summary>Letters of "aeiou" that the layer speaks one after the other.</summary>
    public string Vowels { get; init; } = "";

    /// <summary>Size of the speaker: 1 is a man, 1.17 a woman, 1.4 a goblin.</summary>
    public float Throat { get; init; } = 1;

    public FilterDescription[] Filters { get; init; } = [];

    public Repetition? Repeat { get; init; }
}

/// <summary>A slow wave on pitch (depth 0.01 is 1 %) or volume.</summary>
public sealed record Wobble(float Rate, float Depth, float Delay = 0);

/// <summary>Frequency modulation: a hidden sine at a multiple of the pitch bends the audible wave.</summary>
public sealed record Modulation(float Ratio, Curve Depth);

/// <summary>Lets the layer ring in a body of wood, metal, glass ... from materials.json.</summary>
public sealed record BodyDescription(string Material, Curve Pitch, float Ring = 1);

/// <summary>Kind is low, high or band. At is hertz or, with Follow, a multiple of the note.</summary>
public sealed record FilterDescription(string Kind, Curve At, float Sharpness = 0.7f, bool Follow = false);

/// <summary>Repeats the layer, either Count times or once for each note of a tune.</summary>
/// <param name="Every">Seconds from one to the next.</param>
/// <param name="Loose">0 keeps strict time, 1 scatters evenly at random.</param>
/// <param name="Tune">Semitones above the first pitch: [0, 4, 7, 12] is a rising major chord.</param>
/// <param name="Pitch">Factor from one to the next, as for Level.</param>
/// <param name="Spread">How far the copies lie apart between left and right, from 0 to 1.</param>
public sealed record Repetition(
    float Every,
    int Count = 0,
    float Loose = 0,
    int[]? Tune = null,
    float Pitch = 1,
    float Level = 1,
    float Variation = 0,
    float Spread = 0);

/// <summary>Size is the reverberation in seconds, Mix its level beside the dry sound.</summary>
public sealed record RoomDescription(float Size, float Mix, float Damping = 0.4f);

public sealed record EchoDescription(float Time, float Feedback, float Mix);
