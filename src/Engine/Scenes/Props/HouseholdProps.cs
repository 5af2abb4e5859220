using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>What lies about in and around a house that leaks.</summary>
public static class HouseholdProps
{
    private const string Gold = "#f2c14e";
    private const string Paper = "#fff4dc";

    public static void Register(PropLibrary library)
    {
        library.Add("letter", Letter);
        library.Add("mail_bag", MailBag);
        library.Add("bucket", Bucket);
        library.Add("leak", Leak);
        library.Add("roof_patch", RoofPatch);
        library.Add("price_board", PriceBoard);
        library.Add("brick_wall", BrickWall);
    }

    /// <summary>Sealed, seen from its back; the middle of the paper is at its place.</summary>
    private static void Letter(PropBench bench)
    {
        bench.Paint("paper", Paper).Box(0.5f, 0.33f, 0.02f, 0.015f);
        bench.Paint("fold", "#e2cda4").At(0, 0, 0.018f).Plate(0.008f, 0, Vector2.One, new Vector2(0, 0.1f), -0.5f, 0.33f, 0, -0.1f, 0.5f, 0.33f);
        bench.Paint("flap", "#fffaec").At(0, 0.012f, 0.03f).Plate(0.008f, 0, new Vector2(0.98f), new Vector2(0, 0.14f), -0.49f, 0.32f, 0, -0.075f, 0.49f, 0.32f);
        foreach (int side in new[] { 1, -1 })
        {
            bench.Paint("fold", "#e2cda4").At(side * 0.27f, -0.19f, 0.022f).Turn(0, 0, side * -32).Box(0.27f, 0.007f, 0.004f, 0);
        }
        bench.Paint("seal", "#c8202e", gloss: 0.6f).At(0, -0.06f, 0.04f).Turn(90, 0, 0).Lathe(0, -0.01f, 0.125f, -0.01f, 0.13f, 0.015f, 0.1f, 0.03f, 0.09f, 0.022f, 0, 0.022f);
        bench.Paint("trim", "#ff8a7a", gloss: 0.5f).At(0, -0.06f, 0.066f);
        CampProps.AddStar(bench.Pen, 0.07f);
    }

    /// <summary>Full, as it always is.</summary>
    private static void MailBag(PropBench bench)
    {
        bench.Paint("sack", "#b8824a").At(0, 0.24f, 0).Blob(0.3f, 0.27f, 0.2f, 2.6f);
        bench.Paint("strap", "#6b4028").At(0, 0.3f, 0).Blob(0.31f, 0.035f, 0.21f, 2.6f).At(0, 0.16f, 0).Blob(0.31f, 0.03f, 0.21f, 2.6f);
        for (int i = 0; i < 5; i++)
        {
            bench.Paint("paper", Paper, shade: 0.94f + 0.03f * (i % 3)).At((i - 2) * 0.1f, 0.5f + bench.About(0.04f), bench.About(0.05f)).Turn(bench.About(14), bench.About(20), bench.About(24)).Box(0.12f, 0.1f, 0.01f, 0);
        }
    }

    private static void Bucket(PropBench bench)
    {
        bench.Paint("wood", "#a8703e").Lathe(0.15f, 0, 0.2f, 0.3f, 0.17f, 0.3f, 0.16f, 0.24f);
        bench.Paint("metal", "#7a7688", gloss: 0.6f).At(0, 0.07f, 0).Lathe(0.16f, -0.02f, 0.175f, 0, 0.17f, 0.02f).At(0, 0.23f, 0).Lathe(0.185f, -0.02f, 0.2f, 0, 0.195f, 0.02f);
        bench.Pen.Tube(-0.2f, 0.28f, 0, 0.014f, -0.17f, 0.14f, 0.15f, 0.014f, 0, 0.08f, 0.24f, 0.014f, 0.17f, 0.14f, 0.15f, 0.014f, 0.2f, 0.28f, 0, 0.014f);
        bench.Paint("water", "#7fd8f4", gloss: 0.6f, glow: 0.3f).At(0, 0.26f, 0).Lathe(0.18f, 0, 0, 0.015f);
    }

    /// <summary>Water that shoots out of a wall towards +z. Size: girth of the hole, how deep it falls, how far it reaches.</summary>
    private static void Leak(PropBench bench)
    {
        Vector3 size = bench.SizeOr(0.1f, 1, 0.8f);
        Vector4[] jet = [.. Enumerable.Range(0, 9).Select(i => new Vector4(0, size.Y * (0.25f * i / 8 - 1.25f * i * i / 64), size.Z * i / 8, size.X * (0.4f + 0.06f * i)))];
        bench.Paint("stone", "#4a4458").Blob(size.X * 0.9f, size.X * 0.9f, 0.03f, 2);
        bench.Paint("water", "#a8ecff", gloss: 0.5f, glow: 0.45f).Tube(jet);
        for (int i = 0; i < 8; i++)
        {
            bench.Pen.At(Angles.Sin(i * 45) * size.X * 1.9f, -size.Y + size.X * (0.5f + i % 3 * 0.7f), size.Z + Angles.Cos(i * 45) * size.X * 1.9f);
            bench.Pen.Blob(size.X * 0.38f, size.X * 0.5f, size.X * 0.38f, 2);
        }
    }

    /// <summary>A few boards over a hole, in a hurry.</summary>
    private static void RoofPatch(PropBench bench)
    {
        for (int i = 0; i < 3; i++)
        {
            bench.Paint("wood", "#c08a4e", shade: 0.9f + 0.1f * i).At(bench.About(0.04f), (i - 1) * 0.17f, 0.02f).Turn(0, 0, 8 - i * 9).Box(0.32f, 0.075f, 0.025f, 0.015f);
            bench.Paint("metal", "#5a5468");
            foreach (int side in new[] { 1, -1 }) bench.Pen.At(side * 0.24f, (i - 1) * 0.17f + side * 0.03f * (1 - i), 0.05f).Blob(0.025f, 0.025f, 0.015f, 2);
        }
    }

    /// <summary>A board on a post; the price is nailed to it in coins.</summary>
    private static void PriceBoard(PropBench bench)
    {
        bench.Paint("wood", "#7b5234").At(0, 0.55f, -0.05f).Box(0.06f, 0.65f, 0.05f, 0.02f);
        bench.Paint("board", "#c8955a").At(0, 1.05f, 0.02f).Turn(0, 0, -3).Box(0.5f, 0.42f, 0.04f, 0.03f);
        for (int i = 0; i < 9; i++)
        {
            bench.Paint("trim", Gold, gloss: 0.8f, glow: 0.12f).At((i % 3 - 1) * 0.28f, 1.05f + (i / 3 - 1) * 0.24f - (i % 3 - 1) * 0.015f, 0.075f).Turn(90, 0, 0);
            bench.Pen.Lathe(0, -0.015f, 0.1f, -0.015f, 0.105f, 0.01f, 0.08f, 0.02f, 0.075f, 0.012f, 0, 0.012f);
        }
    }

    /// <summary>Stands on the ground and faces +z.</summary>
    private static void BrickWall(PropBench bench)
    {
        const float height = 0.26f, width = 0.56f;
        Vector3 size = bench.SizeOr(4, 3, 0.4f);
        bench.Paint("joint", "#3c3444").At(0, size.Y / 2, -size.Z / 2).Box(size.X / 2, size.Y / 2, size.Z / 2 - 0.03f, 0);
        for (int row = 0; row < size.Y / height; row++)
        {
            for (int i = 0; i <= size.X / width; i++)
            {
                float x = (i + (row % 2 == 0 ? 0 : 0.5f)) * width - size.X / 2;
                bench.Paint("wall", "#7a6e84", shade: 1 + bench.About(0.13f)).At(x, (row + 0.5f) * height, -0.03f + bench.About(0.018f)).Turn(bench.About(1.5f), bench.About(2), 0);
                bench.Pen.Box(width / 2 - 0.02f, height / 2 - 0.016f, 0.06f, 0.03f);
            }
        }
    }
}
