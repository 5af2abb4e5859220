using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>Things that stand about in a town.</summary>
public static class MarketProps
{
    private const string Wood = "#a06a40";

    private static readonly string[] s_fruit = ["#f0674e", "#f7c04a", "#8cc44a", "#b06ad0"];

    public static void Register(PropLibrary library)
    {
        library.Add("crate", Crate);
        library.Add("barrel", Barrel);
        library.Add("fruit_table", FruitTable);
        library.Add("stall", Stall);
        library.Add("fountain", Fountain);
        library.Add("boat", Boat, sway: 0);
        library.Add("cauldron", Cauldron);
        library.Add("shield_sign", ShieldSign);
    }

    private static void Crate(PropBench bench)
    {
        bench.Paint("wood", Wood).At(0, 0.2f, 0).Box(0.2f, 0.2f, 0.2f, 0.03f);
        bench.Paint("wood", Wood, shade: 0.8f);
        bench.Pen.At(0, 0.2f, 0.2f).Turn(0, 0, 45).Box(0.24f, 0.025f, 0.012f, 0);
        bench.Pen.At(0.2f, 0.2f, 0).Turn(45, 0, 0).Box(0.012f, 0.025f, 0.24f, 0);
    }

    private static void Barrel(PropBench bench)
    {
        bench.Paint("wood", "#8a5a3a").At(0, 0.25f, 0).Lathe(0.17f, -0.25f, 0.22f, 0, 0.17f, 0.25f, 0, 0.25f);
        bench.Paint("metal", "#6a6478", gloss: 0.5f);
        bench.Pen.At(0, 0.13f, 0).Lathe(0.20f, -0.02f, 0.215f, 0, 0.21f, 0.02f);
        bench.Pen.At(0, 0.37f, 0).Lathe(0.21f, -0.02f, 0.215f, 0, 0.20f, 0.02f);
    }

    private static void FruitTable(PropBench bench)
    {
        float half = bench.SizeOr(2, 0.5f, 0.5f).X / 2;
        bench.Paint("wood", "#8a5a3a").At(0, 0.3f, 0).Box(half, 0.08f, 0.25f, 0.03f);
        foreach (int side in new[] { 1, -1 })
        {
            bench.Pen.At(side * (half - 0.06f), 0.12f, 0).Box(0.04f, 0.14f, 0.2f, 0.02f);
        }
        int count = (int)(half * 20);
        for (int i = 0; i < count; i++)
        {
            bench.Paint(Figures.Paint.ParseHex(s_fruit[i * 4 / count]));
            bench.Pen.At(-half + 0.1f + i * (half * 2 - 0.2f) / count, 0.43f, -0.09f + i % 3 * 0.09f).Blob(0.065f, 0.065f, 0.065f, 2);
        }
    }

    private static void Stall(PropBench bench)
    {
        FruitTable(bench);
        foreach (int x in new[] { 1, -1 })
        {
            bench.Paint("wood", "#8a5a3a").At(x * 0.92f, 0.62f, 0.3f).Box(0.035f, 0.62f, 0.035f, 0.02f);
            bench.Pen.At(x * 0.92f, 0.75f, -0.35f).Box(0.035f, 0.75f, 0.035f, 0.02f);
        }
        for (int i = 0; i < 8; i++)
        {
            bench.Paint(i % 2 == 0 ? bench.Colour("cloth", "#3f8fd0") : bench.Colour("white", "#fff6e6"));
            bench.Pen.At(-0.93f + i * 0.265f, 1.38f, 0).Turn(18, 0, 0).Box(0.134f, 0.025f, 0.48f, 0.02f);
            bench.Pen.At(-0.93f + i * 0.265f, 1.17f, 0.46f).Blob(0.125f, 0.10f, 0.02f, 2.4f);
        }
    }

    private static void Fountain(PropBench bench)
    {
        bench.Paint("stone", "#d8d0c4").Lathe(0.95f, 0, 0.98f, 0.25f, 0.8f, 0.27f, 0.78f, 0.12f, 0, 0.12f);
        bench.Paint("water", "#58c6e8", gloss: 0.6f, glow: 0.25f).At(0, 0.2f, 0).Lathe(0.8f, 0, 0, 0.01f);
        bench.Paint("stone", "#d8d0c4");
        bench.Pen.At(0, 0.1f, 0).Lathe(0.2f, 0, 0.12f, 0.5f, 0.4f, 0.62f, 0.38f, 0.66f, 0.1f, 0.64f, 0.08f, 0.95f, 0, 1);
        bench.Paint("trim", "#f5c148", gloss: 0.8f).At(0, 1.12f, 0).Blob(0.12f, 0.12f, 0.12f, 2);
        bench.Paint("water", "#bfeeff", glow: 0.35f);
        for (int i = 0; i < 6; i++)
        {
            float x = Angles.Sin(i * 60);
            float z = Angles.Cos(i * 60);
            bench.Pen.Tube(x * 0.36f, 0.74f, z * 0.36f, 0.02f, x * 0.47f, 0.7f, z * 0.47f, 0.025f, x * 0.56f, 0.22f, z * 0.56f, 0.04f);
        }
    }

    private static void Boat(PropBench bench)
    {
        bench.Paint("wood", "#a8663c").At(0, 0.12f, 0).Blob(0.95f, 0.22f, 0.36f, 2.4f, 1.1f, 0.6f);
        bench.Paint("inside", "#e9c48a").At(0, 0.3f, 0).Blob(0.8f, 0.06f, 0.26f, 2.6f);
        bench.Paint("mast", "#7a4a30").At(0.05f, 0.2f, 0).Lathe(0.04f, 0, 0.03f, 1.9f, 0, 1.95f);
        bench.Paint("sail", "#fff6e2").At(0.08f, 0.5f, 0).Sheet(5, 4, (down, across) => new Vector3(
            0.02f + (1 - down) * 0.85f * across, down * 1.3f, 0.28f * MathF.Sin(across * 3.1f) * (1 - down)));
        bench.Paint("foresail", "#e8503c").At(-0.02f, 0.5f, 0).Sheet(4, 3, (down, across) => new Vector3(
            -0.02f - (1 - down) * 0.6f * across, down * 1.1f, 0.2f * MathF.Sin(across * 3.1f) * (1 - down)));
    }

    private static void Cauldron(PropBench bench)
    {
        bench.Paint("metal", "#4a4458", gloss: 0.5f).Lathe(0.12f, 0.07f, 0.26f, 0.13f, 0.33f, 0.28f, 0.31f, 0.42f, 0.25f, 0.51f, 0.31f, 0.56f, 0.31f, 0.6f, 0.25f, 0.6f, 0.24f, 0.5f);
        for (int foot = 0; foot < 3; foot++)
        {
            (float sin, float cos) = MathF.SinCos(foot * MathF.Tau / 3 + 0.5f);
            bench.Pen.At(sin * 0.19f, 0.07f, cos * 0.19f).Blob(0.055f, 0.08f, 0.055f, 2);
        }
        bench.Paint("brew", "#7dff8a", glow: 0.15f).At(0, 0.53f, 0).Blob(0.255f, 0.03f, 0.255f, 2);
        bench.Paint("brew", "#7dff8a", shade: 1.2f, glow: 0.3f);
        foreach ((float x, float z, float size) in (ReadOnlySpan<(float, float, float)>)[(-0.09f, 0.08f, 0.065f), (0.08f, -0.04f, 0.05f), (0.04f, 0.13f, 0.035f), (-0.12f, -0.09f, 0.04f)])
            bench.Pen.At(x, 0.555f, z).Blob(size, size * 0.8f, size, 2);
    }

    private static void ShieldSign(PropBench bench)
    {
        bench.Paint("cloth", "#2e6bd6").Plate(
            0.02f, 0.01f, new Vector2(0.8f), Vector2.Zero, 0, -0.35f, 0.28f, -0.1f, 0.28f, 0.28f, -0.28f, 0.28f, -0.28f, -0.1f);
        bench.Paint("trim", "#f5c148", gloss: 0.6f).At(0, 0.03f, 0.03f);
        CampProps.AddStar(bench.Pen, 0.17f);
    }
}
