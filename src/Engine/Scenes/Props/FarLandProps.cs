/*
 * Builds the scenery of the far lands out of simple painted solids. Register files each builder
 * method under a string name in a PropLibrary, and a builder receives a PropBench on which it sets
 * a paint and then draws blobs, boxes, tubes, lathed profiles and sheets with the pen. A paint
 * stays in force for the pen calls after it, so the order of statements decides the colour of a
 * part. Mirrored parts are drawn in loops over side 1 and -1, and scatter comes from the bench's
 * own random source. The builders share a few colours but no changing state; Candle also borrows
 * its flame from CampProps.
 */
using Dravo.Engine.Figures;

namespace Dravo.Engine.Scenes;

/// <summary>What the far lands are known by: the dunes, the deeps, the giants' lawn, the Hush and the star bridge.</summary>
public static class FarLandProps
{
    private const string Wood = "#8a5a3a";
    private const string Gold = "#f2c14e";

    /// <summary>
    /// Bookcase picks from these by the array's length, so colours can be added or removed as long
    /// as one remains and Paint.ParseHex can read it.
    /// </summary>
    private static readonly string[] s_bindings = ["#8a3a44", "#3a5a8a", "#4a7a58", "#b88a3c", "#6a4a8a", "#c8bfa8"];

    /// <summary>
    /// Hands over the methods themselves, so each must keep the shape of taking one PropBench.
    /// Washing alone passes a sway; the rest take the library's default.
    /// </summary>
    public static void Register(PropLibrary library)
    {
        library.Add("sleeping_face", SleepingFace);
        library.Add("great_foot", GreatFoot);
        library.Add("tent", Tent);
        library.Add("kiln", Kiln);
        library.Add("pot", Pot);
        library.Add("drake_oven", DrakeOven);
        library.Add("nest", Nest);
        library.Add("bookcase", Bookcase);
        library.Add("candle", Candle);
        library.Add("hive", Hive);
        library.Add("washing", Washing, sway: 0.004f);
        library.Add("pudding", Pudding);
        library.Add("cheese", Cheese);
        library.Add("winged_cupboard", WingedCupboard);
    }

    /// <summary>Upright and facing +z; whoever places it lays it down.</summary>
    private static void SleepingFace(PropBench bench)
    {
        bench.Paint("stone", "#d9ccb4");
        // AddRough takes no position of its own; it draws where the pen stands. In builders that
        // move the pen first, that At call has to come before it.
        bench.AddRough(Shapes.Blob(new Vector3(1.05f, 1.4f, 1), 2.8f, 9, 0.94f, 0.8f), 0.012f, 50);
        bench.Pen.At(0, -0.02f, 0.98f).Turn(-8, 0, 0).Blob(0.17f, 0.42f, 0.24f, 2.6f, 0.55f, 1.2f);
        bench.Pen.At(0, -0.78f, 0.84f).Turn(24, 0, 0).Blob(0.3f, 0.2f, 0.16f, 2.4f);
        // Ears, brows, lids and lash lines are mirrored by multiplying x, yaw and roll by side.
        // Pitch is left alone, because it is the same on both halves of the face.
        foreach (int side in new[] { 1, -1 })
        {
            bench.Paint("stone", "#d9ccb4", shade: 0.95f);
            bench.Pen.At(side * 1.05f, 0, -0.05f).Turn(0, side * 18, 0).Blob(0.12f, 0.32f, 0.2f, 2.4f);
            bench.Pen.At(side * 0.44f, 0.52f, 0.9f).Turn(-6, side * 14, side * -4).Blob(0.36f, 0.09f, 0.14f, 2.6f);
            bench.Paint("stone", "#d9ccb4", shade: 1.06f);
            bench.Pen.At(side * 0.43f, 0.2f, 0.88f).Turn(0, side * 14, 0).Blob(0.27f, 0.19f, 0.13f, 2.1f);
            bench.Paint("shade", "#7c6250");
            // Four numbers per point: x, y, z and thickness. The height falls from 0.14 to 0.03
            // and climbs again to 0.16, which draws the downward curve of a closed eye.
            bench.Pen.Tube(
                side * 0.17f, 0.14f, 1.01f, 0.022f, side * 0.3f, 0.06f, 1.01f, 0.03f, side * 0.45f, 0.03f, 0.99f, 0.03f,
                side * 0.6f, 0.07f, 0.92f, 0.03f, side * 0.72f, 0.16f, 0.83f, 0.02f);
        }
        bench.Paint("stone", "#d9ccb4", shade: 1.05f).At(0, -0.51f, 0.93f).Blob(0.28f, 0.065f, 0.09f, 2.2f).At(0, -0.62f, 0.9f).Blob(0.23f, 0.07f, 0.09f, 2.2f);
        bench.Paint("shade", "#7c6250").Tube(-0.27f, -0.55f, 0.94f, 0.015f, 0, -0.57f, 1.01f, 0.022f, 0.27f, -0.55f, 0.94f, 0.015f);
        bench.Paint("trim", "#e0b04a", gloss: 0.5f).At(0, 0.86f, 0).Lathe(1.0f, -0.13f, 1.07f, 0, 0.94f, 0.16f);
        // A square box rolled by 45 degrees becomes a diamond on the front of the band. It is
        // drawn by the pen directly, so it keeps the gold trim of the line before.
        bench.Pen.At(0, 0.94f, 1.0f).Turn(-15, 0, 45).Box(0.17f, 0.17f, 0.08f, 0.03f);
    }

    /// <summary>A sole that stands in the ground on its heel.</summary>
    private static void GreatFoot(PropBench bench)
    {
        bench.Paint("stone", "#d9ccb4").At(0, 0.5f, 0);
        bench.AddRough(Shapes.Blob(new Vector3(0.5f, 0.95f, 0.4f), 2.6f, 6, 1.1f, 0.8f), 0.02f, 50);
        for (int i = 0; i < 5; i++)
        {
            // Toes shrink evenly, from 0.21 to 0.11, while their height falls with the square of
            // i: 1.5, 1.475, 1.4, 1.275, 1.1. That gives the row its curve, nearly level at the
            // big toe and steep at the small one.
            float size = 0.21f - i * 0.025f;
            bench.Paint("stone", "#d9ccb4", shade: 1.04f).At(-0.42f + i * 0.22f, 1.5f - i * i * 0.025f, 0.06f).Blob(size * 0.8f, size * 1.2f, size * 1.1f, 2.2f);
        }
    }

    /// <summary>Twelve strips of two colours under a golden ball.</summary>
    private static void Tent(PropBench bench)
    {
        // Degrees per strip. Twelve strips of 30 close the circle, so this and the loop count must
        // change together.
        const float strip = 30;
        for (int i = 0; i < 12; i++)
        {
            string name = i % 2 == 0 ? "cloth" : "white";
            // The half step back centres strip 0 on +z, from -15 to 15 degrees, and lets each
            // strip begin where the one before it ends.
            float from = (i - 0.5f) * strip;
            // Turns a share of the strip's width, 0 to 1, into a point on a circle of the given
            // radius and height. Roof, valance and wall all go through it, so their edges fall on
            // the same angles.
            Vector3 Round(float share, float radius, float height) => new(Angles.Sin(from + share * strip) * radius, height, Angles.Cos(from + share * strip) * radius);
            // The roof runs from radius 0.05 at height 2.5 to radius 1.3 at 1.35. The power below
            // 1 makes it drop fast near the top and flatten outwards: halfway down it is at about
            // 1.75, where a straight slope would be at 1.93.
            bench.Paint(name, i % 2 == 0 ? "#3f8fd0" : "#fff6e6").Sheet(5, 2, (down, across) => Round(across, 0.05f + 1.25f * down, 2.5f - 1.15f * MathF.Pow(down, 0.62f)), 0.02f);
            // The valance hangs 0.14 at the edges of a strip and 0.24 in its middle. The sine is
            // zero at both edges, so neighbouring scallops meet at one height.
            bench.Pen.Sheet(1, 2, (down, across) => Round(across, 1.32f, 1.36f - down * (0.14f + 0.1f * MathF.Sin(across * MathF.PI))), 0.03f);
            // Strip 0 gets a roof but no wall, which leaves a doorway 30 degrees wide facing +z.
            if (i > 0) bench.Paint(name, i % 2 == 0 ? "#3f8fd0" : "#fff6e6", shade: 0.9f).Sheet(1, 2, (down, across) => Round(across, 1.12f + 0.1f * down, 1.4f * (1 - down)), 0.02f);
        }
        // A dark lining just inside the walls, whose radius is 1.12 or more; it is what shows
        // through the doorway.
        bench.Paint("inside", "#5a3a34").Lathe(1.05f, 0, 1.05f, 1.35f);
        bench.Paint("trim", Gold, gloss: 0.8f).At(0, 2.55f, 0).Blob(0.1f, 0.12f, 0.1f, 2);
    }

    /// <summary>A bottle of brick with a fire in its belly.</summary>
    private static void Kiln(PropBench bench)
    {
        bench.Paint("brick", "#b0583c").Lathe(1.5f, -0.1f, 1.52f, 0.5f, 1.42f, 1.3f, 1.05f, 2.3f, 0.66f, 3.1f, 0.5f, 3.9f, 0.62f, 4.0f, 0.6f, 4.15f, 0.42f, 4.15f, 0.4f, 3.8f);
        for (int i = 0; i < 56; i++)
        {
            float yaw = bench.About(180), height = 0.15f + 2.2f * bench.Random.NextSingle();
            // Two straight lines stand in for the lathed wall, split at the bend at height 1.3. At
            // 2.3 the upper one gives 1.04 where the profile has 1.05. If the profile changes,
            // these numbers and the brick's tilt of -4 or -20 have to follow.
            float radius = height < 1.3f ? 1.51f - 0.09f * height : 1.42f - 0.38f * (height - 1.3f);
            bench.Paint("brick", "#b0583c", shade: 1.05f + bench.About(0.22f));
            bench.Pen.At(Angles.Sin(yaw) * radius, height, Angles.Cos(yaw) * radius).Turn(height < 1.3f ? -4 : -20, yaw, 0).Box(0.15f, 0.065f, 0.03f, 0.02f);
        }
        bench.Paint("metal", "#4a3a3c", gloss: 0.3f).At(0, 1.42f, 0).Lathe(1.4f, -0.05f, 1.46f, 0, 1.34f, 0.06f);
        bench.Pen.At(0, 2.5f, 0).Lathe(0.98f, -0.05f, 1.02f, 0, 0.92f, 0.06f);
        bench.Paint("fire", "#ff7a1e", glow: 0.9f).At(0, 0.42f, 1.28f).Blob(0.46f, 0.62f, 0.26f, 3);
        bench.Paint("light", "#ffd25a", glow: 1).At(0, 0.3f, 1.42f).Blob(0.3f, 0.4f, 0.2f, 2.2f);
        for (int i = 0; i < 9; i++)
        {
            // Nine stones from 0 to 180 degrees make the arch over the fire. The fifth, at 90, is
            // the keystone: its turn is angle - 90 = 0, so it stands upright, at height 1.1 and
            // 0.1 further back than the feet.
            float angle = i * 22.5f;
            bench.Paint("stone", "#e0a880", shade: 1 + bench.About(0.08f));
            bench.Pen.At(Angles.Cos(angle) * 0.58f, 0.5f + Angles.Sin(angle) * 0.6f, 1.5f - 0.1f * Angles.Sin(angle)).Turn(0, 0, angle - 90).Box(0.12f, 0.14f, 0.16f, 0.03f);
        }
    }

    private static void Pot(PropBench bench)
    {
        bench.Paint("clay", "#c8704a").Lathe(0.12f, 0, 0.2f, 0.1f, 0.24f, 0.26f);
        // The glaze starts at 0.22, below the clay's upper edge at 0.26, and slightly wider, so no
        // gap shows between them. The last points lead back down inside the neck and give the lip
        // its thickness.
        bench.Paint("glaze", "#3a9ab0", gloss: 0.7f).Lathe(0.25f, 0.22f, 0.22f, 0.38f, 0.11f, 0.48f, 0.15f, 0.56f, 0.1f, 0.55f, 0.08f, 0.46f);
    }

    /// <summary>A hearth in the shape of a head; the fire is its tongue.</summary>
    private static void DrakeOven(PropBench bench)
    {
        bench.Paint("rock", "#6a4c58").At(0, 2.5f, -0.3f);
        bench.AddRough(Shapes.Blob(new Vector3(2.1f, 1.15f, 1.7f), 2.6f, 7, 0.8f, 1.05f), 0.04f, 26);
        bench.Pen.At(0, 2.25f, 1.1f);
        bench.AddRough(Shapes.Blob(new Vector3(1.35f, 0.62f, 1.1f), 2.8f, 6, 0.85f, 1.05f), 0.04f, 26);
        bench.Pen.At(0, 0.1f, 0.7f);
        bench.AddRough(Shapes.Blob(new Vector3(1.75f, 0.5f, 1.6f), 2.8f, 6), 0.05f, 26);
        bench.Paint("fire", "#ff5a14", glow: 0.85f).At(0, 1.1f, 0.1f).Blob(1.55f, 0.95f, 1.2f, 3);
        bench.Paint("light", "#ffb83a", glow: 1).At(0, 0.85f, 0.9f).Blob(0.9f, 0.45f, 0.6f, 2.4f);
        foreach (int side in new[] { 1, -1 })
        {
            bench.Paint("rock", "#6a4c58", shade: 0.9f).At(side * 1.75f, 1.3f, -0.2f);
            bench.AddRough(Shapes.Blob(new Vector3(0.5f, 1.4f, 0.9f), 2.8f, 5), 0.06f, 26);
            bench.Pen.At(side * 0.95f, 3.05f, 0.95f).Turn(-10, side * 20, side * -22).Blob(0.6f, 0.17f, 0.34f, 2.6f);
            bench.Paint("light", "#ffb83a", glow: 1).At(side * 0.95f, 2.78f, 1.08f).Turn(0, side * 20, side * -18).Blob(0.3f, 0.13f, 0.14f, 2.2f);
            // Still in the glowing paint of the eye above, so the nostril shines too.
            bench.Pen.At(side * 0.45f, 2.5f, 2.08f).Blob(0.11f, 0.08f, 0.08f, 2);
            bench.Paint("bone", "#e8d8bc").Tube(side * 1.2f, 3.3f, -0.3f, 0.34f, side * 1.9f, 4.0f, -0.7f, 0.25f, side * 2.2f, 4.8f, -0.9f, 0.15f, side * 2.0f, 5.5f, -0.8f, 0.02f);
            for (int i = 0; i < 3; i++)
            {
                // Upper teeth are turned over to point down from 1.78, and the lower ones stand up
                // from 0.42. The lower row is shifted outwards by 0.2, so x is 0.3, 0.72, 1.14
                // against 0.5, 0.92, 1.34 and the rows interlock. Taking off i * i * 0.2 bends the
                // row back around the muzzle.
                bench.Pen.At(side * (0.3f + i * 0.42f), 1.78f, 1.95f - i * i * 0.2f).Turn(180, 0, 0).Lathe(0.15f, 0, 0.1f, 0.25f, 0, 0.5f - i * 0.05f);
                bench.Pen.At(side * (0.5f + i * 0.42f), 0.42f, 1.95f - i * i * 0.22f).Lathe(0.13f, 0, 0.09f, 0.2f, 0, 0.42f);
            }
        }
    }

    /// <summary>Three eggs on branches.</summary>
    private static void Nest(PropBench bench)
    {
        for (int i = 0; i < 44; i++)
        {
            float yaw = i * 360f / 44, reach = 1.25f + bench.About(0.14f);
            bench.Paint("wood", "#7a5644", shade: 1 + bench.About(0.2f));
            // The branch is lathed upright, and the roll of about 90 degrees lays it along the
            // rim. i % 4 spreads the branches over four levels, from 0.12 to 0.48.
            bench.Pen.At(Angles.Sin(yaw) * reach, 0.12f + i % 4 * 0.12f, Angles.Cos(yaw) * reach).Turn(bench.About(10), yaw + bench.About(26), 90 + bench.About(16));
            bench.Pen.Lathe(0.02f, -0.75f, 0.06f, -0.2f, 0.05f, 0.3f, 0.01f, 0.75f);
        }
        (float X, float Z, float Size)[] eggs = [(-0.62f, 0.16f, 0.95f), (0.6f, 0.24f, 0.88f), (0.02f, -0.4f, 1.1f)];
        foreach ((float x, float z, float size) in eggs)
        {
            // The scale comes first in the product, so it resizes the egg about its own centre and
            // leaves the place in the nest untouched. Swapped, the offsets would be scaled as
            // well.
            bench.Within(Matrix4x4.CreateScale(size) * Matrix4x4.CreateTranslation(x, 0.62f, z), () =>
            {
                bench.Paint("egg", "#f6e2bc", glow: 0.1f).Turn(0, 0, -x * 14).Blob(0.46f, 0.66f, 0.46f, 2.1f, 0.72f);
                bench.Paint("spots", "#e0622e");
                for (int i = 0; i < 7; i++)
                {
                    // Steps of 137 degrees keep the spots from lining up: 0, 137, 274, then 51,
                    // 188 and so on, as they climb from -0.3 to 0.36.
                    float yaw = i * 137, height = -0.3f + i * 0.11f;
                    // Follows the egg's surface: an ellipse whose half height squared is about
                    // 0.44 (0.66 * 0.66), narrowed above the middle. At height -0.3 it gives 0.41,
                    // at 0.36 only 0.32. Heights beyond about 0.66 would put a negative number
                    // under the root and yield NaN.
                    float radius = 0.455f * MathF.Sqrt(1 - height * height / 0.44f) * (1 - MathF.Max(0, height) * 0.42f);
                    bench.Pen.At(Angles.Sin(yaw) * radius, height, Angles.Cos(yaw) * radius).Turn(0, yaw, 0).Blob(0.09f, 0.08f, 0.03f, 2);
                }
            });
        }
    }

    /// <summary>Size: width, height, depth. No two shelves are alike.</summary>
    private static void Bookcase(PropBench bench)
    {
        Vector3 size = bench.SizeOr(2.2f, 3.6f, 0.5f);
        // At least two rows, which also keeps the next division away from zero for very low cases.
        // The default height of 3.6 gives 5 rows, 0.67 apart.
        int rows = Math.Max(2, (int)(size.Y / 0.62f));
        float step = (size.Y - 0.25f) / rows;
        bench.Paint("wood", Wood, shade: 0.6f).At(0, size.Y / 2, -size.Z * 0.4f).Box(size.X / 2, size.Y / 2, size.Z * 0.1f);
        foreach (int side in new[] { 1, -1 }) bench.Paint("wood", Wood).At(side * size.X / 2, size.Y / 2, 0).Box(0.07f, size.Y / 2, size.Z / 2);
        bench.Pen.At(0, size.Y, 0).Box(size.X / 2 + 0.16f, 0.08f, size.Z / 2 + 0.1f, 0.04f);
        for (int row = 0; row < rows; row++)
        {
            float floor = 0.16f + row * step;
            bench.Paint("wood", Wood).At(0, floor - 0.05f, 0).Box(size.X / 2, 0.04f, size.Z / 2);
            float x = -size.X / 2 + 0.1f;
            // Books are at most 0.2 wide and the side board reaches 0.07 inwards, so stopping 0.28
            // before the edge keeps the last book clear of it. A case 0.38 wide or less gets no
            // books.
            while (x < size.X / 2 - 0.28f)
            {
                float width = 0.1f + 0.1f * bench.Random.NextSingle(), height = step * (0.6f + 0.26f * bench.Random.NextSingle());
                // One draw in seven leaves the place empty. x still moves on by the width below,
                // and that is what makes the gap.
                if (bench.Random.Next(7) > 0) // somebody reads the others
                {
                    Vector3 binding = Figures.Paint.ParseHex(s_bindings[bench.Random.Next(s_bindings.Length)]);
                    bench.Paint(binding * (1 + bench.About(0.12f))).At(x + width / 2, floor + height / 2, size.Z * 0.12f).Turn(0, 0, bench.Random.Next(6) == 0 ? -9 : 0);
                    // Boxes take half sizes. The 0.008 taken off each side leaves a thin gap
                    // between neighbours.
                    bench.Pen.Box(width / 2 - 0.008f, height / 2, size.Z * 0.3f, 0.015f);
                }
                x += width;
            }
        }
    }

    /// <summary>Size: thickness, height.</summary>
    private static void Candle(PropBench bench)
    {
        Vector3 size = bench.SizeOr(0.3f, 1, 0.3f);
        float radius = size.X / 2;
        bench.Paint("metal", "#c8a45a", gloss: 0.6f).Lathe(radius * 1.9f, 0, radius * 2, radius * 0.3f, radius * 1.2f, radius * 0.36f);
        // The last two points dip from the rim to the axis, so the wax has a shallow hollow under
        // the flame.
        bench.Paint("wax", "#f6ead0", glow: 0.12f).Lathe(radius * 1.04f, 0, radius, size.Y * 0.5f, radius * 0.96f, size.Y, radius * 0.5f, size.Y * 0.985f, 0, size.Y * 0.98f);
        for (int i = 0; i < 3; i++)
        {
            float yaw = i * 120 + bench.About(30), down = size.Y * (0.15f + 0.3f * bench.Random.NextSingle());
            // Each run of wax hangs from the rim over 15 to 45 percent of the height. The extra
            // radius * 0.1 lifts its end slightly over the edge, so it seems to spill from the
            // top.
            bench.Pen.At(Angles.Sin(yaw) * radius * 0.93f, size.Y - down / 2, Angles.Cos(yaw) * radius * 0.93f).Blob(radius * 0.24f, down / 2 + radius * 0.1f, radius * 0.24f, 2.4f);
        }
        // Scales the flame with the candle and then lifts it to the top. Radius 0.17 takes it at
        // its own size; the default radius of 0.15 shrinks it to about 0.88.
        bench.Within(Matrix4x4.CreateScale(radius / 0.17f) * Matrix4x4.CreateTranslation(0, size.Y, 0), () => CampProps.AddFlame(bench, 0.02f, 1));
    }

    /// <summary>Ropes of straw, one on the other, with honey running out of the door.</summary>
    private static void Hive(PropBench bench)
    {
        const int ropes = 9;
        for (int i = 0; i < ropes; i++)
        {
            // The cast is needed: whole-number division would give 0 for each rope, and a straight
            // cylinder. The radius shrinks from 1.1 to about 0.56 at the ninth rope, and 0.94
            // keeps the root above zero.
            float up = i / (float)ropes, radius = 1.1f * MathF.Sqrt(1 - up * up * 0.94f);
            bench.Paint("straw", "#f4bc5c", glow: 0.1f, shade: 0.94f + 0.1f * (i % 2));
            // Ropes sit 0.24 apart but are 0.29 high, so each overlaps the next and no gap shows.
            // The spacing doesn't depend on the count, so another number of ropes also means
            // moving the knob at 2.3.
            bench.Pen.At(0, 0.13f + i * 0.24f, 0).Lathe(radius * 0.9f, -0.14f, radius + 0.03f, -0.07f, radius + 0.06f, 0, radius + 0.03f, 0.07f, radius * 0.82f, 0.15f, 0, 0.15f);
        }
        bench.Pen.At(0, 2.3f, 0).Blob(0.2f, 0.16f, 0.2f, 2);
        bench.Paint("dark", "#4a2c1c").At(0, 0.62f, 1.04f).Blob(0.34f, 0.36f, 0.14f, 2.2f);
        bench.Paint("honey", "#ffb21e", gloss: 0.8f, glow: 0.35f).At(0, 0.36f, 1.12f).Blob(0.3f, 0.14f, 0.12f, 2.2f);
        bench.Pen.Tube(-0.12f, 0.36f, 1.18f, 0.09f, -0.15f, 0.08f, 1.24f, 0.1f, -0.1f, 0, 1.5f, 0.13f).Tube(0.13f, 0.36f, 1.18f, 0.07f, 0.15f, 0.18f, 1.22f, 0.09f);
    }

    /// <summary>A line between two poles, and a shirt on it.</summary>
    private static void Washing(PropBench bench)
    {
        foreach (int side in new[] { 1, -1 })
        {
            // A lean of 4 degrees brings the pole in by about 0.2 at height 2.95, which is why the
            // rope starts at 1.9 and not at 2.1.
            bench.Paint("wood", Wood).At(side * 2.1f, 0, 0).Turn(0, 0, side * 4).Lathe(0.1f, -0.2f, 0.07f, 3.1f, 0, 3.15f);
            bench.Paint("rope", "#d8c8a4").Tube(side * 1.9f, 2.95f, 0, 0.025f, side * 0.9f, 2.72f, 0, 0.025f, 0, 2.66f, 0, 0.025f);
            bench.Paint("wood", Wood, shade: 1.3f).At(side * 0.72f, 2.68f, 0.03f).Box(0.035f, 0.12f, 0.05f, 0.01f);
        }
        // The outline is given as x, y pairs around the shirt; the point at 0, 0.8 between the two
        // shoulders cuts the neck. Patch and buttons are placed separately, so they have to move
        // with the cloth.
        bench.Paint("cloth", "#f8f0e0", glow: 0.2f).At(0, 1.75f, 0).Turn(5, 0, 0).Plate(
            0.05f, 0.08f, new Vector2(0.92f), Vector2.Zero,
            -0.62f, -1.15f, 0.62f, -1.15f, 0.6f, 0.2f, 1.2f, -0.12f, 1.42f, 0.34f, 0.74f, 0.94f, 0.26f, 0.96f,
            0, 0.8f, -0.26f, 0.96f, -0.74f, 0.94f, -1.42f, 0.34f, -1.2f, -0.12f, -0.6f, 0.2f);
        bench.Paint("patch", "#4a7ac0").At(0.3f, 1.2f, 0.2f).Turn(5, 0, 12).Box(0.2f, 0.2f, 0.03f, 0.02f);
        for (int i = 0; i < 3; i++) bench.Pen.At(0, 2.2f - i * 0.4f, 0.16f - i * 0.02f).Turn(90, 0, 0).Lathe(0, -0.02f, 0.06f, -0.02f, 0.06f, 0.02f, 0, 0.02f);
    }

    private static void Pudding(PropBench bench)
    {
        bench.Paint("plate", "#f4f0ff", gloss: 0.5f).Lathe(0.5f, 0, 1.25f, 0.1f, 1.28f, 0.15f, 0, 0.12f);
        bench.Paint("pudding", "#f0c07a", gloss: 0.4f).Lathe(1, 0.12f, 1.02f, 0.25f, 0.76f, 1.1f, 0.66f, 1.2f, 0, 1.22f);
        bench.Paint("sauce", "#b8482e", gloss: 0.7f).At(0, 1.12f, 0).Lathe(0.79f, -0.08f, 0.76f, 0.1f, 0.6f, 0.17f, 0, 0.18f);
        for (int i = 0; i < 9; i++)
        {
            float yaw = i * 40, down = 0.12f + 0.3f * bench.Random.NextSingle();
            // Nine drips, 40 degrees apart. down is used as a half height, so a drip reaches down
            // / 2 above 1.02 and its upper end joins the sauce.
            bench.Pen.At(Angles.Sin(yaw) * 0.81f, 1.02f - down / 2, Angles.Cos(yaw) * 0.81f).Blob(0.13f, down, 0.09f, 2.3f);
        }
        bench.Paint("cream", "#fff8ec").At(0, 1.28f, 0).Lathe(0.42f, 0, 0.4f, 0.12f, 0.26f, 0.18f, 0.26f, 0.26f, 0.1f, 0.36f, 0, 0.42f);
        bench.Paint("cherry", "#e02a44", gloss: 0.8f).At(0, 1.76f, 0).Blob(0.16f, 0.16f, 0.16f, 2);
    }

    private static void Cheese(PropBench bench)
    {
        bench.Paint("cheese", "#ffcf4a").At(0, 0.5f, 0).Turn(90, 0, 0).Plate(0.5f, 0, Vector2.One, new Vector2(0, 0.1f), -1.5f, -0.3f, 1.3f, -0.8f, 1.5f, 0.1f, 1.2f, 0.9f);
        bench.Paint("hole", "#d8962a");
        (float X, float Y, float Size)[] holes = [(-0.7f, 0.55f, 0.13f), (-0.1f, 0.32f, 0.18f), (0.3f, 0.72f, 0.14f), (0.75f, 0.4f, 0.2f)];
        // z rises by 0.18 per unit of x, the slope of a 10 degree turn, so the flat holes lie
        // along one slanting line. Change the slope and the turn together.
        foreach ((float x, float y, float size) in holes) bench.Pen.At(x, y, 0.57f + x * 0.18f).Turn(0, -10, 0).Blob(size, size, 0.02f, 2);
    }

    private static void WingedCupboard(PropBench bench)
    {
        bench.Paint("wood", "#b07a8a").At(0, 0.9f, 0).Box(0.62f, 0.9f, 0.36f, 0.05f).At(0, 1.84f, 0).Box(0.72f, 0.08f, 0.44f, 0.04f);
        foreach (int side in new[] { 1, -1 })
        {
            // The doors end 0.04 from the middle, leaving a slit of 0.08. Their faces come to z
            // 0.39, and the knobs at 0.42 reach back into them.
            bench.Paint("door", "#e0b4b8").At(side * 0.29f, 0.9f, 0.36f).Box(0.25f, 0.76f, 0.03f, 0.02f);
            bench.Paint("trim", Gold, gloss: 0.8f).At(side * 0.1f, 0.95f, 0.42f).Blob(0.045f, 0.045f, 0.045f, 2);
            for (int i = 0; i < 5; i++)
            {
                bench.Paint("wing", "#fff4fa", shade: 1 - i * 0.03f);
                // Five feathers make a fan: the roll goes from -40 to -108 degrees, past level,
                // while length drops from 0.72 to 0.44. Each sits 0.03 behind the one before, so
                // they don't share a plane.
                bench.Pen.At(side * (0.95f + i * 0.1f), 1.5f - i * 0.16f, -0.1f - i * 0.03f).Turn(0, 0, side * (-40 - i * 17)).Blob(0.14f, 0.72f - i * 0.07f, 0.05f, 2.2f, 1.2f, 0.7f);
            }
        }
    }
}
