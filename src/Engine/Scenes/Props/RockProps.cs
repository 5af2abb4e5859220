using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>Stones of all kinds. The colour is called "rock"; what lies on top of it "moss".</summary>
public static class RockProps
{
    public static void Register(PropLibrary library)
    {
        library.Add("rock", bench => Rock(bench, true));
        library.Add("bare_rock", bench => Rock(bench, false));
        library.Add("pebble", Pebble);
        library.Add("spire", Spire);
        library.Add("crystal", Crystal);
        library.Add("basalt", Basalt);
        library.Add("snow_heap", SnowHeap);
        library.Add("lava_fall", LavaFall);
    }

    private static void Rock(PropBench bench, bool hasMoss)
    {
        Vector3 half = bench.SizeOr(1.7f, 1.3f, 1.4f) / 2;
        float pitch = bench.About(12);
        float yaw = bench.About(180);
        bench.Paint("rock", "#9a98a6");
        bench.Pen.At(0, half.Y * 0.4f, 0).Turn(pitch, yaw, 0);
        bench.AddRough(Shapes.Blob(half, 3.2f, 4, 0.72f, 1.05f), 0.09f);
        if (hasMoss)
        {
            bench.Paint("moss", "#86b84e");
            bench.Pen.At(0, half.Y * 0.98f, 0).Turn(pitch, yaw, 0);
            bench.AddRough(Shapes.Blob(half * new Vector3(0.66f, 0.42f, 0.66f), 2.6f, 4, 0.8f, 1.05f), 0.07f, 30);
        }
    }

    private static void Pebble(PropBench bench)
    {
        Vector3 dark = bench.Colour("rock", "#b9a58a");
        bench.Paint(dark * (1 + bench.About(0.14f)));
        bench.Pen.At(0, 0.03f, 0).Turn(0, bench.About(180), 0);
        bench.AddRough(Shapes.Blob(new Vector3(0.11f, 0.06f, 0.08f), 2.6f, 2, 0.8f), 0.1f);
    }

    /// <summary>A pointed rock: stalagmites, desert needles; upside down a stalactite.</summary>
    private static void Spire(PropBench bench)
    {
        Vector3 size = bench.SizeOr(1.2f, 3.2f, 1.2f);
        bench.Paint("rock", "#7a6a74");
        bench.Pen.At(0, size.Y * 0.42f, 0).Turn(0, bench.About(180), bench.About(6));
        bench.AddRough(Shapes.Blob(size / 2 * new Vector3(1, 1.16f, 1), 2.4f, 4, 0.10f, 1.15f), 0.09f);
        bench.Pen.At(size.X * 0.42f, size.Y * 0.14f, size.Z * 0.2f).Turn(0, 0, -8);
        bench.AddRough(Shapes.Blob(size / 2 * new Vector3(0.55f, 0.5f, 0.55f), 2.4f, 4, 0.15f, 1.15f), 0.09f);
    }

    private static void Crystal(PropBench bench)
    {
        int count = bench.CountOr(5);
        for (int i = 0; i < count; i++)
        {
            float height = i == 0 ? 1.2f : 0.45f + 0.5f * bench.Random.NextSingle();
            float width = height * 0.17f;
            float yaw = i * 360f / count + bench.About(20);
            float lean = i == 0 ? bench.About(6) : 18 + 20 * bench.Random.NextSingle();
            bench.Paint("crystal", "#7fd8ff", gloss: 0.5f, glow: 0.42f, shade: 1 + bench.About(0.12f));
            Matrix4x4 place = Angles.ToMatrix(new Vector3(lean, 0, 0)) * Angles.ToMatrix(new Vector3(0, yaw, 0));
            bench.Within(place, () => bench.Pen.Add(Prism(width, height)));
        }
    }

    /// <summary>Six flat sides and a point.</summary>
    private static Shape Prism(float radius, float height)
    {
        Vector2[] profile = [new(radius * 0.8f, -0.1f), new(radius, height * 0.72f), new(0, height)];
        Shape smooth = Shapes.Lathe(6, Vector2.Zero, profile);
        return RoughShape.Roughen(smooth, 0, 0, 15);
    }

    private static void Basalt(PropBench bench)
    {
        int count = bench.CountOr(7);
        for (int i = 0; i < count; i++)
        {
            float height = 0.5f + 1.5f * bench.Random.NextSingle();
            float yaw = i * 137;
            float reach = 0.24f * MathF.Sqrt(i);
            bench.Paint("rock", "#4a4252", shade: 1 + bench.About(0.15f));
            bench.Pen.At(Angles.Cos(yaw) * reach * 1.5f, 0, Angles.Sin(yaw) * reach * 1.5f);
            Vector2[] profile = [new(0.32f, -0.2f), new(0.31f, height), new(0.27f, height + 0.05f), new(0, height + 0.05f)];
            bench.Pen.Add(RoughShape.Roughen(Shapes.Lathe(6, Vector2.Zero, profile), 0, 0, 20));
        }
    }

    private static void SnowHeap(PropBench bench)
    {
        Vector3 half = bench.SizeOr(2.2f, 0.7f, 1.5f) / 2;
        bench.Paint("snow", "#f4f8ff");
        bench.Pen.At(0, 0, 0).Turn(0, bench.About(180), 0);
        bench.AddRough(Shapes.Blob(half, 2.3f, 5), 0.05f, 60);
        bench.Pen.At(half.X * 0.7f, -0.04f, half.Z * 0.3f);
        bench.AddRough(Shapes.Blob(half * 0.6f, 2.3f, 4), 0.05f, 60);
    }
    /// <summary>A stream that runs down a wall; bright strands in a darker body.</summary>
    private static void LavaFall(PropBench bench)
    {
        Vector3 size = bench.SizeOr(1.4f, 8, 0.5f);
        float phase = bench.About(3);
        Vector3 Surface(float down, float across, float width)
        {
            float spread = width * (0.72f + 0.4f * down * down);
            float sway = 0.12f * MathF.Sin(down * 9 + phase);
            float bulge = 0.5f + MathF.Sin(across * MathF.PI) * 0.5f + down * down;
            return new Vector3((across - 0.5f) * spread + sway, size.Y * (1 - down), size.Z * bulge);
        }
        bench.Paint("lava", "#e8481a", glow: 0.8f).Sheet(14, 4, (down, across) => Surface(down, across, size.X), 0.05f);
        foreach (float strand in new[] { -0.28f, 0.05f, 0.3f })
        {
            bench.Paint("light", "#ffb83a", glow: 1).At(strand * size.X, 0, 0.08f);
            bench.Pen.Sheet(14, 1, (down, across) => Surface(down, across, size.X * 0.12f), 0.04f);
        }
        bench.Paint("lava", "#ff7a1e", glow: 0.9f).At(0, 0.05f, size.Z * 1.8f).Blob(size.X * 0.75f, 0.22f, 0.4f);
    }
}
