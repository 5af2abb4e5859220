/*
 * Builds weathered stone props out of boxes, lathed profiles and blobs. Register hands each
 * builder to the library under a string name, and a builder works on the PropBench it receives:
 * paint and pen position are set before the shape they apply to. Nothing is kept between builders;
 * sizes, counts and colours are asked of the bench, with fallbacks given here. Offsets from
 * bench.About keep neighbouring stones from looking alike.
 */
using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>Old stonework. The colours are "stone", "ivy" and "trim".</summary>
public static class RuinProps
{
    private const string Stone = "#d9ccb4";
    private const float DrumHeight = 0.55f;

    public static void Register(PropLibrary library)
    {
        // Both column names share one builder; the flag alone decides between a whole shaft with a
        // capital and a snapped one.
        library.Add("column", bench => Column(bench, true));
        library.Add("broken_column", bench => Column(bench, false));
        library.Add("fallen_column", FallenColumn);
        library.Add("arch", Arch);
        library.Add("broken_wall", BrokenWall);
        library.Add("obelisk", Obelisk);
        library.Add("colossus_head", ColossusHead);
        library.Add("portal_ring", PortalRing);
    }

    private static void Column(PropBench bench, bool hasCapital)
    {
        int drums = bench.CountOr(hasCapital ? 5 : 3);
        bench.Paint("stone", Stone).At(0, 0.16f, 0).Box(0.48f, 0.18f, 0.48f, 0.06f);
        for (int i = 0; i < drums; i++)
        {
            // Only the last drum of a column without a capital is broken: it leans 7 degrees and
            // ends at 0.45 instead of 0.55.
            bool isBroken = i == drums - 1 && !hasCapital;
            bench.Paint("stone", Stone, shade: 0.97f + bench.About(0.05f));
            // The plinth's top is at 0.16 + 0.18 = 0.34, so drum i starts at 0.34 + i * 0.55.
            // Change the plinth and this offset, used again for the capital, must follow.
            bench.Pen.At(bench.About(0.02f), 0.34f + i * DrumHeight, bench.About(0.02f)).Turn(0, i * 25, isBroken ? 7 : 0);
            float top = isBroken ? 0.45f : DrumHeight;
            // The profile is a list of radius and height pairs; the closing pair at radius 0 shuts
            // the top of the drum.
            bench.Pen.Lathe(0.3f, 0, 0.335f, 0.04f, 0.33f, 0.47f, 0.29f, top, 0, top);
        }
        if (hasCapital)
        {
            // With 5 drums the shaft ends at 3.09. The lower slab spans 3.07 to 3.31 and the upper
            // 3.28 to 3.44, so each overlaps what it rests on and no gap shows.
            float top = 0.34f + drums * DrumHeight;
            bench.Paint("stone", Stone).At(0, top + 0.1f, 0).Box(0.44f, 0.12f, 0.44f, 0.05f);
            bench.Pen.At(0, top + 0.27f, 0).Box(0.54f, 0.08f, 0.54f, 0.04f);
        }
        bench.Paint("ivy", "#6fa544").At(0.2f, 0.26f, 0.25f);
        bench.AddRough(Shapes.Blob(new Vector3(0.3f, 0.14f, 0.24f), 2, 4), 0.1f, 30);
    }

    private static void FallenColumn(PropBench bench)
    {
        bench.Paint("stone", Stone);
        for (int i = 0; i < 3; i++)
        {
            // The 90 degree roll lays the drum's axis along x. Drums are 0.84 long at a spacing of
            // 0.95, which leaves gaps of 0.11, and a centre at 0.28 sinks the 0.33 radius slightly
            // into the ground.
            bench.Pen.At(-0.9f + i * 0.95f, 0.28f, bench.About(0.12f)).Turn(0, bench.About(14), 90);
            bench.Pen.Lathe(0, -0.42f, 0.31f, -0.42f, 0.33f, -0.37f, 0.33f, 0.37f, 0.3f, 0.42f, 0, 0.42f);
        }
    }

    private static void Arch(PropBench bench)
    {
        foreach (int side in new[] { 1, -1 })
        {
            for (int i = 0; i < 5; i++)
            {
                bench.Paint("stone", Stone, shade: 0.97f + bench.About(0.07f));
                bench.Pen.At(side * 1.5f + bench.About(0.025f), 0.3f + i * 0.56f, 0).Turn(0, bench.About(3), 0);
                // Blocks are 0.55 high at a spacing of 0.56, leaving a thin joint; odd rows are a
                // little narrower.
                bench.Pen.Box(0.42f - 0.02f * (i % 2), 0.275f, 0.42f, 0.06f);
            }
        }
        for (int i = 0; i < 9; i++)
        {
            if (i == 6)
            {
                continue; // one stone has fallen
            }
            // Nine stones at 10, 30 ... 170 degrees span the half circle. Stone 4 is at 90
            // degrees, upright at height 4.3; the turn by angle - 90 points each stone outwards.
            float angle = (i + 0.5f) * 20;
            bench.Paint("stone", Stone, shade: 0.99f + bench.About(0.07f));
            bench.Pen.At(Angles.Cos(angle) * 1.5f, 2.95f + Angles.Sin(angle) * 1.35f, 0).Turn(0, 0, angle - 90);
            bench.Pen.Box(0.29f, 0.4f, 0.4f, 0.06f, 1.15f);
        }
        // X and Y place a patch, and W is both its radius and the measure of its leaves: 0.55
        // gives (int)71.5 = 71.
        Vector4[] ivy =
        [
            new(-1.25f, 3.95f, 0, 0.55f), new(-1.6f, 3.35f, 0, 0.42f), new(-1.62f, 2.75f, 0, 0.32f),
            new(-0.75f, 4.4f, 0, 0.42f), new(1.5f, 3, 0, 0.3f),
        ];
        foreach (Vector4 patch in ivy)
        {
            Vector3 radius = new Vector3(patch.W, patch.W * 0.8f, 0.38f);
            bench.AddLeaves(
                new Vector3(patch.X, patch.Y, 0.18f), radius, (int)(130 * patch.W), 0.12f,
                bench.Colour("ivy", "#3f7f3a"), bench.Colour("ivyLight", "#8cc24e"), -1);
        }
    }

    private static void BrokenWall(PropBench bench)
    {
        Vector3 size = bench.SizeOr(3.2f, 1.6f, 0.6f);
        // The default size gives 5 columns and 4 rows; the lower limit of 2 keeps a very small
        // wall from vanishing.
        int columns = Math.Max(2, (int)(size.X / 0.62f));
        int rows = Math.Max(2, (int)(size.Y / 0.36f));
        for (int column = 0; column < columns; column++)
        {
            // Sets how many rows of this column still stand. With 4 rows, a noise of 0 gives 1.4,
            // which lays rows 0 and 1, and a noise of 1 gives all four.
            float left = rows * (0.35f + 0.65f * Noise.Smooth(column * 0.55f, 0, bench.Random.Next(3)));
            for (int row = 0; row < left; row++)
            {
                // Even rows move by -0.15 and odd rows by +0.15, about half a stone apart, so the
                // upright joints do not line up.
                float shift = row % 2 * 0.3f - 0.15f;
                bench.Paint("stone", Stone, shade: 0.96f + bench.About(0.08f));
                bench.Pen.At((column - columns / 2f + 0.5f) * 0.62f + shift, row * 0.36f + 0.17f, bench.About(0.02f));
                bench.Pen.Turn(0, bench.About(3), 0);
                bench.Pen.Box(0.305f, 0.175f, size.Z / 2, 0.045f);
            }
        }
    }

    private static void Obelisk(PropBench bench)
    {
        bench.Paint("stone", Stone).At(0, 0.15f, 0).Box(0.75f, 0.2f, 0.75f, 0.06f);
        bench.Pen.At(0, 0.42f, 0).Box(0.6f, 0.12f, 0.6f, 0.05f);
        bench.Pen.At(0, 2.2f, 0).Box(0.42f, 1.7f, 0.42f, 0.05f, 0.7f);
        bench.Paint("trim", "#f2c14e", gloss: 0.8f).At(0, 4.1f, 0).Box(0.3f, 0.25f, 0.3f, 0.01f, 0.05f);
        for (int i = 0; i < 4; i++)
        {
            // Each rune is 0.55 higher and 0.024 further back than the last, to stay on the
            // leaning face; odd ones are turned into diamonds.
            bench.Paint("rune", "#57c8d8", glow: 0.5f).At(0, 1.15f + i * 0.55f, 0.41f - i * 0.024f);
            bench.Pen.Turn(-4, 0, 45 * (i % 2)).Box(0.11f, 0.11f, 0.02f, 0.01f);
        }
    }

    /// <summary>A stone head half sunk in the sand.</summary>
    private static void ColossusHead(PropBench bench)
    {
        bench.Paint("stone", Stone).At(0, 0.9f, 0);
        // A centre at 0.9 with a vertical radius of 1.35 puts the lowest part at about -0.45,
        // which is what sinks the head.
        bench.AddRough(Shapes.Blob(new Vector3(1.05f, 1.35f, 1), 3, 5, 0.9f), 0.025f, 40);
        bench.Pen.At(0, 0.85f, 1.02f).Box(0.15f, 0.4f, 0.2f, 0.08f, 0.7f);
        bench.Pen.At(0, 1.38f, 0.86f).Box(0.82f, 0.14f, 0.22f, 0.07f);
        bench.Paint("shade", "#8f7a68");
        foreach (int side in new[] { 1, -1 })
        {
            bench.Pen.At(side * 0.42f, 1.08f, 0.9f).Blob(0.2f, 0.12f, 0.1f, 2.6f);
        }
        bench.Pen.At(0, 0.32f, 0.96f).Box(0.36f, 0.05f, 0.08f, 0.03f);
        bench.Paint("trim", "#e0b04a", gloss: 0.5f).At(0, 1.78f, 0).Lathe(1.06f, -0.12f, 1.1f, 0, 1.02f, 0.16f);
        bench.Pen.At(0, 1.95f, 0.92f).Turn(-15, 0, 45).Box(0.17f, 0.17f, 0.08f, 0.03f);
    }
    /// <summary>Twelve stones in a circle round a shining veil.</summary>
    private static void PortalRing(PropBench bench)
    {
        const float radius = 1.7f;
        for (int i = 0; i < 12; i++)
        {
            // Sine gives x and cosine gives y, so stone 0 is at the top and stone 3 at the right.
            // The ring is centred on the origin, and half of it lies below y = 0.
            float roll = i * 30;
            bench.Paint("wall", Stone, shade: 0.95f + 0.08f * (i % 2));
            bench.Pen.At(Angles.Sin(roll) * radius, Angles.Cos(roll) * radius, 0).Turn(0, 0, -roll).Box(0.44f, 0.24f, 0.3f, 0.06f);
            bench.Paint("trim", "#f2c14e", gloss: 0.8f);
            bench.Pen.At(Angles.Sin(roll) * radius, Angles.Cos(roll) * radius, 0.31f).Turn(0, 0, 45 - roll).Box(0.09f, 0.09f, 0.03f, 0.01f);
        }
        // The turn stands the thin disc upright. Its radius of 1.5 reaches under the stones, whose
        // inner faces are at 1.7 - 0.24 = 1.46, so no gap opens.
        bench.Paint("veil", "#7a6af0", glow: 0.5f).Turn(90, 0, 0).Lathe(0, -0.02f, 1.5f, -0.02f, 1.5f, 0.02f, 0, 0.02f);
        bench.Paint("veilLight", "#b8d8ff", glow: 0.8f);
        for (int i = 0; i < 3; i++)
        {
            bench.Pen.At(0, 0, 0.05f).Tube(SpiralArm(i * 120));
        }
    }

    private static Vector4[] SpiralArm(float start)
    {
        // Each point goes 17 degrees round and 0.1 out, ending 221 degrees on at a reach of 1.38,
        // inside the veil. W is the tube's radius.
        return Enumerable.Range(0, 14)
            .Select(i => (Angle: start + i * 17, Reach: 0.08f + i * 0.1f))
            .Select(point => new Vector4(Angles.Sin(point.Angle) * point.Reach, Angles.Cos(point.Angle) * point.Reach, 0, 0.05f))
            .ToArray();
    }
}
