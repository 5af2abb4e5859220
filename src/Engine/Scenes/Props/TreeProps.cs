/*
 * Grows trees and bushes from tubes, lathed pieces, blobs and loose leaves. Register gives the
 * library a builder for each name together with its sway. A builder draws its lean or other
 * variation once and passes it on to whatever must stay attached, such as crown, branches or moss.
 * Tree and BareTree share Roots, BareTree also calls HangMoss, and Pine gets its layers from
 * JaggedSkirt. Random values are taken while drawing, so adding or moving a draw can change the
 * shapes that follow.
 */
using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>Trees and bushes. A tree of scale 1 is 3.4 units high; its colours are "trunk", "leaf" and "leafLight".</summary>
public static class TreeProps
{
    /// <summary>Where the balls of a crown sit, and their radius.</summary>
    private static readonly Vector4[] s_crown =
    [
        new(0, 2.35f, 0, 0.92f), new(0.68f, 1.85f, 0.25f, 0.66f), new(-0.66f, 1.95f, 0.10f, 0.70f),
        new(0.12f, 1.80f, 0.62f, 0.66f), new(-0.10f, 1.85f, -0.60f, 0.66f), new(0.25f, 2.95f, -0.05f, 0.60f),
        new(-0.35f, 2.75f, 0.25f, 0.52f),
    ];

    public static void Register(PropLibrary library)
    {
        library.Add("tree", Tree, sway: 0.012f);
        library.Add("pine", Pine, sway: 0.008f);
        library.Add("bare_tree", BareTree, sway: 0.006f);
        library.Add("palm", Palm, sway: 0.014f);
        library.Add("bush", Bush, sway: 0.02f);
    }

    private static void Tree(PropBench bench)
    {
        // Trunk and crown both use this lean; separate values would pull them apart.
        float lean = bench.About(0.18f);
        bench.Paint("trunk", "#7a5138");
        // Groups of four: x, y, z and radius. The foot starts at -0.1 so that no gap shows at the
        // ground.
        bench.Pen.Tube(0, -0.1f, 0, 0.27f, 0.02f, 0.25f, 0, 0.17f, lean, 1.2f, 0, 0.13f, lean * 1.6f, 1.9f, 0, 0.09f);
        Roots(bench.Pen);

        Vector3 dark = bench.Colour("leaf", "#4c9a3c");
        Vector3 light = bench.Colour("leafLight", "#8fc94c");
        // Far trees get half the leaves, 150 instead of 300. At 100 or fewer, the code below
        // switches to larger leaves, which hide the thinner cover.
        int leaves = bench.CountOr(300) / (bench.IsFar ? 2 : 1);
        foreach (Vector4 ball in s_crown)
        {
            Vector3 centre = ball.AsVector3() + new Vector3(lean + bench.About(0.08f), 0, 0);
            // Runs from 0 at height 1.7 to 1 at 3.0 and drives the colour: the ball at 2.35 gets
            // 0.5, the top one at 2.95 gets 0.96.
            float height = Math.Clamp((ball.Y - 1.7f) / 1.3f, 0, 1);
            Vector3 radius = new Vector3(ball.W, ball.W * 0.8f, ball.W);
            bench.Paint(Vector3.Lerp(dark, light, Math.Clamp(height + bench.About(0.15f), 0, 1)));
            bench.Pen.At(centre).Turn(bench.About(40), bench.About(90), 0);
            bench.AddRough(Shapes.Blob(radius, 2.2f, bench.IsFar ? 2 : leaves > 100 ? 4 : 3), 0.05f, 50);
            // Leaves are shared out by radius: the 0.92 ball gets 276 of a count of 300, and the
            // whole crown about 1,400. Vector3.Lerp does not clamp, so the top ball's 0.55 + 0.96
            // * 0.6 = 1.13 goes a little past the light colour.
            bench.AddLeaves(
                centre, radius, (int)(leaves * ball.W), leaves > 100 ? 0.135f : 0.2f,
                Vector3.Lerp(dark, light, height * 0.5f) * 0.92f, Vector3.Lerp(dark, light, 0.55f + height * 0.6f));
        }
    }

    private static void Roots(Sculptor pen)
    {
        // Steps of 97 degrees space the four roots unevenly, and their tips end below the ground.
        for (int i = 0; i < 4; i++)
        {
            float x = Angles.Cos(i * 97);
            float z = Angles.Sin(i * 97);
            pen.Tube(0, 0.16f, 0, 0.09f, x * 0.28f, 0, z * 0.28f, 0.05f, x * 0.42f, -0.08f, z * 0.42f, 0.01f);
        }
    }

    /// <summary>Four skirts of needles. With a "snow" colour each carries a white cap.</summary>
    private static void Pine(PropBench bench)
    {
        Vector3 dark = bench.Colour("leaf", "#2f6f5a");
        Vector3 light = bench.Colour("leafLight", "#5fa860");
        // Black means "no snow" here, so a black snow colour draws no caps.
        Vector3 snow = bench.Colour("snow", "#000000");
        bench.Paint("trunk", "#6a4734").Lathe(0.17f, -0.1f, 0.10f, 0.9f);
        for (int i = 0; i < 4; i++)
        {
            // From the lowest skirt to the highest, the radius falls from 0.85 to 0.385 while the
            // height rises from 0.55 to 2.41.
            float share = i / 4f;
            float radius = 0.85f - 0.62f * share;
            float height = 0.55f + i * 0.62f;
            // Kept in variables because the snow cap must tilt exactly as its skirt does.
            float pitch = bench.About(3);
            float roll = bench.About(3);
            bench.Paint(Vector3.Lerp(dark, light, share * 0.9f + bench.About(0.05f)));
            bench.Pen.At(0, height, 0).Turn(pitch, i * 33, roll);
            bench.Pen.Add(JaggedSkirt(radius, 88, 13));
            if (snow != Vector3.Zero)
            {
                bench.Paint(snow);
                bench.Pen.At(0, height + radius * 0.07f, 0).Turn(pitch, i * 33 + 12, roll);
                // The cap is 1 percent larger and ends at 68 degrees instead of 88, so it lies on
                // the skirt and leaves the needles' edge free.
                bench.Pen.Add(JaggedSkirt(radius * 1.01f, 68, 22));
            }
        }
    }

    /// <summary>A dome whose edge goes up and down.</summary>
    private static Shape JaggedSkirt(float radius, float edgeDegrees, float teethDegrees)
    {
        // Must be even: teeth sit on odd columns, and the last column repeats the first to close
        // the seam, so both have to be without a tooth.
        const int segments = 14;
        const int rows = 3;
        const int inwardRows = 2;
        Shape shape = new Shape();
        for (int row = 0; row <= rows + inwardRows; row++)
        {
            // Rows 0 to 3 run from the tip to the edge. Rows 4 and 5 go back to 0.75 and 0.5 of
            // the way at 0.7 scale, which forms the underside.
            float reach = row <= rows ? row / (float)rows : 1 - (row - rows) * 0.25f;
            float scale = row <= rows ? 1 : 0.7f;
            for (int j = 0; j <= segments; j++)
            {
                float around = j * 360f / segments;
                // Odd columns stop short: with 88 and 13 the edge alternates between 88 and 75
                // degrees.
                float down = (edgeDegrees - (j % 2 == 1 ? teethDegrees : 0)) * reach;
                Vector3 point = new Vector3(
                    Angles.Sin(down) * Angles.Sin(around), Angles.Cos(down) * 1.25f, Angles.Sin(down) * Angles.Cos(around));
                shape.Add(point * radius * scale);
            }
        }
        // The grid relies on the order above, row by row with segments + 1 points in each: 6 rows
        // of 15.
        shape.AddGrid(0, rows + inwardRows, segments);
        return shape;
    }

    private static void BareTree(PropBench bench)
    {
        bench.Paint("trunk", "#5b4a4c");
        float lean = bench.About(0.35f);
        bench.Pen.Tube(
            0, -0.1f, 0, 0.32f, 0.05f, 0.35f, 0, 0.19f, lean * 0.6f, 1.2f, 0, 0.14f,
            lean, 2.1f, 0.1f, 0.10f, lean * 1.9f, 3.0f, 0, 0.02f);
        Roots(bench.Pen);
        for (int i = 0; i < 6; i++)
        {
            // Steps of 137 degrees, close to the golden angle, keep a branch from growing right
            // above the one before.
            float yaw = i * 137 + bench.About(25);
            float x = Angles.Cos(yaw);
            float z = Angles.Sin(yaw);
            float from = 1.05f + i * 0.25f;
            float length = 1.15f - i * 0.11f;
            // Finds the leaning trunk's x at the branch's height, so that branches start inside
            // the wood: at 1.05 it is half the lean.
            float trunk = lean * from / 2.1f;
            bench.Pen.Tube(
                trunk, from, 0, 0.085f, trunk + x * length * 0.5f, from + 0.22f, z * length * 0.5f, 0.058f,
                trunk + x * length * 0.85f, from + 0.62f, z * length * 0.85f, 0.035f, trunk + x * length, from + 1.0f, z * length, 0.006f);
            // A side twig leaves just past the middle of the branch; (z, -x) is at right angles to
            // the branch's own direction.
            bench.Pen.Tube(
                trunk + x * length * 0.55f, from + 0.26f, z * length * 0.55f, 0.04f,
                trunk + x * length + z * 0.2f, from + 0.38f, z * length - x * 0.2f, 0.006f);
        }
        HangMoss(bench, lean);
    }

    /// <summary>Beards of moss, only if the description names their colour.</summary>
    private static void HangMoss(PropBench bench, float lean)
    {
        // Black again means that none was asked for.
        Vector3 moss = bench.Colour("moss", "#000000");
        if (moss == Vector3.Zero)
        {
            return;
        }
        for (int i = 0; i < 70; i++)
        {
            float yaw = bench.About(180);
            float reach = 0.35f + 0.65f * bench.Random.NextSingle();
            float height = 1.55f + 0.9f * bench.Random.NextSingle();
            Vector3 foot = new Vector3(lean * 0.8f + Angles.Cos(yaw) * reach, height, Angles.Sin(yaw) * reach);
            float length = 0.25f + 0.5f * bench.Random.NextSingle();
            bench.AddBlade(foot, 0.05f, foot - new Vector3(0, length, 0), moss * (0.8f + bench.About(0.2f)));
        }
    }

    private static void Palm(PropBench bench)
    {
        bench.Paint("trunk", "#a5764a");
        float lean = 0.5f + bench.About(0.3f);
        for (int i = 0; i < 7; i++)
        {
            float share = i / 7f;
            // The squared share makes the trunk curve more towards the top. Pieces are 0.4 long
            // but only 0.36 apart, so they overlap.
            bench.Pen.At(lean * share * share, i * 0.36f, 0).Turn(0, i * 40, -lean * 22 * share);
            bench.Pen.Lathe(0.13f, 0, 0.19f - 0.05f * share, 0.34f, 0.1f, 0.4f);
        }
        Vector3 dark = bench.Colour("leaf", "#3f8f4c");
        Vector3 light = bench.Colour("leafLight", "#93c455");
        // Inside the callback, positions are measured from the top of the trunk.
        bench.At(lean, 2.55f, 0, () =>
        {
            for (int i = 0; i < 9; i++)
            {
                bench.Paint(Vector3.Lerp(dark, light, bench.Random.NextSingle()));
                bench.Pen.Turn(0, i * 40 + bench.About(12), 0).Sheet(5, 2, (down, across) =>
                {
                    // The leaf is widest a little before the middle; from about 0.84 of its length
                    // the Min holds the sine at pi, so the width stays near zero and forms the
                    // tip.
                    float width = 0.24f * MathF.Sin(MathF.Min(1, down * 1.1f + 0.08f) * MathF.PI);
                    // The edges drop below the midrib, which gives a leaf a roof-shaped section.
                    float fold = MathF.Abs(across - 0.5f) * width;
                    // The leaf first climbs and then droops, its tip ending about 0.52 below the
                    // crown.
                    float rise = 0.45f * MathF.Sin(down * 2.6f) - down * down * 0.75f;
                    return new Vector3((across - 0.5f) * 2 * width, rise - fold, down * 1.55f);
                });
            }
            bench.Paint("fruit", "#8a5a3a");
            bench.Pen.At(0.1f, -0.05f, 0.12f).Blob(0.11f, 0.12f, 0.11f).At(-0.12f, -0.06f, 0.05f).Blob(0.1f, 0.11f, 0.1f);
        });
    }

    private static void Bush(PropBench bench)
    {
        Vector3 dark = bench.Colour("leaf", "#3f8a3c");
        Vector3 light = bench.Colour("leafLight", "#7dbb48");
        for (int i = 0; i < 5; i++)
        {
            float size = 0.5f + 0.35f * bench.Random.NextSingle();
            // The centre is at half the size but the vertical radius is 0.8 of it, so each ball
            // reaches into the ground.
            Vector3 centre = new Vector3(bench.About(0.55f), size * 0.5f, bench.About(0.4f));
            Vector3 radius = new Vector3(size, size * 0.8f, size);
            bench.Paint(Vector3.Lerp(dark, light, bench.Random.NextSingle()));
            bench.Pen.At(centre);
            bench.AddRough(Shapes.Blob(radius, 2.2f, 4), 0.07f, 40);
            bench.AddLeaves(centre, radius, 60, 0.13f, dark, light, 0);
        }
    }
}
