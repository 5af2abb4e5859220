/*
 * Builds gravestones, chests and gold from plates, boxes, curved sheets and lathed coins. Register
 * gives the library one builder per name, and each builder draws only on the bench passed to it.
 * Chest and lid are separate props whose measures must agree, so that the lid can be turned on its
 * own. The stars on the gravestone and the great coin come from CampProps.AddStar, which draws
 * with the pen as the caller has painted and placed it.
 */
using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>What a fight leaves on the field: gravestones and chests. A chest's lid turns about its own origin.</summary>
public static class TreasureProps
{
    private const string Wood = "#8a5a34";
    private const string Gold = "#f2c14e";

    public static void Register(PropLibrary library)
    {
        library.Add("gravestone", Gravestone);
        library.Add("chest", Chest);
        library.Add("chest_lid", ChestLid);
        library.Add("coin_heap", CoinHeap);
        library.Add("great_coin", GreatCoin);
        library.Add("hoard", Hoard);
    }

    /// <summary>Reaches into the ground, so that it may lean.</summary>
    private static void Gravestone(PropBench bench)
    {
        // Pairs of x and y, running anticlockwise from the lower left; the foot lies at -0.3,
        // below the ground.
        float[] outline =
        [
            -0.3f, -0.3f, 0.3f, -0.3f, 0.31f, 0.5f, 0.27f, 0.66f, 0.16f, 0.78f, 0, 0.82f, -0.16f, 0.78f, -0.27f, 0.66f, -0.31f, 0.5f,
        ];
        bench.Paint("stone", "#a9a4b4").Plate(0.09f, 0.02f, new Vector2(0.93f), new Vector2(0, 0.25f), outline);
        bench.Paint("rune", "#6f6a80").At(0, 0.52f, 0.1f);
        CampProps.AddStar(bench.Pen, 0.16f);
        bench.Paint("moss", "#6fa544").At(0.2f, 0.02f, 0.08f);
        bench.AddRough(Shapes.Blob(new Vector3(0.16f, 0.08f, 0.1f), 2, 4), 0.1f, 30);
    }

    private static void Chest(PropBench bench)
    {
        bench.Paint("wood", Wood).At(0, 0.2f, 0).Box(0.42f, 0.2f, 0.27f, 0.03f);
        // A dark plate just above the solid box, whose top is at 0.4, makes the chest look hollow
        // when the lid is open.
        bench.Paint("inside", "#3a2418").At(0, 0.4f, 0).Box(0.36f, 0.01f, 0.21f, 0);
        bench.Paint("trim", Gold, gloss: 0.8f);
        foreach (int side in new[] { -1, 1 }) bench.Pen.At(side * 0.31f, 0.2f, 0).Box(0.045f, 0.215f, 0.285f, 0.015f);
        bench.Pen.At(0, 0.34f, 0.28f).Box(0.075f, 0.08f, 0.02f, 0.015f);
    }

    private static void ChestLid(PropBench bench)
    {
        // Maps along and across, both 0 to 1, onto a half barrel. At reach 0.27, across 0 gives y
        // 0, z 0, the hinge edge; 0.5 gives the crest at y 0.2; 1 gives the front edge at z 0.54.
        // To close the chest, the lid's origin belongs at y 0.4, z -0.27.
        Vector3 Vault(float along, float across, float reach) => new(
            (along - 0.5f) * 0.84f, Angles.Sin(across * 180) * reach * 0.75f, 0.27f - Angles.Cos(across * 180) * reach);
        bench.Paint("wood", Wood, shade: 1.08f).Sheet(1, 10, (along, across) => Vault(along, across, 0.27f), 0.02f);
        foreach (int side in new[] { -1, 1 })
        {
            bench.Paint("trim", Gold, gloss: 0.8f);
            // Uses the same vault with 0.015 more reach, so the band lies on the wood. Its centre,
            // 0.37 * 0.84 = 0.31, meets the band on the chest below.
            bench.Pen.Sheet(1, 10, (along, across) => Vault(0.5f + side * 0.37f + (along - 0.5f) * 0.11f, across, 0.285f), 0.02f);
            bench.Paint("wood", Wood, shade: 0.9f).At(side * 0.4f, 0.05f, 0.27f).Box(0.02f, 0.06f, 0.24f, 0.01f, 0.9f);
        }
    }

    private static void CoinHeap(PropBench bench)
    {
        bench.Paint("trim", Gold, gloss: 0.9f, glow: 0.1f).Blob(0.33f, 0.1f, 0.19f, 2);
        for (int i = 0; i < 14; i++)
        {
            bench.Pen.At(bench.About(0.28f), 0.07f + bench.About(0.03f), bench.About(0.15f)).Turn(bench.About(50), 0, bench.About(50));
            bench.Pen.Lathe(0, -0.012f, 0.055f, -0.012f, 0.055f, 0.012f, 0, 0.012f);
        }
    }

    /// <summary>So much gold that each coin is small. Size: width, height, depth.</summary>
    private static void Hoard(PropBench bench)
    {
        Vector3 half = bench.SizeOr(4, 2, 3) / 2;
        // The heap rises from the ground, so the full height is needed again after the halving.
        float high = half.Y * 2;
        // A darker core slightly smaller than the heap shows between the coins instead of empty
        // space.
        bench.Paint("deep", "#b8641a", gloss: 0.4f).Blob(half.X * 0.95f, high * 0.95f, half.Z * 0.95f, 2);
        for (int i = 0; i < bench.CountOr(500); i++)
        {
            float around = bench.About(180);
            // The square root draws more coins towards the top than an even spread would.
            float rise = MathF.Sqrt(bench.Random.NextSingle());
            // Follows the outline of a dome. The factor 0.98 leaves 0.14 of the width at the very
            // top, so the highest coins do not share one point, and it keeps the root's argument
            // positive.
            float aside = MathF.Sqrt(1 - rise * rise * 0.98f);
            Vector3 at = new Vector3(Angles.Sin(around) * aside * half.X, rise * high, Angles.Cos(around) * aside * half.Z);
            bench.Paint("trim", Gold, shade: 0.95f + bench.About(0.2f), gloss: 0.9f, glow: 0.06f);
            // Coins lean outwards with the slope: up to 62 degrees at the rim, about 9 at the top,
            // before the scatter.
            bench.Pen.At(at.X, at.Y, at.Z).Turn(Angles.Cos(around) * aside * 62 + bench.About(24), 0, -Angles.Sin(around) * aside * 62 + bench.About(24));
            bench.Pen.Lathe(0, -0.022f, 0.13f, -0.022f, 0.145f, 0, 0.13f, 0.022f, 0.1f, 0.022f, 0.09f, 0.012f, 0, 0.012f);
        }
    }

    /// <summary>Stands upright, with a star on both faces.</summary>
    private static void GreatCoin(PropBench bench)
    {
        bench.Paint("trim", Gold, gloss: 0.9f, glow: 0.15f).At(0, 0, 0).Turn(90, 0, 0).Lathe(0, -0.035f, 0.18f, -0.035f, 0.21f, -0.02f, 0.21f, 0.02f, 0.18f, 0.035f, 0, 0.035f);
        bench.Paint("star", "#fff0b0", glow: 0.3f);
        // Each star lies 0.005 beyond the coin's face, and the half turn makes the back one look
        // away from the front.
        foreach (int side in new[] { 0, 180 }) CampProps.AddStar(bench.Pen.At(0, 0, side == 0 ? 0.04f : -0.04f).Turn(0, side, 0), 0.13f);
    }
}
