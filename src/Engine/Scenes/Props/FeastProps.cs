/*
 * Builds a feast table, its broken pieces and the food and tableware that go on it. Register files
 * each builder under a string name, and a builder draws painted solids on the PropBench it is
 * given, where the last paint set colours the pen calls that follow. LongTable, Plank and Garland
 * ask the bench for a size and fall back on their own defaults; the other props have fixed
 * measures. Roast and SoupPlate start from the shared Dish, while LongTable and Cake take their
 * star from CampProps.
 */
using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>The Long Table, and what is eaten at it. Dishes stand on their place; a hero's hand is 0.15 wide.</summary>
public static class FeastProps
{
    private const string Gold = "#f2c14e";
    private const string Crust = "#d98f45";
    private const string Plate = "#f4ead8";

    /// <summary>
    /// Shared by FruitBowl and Garland, which step through it by index and wrap at its length.
    /// Their steps of 3 and 2 visit all five colours; a length divisible by the step would leave
    /// some out.
    /// </summary>
    private static readonly string[] s_fruit = ["#e8483c", "#f7c04a", "#8cc44a", "#a05ac8", "#f08a2e"];

    public static void Register(PropLibrary library)
    {
        library.Add("long_table", LongTable);
        library.Add("plank", Plank);
        library.Add("table_leg", TableLeg);
        library.Add("stool", Stool);
        library.Add("roast", Roast);
        library.Add("fruit_pie", FruitPie);
        library.Add("cake", Cake);
        library.Add("cheese_board", CheeseBoard);
        library.Add("fruit_bowl", FruitBowl);
        library.Add("loaves", Loaves);
        library.Add("jug", Jug);
        library.Add("goblet", Goblet);
        library.Add("soup_plate", SoupPlate);
        library.Add("candlestick", Candlestick);
        library.Add("garland", Garland);
    }

    /// <summary>Under its cloth, which hangs down in folds towards +z. Size: length, height, depth.</summary>
    private static void LongTable(PropBench bench)
    {
        Vector3 size = bench.SizeOr(8, 0.8f, 1.1f);
        Vector3 half = size / 2;
        // Wood, cloth and runner are stacked so that each top lies higher than the last: -0.01,
        // 0.015 and 0.024 from size.Y. That keeps the surfaces from coinciding.
        bench.Paint("wood", "#8a5a34").At(0, size.Y - 0.06f, 0).Box(half.X, 0.05f, half.Z, 0.02f);
        bench.Paint("cloth", "#fff4e0").At(0, size.Y - 0.01f, 0).Box(half.X + 0.02f, 0.025f, half.Z + 0.03f, 0.02f);
        bench.Paint("runner", "#c2374a").At(0, size.Y + 0.012f, 0).Box(half.X + 0.03f, 0.012f, half.Z * 0.36f, 0);
        // Panels are about 1.6 wide and stretch to fill the length: 8 gives 5 of exactly 1.6. The
        // minimum of one keeps a very short table from dividing by zero and losing its cloth.
        int panels = Math.Max(1, (int)MathF.Round(size.X / 1.6f));
        float width = size.X / panels;
        for (int i = 0; i < panels; i++)
        {
            float from = i * width - half.X;
            // Gives a point on the hanging cloth; down and across run from 0 to 1. The drop is 0.5
            // in the middle of a panel and 0.34 at its edges, and three folds deepen from nothing
            // at the table's edge. The cosine is 1 at both sides, so neighbouring panels join.
            // nearer brings decorations in front of the cloth.
            Vector3 Cloth(float down, float across, float nearer) => new(
                from + across * width,
                size.Y + 0.01f - down * (0.5f - 0.16f * MathF.Pow(MathF.Abs(across * 2 - 1), 2.4f)),
                half.Z + 0.035f + nearer + down * (0.03f + 0.03f * MathF.Cos(across * MathF.Tau * 3)));
            bench.Paint("cloth", "#f3dfc2").Sheet(4, 18, (down, across) => Cloth(down, across, 0), 0.012f);
            // Hem and stripe reuse Cloth over a part of its height and keep its 18 steps across,
            // so they follow the same folds. Their small nearer values hold them just off the
            // cloth.
            bench.Paint("trim", Gold, gloss: 0.4f).Sheet(1, 18, (down, across) => Cloth(0.86f + down * 0.14f, across, 0.008f), 0.012f);
            bench.Paint("runner", "#c2374a").Sheet(1, 18, (down, across) => Cloth(0.72f + down * 0.08f, across, 0.006f), 0.012f);
            // AddStar gets the pen and a size but no place, so the pen has to be moved first. Star
            // and diamonds keep the runner's red.
            bench.Pen.At(Cloth(0.36f, 0.5f, 0.03f));
            CampProps.AddStar(bench.Pen, 0.1f);
            foreach (float across in new[] { 0.14f, 0.86f }) bench.Pen.At(Cloth(0.4f, across, 0.02f)).Turn(0, 0, 45).Box(0.035f, 0.035f, 0.012f, 0);
        }
    }

    /// <summary>A piece of the Long Table, torn off at both ends; an iron band still holds on to it.</summary>
    private static void Plank(PropBench bench)
    {
        // Halved at once, because boxes are measured from their centre: the default becomes 1.3,
        // 0.05, 0.25.
        Vector3 half = bench.SizeOr(2.6f, 0.1f, 0.5f) / 2;
        bench.Paint("wood", "#a86a3a").Box(half.X, half.Y, half.Z, 0.03f);
        bench.Paint("grain", "#8a5430");
        for (int i = 0; i < 4; i++)
        {
            bench.Pen.At(bench.About(half.X * 0.3f), half.Y, (i - 1.5f) * half.Z * 0.45f).Box(half.X * (0.45f + bench.Random.NextSingle() * 0.2f), 0.006f, 0.012f, 0);
        }
        foreach (int end in new[] { 1, -1 })
        {
            for (int i = 0; i < 5; i++)
            {
                float length = 0.08f + bench.Random.NextSingle() * 0.26f;
                // A roll of -90 or 90 degrees points each splinter outwards from its own end, with
                // a little scatter.
                bench.Paint("broken", "#e8b878").At(end * half.X, 0, (i - 2) * half.Z * 0.38f).Turn(0, 0, end * -90 + bench.About(6));
                // After that roll the pen's x axis is vertical, so the stretch squeezes the
                // splinter to the thickness of the plank: 0.05 / 0.06 is about 0.83 by default.
                // The profile starts 0.05 inside the wood, which hides the joint.
                bench.Pen.Stretch(half.Y / 0.06f, 1, 1).Lathe(half.Z * 0.21f, -0.05f, half.Z * 0.17f, 0.04f, 0, length);
            }
        }
        // The band is 0.015 larger than the plank in height and depth, so it shows on all four
        // faces it wraps. The rivets below repeat its x and have to move with it.
        bench.Paint("trim", Gold, gloss: 0.7f).At(-half.X * 0.62f, 0, 0).Box(0.07f, half.Y + 0.015f, half.Z + 0.015f, 0.01f);
        foreach (int side in new[] { 1, -1 }) bench.Pen.At(-half.X * 0.62f, half.Y + 0.02f, side * half.Z * 0.6f).Blob(0.04f, 0.025f, 0.04f, 2);
    }

    /// <summary>Turned, with a golden foot, and something is written on it.</summary>
    private static void TableLeg(PropBench bench)
    {
        bench.Paint("trim", Gold, gloss: 0.8f, glow: 0.05f).Lathe(0.1f, 0, 0.15f, 0.02f, 0.16f, 0.09f, 0.09f, 0.16f);
        bench.Paint("wood", "#b06a38", gloss: 0.35f).Lathe(
            0.08f, 0.14f, 0.075f, 0.24f, 0.13f, 0.30f, 0.13f, 0.34f, 0.085f, 0.40f, 0.12f, 0.52f, 0.19f, 0.72f, 0.2f, 0.84f,
            0.15f, 1.0f, 0.09f, 1.1f, 0.15f, 1.15f, 0.15f, 1.2f, 0.1f, 1.24f);
        bench.Paint("trim", Gold, gloss: 0.8f, glow: 0.05f).At(0, 0.78f, 0).Lathe(0.2f, -0.02f, 0.215f, 0, 0.2f, 0.02f);
        bench.Paint("wood", "#b06a38", gloss: 0.35f).At(0, 1.46f, 0).Box(0.17f, 0.23f, 0.17f, 0.03f);
        bench.Paint("trim", Gold, gloss: 0.8f, glow: 0.05f).At(0, 1.46f, 0.172f).Box(0.135f, 0.1f, 0.012f, 0.012f);
        bench.Paint("ink", "#6b3a1c");
        for (int i = 0; i < 2; i++)
        {
            // Handwriting: one wavy line each.
            Vector4[] line = [.. Enumerable.Range(0, 15).Select(n => new Vector4(
                (n / 14f - 0.5f) * (i == 0 ? 0.2f : 0.13f), 1.49f - i * 0.055f + 0.014f * MathF.Sin(n * 2.1f + i), 0.188f, 0.006f))];
            bench.Pen.Tube(line);
        }
        bench.Paint("broken", "#e8b878").At(0, 1.68f, 0);
        for (int i = 0; i < 5; i++)
        {
            // Splinters start at 1.66, sunk 0.03 into the block that ends at 1.69, and their tips
            // reach between 1.76 and 1.9.
            bench.Pen.At(bench.About(0.1f), 1.66f, bench.About(0.1f)).Turn(bench.About(12), 0, bench.About(12)).Lathe(0.055f, 0, 0.04f, 0.05f, 0, 0.1f + bench.Random.NextSingle() * 0.14f);
        }
    }

    private static void Stool(PropBench bench)
    {
        bench.Paint("wood", "#9a6238").At(0, 0.46f, 0).Lathe(0, -0.03f, 0.25f, -0.03f, 0.26f, 0, 0.25f, 0.03f, 0, 0.035f);
        for (int i = 0; i < 3; i++)
        {
            // Each leg starts at 0.44, inside the seat, and splays from 0.14 to 0.22 at the floor.
            bench.Pen.Tube(Angles.Sin(i * 120) * 0.14f, 0.44f, Angles.Cos(i * 120) * 0.14f, 0.035f, Angles.Sin(i * 120) * 0.22f, 0, Angles.Cos(i * 120) * 0.22f, 0.03f);
        }
    }

    /// <summary>
    /// The profile runs out along the underside, over the rim and back to the axis, so the plate is
    /// closed. Only widths grow with radius; the well stays at height 0.02 and the rim at 0.045, so
    /// food can be set at fixed heights.
    /// </summary>
    private static void Dish(PropBench bench, float radius) =>
        bench.Paint("plate", Plate, gloss: 0.4f).Lathe(0, 0, radius * 0.6f, 0, radius, 0.035f, radius * 0.97f, 0.045f, radius * 0.6f, 0.02f, 0, 0.02f);

    private static void Roast(PropBench bench)
    {
        Dish(bench, 0.42f);
        for (int i = 0; i < 9; i++)
        {
            // Nine leaves 40 degrees apart, each third one red. The ring is a little flatter in z
            // than in x.
            bench.Paint("salad", i % 3 == 0 ? "#e8483c" : "#7fb83c").At(Angles.Sin(i * 40) * 0.3f, 0.06f, Angles.Cos(i * 40) * 0.28f).Blob(0.075f, 0.05f, 0.07f, 2);
        }
        bench.Paint("meat", "#c0702c", gloss: 0.55f).At(0, 0.2f, 0).Blob(0.27f, 0.18f, 0.2f, 2.1f);
        bench.Pen.At(0, 0.28f, 0.05f).Blob(0.18f, 0.13f, 0.14f, 2);
        foreach (int side in new[] { 1, -1 })
        {
            // The leg leans outwards by 52 degrees, which puts its tip near x 0.36, y 0.36. The
            // knuckles of bone are placed by hand around that point, so a new angle means new
            // places for them.
            bench.Paint("meat", "#b8642a", gloss: 0.55f).At(side * 0.21f, 0.24f, 0.1f).Turn(0, 0, side * -52).Lathe(0.05f, -0.12f, 0.11f, -0.05f, 0.1f, 0.05f, 0.045f, 0.17f, 0, 0.19f);
            bench.Paint("bone", "#fff2dc").At(side * 0.38f, 0.38f, 0.1f).Blob(0.045f, 0.045f, 0.035f, 2).At(side * 0.34f, 0.35f, 0.1f).Blob(0.04f, 0.04f, 0.025f, 2);
        }
    }

    private static void FruitPie(PropBench bench)
    {
        bench.Paint("tin", "#8a8496", gloss: 0.6f).Lathe(0, 0, 0.22f, 0, 0.29f, 0.11f, 0.27f, 0.11f);
        bench.Paint("crust", Crust).At(0, 0.1f, 0).Blob(0.28f, 0.08f, 0.28f, 2.2f);
        for (int i = 0; i < 12; i++) bench.Pen.At(Angles.Sin(i * 30) * 0.27f, 0.12f, Angles.Cos(i * 30) * 0.27f).Blob(0.05f, 0.035f, 0.05f, 2);
        bench.Paint("filling", "#b8284a", gloss: 0.5f);
        // The turn equals the angle of the place, so the long side of each slit points away from
        // the centre.
        for (int i = 0; i < 3; i++) bench.Pen.At(Angles.Sin(i * 120) * 0.1f, 0.165f, Angles.Cos(i * 120) * 0.1f).Turn(0, i * 120, 0).Box(0.022f, 0.015f, 0.06f, 0.01f);
    }

    private static void Cake(PropBench bench)
    {
        bench.Paint("plate", Gold, gloss: 0.7f).Lathe(0.16f, 0, 0.05f, 0.05f, 0.05f, 0.1f, 0.4f, 0.14f, 0.4f, 0.16f, 0, 0.16f);
        (float Radius, float Foot)[] tiers = [(0.34f, 0.16f), (0.24f, 0.4f), (0.14f, 0.62f)];
        foreach ((float radius, float foot) in tiers)
        {
            bench.Paint("sponge", "#f6b6c4").At(0, foot, 0).Lathe(radius, 0, radius, 0.2f, radius * 0.94f, 0.23f, 0, 0.24f);
            // The count follows the radius and is cut to a whole number: 13, 9 and 5 drops. A
            // radius under 0.025 would give none.
            int drops = (int)(radius * 40);
            for (int i = 0; i < drops; i++)
            {
                float yaw = i * 360f / drops;
                bench.Paint("cream", "#fffaf0").At(Angles.Sin(yaw) * radius, foot + 0.19f - 0.03f * (i % 2), Angles.Cos(yaw) * radius).Blob(0.045f, 0.055f, 0.035f, 2);
            }
            // A cherry for every third drop, at the drop's own angle: 5, 3 and 2 of them. At 0.86
            // of the radius they clear the tier above, on the lowest at 0.29 against 0.24.
            for (int i = 0; i < drops; i += 3)
            {
                float yaw = i * 360f / drops;
                bench.Paint("cherry", "#d8243c", gloss: 0.7f).At(Angles.Sin(yaw) * radius * 0.86f, foot + 0.26f, Angles.Cos(yaw) * radius * 0.86f).Blob(0.036f, 0.036f, 0.036f, 2);
            }
        }
        bench.Paint("trim", Gold, gloss: 0.7f, glow: 0.2f).At(0, 1.0f, 0);
        CampProps.AddStar(bench.Pen, 0.13f);
    }

    private static void CheeseBoard(PropBench bench)
    {
        bench.Paint("board", "#9a6238").At(0, 0.02f, 0).Box(0.38f, 0.02f, 0.26f, 0.02f);
        bench.Paint("rind", "#e8a62e").At(-0.06f, 0.04f, 0).Lathe(0, 0, 0.24f, 0, 0.25f, 0.03f, 0.25f, 0.17f, 0.23f, 0.2f, 0, 0.2f);
        bench.Paint("cheese", "#ffd864").At(0.2f, 0.12f, 0.14f).Turn(90, 24, 0).Plate(0.08f, 0, Vector2.One, new Vector2(0, 0.04f), -0.1f, -0.1f, 0.1f, -0.1f, 0, 0.2f);
        foreach ((float x, float y) in new[] { (-0.14f, 0.11f), (0.02f, 0.16f), (-0.02f, 0.08f) })
        {
            // The wheel is centred on x = -0.06, so a hole moves back the further it lies from
            // there. The straight line is close enough to the round side for these small
            // distances.
            bench.Paint("hole", "#c8821c").At(x, y, 0.245f - MathF.Abs(x + 0.06f) * 0.25f).Blob(0.03f, 0.026f, 0.012f, 2);
        }
    }

    private static void FruitBowl(PropBench bench)
    {
        bench.Paint("bowl", "#d8dce8", gloss: 0.8f).Lathe(0.15f, 0, 0.05f, 0.04f, 0.04f, 0.12f, 0.2f, 0.18f, 0.34f, 0.3f, 0.31f, 0.3f, 0, 0.22f);
        for (int i = 0; i < 17; i++)
        {
            // Three layers of 9, 6 and 2 fruits, each closer to the middle. i / 9 is whole-number
            // division, 0 in the lowest layer and 1 above it, so the upper fruits are turned by 22
            // degrees: number 9 lands at 382, which is 22, between the ones at 0 and 40.
            float reach = i < 9 ? 0.24f : i < 15 ? 0.13f : 0.04f, yaw = i * 40 + i / 9 * 22;
            // The index takes 0, 3, 1, 4, 2 for the first five and then shifts by one with i / 5,
            // so the next five start at 1.
            bench.Paint(Figures.Paint.ParseHex(s_fruit[(i * 3 + i / 5) % s_fruit.Length]), gloss: 0.45f);
            bench.Pen.At(Angles.Sin(yaw) * reach, i < 9 ? 0.33f : i < 15 ? 0.42f : 0.51f, Angles.Cos(yaw) * reach).Blob(0.085f, 0.08f, 0.085f, 2);
        }
        bench.Paint("leaf", "#5a9a3c").At(0.04f, 0.6f, 0.04f).Turn(0, 0, -30).Blob(0.08f, 0.015f, 0.04f, 2);
    }

    private static void Loaves(PropBench bench)
    {
        bench.Paint("basket", "#b8803e").Lathe(0.22f, 0, 0.3f, 0.12f, 0.32f, 0.13f, 0.28f, 0.15f, 0, 0.1f);
        for (int i = 0; i < 3; i++)
        {
            // Set again for each loaf, because the cuts change the paint. Pitch and yaw differ per
            // loaf, so the three don't lie parallel.
            bench.Paint("crust", Crust).At((i - 1) * 0.13f, 0.2f, bench.About(0.03f)).Turn(-16 + i * 8, i * 9 - 9, 0).Blob(0.08f, 0.085f, 0.26f, 2.2f);
            for (int cut = -1; cut <= 1; cut++) bench.Paint("cut", "#ffe0a8").At((i - 1) * 0.13f, 0.275f, cut * 0.1f).Turn(0, 35, 0).Blob(0.055f, 0.02f, 0.02f, 2);
        }
    }

    private static void Jug(PropBench bench)
    {
        // The last points turn in over the lip and down to 0.4, which leaves a mouth. Both ends of
        // the handle are sunk into the body.
        bench.Paint("clay", "#3f7fb8", gloss: 0.5f).Lathe(0, 0, 0.12f, 0, 0.19f, 0.14f, 0.17f, 0.27f, 0.09f, 0.38f, 0.12f, 0.47f, 0.1f, 0.47f, 0.06f, 0.4f);
        bench.Pen.Tube(0.1f, 0.42f, 0, 0.024f, 0.24f, 0.4f, 0, 0.026f, 0.25f, 0.26f, 0, 0.026f, 0.16f, 0.18f, 0, 0.022f);
        bench.Paint("trim", Plate).At(0, 0.2f, 0).Lathe(0.185f, -0.02f, 0.2f, 0, 0.185f, 0.02f);
    }

    private static void Goblet(PropBench bench)
    {
        bench.Paint("trim", Gold, gloss: 0.8f).Lathe(0, 0, 0.085f, 0, 0.08f, 0.015f, 0.02f, 0.03f, 0.02f, 0.11f, 0.075f, 0.15f, 0.095f, 0.26f, 0.085f, 0.26f, 0.07f, 0.2f);
        // At this height the cup is wider than 0.085 outside and narrower inside, so the edge of
        // the drink ends within the wall and no gap shows.
        bench.Paint("drink", "#a8284a", gloss: 0.6f).At(0, 0.235f, 0).Lathe(0.085f, 0, 0, 0.006f);
    }

    private static void SoupPlate(PropBench bench)
    {
        Dish(bench, 0.22f);
        // The disc at 0.03 is about as wide as the plate's rising side at that height, so the soup
        // meets the plate.
        bench.Paint("soup", "#f0922e", gloss: 0.5f).At(0, 0.03f, 0).Lathe(0.17f, 0, 0, 0.008f);
        bench.Paint("metal", "#e4e8f2", gloss: 0.8f).At(0.28f, 0.02f, 0.02f).Box(0.014f, 0.008f, 0.11f, 0).At(0.28f, 0.022f, -0.11f).Blob(0.035f, 0.012f, 0.05f, 2);
    }

    private static void Candlestick(PropBench bench)
    {
        bench.Paint("trim", Gold, gloss: 0.8f).Lathe(0.14f, 0, 0.13f, 0.03f, 0.03f, 0.07f, 0.035f, 0.34f, 0, 0.36f);
        bench.Pen.Tube(-0.2f, 0.42f, 0, 0.02f, -0.17f, 0.3f, 0, 0.024f, 0, 0.24f, 0, 0.026f, 0.17f, 0.3f, 0, 0.024f, 0.2f, 0.42f, 0, 0.02f);
        for (int i = -1; i <= 1; i++)
        {
            // The middle candle stands on the stem at 0.36, the outer two on the tips of the
            // branches at 0.42. Their x of 0.2 matches the ends of the tube above.
            float foot = i == 0 ? 0.36f : 0.42f;
            bench.Paint("wax", "#fff6e2").At(i * 0.2f, foot, 0).Lathe(0.04f, 0, 0.038f, 0.2f, 0, 0.21f);
            // The flame starts at 0.2, just below the wax's tip at 0.21, so the two stay joined.
            bench.Paint("flame", "#ffb03a", glow: 1).At(i * 0.2f, foot + 0.2f, 0).Lathe(0.012f, 0, 0.036f, 0.05f, 0, 0.15f);
        }
    }

    /// <summary>Paper lanterns and little flags on a string that sags. Size: length, how deep it hangs.</summary>
    private static void Garland(PropBench bench)
    {
        Vector3 size = bench.SizeOr(6, 0.6f, 0);
        // A parabola: share 0 and 1 lie at height 0, and 0.5 hangs the full size.Y below. Both the
        // string and what hangs on it use it, so they stay together at any size.
        Vector3 String(float share) => new((share - 0.5f) * size.X, -size.Y * (1 - MathF.Pow(share * 2 - 1, 2)), 0);
        bench.Paint("string", "#6b4a3a").Tube([.. Enumerable.Range(0, 17).Select(i => new Vector4(String(i / 16f), 0.014f))]);
        int count = bench.CountOr((int)(size.X / 0.34f));
        for (int i = 0; i < count; i++)
        {
            // The half step keeps the first and last pieces off the ends of the string. By default
            // 6 / 0.34 gives 17 pieces; with a count of zero the loop never runs, so nothing is
            // divided by it.
            Vector3 at = String((i + 0.5f) / count);
            string colour = s_fruit[i * 2 % s_fruit.Length];
            // Numbers 1, 5, 9 and so on are lanterns; the rest fall through to a flag.
            if (i % 4 == 1)
            {
                bench.Paint("light", "#ff9a2e", glow: 0.75f).At(at - new Vector3(0, 0.17f, 0)).Blob(0.12f, 0.12f, 0.12f, 2.2f);
                // The lantern's top is 0.05 under the string, and the cap fills that space. The
                // lower cap covers its bottom end, at 0.29.
                bench.Paint("string", "#6b4a3a").At(at - new Vector3(0, 0.05f, 0)).Lathe(0.06f, 0, 0.02f, 0.05f).At(at - new Vector3(0, 0.31f, 0)).Lathe(0.03f, 0, 0.06f, 0.03f);
                continue;
            }
            // The triangle's top edge lies on the string and its point hangs 0.26 below.
            bench.Paint(Figures.Paint.ParseHex(colour)).At(at).Plate(0.008f, 0, Vector2.One, new Vector2(0, -0.1f), -0.11f, 0, 0, -0.26f, 0.11f, 0);
        }
    }
}
