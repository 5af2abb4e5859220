/*
 * Builds hair for a figure's head as named recipes in a parts library. Register pairs each name
 * with a lambda that goes through Style, which enters the head's frame, selects the "hair" paint
 * and runs one sculpting method. The sculpting methods draw with the bench's shared pen, whose
 * paint carries over from shape to shape, so a method that switches to "trim" does it last or
 * repaints before drawing more hair. Cap and Fringe are the pieces the styles share. Here +y
 * points to the crown and +z to the face.
 */
namespace Dravo.Engine.Figures;

/// <summary>Hair styles. Most are a cap over the skull, a fringe of locks, and one big shape for the silhouette.</summary>
public static class HairParts
{
    public static void Register(PartLibrary library)
    {
        library.Add("hair_short", bench => Style(bench, Short));
        library.Add("hair_spiky", bench => Style(bench, Spiky));
        library.Add("hair_bob", bench => Style(bench, Bob));
        library.Add("hair_long", bench => Style(bench, Long));
        library.Add("hair_ponytail", bench => Style(bench, Ponytail));
        library.Add("hair_topknot", bench => Style(bench, Topknot));
        library.Add("hair_twin_tails", bench => Style(bench, TwinTails));
        library.Add("hair_cloud", bench => Style(bench, Cloud));
        library.Add("hair_mohawk", bench => Style(bench, Mohawk));
        library.Add("hair_swept", bench => Style(bench, Swept));
        library.Add("hair_fringe", bench => Style(bench, pen => Fringe(pen, 5, 44, 16, 0.12f, 0.15f)));
        library.Add("braid", bench => Style(bench, pen => Braid(pen, 1)));
        library.Add("braids", bench => Style(bench, pen => Workbench.OnBothSides(side => Braid(pen, side))));
    }

    /// <summary>
    /// The paint is chosen inside the head callback and before sculpt runs, because Cap and Fringe
    /// pick no paint of their own.
    /// </summary>
    private static void Style(Workbench bench, Action<Sculptor> sculpt)
    {
        bench.OnHead(() =>
        {
            bench.Pen.Paint("hair");
            sculpt(bench.Pen);
        });
    }

    /// <summary>
    /// Callers keep front smaller than side and side smaller than back, for example 48, 88 and 118
    /// for the short style.
    /// </summary>
    private static void Cap(Sculptor pen, float front = 52, float side = 98, float back = 134)
    {
        pen.At(0, 0.015f, -0.02f).Dome(0.358f, 0.362f, 0.352f, front, side, back, 0.1f);
    }

    /// <param name="spread">Reach to each side, in degrees from the middle of the forehead.</param>
    private static void Fringe(Sculptor pen, int count, float spread, float sweep, float length, float height)
    {
        // Needs a count of at least 2: with 1 the share below would be 0 / 0, which is NaN and
        // would spoil the position and angles.
        for (int i = 0; i < count; i++)
        {
            float share = i / (count - 1f);
            // Maps share 0..1 to -spread..spread, so 5 locks over 44 degrees stand at -44, -22, 0,
            // 22 and 44.
            float yaw = spread * (share * 2 - 1);
            // MathF.Sin takes radians, unlike Angles.Sin, and serves here as a repeatable
            // unevenness of up to a quarter either way. A length of 0.12 gives about 0.12, 0.142,
            // 0.09, 0.137 and 0.127.
            float lockLength = length * (1 + 0.25f * MathF.Sin(i * 2.3f));
            pen.At(Angles.Sin(yaw) * 0.315f, height - lockLength * 0.25f, Angles.Cos(yaw) * 0.305f - 0.005f);
            // The roll runs from sweep + 13 at the first lock to sweep - 13 at the last, so the
            // locks fan out instead of lying parallel.
            pen.Turn(-14, yaw, sweep + (share - 0.5f) * -26).Blob(0.082f, lockLength, 0.045f, 2.3f, 1.1f, 0.12f);
        }
    }

    private static void Short(Sculptor pen)
    {
        Cap(pen, 48, 88, 118);
        Fringe(pen, 5, 52, 18, 0.12f, 0.22f);
    }

    /// <summary>A mane of curved cones that grow out of the scalp and sweep back.</summary>
    private static void Spiky(Sculptor pen)
    {
        Cap(pen, 52, 92, 125);
        (float Yaw, float Rise, float Length)[] spikes =
        [
            (0, 62, 0.30f), (-36, 54, 0.27f), (36, 54, 0.27f), (-68, 40, 0.26f), (68, 40, 0.26f), (0, 88, 0.38f),
            (-100, 62, 0.33f), (100, 62, 0.33f), (180, 60, 0.38f), (-125, 30, 0.32f), (125, 30, 0.32f), (180, 26, 0.36f),
        ];
        foreach ((float yaw, float rise, float length) in spikes)
        {
            // Unit vector from two angles: yaw 0 faces forward and 180 backward, while rise lifts
            // it from the horizon towards the crown at 90.
            Vector3 outward = new Vector3(
                Angles.Sin(yaw) * Angles.Cos(rise), Angles.Sin(rise), Angles.Cos(yaw) * Angles.Cos(rise));
            // Roots start 0.28 from the middle, inside the cap's radius of about 0.36, so the
            // thick ends stay buried.
            Vector3 root = outward * 0.28f + new Vector3(0, 0.02f, -0.03f);
            Vector3 middle = root + Vector3.Normalize(outward + new Vector3(0, 0.25f, -0.25f)) * length * 0.5f;
            // The pull of -1 on z outweighs the forward part of any direction, so even the spike
            // over the forehead (yaw 0, rise 62) leans forward first and ends pointing back.
            Vector3 tip = middle + Vector3.Normalize(outward + new Vector3(0, 0.35f, -1)) * length * 0.62f;
            pen.Tube([new Vector4(root, 0.125f), new Vector4(middle, 0.09f), new Vector4(tip, 0.004f)]);
        }
        Fringe(pen, 5, 52, 14, 0.13f, 0.24f);
    }

    private static void Bob(Sculptor pen)
    {
        Cap(pen, 50, 104, 138);
        Fringe(pen, 6, 60, -16, 0.14f, 0.2f);
        Workbench.OnBothSides(side => pen.At(side * 0.315f, -0.11f, 0.07f).Turn(0, side * 60, side * -4).Lock(0.11f, 0.21f));
    }

    private static void Long(Sculptor pen)
    {
        // Starts from the whole bob, so a change to Bob's cap, fringe or side locks alters this
        // style too.
        Bob(pen);
        pen.At(0, -0.26f, -0.26f).Turn(8, 0, 0).Blob(0.32f, 0.42f, 0.14f, 2.4f, 1.0f, 0.6f);
        Workbench.OnBothSides(side => pen.At(side * 0.3f, -0.25f, 0.02f).Turn(0, side * 70, side * -3).Lock(0.11f, 0.32f));
    }

    private static void Ponytail(Sculptor pen)
    {
        Cap(pen, 46, 92, 126);
        Fringe(pen, 5, 50, -18, 0.13f, 0.22f);
        pen.Tube(
            0, 0.26f, -0.24f, 0.07f, 0, 0.42f, -0.42f, 0.13f, 0, 0.28f, -0.66f, 0.15f,
            0, -0.06f, -0.72f, 0.11f, 0, -0.38f, -0.64f, 0.01f);
        // The tie sits about a third of the way from the tail's first point to its second, and the
        // tilt of -45 lines its axis up with that rising stretch. Move it along if those points
        // change.
        pen.Paint("trim").At(0, 0.31f, -0.30f).Turn(-45, 0, 0).Lathe(0.07f, -0.03f, 0.095f, 0, 0.07f, 0.03f);
    }

    private static void Topknot(Sculptor pen)
    {
        Cap(pen, 44, 82, 112);
        pen.At(0, 0.42f, -0.06f).Blob(0.12f, 0.12f, 0.12f, 2.2f);
        pen.At(0, 0.5f, -0.18f).Turn(-50, 0, 0).Lock(0.08f, 0.16f);
        pen.Paint("trim").At(0, 0.35f, -0.05f).Lathe(0.08f, -0.03f, 0.1f, 0, 0.08f, 0.03f);
    }

    private static void TwinTails(Sculptor pen)
    {
        Cap(pen, 48, 98, 130);
        Fringe(pen, 6, 58, 8, 0.13f, 0.2f);
        Workbench.OnBothSides(side =>
        {
            // Hair is painted again for each side because the tie below leaves the pen on "trim".
            pen.Paint("hair").Tube(
                side * 0.28f, 0.16f, -0.06f, 0.06f, side * 0.46f, 0.22f, -0.08f, 0.11f, side * 0.58f, 0.0f, -0.08f, 0.13f,
                side * 0.56f, -0.3f, -0.05f, 0.09f, side * 0.64f, -0.52f, -0.02f, 0.01f);
            pen.Paint("trim").At(side * 0.35f, 0.19f, -0.07f).Blob(0.05f, 0.08f, 0.08f, 2.4f);
        });
    }

    private static void Cloud(Sculptor pen)
    {
        Cap(pen, 46, 96, 130);
        // Rise falls from about 0.96 to -0.11 over the 15 steps. It must stay within -1..1, or the
        // square root for ring becomes NaN.
        for (int i = 0; i < 15; i++)
        {
            // Spread evenly round the upper back of the head.
            float rise = 1 - (i + 0.5f) / 15 * 1.15f;
            // 137.5 degrees is close to the golden angle, so successive puffs don't line up in
            // columns.
            float around = i * 137.5f;
            float ring = MathF.Sqrt(1 - rise * rise);
            Vector3 place = new Vector3(Angles.Sin(around) * ring * 0.36f, 0.1f + rise * 0.34f, -0.1f + Angles.Cos(around) * ring * 0.3f);
            // Drops puffs that are both far forward and low, where they would cover the face. With
            // these numbers steps 8 and 13 are left out and 13 puffs remain.
            if (place.Z < 0.12f || place.Y > 0.22f)
            {
                pen.At(place).Blob(0.17f, 0.16f, 0.17f, 2);
            }
        }
    }

    private static void Mohawk(Sculptor pen)
    {
        for (int i = 0; i < 7; i++)
        {
            // Angle from the crown, positive towards the nape: from -28 above the forehead to 122
            // low at the back.
            float back = -28 + i * 25;
            // The third tuft is the longest at 0.21, and the last shrinks to 0.162.
            float length = 0.21f - 0.012f * MathF.Abs(i - 2);
            // A turn of -back alone would stand each tuft straight out from the skull; the further
            // 14 degrees lean it backwards.
            pen.At(0, Angles.Cos(back) * 0.36f, -Angles.Sin(back) * 0.35f).Turn(-back - 14, 0, 0);
            pen.Blob(0.06f, length, 0.11f, 2.2f, 0.2f, 1.1f);
        }
    }

    private static void Swept(Sculptor pen)
    {
        Cap(pen, 44, 88, 122);
        for (int i = -2; i <= 2; i++)
        {
            // Five strands side by side that spread as they run back, the outer ones from x 0.24
            // to 0.34.
            pen.Tube(
                i * 0.12f, 0.24f, 0.2f, 0.07f, i * 0.14f, 0.42f, 0.06f, 0.11f,
                i * 0.15f, 0.40f, -0.26f, 0.09f, i * 0.17f, 0.26f, -0.52f, 0.005f);
        }
    }

    private static void Braid(Sculptor pen, int side)
    {
        // Sets its own paint, since the "trim" tie at the end would otherwise colour the second
        // braid when both sides are made.
        pen.Paint("hair");
        for (int i = 0; i < 5; i++)
        {
            // The roll alternates between -10 and 10 degrees for a plaited look, while the beads
            // step down, drift outwards and shrink from 0.075 to 0.055.
            pen.At(side * (0.22f + 0.02f * i), -0.18f - i * 0.105f, 0.17f - 0.01f * i).Turn(0, 0, i % 2 * 20 - 10);
            pen.Blob(0.075f - i * 0.005f, 0.07f, 0.068f, 2.2f);
        }
        // Continues the outward drift: the last bead is at x 0.30, the tie at 0.32.
        pen.Paint("trim").At(side * 0.32f, -0.69f, 0.13f).Blob(0.05f, 0.035f, 0.05f, 2);
    }
}
