/*
 * Builds striking weapons and adds them to the parts library under the Melee weapon style. The
 * private Register wraps each pen-only method so that it draws in the frame of the holding hand,
 * with the grip near the origin. Sword, Shaft and AxeBlade are shared pieces with sizes as
 * parameters; the other methods add heads, edges and ornaments round them. The pen's paint carries
 * over, and Shaft ends on "trim", so a caller picks its paint before the next shape. Flat blades
 * are outlines of x, y pairs passed to Plate.
 */
namespace Dravo.Engine.Figures;

/// <summary>Weapons that strike. In their frame y runs along the weapon and -x is the cutting edge.</summary>
public static class MeleeGear
{
    public static void Register(PartLibrary library)
    {
        Register(library, "sword", pen => Sword(pen, 0.82f, 0.09f));
        Register(library, "greatsword", Greatsword);
        Register(library, "saber", Saber);
        Register(library, "cleaver", Cleaver);
        Register(library, "dagger", Dagger);
        Register(library, "claws", Claws);
        Register(library, "axe", Axe);
        Register(library, "great_axe", GreatAxe);
        Register(library, "mace", Mace);
        Register(library, "hammer", Hammer);
        Register(library, "club", Club);
        Register(library, "spear", Spear);
        Register(library, "trident", Trident);
        Register(library, "scythe", Scythe);
    }

    /// <summary>
    /// Mirroring isn't done here: side chooses the hand, and the same shape is drawn in either one.
    /// </summary>
    private static void Register(PartLibrary library, string name, Action<Sculptor> sculpt)
    {
        library.AddGear(name, WeaponStyle.Melee, (bench, side) => bench.InHand(side, () => sculpt(bench.Pen)));
    }

    /// <summary>
    /// Only guard and blade follow the parameters, while grip and pommel keep their size. The tip
    /// ends at 0.14 + length, so 0.96 for the plain sword and 1.39 for the greatsword.
    /// </summary>
    private static void Sword(Sculptor pen, float length, float width)
    {
        float guard = width * 2.1f;
        pen.Paint("leather").Lathe(0.03f, -0.16f, 0.036f, 0.1f);
        pen.Paint("trim").At(0, -0.19f, 0).Blob(0.05f, 0.05f, 0.05f, 2);
        pen.At(0, 0.12f, 0).Box(guard, 0.038f, 0.05f);
        // Box takes half lengths, so x = guard is exactly the end of the crossbar, and the knobs
        // stay there for any width.
        Workbench.OnBothSides(side => pen.At(side * guard, 0.135f, 0).Blob(0.055f, 0.055f, 0.055f, 2));
        pen.Paint("blade").At(0, 0.14f, 0);
        // Outline points are fractions of width and length. The blade narrows to 0.92 of its
        // width, swells to 1.06 at 0.82 of the length and then runs to the point.
        pen.Plate(
            0.026f, 0.016f, new Vector2(0.42f, 0.93f), new Vector2(0, length * 0.5f),
            -width, 0, width, 0, width * 0.92f, length * 0.4f, width * 1.06f, length * 0.82f,
            0, length, -width * 1.06f, length * 0.82f, -width * 0.92f, length * 0.4f);
    }

    private static void Greatsword(Sculptor pen)
    {
        Sword(pen, 1.25f, 0.14f);
        // With a half depth of 0.055 against the blade's 0.026, one gem passes through and shows
        // on both faces.
        pen.Paint("glow").At(0, 0.3f, 0).Turn(0, 0, 45).Box(0.045f, 0.045f, 0.055f);
    }

    private static void Saber(Sculptor pen)
    {
        pen.Paint("leather").Lathe(0.03f, -0.2f, 0.034f, 0.12f);
        pen.Paint("trim").At(0, 0.13f, 0).Lathe(0.03f, -0.015f, 0.10f, -0.01f, 0.10f, 0.015f, 0.03f, 0.02f);
        pen.Paint("blade").At(0, 0.14f, 0);
        // The tip at x 0.24 bends away from the cutting side, which gives the backward curve.
        pen.Plate(
            0.02f, 0.01f, new Vector2(0.5f, 0.96f), new Vector2(0, 0.55f),
            -0.045f, 0, 0.045f, 0, 0.055f, 0.4f, 0.10f, 0.78f, 0.24f, 1.16f, 0.04f, 0.86f, -0.035f, 0.45f);
    }

    private static void Cleaver(Sculptor pen)
    {
        pen.Paint("leather").Lathe(0.032f, -0.16f, 0.04f, 0.14f);
        pen.Paint("blade").At(0, 0.14f, 0);
        // Lopsided on purpose of shape: the edge reaches x -0.24 near the top, while the spine
        // stays within 0.10.
        pen.Plate(
            0.028f, 0.006f, new Vector2(0.72f, 0.94f), new Vector2(-0.04f, 0.35f),
            -0.12f, 0, 0.08f, 0, 0.10f, 0.62f, 0.03f, 0.78f, -0.24f, 0.68f, -0.2f, 0.25f);
    }

    private static void Dagger(Sculptor pen)
    {
        pen.Paint("leather").Lathe(0.028f, -0.1f, 0.032f, 0.08f);
        pen.Paint("trim").At(0, 0.09f, 0).Box(0.1f, 0.025f, 0.035f);
        pen.Paint("blade").At(0, 0.1f, 0);
        // The tip lies at x -0.1, so the blade hooks towards its cutting side.
        pen.Plate(
            0.02f, 0.01f, new Vector2(0.5f, 0.9f), new Vector2(0, 0.22f),
            -0.055f, 0, 0.055f, 0, 0.05f, 0.2f, 0, 0.42f, -0.1f, 0.58f, -0.09f, 0.25f);
    }

    private static void Claws(Sculptor pen)
    {
        pen.Paint("trim").Box(0.05f, 0.07f, 0.11f);
        pen.Paint("blade");
        for (int finger = -1; finger <= 1; finger++)
        {
            // Blades stand next to each other along z, and the outer two splay by 8 degrees away
            // from the middle one.
            pen.At(-0.03f, 0.08f, finger * 0.075f).Turn(finger * 8, 0, 0);
            pen.Plate(0.014f, 0.006f, new Vector2(0.5f, 0.9f), new Vector2(0, 0.14f), -0.035f, 0, 0.03f, 0, 0.03f, 0.16f, -0.1f,
                0.42f, -0.06f, 0.18f);
        }
    }

    /// <summary>
    /// The outline lies wholly at negative x. Side 1 keeps it on the cutting side, and -1 makes the
    /// stretch negative and mirrors it to the other. Scale 1.1 brings the farthest edge to 0.43 *
    /// 1.1 = 0.47.
    /// </summary>
    private static void AxeBlade(Sculptor pen, int side, float height, float scale)
    {
        pen.Paint("blade").At(0, height, 0).Stretch(side * scale, scale, 1);
        pen.Plate(
            0.045f, 0.01f, new Vector2(0.62f, 0.66f), new Vector2(-0.2f, 0),
            -0.03f, -0.09f, -0.18f, -0.14f, -0.32f, -0.32f, -0.42f, -0.1f, -0.43f, 0.1f, -0.33f, 0.33f, -0.18f, 0.14f, -0.03f, 0.09f);
    }

    private static void Shaft(Sculptor pen, float bottom, float top, float radius = 0.035f)
    {
        // Starting and ending at radius 0 closes both ends with flat caps. The shaft widens by a
        // tenth towards the top.
        pen.Paint("wood").Lathe(0, bottom, radius, bottom, radius * 1.1f, top, 0, top);
        pen.Paint("trim").At(0, bottom, 0).Blob(radius * 1.5f, radius * 1.5f, radius * 1.5f, 2);
    }

    private static void Axe(Sculptor pen)
    {
        Shaft(pen, -0.3f, 0.8f);
        // The block and the blade use the same height, 0.64, so the blade's narrow root stays
        // joined to the shaft.
        pen.Paint("metal").At(0, 0.64f, 0).Box(0.07f, 0.12f, 0.06f);
        AxeBlade(pen, 1, 0.64f, 0.9f);
    }

    private static void GreatAxe(Sculptor pen)
    {
        Shaft(pen, -0.45f, 1.02f, 0.04f);
        pen.Paint("metal").At(0, 0.82f, 0).Box(0.08f, 0.15f, 0.07f);
        AxeBlade(pen, 1, 0.82f, 1.1f);
        // The same blade mirrored at the same height and scale makes the axe symmetrical.
        AxeBlade(pen, -1, 0.82f, 1.1f);
        pen.Paint("trim").At(0, 1.02f, 0).Lathe(0.06f, 0, 0, 0.16f);
    }

    private static void Mace(Sculptor pen)
    {
        Shaft(pen, -0.2f, 0.5f);
        pen.Paint("metal").At(0, 0.6f, 0).Blob(0.13f, 0.15f, 0.13f, 2.6f);
        pen.Paint("trim");
        for (int i = 0; i < 6; i++)
        {
            // Six ribs, one per 60 degrees, centred on the head's radius of 0.13. After the yaw
            // their longer depth points outwards, so they stand out as flanges.
            pen.At(Angles.Sin(i * 60) * 0.13f, 0.6f, Angles.Cos(i * 60) * 0.13f).Turn(0, i * 60, 0).Box(0.025f, 0.14f, 0.065f,
                0.015f, 0.7f);
        }
    }

    private static void Hammer(Sculptor pen)
    {
        Shaft(pen, -0.4f, 0.95f, 0.042f);
        pen.Paint("metal").At(0, 0.85f, 0).Box(0.30f, 0.16f, 0.16f, 0.05f);
        pen.Paint("trim");
        // Taller and deeper than the head, 0.18 against 0.16, so these show as bands round it and
        // not as end caps.
        Workbench.OnBothSides(side => pen.At(side * 0.22f, 0.85f, 0).Box(0.045f, 0.18f, 0.18f, 0.04f));
        pen.Paint("glow").At(0, 0.85f, 0.165f).Turn(0, 0, 45).Box(0.05f, 0.05f, 0.02f);
        // The twin of the gem above on the back face. Both centres lie just beyond the head's half
        // depth of 0.16.
        pen.At(0, 0.85f, -0.165f).Turn(0, 0, 45).Box(0.05f, 0.05f, 0.02f);
    }

    private static void Club(Sculptor pen)
    {
        pen.Paint("wood").Tube(
            0, -0.22f, 0, 0.045f, 0, 0.1f, 0, 0.055f, 0.02f, 0.45f, 0, 0.12f, 0, 0.8f, 0, 0.17f, -0.02f, 0.98f, 0, 0.11f);
        pen.Paint("metal").At(0, 0.55f, 0).Lathe(0.13f, -0.04f, 0.165f, -0.03f, 0.18f, 0.04f, 0.14f, 0.05f);
        pen.Paint("horn");
        for (int i = 0; i < 8; i++)
        {
            // A cone points along y, so the turn of 90 lays it flat and the yaw aims it outwards.
            // Heights alternate between 0.74 and 0.84. Bases at 0.14 are inside the wood, which is
            // about 0.17 thick there, and tips reach 0.28.
            pen.At(Angles.Sin(i * 45) * 0.14f, 0.74f + i % 2 * 0.1f, Angles.Cos(i * 45) * 0.14f).Turn(90, i * 45,
                0).Lathe(0.046f, 0, 0, 0.14f);
        }
    }

    private static void Spear(Sculptor pen)
    {
        Shaft(pen, -0.72f, 0.95f, 0.032f);
        pen.Paint("trim").At(0, 0.95f, 0).Lathe(0.03f, -0.06f, 0.07f, -0.03f, 0.05f, 0.04f);
        pen.Paint("blade").At(0, 0.95f, 0);
        pen.Plate(0.035f, 0.02f, new Vector2(0.4f, 0.85f), new Vector2(0, 0.16f), -0.04f, 0, 0.04f, 0, 0.12f, 0.13f, 0, 0.5f,
            -0.12f, 0.13f);
        // A pennant behind the blade. Here down runs away from the shaft, and the height shrinks
        // from 0.22 to 0.11 along the way. The sine is in radians, so a factor of 6 gives nearly
        // one full wave.
        pen.Paint("main").At(0, 0.82f, 0).Sheet(3, 2, (down, across) => new Vector3(
            -0.03f - down * 0.36f, -across * 0.22f * (1 - down * 0.5f) - 0.05f * down, 0.03f * MathF.Sin(down * 6)), 0.012f);
    }

    private static void Trident(Sculptor pen)
    {
        Shaft(pen, -0.6f, 0.8f, 0.032f);
        pen.Paint("trim").At(0, 0.82f, 0).Box(0.2f, 0.035f, 0.04f);
        pen.Paint("blade");
        for (int prong = -1; prong <= 1; prong++)
        {
            // The middle prong is longer, so the tips stand at 1.30 and 1.20.
            float length = prong == 0 ? 0.46f : 0.36f;
            // The outer prongs at 0.18 must stay within the crossbar's half length of 0.2 to
            // remain attached.
            pen.At(prong * 0.18f, 0.84f, 0);
            pen.Plate(0.025f, 0.01f, new Vector2(0.4f, 0.8f), new Vector2(0, length * 0.5f), -0.03f, 0, 0.03f, 0, 0.065f,
                length * 0.6f, 0, length, -0.065f, length * 0.6f);
        }
    }

    private static void Scythe(Sculptor pen)
    {
        Shaft(pen, -0.72f, 1.0f, 0.034f);
        pen.Paint("metal").At(0, 0.95f, 0).Box(0.07f, 0.08f, 0.06f);
        pen.Paint("blade").At(0, 0.95f, 0);
        // The outline reaches x -0.88 and sags to -0.22 there, so the blade curves down from the
        // shaft as it runs out.
        pen.Plate(
            0.025f, 0.008f, new Vector2(0.75f, 0.6f), new Vector2(-0.35f, 0.06f),
            0, -0.07f, 0, 0.12f, -0.32f, 0.17f, -0.62f, 0.06f, -0.88f, -0.22f, -0.6f, -0.07f, -0.32f, -0.03f);
        // Deeper than the metal block, 0.075 against 0.06, so one blob glows on both sides.
        pen.Paint("glow").At(-0.04f, 0.97f, 0).Blob(0.045f, 0.045f, 0.075f, 2);
    }
}
