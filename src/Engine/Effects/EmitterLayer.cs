using Dravo.Engine.Scenes;

namespace Dravo.Engine.Effects;

/// <summary>Which way particles leave.</summary>
public enum Motion
{
    /// <summary>To all sides.</summary>
    Out,

    /// <summary>Along the ground to all sides.</summary>
    Around,

    Up,

    Down,

    /// <summary>From all sides to the middle.</summary>
    In,

    /// <summary>Round the middle, as on a carousel.</summary>
    Swirl,

    /// <summary>Away from the caster.</summary>
    Onward,

    /// <summary>Up and a little to all sides.</summary>
    Fountain,
}

/// <summary>Many small pictures. Where each one is follows from its age alone, so nothing has to be simulated.</summary>
public sealed record EmitterLayer : EffectLayer
{
    public SpriteShape Shape { get; init; } = SpriteShape.Glow;

    public int Count { get; init; } = 12;

    /// <summary>Seconds over which they are born; zero is all at once.</summary>
    public float Over { get; init; }

    /// <summary>Seconds each of them lives.</summary>
    public Between Life { get; init; } = 0.5f;

    public Between Size { get; init; } = 0.1f;

    /// <summary>Size over each life.</summary>
    public Curve Grow { get; init; } = 1;

    /// <summary>Half the size of the box in which they are born.</summary>
    public Vector3 Spread { get; init; }

    public Motion Motion { get; init; } = Motion.Out;

    /// <summary>Units a second; for "in" and "swirl" the distance from the middle.</summary>
    public Between Speed { get; init; } = 1;

    /// <summary>How fast the air stops them.</summary>
    public float Drag { get; init; }

    /// <summary>Pulls down; below zero they rise.</summary>
    public float Weight { get; init; }

    /// <summary>Sideways drifting, like snow or smoke.</summary>
    public float Drift { get; init; }

    /// <summary>Above zero it is drawn out along its way: length divided by width.</summary>
    public float Stretch { get; init; }

    /// <summary>Degrees; signs and letters keep it, everything else is turned at random.</summary>
    public float Turn { get; init; }

    /// <summary>Degrees a second.</summary>
    public float Spin { get; init; }

    protected override void Draw(in LayerMoment moment, Look look, EffectFrame frame)
    {
        Vector3 middle = FindPlace(moment);
        for (int i = 0; i < Count; i++)
        {
            float life = Life.Pick(Chance(i, 0));
            float lived = moment.Seconds - Over * i / Count;
            if (moment.Effect.Repeats && Over > 0 && lived >= 0)
            {
                lived %= Over; // the same particle is born again
            }
            bool isForever = moment.Effect.Repeats && Over == 0;
            if (lived >= 0 && (lived < life || isForever))
            {
                DrawParticle(moment, look, frame, i, middle, lived, lived / life % 1);
            }
        }
    }

    private void DrawParticle(in LayerMoment moment, Look look, EffectFrame frame, int number, Vector3 middle, float lived, float age)
    {
        float size = Size.Pick(Chance(number, 1)) * Grow.At(age);
        Vector3 place = middle + FindOffset(moment, number, lived, age);
        if (Stretch <= 0)
        {
            float turn = Turn + Spin * lived + (StaysUpright(Shape) ? 0 : Chance(number, 2) * 360);
            frame.AddFacing(moment.View, look, Shape, place, new Vector2(size), turn, age);
            return;
        }
        Vector3 before = middle + FindOffset(moment, number, lived - 0.02f, age);
        Vector3 along = place - before;
        if (along.LengthSquared() > 1e-10f)
        {
            Vector3 half = Vector3.Normalize(along) * size * Stretch;
            frame.AddBand(moment.View, look, Shape, place - half, place + half, size, age);
        }
    }

    private Vector3 FindOffset(in LayerMoment moment, int number, float lived, float age)
    {
        Vector3 direction = Direction(number);
        float aside = (number * 0.618034f + 0.3f) % 1; // even few particles spread evenly
        Vector3 birthplace = new Vector3(aside * 2 - 1, Chance(number, 7) * 2 - 1, Chance(number, 8) * 2 - 1);
        float speed = Speed.Pick(Chance(number, 9));
        float travelled = Drag > 0 ? speed * (1 - MathF.Exp(-Drag * lived)) / Drag : speed * lived;
        Vector3 way = Motion switch
        {
            Motion.Out => direction * travelled,
            Motion.Around => Vector3.Normalize(direction with { Y = 0.04f }) * travelled,
            Motion.Up => Vector3.UnitY * travelled,
            Motion.Down => -Vector3.UnitY * travelled,
            Motion.In => direction * speed * (1 - age) * (1 - age),
            Motion.Swirl => Circle(number, lived) * speed,
            Motion.Fountain => (Vector3.UnitY + direction * new Vector3(0.5f, 0.25f, 0.5f)) * travelled,
            _ => (Vector3.Normalize(moment.Place.Target - moment.Place.Source + new Vector3(0, 0, 1e-4f)) + direction * 0.45f) * travelled,
        };
        Vector3 drift = new Vector3(MathF.Sin(lived * 1.7f + number), 0, MathF.Cos(lived * 1.3f + number * 2));
        return birthplace * Spread + way + drift * Drift - Vector3.UnitY * (Weight * lived * lived / 2);
    }

    private Vector3 Circle(int number, float lived)
    {
        float angle = number * MathF.Tau / Count + lived * 4;
        return new Vector3(MathF.Cos(angle), 0, MathF.Sin(angle));
    }

    private Vector3 Direction(int number)
    {
        float up = Chance(number, 3) * 2 - 1;
        float around = (number + Chance(number, 4)) * 2.39996f; // the golden angle spreads them evenly
        float flat = MathF.Sqrt(1 - up * up);
        return new Vector3(MathF.Cos(around) * flat, up, MathF.Sin(around) * flat);
    }

    private static bool StaysUpright(SpriteShape shape)
    {
        return shape is SpriteShape.Plus or SpriteShape.Chevron or SpriteShape.Flame or SpriteShape.Drop
            or SpriteShape.Bubble or SpriteShape.Coin or SpriteShape.Spark;
    }

    private float Chance(int number, int question) => Noise.Hash(number, question, Count);
}
