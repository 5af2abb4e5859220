using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>What grows on the ground.</summary>
public static class PlantProps
{
    public static void Register(PropLibrary library)
    {
        library.Add("grass", Grass, sway: 0.1f);
        library.Add("flower", Flower, sway: 0.1f);
        library.Add("reeds", Reeds, sway: 0.06f);
        library.Add("lily", Lily);
        library.Add("mushrooms", Mushrooms);
        library.Add("cactus", Cactus);
        library.Add("fallen_leaves", FallenLeaves);
    }

    private static void Grass(PropBench bench) => AddTuft(bench, 5 + bench.Random.Next(3), 0.16f, 0.18f);

    private static void Flower(PropBench bench)
    {
        AddTuft(bench, 4, 0.12f, 0.1f);
        bench.Paint("stem", "#5f9f42").Tube(0, 0, 0, 0.012f, 0, 0.25f, 0, 0.012f);
        bench.Paint("petal", "#fff3f0", glow: 0.12f).At(0, 0.27f, 0).Blob(0.065f, 0.04f, 0.065f, 2);
        bench.Paint("heart", "#ffd84a").At(0, 0.30f, 0).Blob(0.028f, 0.025f, 0.028f, 2);
    }

    private static void AddTuft(PropBench bench, int blades, float least, float more)
    {
        Vector3 dark = bench.Colour("grass", "#4f933c");
        Vector3 light = bench.Colour("grassLight", "#9bcc56");
        for (int i = 0; i < blades; i++)
        {
            float yaw = bench.About(180);
            float height = least + more * bench.Random.NextSingle();
            Vector3 foot = new Vector3(bench.About(0.08f), 0, bench.About(0.05f));
            Vector3 tip = foot + new Vector3(Angles.Cos(yaw) * 0.1f, height, Angles.Sin(yaw) * 0.04f);
            bench.AddBlade(foot, 0.035f + 0.018f * bench.Random.NextSingle(), tip, Vector3.Lerp(dark, light, bench.Random.NextSingle()));
        }
    }

    private static void Reeds(PropBench bench)
    {
        Vector3 dark = bench.Colour("grass", "#4a6b3c");
        Vector3 light = bench.Colour("grassLight", "#93a85a");
        for (int i = 0; i < 9; i++)
        {
            Vector3 foot = new Vector3(bench.About(0.25f), 0, bench.About(0.2f));
            float height = 0.6f + 0.6f * bench.Random.NextSingle();
            Vector3 tip = foot + new Vector3(bench.About(0.25f), height, bench.About(0.1f));
            bench.AddBlade(foot, 0.035f, tip, Vector3.Lerp(dark, light, bench.Random.NextSingle()));
            if (i % 3 == 0)
            {
                Vector3 head = Vector3.Lerp(foot, tip, 0.86f);
                bench.Paint("stem", "#6f7f46").Tube(foot.X, foot.Y, foot.Z, 0.014f, head.X, head.Y, head.Z, 0.014f);
                bench.Paint("head", "#7a4a30").At(head).Blob(0.035f, 0.11f, 0.035f);
            }
        }
    }

    private static void Lily(PropBench bench)
    {
        bench.Paint("leaf", "#5f9a52").At(0, 0.02f, 0).Lathe(0, 0, 0.26f, 0, 0.28f, 0.012f, 0, 0.018f);
        bench.Pen.At(0.36f, 0.02f, 0.2f).Lathe(0, 0, 0.16f, 0, 0.18f, 0.012f, 0, 0.018f);
        for (int i = 0; i < 6; i++)
        {
            bench.Paint("petal", "#f6c4dc", glow: 0.15f);
            bench.Pen.At(Angles.Sin(i * 60) * 0.07f, 0.08f, Angles.Cos(i * 60) * 0.07f).Turn(40, i * 60, 0).Blob(0.035f, 0.075f, 0.02f);
        }
    }

    private static void Mushrooms(PropBench bench)
    {
        float glow = bench.Colour("cap", "#000000") == Vector3.Zero ? 0 : 0.45f;
        (float X, float Z, float Size)[] places = [(0, 0, 1), (0.2f, 0.1f, 0.62f), (-0.16f, 0.14f, 0.5f)];
        foreach ((float x, float z, float size) in places)
        {
            bench.Within(Matrix4x4.CreateScale(size) * Matrix4x4.CreateTranslation(x, 0, z), () =>
            {
                bench.Paint("stalk", "#efe3cf").Lathe(0.07f, -0.02f, 0.05f, 0.15f, 0.055f, 0.3f);
                bench.Paint("cap", "#d2453f", glow: glow).At(0, 0.26f, 0).Dome(0.19f, 0.16f, 0.19f, 92, 92, 92, 0.3f);
                bench.Paint("spots", "#fff6e8", glow: glow);
                bench.Pen.At(0.05f, 0.39f, 0.09f).Blob(0.035f, 0.02f, 0.035f).At(-0.09f, 0.37f, 0.05f).Blob(0.03f, 0.02f, 0.03f);
            });
        }
    }

    private static void Cactus(PropBench bench)
    {
        bench.Paint("leaf", "#5c9a5a");
        bench.Pen.Lathe(0.18f, -0.05f, 0.21f, 0.4f, 0.2f, 1.2f, 0.12f, 1.42f, 0, 1.48f);
        bench.Pen.Tube(0.15f, 0.62f, 0, 0.10f, 0.42f, 0.68f, 0, 0.11f, 0.47f, 0.9f, 0, 0.11f, 0.47f, 1.18f, 0, 0.08f);
        bench.Pen.Tube(-0.15f, 0.42f, 0, 0.09f, -0.36f, 0.46f, 0, 0.10f, -0.41f, 0.66f, 0, 0.10f, -0.41f, 0.85f, 0, 0.07f);
        bench.Paint("petal", "#f06a8a").At(0.04f, 1.5f, 0.03f).Blob(0.08f, 0.06f, 0.08f);
    }

    private static void FallenLeaves(PropBench bench)
    {
        Vector3 dark = bench.Colour("leaf", "#b8522c");
        Vector3 light = bench.Colour("leafLight", "#f7b945");
        for (int i = 0; i < 9; i++)
        {
            Vector3 at = new Vector3(bench.About(0.5f), 0.02f, bench.About(0.4f));
            Vector3 along = new Vector3(bench.About(1), 0, bench.About(1)) * 0.1f;
            bench.AddBlade(at, 0.045f, at + along + new Vector3(0, 0.02f, 0), Vector3.Lerp(dark, light, bench.Random.NextSingle()));
        }
    }
}
