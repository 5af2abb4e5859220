/*
 * Builds the gear of spell casters and adds it to the parts library under the Cast weapon style.
 * The private Register wraps a pen-only method so that it draws in the frame of whichever hand
 * holds it; Tome is added directly because it handles the bench and side itself. Pole and Crystal
 * are shared pieces, and their callers rely on the heights they use and on the paint they leave
 * selected. The origin is at the hand and y runs up the shaft.
 */
namespace Dravo.Engine.Figures;

/// <summary>Staffs, wands and books: upright in the hand, with the light at the top.</summary>
public static class MagicGear
{
    public static void Register(PartLibrary library)
    {
        Register(library, "staff", Staff);
        Register(library, "sun_staff", SunStaff);
        Register(library, "crozier", Crozier);
        Register(library, "ice_staff", IceStaff);
        Register(library, "leaf_staff", LeafStaff);
        Register(library, "skull_wand", SkullWand);
        Register(library, "flame", Flame);
        library.AddGear("tome", WeaponStyle.Cast, Tome);
    }

    /// <summary>
    /// The side only selects the hand. It isn't passed to sculpt, so these pieces are drawn alike
    /// for left and right.
    /// </summary>
    private static void Register(PartLibrary library, string name, Action<Sculptor> sculpt)
    {
        library.AddGear(name, WeaponStyle.Cast, (bench, side) => bench.InHand(side, () => sculpt(bench.Pen)));
    }

    /// <summary>
    /// Callers build their heads to meet top, so the two heights must change together. The pen is
    /// left on "trim".
    /// </summary>
    private static void Pole(Sculptor pen, string paint, float top)
    {
        pen.Paint(paint).Tube(0.02f, -0.66f, 0, 0.028f, 0, -0.1f, 0, 0.036f, 0, top, 0, 0.036f);
        // The collar is wider than the shaft and surrounds its upper end, which hides the joint
        // with the head.
        pen.Paint("trim").At(0, top, 0).Lathe(0.035f, -0.06f, 0.07f, -0.03f, 0.045f, 0.03f);
    }

    private static void Staff(Sculptor pen)
    {
        Pole(pen, "wood", 0.66f);
        pen.Paint("wood").Tube(0, 0.66f, 0, 0.045f, 0.17f, 0.78f, 0, 0.042f, 0.2f, 0.98f, 0, 0.034f, 0.09f, 1.12f, 0, 0.012f);
        // The shorter second prong begins at the same point and thickness as the first, so the two
        // read as one fork round the crystal.
        pen.Tube(0, 0.66f, 0, 0.045f, -0.14f, 0.78f, 0, 0.036f, -0.17f, 0.95f, 0, 0.012f);
        Crystal(pen, 0.92f, 1);
    }

    private static void Crystal(Sculptor pen, float height, float scale)
    {
        // Scales width and height but not depth, about the crystal's own origin. At scale 1.5 and
        // height 0.92 it spans 0.65 to 1.25, so its lower point just reaches a pole top of 0.66.
        pen.Paint("glow").At(0.01f, height, 0).Stretch(scale, scale, 1);
        pen.Plate(
            0.09f, 0.02f, new Vector2(0.35f, 0.5f), Vector2.Zero,
            -0.09f, -0.04f, 0, -0.18f, 0.09f, -0.04f, 0.09f, 0.06f, 0, 0.22f, -0.09f, 0.06f);
    }

    private static void SunStaff(Sculptor pen)
    {
        Pole(pen, "second", 0.66f);
        // Moves the origin to the sun's centre, so ring, rays and core are all measured from
        // there.
        pen.Within(Matrix4x4.CreateTranslation(0, 0.9f, 0), () =>
        {
            pen.Paint("trim").Tube(Rings.Upright(0.18f, 0.032f, 14));
            for (int i = 0; i < 8; i++)
            {
                float roll = i * 45;
                pen.At(Angles.Sin(roll) * 0.22f, Angles.Cos(roll) * 0.22f, 0).Turn(0, 0, -roll);
                // Cones alternate between long and short. Their bases sit at 0.22 - 0.03 = 0.19
                // from the centre, sunk into the ring.
                pen.Lathe(0.045f, -0.03f, 0, i % 2 == 0 ? 0.16f : 0.09f);
            }
            pen.Paint("glow").Blob(0.11f, 0.11f, 0.08f, 2);
        });
    }

    private static void Crozier(Sculptor pen)
    {
        Pole(pen, "trim", 0.62f);
        Vector4[] hook = new Vector4[12];
        for (int i = 0; i < hook.Length; i++)
        {
            // Twelve points at 34 degrees make 374 degrees, slightly more than a full turn, while
            // the shrinking radius winds them inwards. The first, at -90 with radius 0.22, lands
            // at x 0 and y 0.82, straight above the pole.
            float turn = -90 + i * 34;
            float radius = 0.22f - i * 0.013f;
            hook[i] = new Vector4(-0.22f - Angles.Sin(turn) * radius, 0.82f + Angles.Cos(turn) * radius, 0, 0.045f - i * 0.0015f);
        }
        // The extra first point lies inside the pole's collar and matches the hook's starting
        // thickness; without it the hook would float above the pole.
        pen.Paint("trim").Tube([new Vector4(0, 0.6f, 0, 0.045f), .. hook]);
        pen.Paint("glow").At(-0.22f, 0.84f, 0).Blob(0.07f, 0.07f, 0.06f, 2);
    }

    private static void IceStaff(Sculptor pen)
    {
        Pole(pen, "metal", 0.66f);
        Crystal(pen, 0.92f, 1.5f);
        // The two side shards set no paint and depend on Crystal having left "glow" selected.
        Workbench.OnBothSides(side =>
        {
            pen.At(side * 0.13f, 0.80f, 0).Turn(0, 0, side * -38);
            pen.Plate(0.05f, 0.02f, new Vector2(0.4f), new Vector2(0, 0.08f), -0.045f, 0, 0.045f, 0, 0.05f, 0.1f, 0, 0.26f, -0.05f, 0.1f);
        });
    }

    private static void LeafStaff(Sculptor pen)
    {
        // Draws its own crooked shaft instead of calling Pole.
        pen.Paint("wood").Tube(
            0.03f, -0.66f, 0, 0.03f, -0.02f, -0.1f, 0, 0.04f, 0.03f, 0.5f, 0, 0.045f, -0.05f, 0.85f, 0, 0.05f, 0.12f, 1.08f, 0, 0.02f);
        pen.Tube(0, 0.62f, 0, 0.035f, 0.2f, 0.8f, 0.02f, 0.015f);
        (float X, float Y)[] leaves = [(0.14f, 1.1f), (0.22f, 0.84f), (-0.12f, 0.98f), (0.03f, 1.2f), (-0.17f, 0.76f), (0.26f, 1.02f)];
        for (int i = 0; i < leaves.Length; i++)
        {
            // The first and fourth leaves take "plume", the rest "hood". Turning by multiples of
            // the index keeps equal blobs from looking like copies.
            pen.Paint(i % 3 == 0 ? "plume" : "hood").At(leaves[i].X, leaves[i].Y, 0).Turn(i * 40, 0, i * 50).Blob(0.13f, 0.10f,
                0.08f, 2.1f, 0.6f);
        }
        pen.Paint("glow").At(0.04f, 0.98f, 0).Blob(0.065f, 0.065f, 0.065f, 2);
    }

    private static void SkullWand(Sculptor pen)
    {
        pen.Paint("wood").Lathe(0.028f, -0.4f, 0.036f, 0.55f);
        pen.Paint("bone").At(0, 0.66f, 0).Blob(0.14f, 0.15f, 0.14f, 2.3f, 1, 0.72f);
        pen.Paint("glow");
        Workbench.OnBothSides(side =>
        {
            // Has to be set for each side, since the horn that follows changes the paint.
            pen.Paint("glow").At(side * 0.055f, 0.66f, 0.12f).Blob(0.036f, 0.042f, 0.035f, 2);
            pen.Paint("horn").Tube(side * 0.09f, 0.74f, 0, 0.04f, side * 0.2f, 0.88f, 0, 0.03f, side * 0.17f, 1.04f, 0.04f, 0.004f);
        });
    }

    /// <summary>A flame that floats over the open hand.</summary>
    private static void Flame(Sculptor pen)
    {
        // The profile begins at 0.12 above the hand, which leaves the gap beneath the flame. The
        // look is a changed copy of "glow".
        pen.Paint(pen.Look("glow") with { Outline = 0.5f }).BentLathe(new Vector2(-0.08f, 0.04f), 0, 0.12f, 0.12f, 0.2f, 0.14f,
            0.3f, 0.08f, 0.46f, 0, 0.66f);
        pen.Paint(pen.Look("#fff2b0") with { Glow = 1, Outline = 0 }).At(-0.02f, 0, 0.02f).Lathe(0, 0.15f, 0.075f, 0.22f, 0.08f,
            0.28f, 0, 0.44f);
        // Asks for "glow" afresh, so the spark has neither the halved outline nor the core's
        // settings.
        pen.Paint(pen.Look("glow")).At(0.13f, 0.5f, 0).Blob(0.03f, 0.045f, 0.03f, 2);
    }

    private static void Tome(Workbench bench, Side side)
    {
        bench.InHand(side, () =>
        {
            Sculptor pen = bench.Pen;
            // Turns the book first and then moves it beside the hand, so its covers face along the
            // hand's x axis and its page edge points forward.
            Matrix4x4 frame = Angles.ToMatrix(new Vector3(0, -90, 0)) * Matrix4x4.CreateTranslation(-0.085f, 0.12f, 0);
            pen.Within(frame, () =>
            {
                pen.Paint("plume").Box(0.18f, 0.23f, 0.065f, 0.03f);
                // Shifted by 0.012, the pages reach 0.19 on one side, past the cover's 0.18, but
                // stop at 0.166 on the other, which stays closed as the spine.
                pen.Paint("white").At(0.012f, 0, 0).Box(0.178f, 0.21f, 0.05f, 0.01f);
                pen.Paint("trim").At(0, 0, 0.067f).Turn(0, 0, 45).Box(0.065f, 0.065f, 0.015f);
                pen.At(0, 0, -0.067f).Turn(0, 0, 45).Box(0.065f, 0.065f, 0.015f);
            });
        });
    }
}
