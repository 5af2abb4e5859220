/*
 * Builds wide scenery for the background: crests of land, rows of trees, a bent rock wall and a
 * floating island. Ridge and Mountains share Crest, which makes a single slope falling towards +z
 * from noise. The others scatter or line up many simple shapes, with places and shades from the
 * bench's random source. Except for the island, measures come from the description's size, with a
 * default for each prop.
 */
using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>Large, simple things that close the view behind a stage.</summary>
public static class DistantProps
{
    public static void Register(PropLibrary library)
    {
        library.Add("ridge", Ridge);
        library.Add("mountains", Mountains);
        library.Add("tree_line", TreeLine);
        library.Add("cave_wall", CaveWall);
        library.Add("floating_island", FloatingIsland);
    }

    /// <summary>A rolling crest. Size: length, height, depth.</summary>
    private static void Ridge(PropBench bench)
    {
        Vector3 size = bench.SizeOr(80, 2, 9);
        bench.Paint("ridge", "#7fb552");
        bench.Pen.Add(Crest(size, 0, 1, 3.2f, bench.Random.Next(100), 70));
    }

    private static void Mountains(PropBench bench)
    {
        Vector3 size = bench.SizeOr(200, 16, 14);
        // Drawn once and used for both crests, so that the snow follows the same peaks as the
        // rock.
        int seed = bench.Random.Next(100);
        bench.Paint("rock", "#6f84c4");
        bench.Pen.Add(Crest(size, 0, 1, 5.5f, seed, 26));
        // Black as the snow colour is the way to ask for mountains without snow.
        if (bench.Colour("snow", "#f7f7ff") != Vector3.Zero)
        {
            bench.Paint("snow", "#f7f7ff");
            // Snow covers about the top fifth of the slope and is moved slightly up and forward,
            // so that it does not lie in the same surface as the rock.
            bench.Pen.At(0, 0.05f, 0.06f).Add(Crest(size, 0, 0.2f, 5.5f, seed, 26));
        }
    }

    /// <summary>One slope that falls towards the viewer, as a jagged strip between two shares of its depth.</summary>
    private static Shape Crest(Vector3 size, float from, float to, float hills, int seed, float creaseDegrees)
    {
        const int columns = 90;
        const float footDepth = 9;
        Shape shape = new Shape { CreaseDegrees = creaseDegrees };
        for (int row = 0; row <= 2; row++)
        {
            for (int i = 0; i <= columns; i++)
            {
                float share = i / (float)columns;
                // Noise.Rough stays between 0 and 1, so heights run from -0.25 to 1.25 times the
                // size: from -4 to 20 for a height of 16.
                float height = size.Y * (Noise.Rough(share * hills * 4, 0, seed) * 1.5f - 0.25f);
                // Only a strip that stops before the foot gets a ragged lower edge. For the snow,
                // 0.2 becomes something from 0.12 to 0.28.
                float jag = to < 1 && row == 2 ? 0.6f + 0.8f * Noise.Hash(i, seed) : 1;
                float down = (from + (to - from) * row / 2) * jag;
                // The sine is zero at the crest and at the foot, so this bulge changes only what
                // lies between them.
                float sag = MathF.Sin(down * MathF.PI) * Noise.Smooth(i * 0.7f, row, seed) * size.Y * 0.12f;
                // At down = 1 the height cancels out, and the foot lies at -9 under high and low
                // peaks alike.
                shape.Add(new Vector3((share - 0.5f) * size.X, height - down * (height + footDepth) + sag, down * size.Z));
            }
        }
        // The grid joins the points by their order: three rows of columns + 1 points, hence two
        // rows of cells. The loops above must keep to that.
        shape.AddGrid(0, 2, columns);
        return shape;
    }

    /// <summary>Round and pointed tops side by side; far away nobody counts leaves.</summary>
    private static void TreeLine(PropBench bench)
    {
        Vector3 size = bench.SizeOr(48, 1, 3);
        int count = bench.CountOr(60);
        Vector3 dark = bench.Colour("leaf", "#3f8a64");
        Vector3 light = bench.Colour("leafLight", "#74b266");
        for (int i = 0; i < count; i++)
        {
            float scale = size.Y * (0.7f + 0.6f * bench.Random.NextSingle());
            Vector3 at = new Vector3(bench.About(size.X / 2), 0, bench.About(size.Z / 2));
            bench.Paint(Vector3.Lerp(dark, light, bench.Random.NextSingle()));
            // Every third tree is a pointed one, so 60 trees make 20 pointed and 40 round.
            if (i % 3 == 0)
            {
                bench.Pen.At(at).Lathe(scale * 0.6f, 0, scale * 0.36f, scale * 0.9f, 0, scale * 2.1f);
                continue;
            }
            bench.Pen.At(at + new Vector3(0, scale * 0.6f, 0));
            bench.AddRough(Shapes.Blob(new Vector3(1.1f, 0.85f, 1) * scale, 2.2f, 3), 0.07f, 40);
        }
    }

    /// <summary>A wall of broken rock that bends round the stage. Size: width, height, depth.</summary>
    private static void CaveWall(PropBench bench)
    {
        Vector3 size = bench.SizeOr(30, 9, 8);
        int count = bench.CountOr(16);
        for (int i = 0; i < count; i++)
        {
            // Runs over the middles of equal shares between -1 and 1: for 16 pieces, from -0.9375
            // to 0.9375.
            float across = (i + 0.5f) / count * 2 - 1;
            // The square of across makes the wall lowest in the middle, 0.55 of the height, and
            // nearly full at the ends. The same square brings the ends forward in z, which bends
            // the wall round the stage.
            float height = size.Y * (0.55f + 0.45f * across * across + bench.About(0.12f));
            // Tied to the spacing, 30 / 16 = 1.875 by default, so that fewer pieces become wider
            // and still fill the length.
            float width = size.X / count * 0.95f;
            bench.Paint("rock", "#4d3a4c", shade: 1 + bench.About(0.12f));
            bench.Pen.At(across * size.X / 2, height * 0.42f, across * across * size.Z + bench.About(0.7f));
            bench.Pen.Turn(0, bench.About(40), bench.About(5));
            bench.AddRough(Shapes.Blob(new Vector3(width, height * 0.6f, width * 0.8f), 3.4f, 4, 0.62f, 1.1f), 0.11f, 16);
        }
    }

    /// <summary>A lump of earth in the air, green or crystal on top.</summary>
    private static void FloatingIsland(PropBench bench)
    {
        // The island has fixed measures and reads no size; the seed changes only its turn and its
        // roughness. The moss is slightly narrower than the rock, 1.42 against 1.5, so the rock
        // shows round its edge.
        bench.Paint("rock", "#6a649a").At(0, -0.9f, 0).Turn(0, bench.About(180), 0);
        bench.AddRough(Shapes.Blob(new Vector3(1.5f, 1.25f, 1.2f), 2.4f, 4, 1, 0.12f), 0.08f);
        bench.Paint("moss", "#6f9ad0").At(0, -0.02f, 0);
        bench.AddRough(Shapes.Blob(new Vector3(1.42f, 0.2f, 1.14f), 2.6f, 4), 0.06f, 40);
    }
}
