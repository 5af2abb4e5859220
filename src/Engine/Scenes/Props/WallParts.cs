/*
 * Builds walls, openings, towers and bridges, mostly from boxes and lathed profiles. Register
 * gives the library a builder for each name; a builder asks the bench for size and count, turns
 * them into positions and half extents, and adds painted shapes. CrookedTower, ArenaRing,
 * CrossedSwords and ArchedBridge use fixed measures instead and read neither. Window and
 * RoundTower share AddWindow, which draws round the bench's current origin. Layers that face the
 * viewer are set a little in front of one another, and those small offsets must survive a change
 * of depth.
 */
using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>
/// What buildings are made of below the roof. All stand on the ground and take a size: width, height, depth.
/// The main colours are "wall", "base", "beam" and "trim".
/// </summary>
public static class WallParts
{
    private const string Wall = "#d8cdbd";

    public static void Register(PropLibrary library)
    {
        library.Add("block", Block);
        library.Add("timber_house", TimberHouse);
        library.Add("stairs", Stairs);
        library.Add("door", Door);
        library.Add("window", Window);
        library.Add("barred_window", BarredWindow);
        library.Add("battlements", Battlements);
        library.Add("rampart", Rampart);
        library.Add("round_tower", RoundTower);
        library.Add("crooked_tower", CrookedTower);
        library.Add("pillars", Pillars);
        library.Add("portcullis", Portcullis);
        library.Add("arena_ring", ArenaRing);
        library.Add("crossed_swords", CrossedSwords);
        library.Add("arched_bridge", ArchedBridge);
        library.Add("bridge_deck", BridgeDeck);
    }

    private static void Block(PropBench bench)
    {
        Vector3 half = bench.SizeOr(1, 1, 1) / 2;
        // Box takes half extents around its centre, so raising it by half its height stands it on
        // the ground. The other builders use the same rule.
        bench.Paint("wall", Wall).At(0, half.Y, 0).Box(half.X, half.Y, half.Z, 0.05f);
    }

    private static void TimberHouse(PropBench bench)
    {
        Vector3 size = bench.SizeOr(2.8f, 1, 1.6f);
        Vector3 half = size / 2;
        // The footing juts out 0.12 on every side and reaches 0.04 below the ground.
        bench.Paint("base", "#b9a58c").At(0, 0.08f, 0).Box(half.X + 0.12f, 0.12f, half.Z + 0.12f, 0.05f);
        bench.Paint("wall", "#efe0c4").At(0, half.Y, 0).Box(half.X, half.Y, half.Z, 0.05f);
        bench.Paint("beam", "#7a4a30");
        // One post for about every 0.55 of width: 2.8 gives 5 + 1 = 6.
        int posts = bench.CountOr((int)(size.X / 0.55f) + 1);
        for (int i = 0; i < posts; i++)
        {
            // The outer posts stand 0.05 inside the corners, here at -1.35 and 1.35, with the
            // others 0.54 apart. At least two posts are needed, because the spacing divides by
            // posts - 1.
            float x = (i / (posts - 1f) - 0.5f) * (size.X - 0.1f);
            bench.Pen.At(x, half.Y, half.Z).Box(0.05f, half.Y, 0.04f, 0.02f);
        }
        bench.Pen.At(0, size.Y - 0.05f, half.Z).Box(half.X + 0.02f, 0.05f, 0.05f, 0.02f);
        // Each side wall gets a single middle post and a top beam; the back stays plain.
        foreach (int side in new[] { 1, -1 })
        {
            bench.Pen.At(side * half.X, half.Y, 0).Box(0.04f, half.Y, 0.05f, 0.02f);
            bench.Pen.At(side * half.X, size.Y - 0.05f, 0).Box(0.05f, 0.05f, half.Z + 0.02f, 0.02f);
        }
    }

    private static void Stairs(PropBench bench)
    {
        Vector3 size = bench.SizeOr(1.6f, 0.45f, 0.7f);
        int steps = bench.CountOr(4);
        for (int i = 0; i < steps; i++)
        {
            // Step 0 is the highest and lies at z = 0; the rest descend towards +z: 0.45, 0.34,
            // 0.23 and 0.11 by default. Each reaches down to the ground, and the extra 0.02 of
            // depth lets neighbours overlap.
            float height = size.Y * (1 - i / (float)steps);
            float depth = size.Z / steps;
            bench.Paint("step", "#e3d8c6").At(0, height / 2, (i + 0.5f) * depth).Box(size.X / 2, height / 2, depth / 2 + 0.02f, 0.03f);
        }
    }

    private static void Door(PropBench bench)
    {
        Vector3 half = bench.SizeOr(0.54f, 0.76f, 0.1f) / 2;
        // Set at 0.9 of its half height, the frame reaches slightly into the ground, so no slit
        // shows beneath it. The leaf and the knob each stand further forward.
        bench.Paint("frame", "#c9b79c").At(0, half.Y * 0.9f, 0).Box(half.X, half.Y, 0.05f, 0.05f);
        bench.Paint("door", "#6b4028").At(0, half.Y * 0.8f, 0.04f).Box(half.X * 0.75f, half.Y * 0.84f, 0.04f, 0.04f);
        bench.Paint("trim", "#f2c14e", gloss: 0.8f).At(half.X * 0.4f, half.Y * 0.75f, 0.09f).Blob(0.03f, 0.03f, 0.03f, 2);
    }

    private static void Window(PropBench bench) => AddWindow(bench, bench.SizeOr(0.26f, 0.38f, 0.06f) / 2);

    private static void AddWindow(PropBench bench, Vector3 half)
    {
        // Drawn round the origin, not upwards from the ground, so the caller must move the bench
        // to the window's middle first. The pane ends at 0.045, in front of the frame's 0.03.
        bench.Paint("beam", "#5b3d30").Box(half.X, half.Y, 0.03f, 0.02f);
        bench.Paint("light", "#ffd27a", glow: 0.85f).At(0, 0, 0.025f).Box(half.X * 0.65f, half.Y * 0.72f, 0.02f, 0.015f);
    }

    private static void BarredWindow(PropBench bench)
    {
        Vector3 half = bench.SizeOr(0.4f, 0.4f, 0.06f) / 2;
        bench.Paint("dark", "#2c2438").Box(half.X, half.Y, 0.03f, 0.03f);
        int bars = bench.CountOr(3);
        for (int i = 0; i < bars; i++)
        {
            // Puts a bar in the middle of each equal share of 0.9 of the width: three bars on a
            // window 0.4 wide stand at -0.12, 0 and 0.12.
            float x = ((i + 0.5f) / bars - 0.5f) * half.X * 1.8f;
            bench.Paint("metal", "#b5b0c0", gloss: 0.7f).At(x, 0, 0.045f).Box(0.02f, half.Y, 0.02f, 0.01f);
        }
    }

    private static void Battlements(PropBench bench)
    {
        Vector3 size = bench.SizeOr(3, 0.28f, 0.16f);
        // A width of 3 gives 6 merlons; a short wall still gets 2 unless a count is set.
        int count = bench.CountOr(Math.Max(2, (int)(size.X / 0.44f)));
        for (int i = 0; i < count; i++)
        {
            float x = ((i + 0.5f) / count - 0.5f) * size.X;
            bench.Paint("wall", Wall, shade: 1 + 0.05f * (i % 2));
            // A merlon fills 0.6 of its share: at 0.5 per share it is 0.3 wide with a gap of 0.2.
            bench.Pen.At(x, size.Y / 2, 0).Box(size.X / count * 0.3f, size.Y / 2, size.Z / 2, 0.03f);
        }
    }

    /// <summary>A stretch of town wall with bricks showing here and there.</summary>
    private static void Rampart(PropBench bench)
    {
        Vector3 size = bench.SizeOr(4, 1.2f, 0.56f);
        Vector3 half = size / 2;
        bench.Paint("wall", Wall).At(0, half.Y, 0).Box(half.X, half.Y, half.Z, 0.05f);
        bench.Paint("wall", Wall, shade: 1.06f).At(0, size.Y, 0).Box(half.X, 0.06f, half.Z + 0.08f, 0.04f);
        // A width of 4 gives 9 on each side. Below 0.42 the result is 0, and the loop that divides
        // by it does not run.
        int merlons = (int)(size.X / 0.42f);
        foreach (int side in new[] { 1, -1 })
        {
            for (int i = 0; i < merlons; i++)
            {
                bench.Paint("wall", Wall, shade: 1 + 0.06f * (i % 2));
                // The walkway's parapets stand 0.02 outside the wall faces, on the wider coping.
                bench.Pen.At((i + 0.5f) * size.X / merlons - half.X, size.Y + 0.17f, side * (half.Z + 0.02f));
                bench.Pen.Box(0.12f, 0.13f, 0.07f, 0.03f);
            }
            for (int i = 0; i < size.X * 4; i++)
            {
                bench.Paint("wall", Wall, shade: 0.96f + bench.About(0.10f));
                // Bricks are scattered over the face, 0.15 clear of top and bottom, which needs a
                // wall higher than 0.3. They stand only 0.025 proud.
                bench.Pen.At(bench.About(half.X * 0.92f), 0.15f + (size.Y - 0.3f) * bench.Random.NextSingle(), side * (half.Z + 0.005f));
                bench.Pen.Box(0.12f, 0.065f, 0.02f, 0.02f);
            }
        }
    }

    /// <summary>Size: diameter, height to the battlements.</summary>
    private static void RoundTower(PropBench bench)
    {
        Vector3 size = bench.SizeOr(1.2f, 2, 1.2f);
        float radius = size.X / 2;
        float top = size.Y;
        // Pairs of radius and height, from a foot below the ground to a wider head; the last pair
        // closes the roof. The first heights are fixed, so top * 0.88 must stay above 0.3.
        bench.Paint("wall", Wall).Lathe(
            radius * 1.15f, -0.1f, radius * 1.1f, 0.2f, radius, 0.3f, radius * 0.94f, top * 0.88f,
            radius * 1.15f, top * 0.95f, radius * 1.17f, top, radius * 0.9f, top, 0, top);
        const int merlons = 9;
        for (int i = 0; i < merlons; i++)
        {
            float yaw = i * 360f / merlons;
            // At yaw 0 a merlon faces +z, as the window does; turning by the same yaw makes each
            // one face outwards.
            bench.Pen.At(Angles.Sin(yaw) * radius * 1.07f, top + 0.1f, Angles.Cos(yaw) * radius * 1.07f).Turn(0, yaw, 0);
            bench.Pen.Box(radius * 0.21f, 0.12f, 0.08f, 0.03f);
        }
        // The wall tapers to about 0.96 of the radius at this height, so 0.97 puts the window just
        // on its surface. The window's own size does not grow with the tower.
        bench.At(0, top * 0.62f, radius * 0.97f, () => AddWindow(bench, new Vector3(0.10f, 0.15f, 0.03f)));
    }

    /// <summary>Narrow waist, wide head, slightly bent: only magicians build like this.</summary>
    private static void CrookedTower(PropBench bench)
    {
        bench.Paint("base", "#8f86a8").At(0, 0.1f, 0).Lathe(1.1f, -0.2f, 1, 0.15f, 0, 0.16f);
        bench.Paint("wall", "#cbbfd6").BentLathe(
            new Vector2(0.16f, 0), 0.78f, 0, 0.66f, 0.3f, 0.56f, 1.5f, 0.6f, 2.3f, 0.86f, 2.6f, 0.88f, 3.3f, 0.7f, 3.35f);
        for (int i = 0; i < 5; i++)
        {
            float yaw = i * 37 + 20;
            bench.Paint("wall", "#cbbfd6", shade: 0.9f);
            // The bricks climb round the waist, whose radius is near 0.58, in steps of 37 degrees;
            // the 0.05 in x allows for the bend.
            bench.Pen.At(Angles.Sin(yaw) * 0.58f + 0.05f, 0.6f + i * 0.33f, Angles.Cos(yaw) * 0.58f).Turn(0, yaw, 0);
            bench.Pen.Box(0.11f, 0.06f, 0.04f, 0.02f);
        }
    }

    private static void Pillars(PropBench bench)
    {
        Vector3 size = bench.SizeOr(2.2f, 1.1f, 0.2f);
        int count = bench.CountOr(5);
        // Depth acts as thickness: 0.2 gives the profile as written, 0.4 doubles its radii.
        float girth = size.Z / 0.2f;
        for (int i = 0; i < count; i++)
        {
            // The axes of the outer pillars lie on the ends of the width, so their feet stick out
            // beyond it. Two or more pillars are needed, as the spacing divides by count - 1.
            float x = (i / (count - 1f) - 0.5f) * size.X;
            bench.Paint("wall", "#fffaf0").At(x, 0, 0).Lathe(
                0.14f * girth, 0, 0.105f * girth, 0.08f, 0.09f * girth, size.Y - 0.1f, 0.14f * girth, size.Y, 0, size.Y);
        }
    }

    private static void Portcullis(PropBench bench)
    {
        Vector3 size = bench.SizeOr(1.4f, 0.7f, 0.1f);
        int bars = bench.CountOr(5);
        bench.Paint("metal", "#57463f", gloss: 0.3f);
        for (int i = 0; i < bars; i++)
        {
            float x = ((i + 0.5f) / bars - 0.5f) * size.X;
            // The profile starts at radius 0 and height -0.08, which gives each bar a point below
            // the ground line.
            bench.Pen.At(x, 0, 0).Lathe(0, -0.08f, 0.045f, 0, 0.04f, size.Y);
        }
        bench.Pen.At(0, size.Y * 0.35f, 0).Box(size.X / 2, 0.03f, 0.03f, 0.01f);
    }

    /// <summary>Two storeys of arches round a sandy floor, open towards +z.</summary>
    private static void ArenaRing(PropBench bench)
    {
        // Stretching z by 0.8 makes the floor an oval with the same proportions as the ring, 2 by
        // 1.6.
        bench.Paint("sand", "#e8c98e").At(0, 0.02f, -1.1f).Stretch(1, 1, 0.8f).Lathe(1.9f, -0.1f, 1.85f, 0.05f, 0, 0.06f);
        for (int i = 0; i < 15; i++)
        {
            // Fifteen sections run from -190 to 90 degrees in steps of 20. The gap lies between 90
            // and 170 degrees, where x is negative, and the last section stands at x = 0, z = 0.5.
            float angle = i * 20 - 190;
            float x = Angles.Cos(angle) * 2;
            float z = Angles.Sin(angle) * 1.6f - 1.1f;
            for (int storey = 0; storey < 2; storey++)
            {
                float y = 0.5f + storey * 0.95f;
                bench.Paint("wall", "#e3c79c", shade: 0.94f + 0.05f * (i % 2));
                bench.Pen.At(x, y + 0.05f, z).Turn(0, 90 - angle, 0).Box(0.38f, 0.46f, 0.22f, 0.05f);
                // The dark box is 0.015 deeper than the wall on both faces, so it reads as an
                // opening without a hole being cut.
                bench.Paint("dark", "#6d4a42").At(x, y, z).Turn(0, 90 - angle, 0).Box(0.17f, 0.28f, 0.235f, 0.04f);
            }
        }
    }

    private static void CrossedSwords(PropBench bench)
    {
        foreach (int side in new[] { 1, -1 })
        {
            // The offset of 0.02 in z, opposite for each sword, keeps the blades from lying in one
            // plane where they cross.
            bench.Paint("metal", "#e8eef8", gloss: 0.9f).At(0, 0, side * 0.02f).Turn(0, 0, side * 45);
            bench.Pen.Plate(
                0.02f, 0.01f, new Vector2(0.4f, 0.9f), Vector2.Zero,
                -0.05f, -0.2f, 0.05f, -0.2f, 0.045f, 0.36f, 0, 0.46f, -0.045f, 0.36f);
            bench.Paint("trim", "#f5c148", gloss: 0.8f);
            // Guard and grip are placed by hand on the turned blade's axis: at 45 degrees equal
            // steps in x and y follow it downwards. Another angle needs new positions.
            bench.Pen.At(side * 0.16f, -0.16f, side * 0.02f).Turn(0, 0, side * 45).Box(0.12f, 0.03f, 0.03f, 0.01f);
            bench.Pen.At(side * 0.26f, -0.26f, side * 0.02f).Turn(0, 0, side * 45).Box(0.025f, 0.1f, 0.025f, 0.01f);
        }
    }

    private static void ArchedBridge(PropBench bench)
    {
        const int slabs = 13;
        for (int i = 0; i < slabs; i++)
        {
            // Runs from -1 to 1 across the slabs; slab 6 is at 0, the crown, with height 0.32, and
            // the ends are at 0.04.
            float along = i * 2f / (slabs - 1) - 1;
            float height = 0.32f - along * along * 0.28f;
            bench.Paint("stone", "#cfc0a8", shade: 0.98f + bench.About(0.05f));
            // Slabs are 0.44 long and about 0.42 apart, so they overlap. The tilt of up to 12
            // degrees roughly matches the slope of the curve at the ends.
            bench.Pen.At(0, height, along * 2.5f).Turn(along * 12, 0, 0).Box(0.92f, 0.09f, 0.22f, 0.04f);
            foreach (int side in new[] { 1, -1 })
            {
                bench.Paint("stone", "#b8a894", shade: 1 + bench.About(0.05f));
                bench.Pen.At(side * 0.95f, height + 0.17f, along * 2.5f).Turn(along * 12, 0, 0).Box(0.1f, 0.2f, 0.215f, 0.04f);
            }
        }
        foreach ((int x, int z) in new[] { (1, 1), (1, -1), (-1, 1), (-1, -1) })
        {
            bench.Paint("stone", "#cfc0a8").At(x * 0.98f, 0.35f, z * 2.5f).Box(0.17f, 0.45f, 0.17f, 0.05f);
            bench.Paint("light", "#ffd27a", glow: 1).At(x * 0.98f, 0.95f, z * 2.5f).Blob(0.1f, 0.14f, 0.1f, 3);
        }
    }

    /// <summary>The stone body below a flat road, with round arches underneath. Its top is at the ground.</summary>
    private static void BridgeDeck(PropBench bench)
    {
        Vector3 size = bench.SizeOr(28, 1.2f, 9);
        foreach (int side in new[] { 1, -1 })
        {
            // A length of 28 gives 25 stones on each side; the width of each is then fitted so
            // that the row fills the length exactly.
            int stones = (int)(size.X / 1.1f);
            for (int i = 0; i < stones; i++)
            {
                float x = ((i + 0.5f) / stones - 0.5f) * size.X;
                bench.Paint("stone", "#6f6a9a", shade: 1 + bench.About(0.07f));
                bench.Pen.At(x, -size.Y / 2 + 0.04f, side * size.Z / 2).Box(size.X / stones / 2 - 0.01f, size.Y / 2, 0.3f, 0.07f);
                bench.Paint("trim", "#d8b46a", gloss: 0.6f);
                bench.Pen.At(x, 0.03f, side * (size.Z / 2 + 0.08f)).Box(size.X / stones / 2, 0.05f, 0.26f, 0.03f);
            }
        }
        // The core lies 0.14 lower than the facing stones and ends 0.2 short of their centre line,
        // so they hide its edges.
        bench.Paint("stone", "#4f4a78").At(0, -size.Y / 2 - 0.1f, 0).Box(size.X / 2, size.Y / 2, size.Z / 2 - 0.2f, 0.1f);
    }
}
