using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>What a place is named after and known by from afar.</summary>
public static class LandmarkProps
{
    public static void Register(PropLibrary library)
    {
        library.Add("jelly", Jelly, sway: 0.02f);
        library.Add("old_root", OldRoot);
        library.Add("pie", Pie);
        library.Add("great_pot", GreatPot);
    }

    /// <summary>Out of a fluted mould. It wobbles in the wind, and with a "crown" colour it reigns.</summary>
    private static void Jelly(PropBench bench)
    {
        const int flutes = 10;
        bench.Paint("jelly", "#6fd84a", gloss: 0.75f, glow: 0.2f);
        bench.Pen.Lathe(0.98f, -0.1f, 0.98f, 0.1f, 0.72f, 0.95f, 0.5f, 1.06f, 0.44f, 1.3f, 0.26f, 1.46f, 0, 1.5f);
        for (int i = 0; i < flutes; i++)
        {
            float x = Angles.Sin(i * 360f / flutes), z = Angles.Cos(i * 360f / flutes);
            bench.Paint("jelly", "#6fd84a", gloss: 0.75f, glow: 0.25f, shade: 1.08f);
            bench.Pen.Tube(x * 0.98f, -0.1f, z * 0.98f, 0.25f, x * 0.86f, 0.5f, z * 0.86f, 0.21f, x * 0.66f, 0.92f, z * 0.66f, 0.16f, x * 0.5f, 1.0f, z * 0.5f, 0.08f);
        }
        if (bench.Colour("crown", "#000000") == Vector3.Zero) return;
        bench.Paint("crown", "#f5c148", gloss: 0.9f).At(0, 1.42f, 0).Lathe(0.36f, 0, 0.4f, 0.16f, 0.34f, 0.16f, 0.3f, 0);
        for (int i = 0; i < 6; i++)
        {
            bench.Pen.At(Angles.Sin(i * 60) * 0.37f, 1.56f, Angles.Cos(i * 60) * 0.37f).Lathe(0.1f, 0, 0, 0.24f);
        }
    }

    /// <summary>The foot of a tree that was there before the forest: roots one can walk under, and room for a door between them.</summary>
    private static void OldRoot(PropBench bench)
    {
        bench.Paint("trunk", "#6a4a3a").Tube(0, -0.2f, 0, 1.75f, 0.1f, 1.2f, 0, 1.25f, 0, 3, -0.1f, 1.05f, -0.35f, 5, -0.2f, 0.95f, -0.2f, 7.2f, -0.3f, 0.7f);
        (float Yaw, float Reach, float Height)[] roots = [(78, 4.6f, 1.9f), (42, 3.4f, 1.2f), (-38, 3.4f, 1.4f), (-80, 5.0f, 2.2f), (130, 3.6f, 1.2f), (-135, 3.6f, 1.2f)];
        foreach ((float yaw, float reach, float height) in roots)
        {
            float x = Angles.Sin(yaw), z = Angles.Cos(yaw), bend = bench.About(0.4f);
            bench.Paint("trunk", "#6a4a3a", shade: 1 + bench.About(0.1f)).Tube(
                x * 0.5f, height + 0.9f, z * 0.5f, 0.75f, x * reach * 0.42f, height + 0.35f, z * reach * 0.42f, 0.48f,
                x * reach * 0.74f + z * bend, height * 0.62f, z * reach * 0.74f - x * bend, 0.36f, x * reach, -0.15f, z * reach, 0.28f, x * reach * 1.15f, -0.6f, z * reach * 1.15f, 0.1f);
        }
        foreach ((float yaw, float height) in new[] { (70f, 4.6f), (-65f, 5.2f), (165f, 5.0f) })
        {
            float x = Angles.Sin(yaw), z = Angles.Cos(yaw);
            bench.Paint("trunk", "#6a4a3a").Tube(0, height, 0, 0.6f, x * 1.6f, height + 1.1f, z * 1.6f, 0.4f, x * 3.0f, height + 2.2f, z * 3.0f, 0.2f);
        }
        Vector3 dark = bench.Colour("leaf", "#b8522c"), light = bench.Colour("leafLight", "#f7b945");
        Vector4[] crown = [new(0, 8.6f, 0, 2.6f), new(3.0f, 7.6f, 0.4f, 2.1f), new(-3.0f, 8.0f, 0.4f, 2.2f), new(0.2f, 7.4f, 2.2f, 1.8f), new(0.8f, 8, -2.4f, 2), new(-1.2f, 10, 0, 1.7f)];
        foreach (Vector4 ball in crown)
        {
            Vector3 centre = ball.AsVector3(), radius = new Vector3(ball.W, ball.W * 0.72f, ball.W);
            bench.Paint(Vector3.Lerp(dark, light, Math.Clamp((ball.Y - 7) / 3, 0, 1))).At(centre);
            bench.AddRough(Shapes.Blob(radius, 2.2f, 4), 0.05f, 50);
            bench.AddLeaves(centre, radius, (int)(150 * ball.W), 0.24f, dark, light);
        }
    }

    /// <summary>A crust with a lattice. Its size is that of a cartwheel, because a giant has baked it.</summary>
    private static void Pie(PropBench bench)
    {
        bench.Paint("dish", "#8a93b0", gloss: 0.4f).Lathe(0.62f, 0, 0.8f, 0.3f, 0.84f, 0.32f, 0.7f, 0.3f);
        bench.Paint("filling", "#b8382c", gloss: 0.5f).At(0, 0.3f, 0).Lathe(0.76f, 0, 0.5f, 0.1f, 0, 0.14f);
        for (int i = 0; i < 12; i++)
        {
            bench.Paint("crust", "#e0a04a", shade: 1 + 0.06f * (i % 2));
            bench.Pen.At(Angles.Sin(i * 30) * 0.77f, 0.34f, Angles.Cos(i * 30) * 0.77f).Turn(0, i * 30, 0).Blob(0.22f, 0.1f, 0.13f, 2.2f);
        }
        bench.Paint("crust", "#eab45c");
        foreach (int yaw in new[] { 45, -45 })
        {
            for (int i = -1; i <= 1; i++)
            {
                bench.Pen.At(Angles.Cos(yaw) * i * 0.36f, 0.43f - 0.04f * i * i, -Angles.Sin(yaw) * i * 0.36f).Turn(0, yaw, 0).Box(0.075f, 0.03f, 0.72f - 0.1f * i * i, 0.02f);
            }
        }
    }

    /// <summary>Soup for everybody, and the spoon for it.</summary>
    private static void GreatPot(PropBench bench)
    {
        bench.Paint("metal", "#4a4458", gloss: 0.5f);
        bench.Pen.Lathe(0.5f, 0.22f, 0.92f, 0.5f, 1.08f, 1.0f, 0.98f, 1.5f, 0.92f, 1.56f, 1.06f, 1.66f, 1.04f, 1.74f, 0.88f, 1.72f, 0.86f, 1.5f);
        bench.Paint("brew", "#ffb04a", glow: 0.7f).At(0, 1.58f, 0).Lathe(0.9f, 0, 0, 0.04f);
        bench.Paint("metal", "#4a4458", gloss: 0.5f);
        foreach (int side in new[] { 1, -1 })
        {
            bench.Pen.Tube(side * 1.04f, 1.36f, 0.2f, 0.05f, side * 1.32f, 1.3f, 0.16f, 0.06f, side * 1.36f, 1.1f, 0, 0.06f, side * 1.32f, 1.3f, -0.16f, 0.06f, side * 1.04f, 1.36f, -0.2f, 0.05f);
        }
        for (int i = 0; i < 3; i++)
        {
            bench.Pen.At(Angles.Sin(i * 120) * 0.62f, 0.2f, Angles.Cos(i * 120) * 0.62f).Box(0.1f, 0.26f, 0.1f, 0.04f);
        }
        for (int i = 0; i < 9; i++)
        {
            float height = 0.5f + bench.About(0.14f);
            bench.Paint("flame", "#ff7a1e", glow: 0.9f).At(Angles.Sin(i * 40) * 0.74f, 0, Angles.Cos(i * 40) * 0.74f);
            bench.Pen.BentLathe(new Vector2(bench.About(0.08f), 0), 0.04f, 0, 0.13f, height * 0.15f, 0.11f, height * 0.4f, 0.05f, height * 0.75f, 0, height);
        }
        bench.Paint("wood", "#a8744a").Tube(0.3f, 1.4f, 0, 0.09f, 0.75f, 2.1f, 0.05f, 0.07f, 1.3f, 2.95f, 0.1f, 0.08f, 1.36f, 3.05f, 0.1f, 0.02f);
    }
}
