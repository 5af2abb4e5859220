using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>What buildings are made of above the walls. The colour is called "roof".</summary>
public static class RoofParts
{
    private const string Blue = "#3f74c8";

    public static void Register(PropLibrary library)
    {
        library.Add("gable_roof", GableRoof);
        library.Add("cone_roof", ConeRoof);
        library.Add("bent_roof", BentRoof);
        library.Add("golden_dome", GoldenDome);
        library.Add("pediment", Pediment);
        library.Add("awning", Awning);
        library.Add("chimney", Chimney);
    }

    /// <summary>Rows of tiles on both sides of a ridge that runs along x, with gables in the colour of the wall.</summary>
    private static void GableRoof(PropBench bench)
    {
        const int rows = 5;
        const float overhang = 0.18f;
        Vector3 size = bench.SizeOr(2.8f, 0.95f, 1.6f);
        float reach = size.Z / 2 + overhang;
        float slope = MathF.Atan2(size.Y, reach);
        foreach (int side in new[] { 1, -1 })
        {
            for (int i = 0; i < rows; i++)
            {
                float up = (i + 0.5f) / rows;
                bench.Paint("roof", "#d8503c", shade: 0.92f + 0.05f * i);
                bench.Pen.At(0, size.Y * up + 0.02f, side * reach * (1 - up));
                bench.Pen.Turn(side * (slope / Angles.ToRadians - 7), 0, 0); // each row lies a little flatter than the roof
                bench.Pen.Box(size.X / 2 + overhang, 0.045f, reach * 0.13f / MathF.Cos(slope), 0.03f);
            }
            bench.Paint("wall", "#efe0c4").At(side * (size.X / 2 - 0.02f), 0, 0).Turn(0, 90, 0);
            bench.Pen.Plate(
                0.05f, 0, Vector2.One, new Vector2(0, size.Y * 0.3f),
                -size.Z / 2, -0.02f, size.Z / 2, -0.02f, 0, size.Y * 0.96f);
        }
        bench.Paint("roof", "#d8503c", shade: 0.8f).At(0, size.Y + 0.04f, 0).Box(size.X / 2 + overhang + 0.05f, 0.06f, 0.08f, 0.04f);
    }

    /// <summary>Size: diameter of the tower below it, height.</summary>
    private static void ConeRoof(PropBench bench)
    {
        Vector3 size = bench.SizeOr(1.2f, 1.2f, 1.2f);
        float radius = size.X / 2;
        float height = size.Y;
        bench.Paint("wall", "#d8cdbd").Lathe(radius * 0.78f, -0.3f, radius * 0.78f, 0.05f);
        bench.Paint("roof", Blue).Lathe(
            0, -0.01f, radius * 1.12f, -0.02f, radius * 1.14f, 0.04f,
            radius * 0.66f, height * 0.42f, radius * 0.28f, height * 0.78f, 0, height);
    }

    private static void BentRoof(PropBench bench)
    {
        bench.Paint("roof", "#7b46c4").BentLathe(
            new Vector2(0.5f, 0.1f), 0, -0.02f, 1.08f, -0.05f, 1.08f, 0.03f, 0.62f, 0.62f, 0.32f, 1.2f, 0.1f, 1.75f, 0, 2);
    }

    private static void GoldenDome(PropBench bench)
    {
        bench.Paint("wall", "#fbf6ea").Lathe(0.72f, 0, 0.72f, 0.25f);
        bench.Paint("dome", "#f2b93c", gloss: 0.75f).At(0, 0.23f, 0).Dome(0.76f, 0.72f, 0.76f, 90, 90, 90, 0.05f);
        bench.Pen.At(0, 0.93f, 0).Lathe(0.08f, 0, 0.05f, 0.15f, 0, 0.42f);
    }

    private static void Pediment(PropBench bench)
    {
        Vector3 half = bench.SizeOr(2.6f, 0.5f, 0.2f) / 2;
        bench.Paint("wall", "#fbf6ea").Plate(
            half.Z, 0, new Vector2(0.9f, 0.85f), new Vector2(0, half.Y * 0.7f), -half.X, 0, half.X, 0, 0, half.Y * 2);
        bench.Paint("trim", "#f5c148", gloss: 0.8f).At(0, half.Y * 0.72f, half.Z + 0.02f).Blob(0.13f, 0.13f, 0.04f, 2);
    }

    private static void Awning(PropBench bench)
    {
        Vector3 size = bench.SizeOr(2.1f, 0.3f, 0.72f);
        int stripes = bench.CountOr(8);
        for (int i = 0; i < stripes; i++)
        {
            bench.Paint(i % 2 == 0 ? bench.Colour("white", "#fff6e6") : bench.Colour("cloth", "#f0674e"));
            bench.Pen.At(((i + 0.5f) / stripes - 0.5f) * size.X, 0, 0).Turn(24, 0, 0).Box(size.X / stripes / 2, 0.03f, size.Z / 2, 0.02f);
        }
    }

    private static void Chimney(PropBench bench)
    {
        bench.Paint("base", "#a8948a").At(0, 0.3f, 0).Box(0.12f, 0.35f, 0.12f, 0.03f).At(0, 0.65f, 0).Box(0.16f, 0.05f, 0.16f, 0.03f);
    }
}
