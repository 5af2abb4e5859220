namespace Dravo.Engine.Effects;

/// <summary>A flat piece of an effect in the world. It has one colour at its start and one at its end.</summary>
/// <param name="IsLight">Adds light instead of covering what is behind it.</param>
public readonly record struct Sprite(
    SpriteShape Shape, Vector3 StartLeft, Vector3 StartRight, Vector3 EndRight, Vector3 EndLeft,
    Vector4 StartColour, Vector4 EndColour, bool IsLight)
{
    /// <summary>Shares of its size by which the picture has moved through the rectangle.</summary>
    public Vector2 Scroll { get; init; }
}

public readonly record struct PointLight(Vector3 Place, float Radius, Vector3 Colour);

/// <summary>What an effect does to the figure it hits.</summary>
/// <param name="Flash">A colour over the whole figure; w is the strength.</param>
/// <param name="Dissolve">Colour of the burning edge; w is how much of the figure is gone.</param>
public readonly record struct FigureLook(Vector4 Flash, Vector4 Dissolve);

/// <summary>Everything that all effects want to have drawn at one moment. Plain data: needs no window.</summary>
public sealed partial class EffectFrame
{
    public List<Sprite> Sprites { get; } = [];

    public List<PointLight> Lights { get; } = [];

    /// <summary>What is added from now on is this strong.</summary>
    public float Strength { get; set; } = 1;

    public void Clear()
    {
        Sprites.Clear();
        Lights.Clear();
    }

    /// <summary>Stretches what has been added since there were so many sprites and lights.</summary>
    public void Stretch(int sprites, int lights, Vector3 from, float size)
    {
        for (int i = sprites; i < Sprites.Count; i++)
        {
            Sprite s = Sprites[i];
            Sprites[i] = s with { StartLeft = Far(s.StartLeft), StartRight = Far(s.StartRight), EndRight = Far(s.EndRight), EndLeft = Far(s.EndLeft) };
        }
        for (int i = lights; i < Lights.Count; i++) Lights[i] = Lights[i] with { Place = Far(Lights[i].Place), Radius = Lights[i].Radius * size };

        Vector3 Far(Vector3 place) => from + (place - from) * size;
    }

    /// <summary>A picture that faces the camera.</summary>
    public void AddFacing(in EffectView view, Look look, SpriteShape shape, Vector3 centre, Vector2 halfSize, float turnDegrees, float age)
    {
        (float sin, float cos) = MathF.SinCos(turnDegrees * MathF.PI / 180);
        Vector3 right = (view.Right * cos + view.Up * sin) * halfSize.X * look.Scale;
        Vector3 up = (view.Up * cos - view.Right * sin) * halfSize.Y * look.Scale;
        Add(look, shape, view.BringNearer(centre, look.Nearer), right, up, age);
    }

    /// <summary>A picture that lies on the ground.</summary>
    public void AddFlat(Look look, SpriteShape shape, Vector3 centre, Vector2 halfSize, float turnDegrees, float age)
    {
        (float sin, float cos) = MathF.SinCos(turnDegrees * MathF.PI / 180);
        Vector3 right = new Vector3(cos, 0, sin) * halfSize.X * look.Scale;
        Vector3 up = new Vector3(sin, 0, -cos) * halfSize.Y * look.Scale;
        Add(look, shape, centre, right, up, age);
    }

    /// <summary>A band between two points that turns its flat side to the camera.</summary>
    public void AddBand(in EffectView view, Look look, SpriteShape shape, Vector3 from, Vector3 to, float halfWidth, float age)
    {
        from = view.BringNearer(from, look.Nearer);
        to = view.BringNearer(to, look.Nearer);
        Vector3 across = Vector3.Cross(to - from, view.Eye - (from + to) / 2);
        if (across.LengthSquared() < 1e-10f)
        {
            return; // seen from its end
        }
        Vector3 side = Vector3.Normalize(across) * halfWidth * look.Scale;
        Vector4 colour = Fade(look.Colour.At(age), Strength);
        Sprites.Add(new Sprite(shape, from + side, from - side, to - side, to + side, colour, colour, look.IsLight));
    }

    /// <summary>A strip through many points; its share of the width and its fading are functions of the way along it.</summary>
    public void AddRibbon(
        in EffectView view, Look look, Span<Vector3> points, float halfWidth, Func<float, float> swell, Func<float, float> strength, float age)
    {
        Vector4 colour = Fade(look.Colour.At(age), Strength);
        Vector3 lastSide = Vector3.Zero;
        for (int i = 0; i < points.Length; i++)
        {
            points[i] = view.BringNearer(points[i], look.Nearer);
        }
        for (int i = 0; i < points.Length; i++)
        {
            Vector3 along = points[Math.Min(i + 1, points.Length - 1)] - points[Math.Max(i - 1, 0)];
            Vector3 across = Vector3.Cross(along, view.Eye - points[i]);
            float share = i / (points.Length - 1f);
            Vector3 side = across.LengthSquared() < 1e-12f
                ? Vector3.Zero
                : Vector3.Normalize(across) * (halfWidth * swell(share)) * look.Scale;
            if (i > 0)
            {
                float before = (i - 1) / (points.Length - 1f);
                Sprites.Add(new Sprite(
                    SpriteShape.Band, points[i - 1] + lastSide, points[i - 1] - lastSide, points[i] - side, points[i] + side,
                    Fade(colour, strength(before)), Fade(colour, strength(share)), look.IsLight));
            }
            lastSide = side;
        }
    }

    private void Add(Look look, SpriteShape shape, Vector3 centre, Vector3 right, Vector3 up, float age)
    {
        Vector4 colour = Fade(look.Colour.At(age), Strength);
        if (colour.W > 0.004f)
        {
            Sprites.Add(new Sprite(
                shape, centre - right + up, centre - right - up, centre + right - up, centre + right + up, colour, colour, look.IsLight));
        }
    }

    private static Vector4 Fade(Vector4 colour, float strength) => colour with { W = colour.W * strength };
}
