using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>
/// Everything a prop needs while it is built. The pen is the one that figures are made with;
/// added are colours by name with a default, repeatable chance, leaves and rough stone.
/// </summary>
public sealed class PropBench(Sculptor pen, Foliage foliage, SeededRandom random)
{
    private Matrix4x4 _frame = Matrix4x4.Identity;

    public Sculptor Pen => pen;

    public bool IsFar { get; init; }

    public SeededRandom Random => random;

    /// <summary>Width, height and depth asked for; zero if the description has none.</summary>
    public Vector3 Size { get; private set; }

    public int Count { get; private set; }

    private IReadOnlyDictionary<string, string> Colours { get; set; } = new Dictionary<string, string>();

    /// <summary>A number around zero, at most this far away.</summary>
    public float About(float most) => (random.NextSingle() * 2 - 1) * most;

    public Vector3 SizeOr(float width, float height, float depth)
    {
        return Size == Vector3.Zero ? new Vector3(width, height, depth) : Size;
    }

    public int CountOr(int count) => Count == 0 ? count : Count;

    /// <summary>The colour that the description gives to this name, or else the usual one.</summary>
    public Vector3 Colour(string name, string usual)
    {
        return Figures.Paint.ParseHex(Colours.GetValueOrDefault(name, usual));
    }

    public Sculptor Paint(string name, string usual, float gloss = 0, float glow = 0, float shade = 1)
    {
        return pen.Paint(new Paint(Colour(name, usual) * shade, gloss, glow));
    }

    public Sculptor Paint(Vector3 colour, float gloss = 0, float glow = 0)
    {
        return pen.Paint(new Paint(colour, gloss, glow));
    }

    public void Within(Matrix4x4 inner, Action build)
    {
        Matrix4x4 outer = _frame;
        _frame = inner * outer;
        pen.Within(inner, build);
        _frame = outer;
    }

    public void At(float x, float y, float z, Action build) => Within(Matrix4x4.CreateTranslation(x, y, z), build);

    /// <summary>Builds a part of a larger thing with its own size and colours.</summary>
    public void Build(PropLook look, IReadOnlyDictionary<string, string> sharedColours, Action<PropBench> build)
    {
        (Vector3 size, int count, IReadOnlyDictionary<string, string> colours) = (Size, Count, Colours);
        Size = look.Size ?? Vector3.Zero;
        Count = look.Count;
        Colours = Merge(sharedColours, colours, look.Colours);
        build(this);
        (Size, Count, Colours) = (size, count, colours);
    }

    /// <summary>Adds a shape whose points are pushed about: stone, snow, moss.</summary>
    public void AddRough(Shape shape, float amount, float creaseDegrees = 20)
    {
        pen.Add(RoughShape.Roughen(shape, amount, random.Next(1000), creaseDegrees));
    }

    /// <summary>Leaves all over an ellipsoid; they break its outline and catch the light.</summary>
    public void AddLeaves(Vector3 centre, Vector3 radius, int number, float size, Vector3 dark, Vector3 light, float lowest = -0.5f)
    {
        for (int i = 0; i < number; i++)
        {
            Vector3 outward = PickDirection(lowest);
            Vector3 middle = centre + outward * radius * (1 + About(0.05f));
            Vector3 across = Vector3.Normalize(Vector3.Cross(outward, PickDirection(-1)));
            Vector3 along = Vector3.Normalize(Vector3.Cross(outward, across) + outward * (0.55f + About(0.3f)));
            float length = size * (1 + About(0.35f));
            Vector3 colour = Vector3.Lerp(dark, light, Math.Clamp(0.45f + 0.5f * outward.Y + About(0.22f), 0, 1));
            Vector3 normal = Vector3.Normalize(outward + new Vector3(0, 0.25f, 0));
            AddLeaf(middle, along * length, across * length * 0.55f, outward, normal, colour);
        }
    }

    public void AddBlade(Vector3 foot, float width, Vector3 tip, Vector3 colour)
    {
        Vector3 side = Vector3.UnitX * width;
        Vector3 normal = Vector3.Normalize(new Vector3(-0.2f, 1, 0.25f)); // lit like the ground it grows from
        foliage.AddBlade(Place(foot - side), Place(foot + side), Place(tip), normal, colour);
    }

    private void AddLeaf(Vector3 middle, Vector3 along, Vector3 across, Vector3 outward, Vector3 normal, Vector3 colour)
    {
        if (Vector3.Dot(Vector3.Cross(across + along, along * 2), outward) < 0)
        {
            across = -across; // face away from the branch
        }
        foliage.AddLeaf(
            Place(middle - along), Place(middle + across), Place(middle + along), Place(middle - across),
            Vector3.Normalize(Vector3.TransformNormal(normal, _frame)), colour);
    }

    private Vector3 Place(Vector3 point) => Vector3.Transform(point, _frame);

    private Vector3 PickDirection(float lowest)
    {
        while (true)
        {
            Vector3 direction = new Vector3(About(1), About(1), About(1));
            float length = direction.Length();
            if (length > 0.01f && direction.Y / length >= lowest)
            {
                return direction / length;
            }
        }
    }

    /// <summary>Later layers win: the defaults of a building, what surrounds it, what it was asked for.</summary>
    private static Dictionary<string, string> Merge(params IReadOnlyDictionary<string, string>[] layers)
    {
        Dictionary<string, string> merged = new Dictionary<string, string>();
        foreach ((string name, string colour) in layers.SelectMany(layer => layer))
        {
            merged[name] = colour;
        }
        return merged;
    }
}
