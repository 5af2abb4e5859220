/*
 * Builds heads, faces, ears, beards and eyewear from solid shapes in head coordinates, where +z is
 * the front of the face and +y the crown. Register maps part names to builders; each builder opens
 * OnHead and draws inside that callback with the bench's shared pen. Whole heads are put together
 * from helpers such as Head, Eyes and Mouth, while ears, snouts and beards are separate parts laid
 * over a head. The pen keeps its paint between shapes, so some helpers depend on what was drawn
 * before them. Numbers are fixed and tuned to a head about 0.32 in radius, so changing the head's
 * size means moving the features too.
 */
namespace Dravo.Engine.Figures;

/// <summary>Heads with faces, and what grows on a face. Big layered eyes carry the look.</summary>
public static class FaceParts
{
    /// <summary>
    /// Mixed into the skin colour by Cheeks, so the blush follows the skin tone and is not one
    /// fixed colour.
    /// </summary>
    private static readonly Vector3 s_blush = Paint.ParseHex("#ff7a6a");

    private enum Mood
    {
        Calm,
        Fierce,
        Merry,
    }

    public static void Register(PartLibrary library)
    {
        library.Add("face", bench => HumanFace(bench, Mood.Calm));
        library.Add("face_fierce", bench => HumanFace(bench, Mood.Fierce));
        library.Add("face_merry", bench => HumanFace(bench, Mood.Merry));
        library.Add("face_masked", MaskedFace);
        library.Add("goblin_head", GoblinHead);
        library.Add("ogre_head", OgreHead);
        library.Add("cyclops_head", CyclopsHead);
        library.Add("skull", Skull);
        library.Add("muzzle", Muzzle);
        library.Add("beak", Beak);
        library.Add("lizard_snout", LizardSnout);
        library.Add("elf_ears", ElfEars);
        library.Add("cat_ears", CatEars);
        library.Add("fox_ears", FoxEars);
        library.Add("bear_ears", BearEars);
        library.Add("beard", Beard);
        library.Add("long_beard", LongBeard);
        library.Add("moustache", Moustache);
        library.Add("goggles", Goggles);
    }

    /// <summary>
    /// The mood reaches the eyes and the mouth alone. Eyes tells fierce from not fierce, so calm
    /// and merry faces differ just in the mouth. Ears must follow Head directly, because it draws
    /// in the paint Head leaves behind.
    /// </summary>
    private static void HumanFace(Workbench bench, Mood mood)
    {
        bench.OnHead(() =>
        {
            Sculptor pen = bench.Pen;
            Head(pen);
            Ears(pen);
            Eyes(pen, -0.03f, 0.286f, 0.132f, 0.07f, mood, "hair");
            Nose(pen);
            Mouth(pen, mood);
            Cheeks(pen);
        });
    }

    private static void MaskedFace(Workbench bench)
    {
        bench.OnHead(() =>
        {
            Sculptor pen = bench.Pen;
            Head(pen);
            Eyes(pen, -0.03f, 0.286f, 0.132f, 0.07f, Mood.Fierce, "hair");
            // The mask is slightly wider than the head, 0.33 against 0.325, and its front reaches
            // z 0.342 against 0.31, so it covers the lower face. Ears, nose, mouth and cheeks are
            // therefore not drawn.
            pen.Paint("trim").At(0, -0.2f, 0.02f).Blob(0.33f, 0.15f, 0.322f, 2.6f, 1, 0.8f);
        });
    }

    private static void Head(Sculptor pen)
    {
        pen.Paint("skin").Blob(0.325f, 0.325f, 0.31f, 2.35f, 0.98f, 0.88f);
    }

    /// <summary>
    /// Sets no paint of its own: the caller must have left the skin paint on the pen.
    /// </summary>
    private static void Ears(Sculptor pen)
    {
        Workbench.OnBothSides(side =>
            pen.At(side * 0.33f, -0.02f, -0.01f).Turn(0, side * 25, side * -8).Blob(0.045f, 0.08f, 0.035f));
    }

    /// <summary>
    /// From back to front: dark lash line, white, iris, pupil, two lights. Built up in layers
    /// because a flat picture would need a texture.
    /// </summary>
    private static void Eyes(Sculptor pen, float y, float z, float apart, float radius, Mood mood, string? brow)
    {
        bool fierce = mood == Mood.Fierce;
        // The with expression makes a changed copy, so the look itself keeps its outline. Without
        // outlines the thin layers read as one eye and not as stacked, separately edged shapes.
        Paint lash = pen.Look("#2a1a2c") with { Outline = 0 };
        Paint white = pen.Look("white") with { Outline = 0 };
        Paint pupil = pen.Look("dark") with { Outline = 0 };
        Paint light = white with { Glow = 0.5f };
        Workbench.OnBothSides(side =>
        {
            // Every layer is placed from this centre and turned by the same yaw, which lets the
            // eyes wrap around the curved head. For a radius of 0.07, lash, white, iris and pupil
            // reach about 0.017, 0.025, 0.035 and 0.039 in front of z, so each shows over the
            // last. Changing one depth or offset can bury a layer.
            float x = side * apart;
            float yaw = side * 20;
            pen.Paint(lash).At(x, y + radius * 0.2f, z - 0.012f).Turn(-4, yaw, side * (fierce ? 9 : -4));
            pen.Blob(radius * 1.14f, radius * 1.36f, radius * 0.42f, 2.4f, 1, 0.8f);
            pen.Paint(white).At(x, y - radius * 0.06f, z - 0.004f).Turn(0, yaw, 0);
            pen.Blob(radius * 0.98f, radius * 1.2f, radius * 0.42f, 2.4f, fierce ? 0.86f : 1, 0.85f);
            // Subtracting side * 0.008 moves the iris toward the nose on both eyes; the pupil
            // shifts by a little more.
            pen.Paint("eye").At(x - side * 0.008f, y - radius * 0.04f, z + 0.006f).Turn(0, yaw, 0);
            pen.Blob(radius * 0.74f, radius * 1.08f, radius * 0.42f, 2.2f);
            pen.Paint(pupil).At(x - side * 0.01f, y + radius * 0.08f, z + 0.014f).Turn(0, yaw, 0);
            pen.Blob(radius * 0.46f, radius * 0.74f, radius * 0.36f, 2);
            // The lights are offset without side, so they sit on the same side of both eyes, as
            // reflections of a single lamp would. Mirroring them would make the gaze look crossed.
            pen.Paint(light).At(x + radius * 0.26f, y + radius * 0.48f, z + 0.03f);
            pen.Blob(radius * 0.27f, radius * 0.3f, radius * 0.14f, 2);
            pen.At(x - radius * 0.28f, y - radius * 0.5f, z + 0.028f);
            pen.Blob(radius * 0.13f, radius * 0.15f, radius * 0.1f, 2);
            // A null brow leaves the eyebrow out. Otherwise the named look is darkened to 0.8, so
            // that a brow in the colour of the hide still stands out. A fierce brow sits lower,
            // 1.72 radii against 2.1, and tilts the other way.
            if (brow != null)
            {
                pen.Paint(pen.Look(brow).Shaded(0.8f) with { Outline = 0 });
                pen.At(x + side * 0.006f, y + radius * (fierce ? 1.72f : 2.1f), z - 0.002f);
                pen.Turn(-12, side * 22, side * (fierce ? 20 : -7)).Blob(radius * 1.1f, radius * 0.27f, radius * 0.4f, 2.6f);
            }
        });
    }

    /// <summary>
    /// Plain glowing lenses for heads without layered eyes. The paint stays set to the glow
    /// afterwards, so the caller has to choose a new one before its next shape.
    /// </summary>
    private static void GlowingEyes(Sculptor pen, float y, float z, float apart, float radius)
    {
        pen.Paint(pen.Look("glow") with { Outline = 0, Glow = 1 });
        Workbench.OnBothSides(side =>
            pen.At(side * apart, y, z).Turn(0, side * 20, side * 18).Blob(radius * 1.2f, radius, radius * 0.5f, 2.2f, 0.7f));
    }

    private static void Nose(Sculptor pen)
    {
        pen.Paint(pen.Look("skin").Shaded(0.9f) with { Outline = 0 });
        pen.At(0, -0.1f, 0.302f).Blob(0.018f, 0.014f, 0.016f, 2);
    }

    /// <summary>
    /// Calm and merry return early, and whatever remains gets the fierce mouth, so a mood added to
    /// the enum would fall through to that one.
    /// </summary>
    private static void Mouth(Sculptor pen, Mood mood)
    {
        if (mood == Mood.Calm)
        {
            // Five points of x, y, z and radius form a smile: the ends lie 0.019 higher than the
            // middle, and the radius tapers from 0.010 to 0.004 toward the corners.
            pen.Paint("mouth").Tube(
                -0.05f, -0.168f, 0.281f, 0.004f, -0.028f, -0.182f, 0.284f, 0.009f, 0, -0.187f, 0.286f, 0.010f,
                0.028f, -0.182f, 0.284f, 0.009f, 0.05f, -0.168f, 0.281f, 0.004f);
            return;
        }
        if (mood == Mood.Merry)
        {
            pen.Paint("mouth").At(0, -0.18f, 0.266f).Turn(-16, 0, 0).Blob(0.085f, 0.05f, 0.02f, 2.4f, 1.1f, 0.5f);
            pen.Paint(pen.Look("white") with { Outline = 0 });
            // The teeth lie higher and further forward than the mouth, at z 0.28 against 0.266, so
            // they show as a strip along its upper edge.
            pen.At(0, -0.158f, 0.28f).Turn(-16, 0, 0).Blob(0.072f, 0.014f, 0.016f, 3);
            return;
        }
        pen.Paint("mouth").At(0, -0.185f, 0.268f).Turn(-16, 0, 0).Blob(0.07f, 0.026f, 0.02f, 2.6f, 1, 0.7f);
        pen.Paint(pen.Look("white") with { Outline = 0 });
        pen.At(0, -0.176f, 0.278f).Turn(-16, 0, 0).Blob(0.055f, 0.011f, 0.016f, 3);
    }

    private static void Cheeks(Sculptor pen)
    {
        pen.Paint(pen.Look("skin").Mixed(s_blush, 0.38f) with { Outline = 0 });
        Workbench.OnBothSides(side =>
            pen.At(side * 0.215f, -0.125f, 0.222f).Turn(0, side * 44, 0).Blob(0.05f, 0.03f, 0.014f, 2));
    }

    private static void GoblinHead(Workbench bench)
    {
        bench.OnHead(() =>
        {
            Sculptor pen = bench.Pen;
            pen.Paint("hide").Blob(0.335f, 0.30f, 0.31f, 2.3f, 0.95f, 0.9f);
            // The long nose, still in the hide paint of the head: it reaches from z 0.21, inside
            // the head, to 0.47.
            pen.At(0, -0.05f, 0.34f).Blob(0.055f, 0.055f, 0.13f, 2);
            Workbench.OnBothSides(side =>
            {
                // A roll of 72 degrees lays the tall ear blob almost flat, pointing outward. The
                // inner ear repeats the same turns and sits 0.036 further forward, so the two must
                // be changed together.
                pen.Paint("hide").At(side * 0.48f, 0.06f, -0.02f).Turn(0, side * 20, side * -72);
                pen.Blob(0.10f, 0.29f, 0.04f, 2.1f, 0.1f);
                pen.Paint("belly").At(side * 0.48f, 0.055f, 0.016f).Turn(0, side * 20, side * -72);
                pen.Blob(0.062f, 0.21f, 0.028f, 2.1f, 0.1f);
                pen.Paint("horn").At(side * 0.11f, -0.17f, 0.27f).Lathe(0.028f, 0, 0, 0.085f);
            });
            Eyes(pen, 0, 0.292f, 0.135f, 0.066f, Mood.Fierce, "hide");
        });
    }

    private static void OgreHead(Workbench bench)
    {
        bench.OnHead(() =>
        {
            Sculptor pen = bench.Pen;
            OgreJaw(pen);
            Workbench.OnBothSides(side =>
            {
                pen.Paint("hide").At(side * 0.37f, 0, 0).Turn(0, 0, side * -60).Blob(0.07f, 0.19f, 0.05f, 2, 0.3f);
            });
            GlowingEyes(pen, 0.07f, 0.31f, 0.13f, 0.052f);
            // The paint is set again because GlowingEyes left the glow on the pen. This heavy brow
            // reaches z 0.35, a little beyond the eyes, and so shades them from above.
            pen.Paint("hide").At(0, 0.155f, 0.24f).Blob(0.28f, 0.06f, 0.11f, 2.6f);
        });
    }

    private static void CyclopsHead(Workbench bench)
    {
        bench.OnHead(() =>
        {
            Sculptor pen = bench.Pen;
            OgreJaw(pen);
            // One eye in three layers whose fronts reach z 0.36, 0.38 and 0.395, so that iris and
            // pupil come out in front of the white.
            pen.Paint("white").At(0, 0.09f, 0.27f).Blob(0.15f, 0.15f, 0.09f, 2);
            pen.Paint("eye").At(0, 0.085f, 0.33f).Blob(0.09f, 0.10f, 0.05f, 2);
            pen.Paint("dark").At(0, 0.085f, 0.36f).Blob(0.045f, 0.06f, 0.035f, 2);
            pen.Paint("hide").At(0, 0.22f, 0.25f).Turn(16, 0, 0).Blob(0.21f, 0.06f, 0.12f, 2.6f);
            pen.Paint("horn").At(0, 0.30f, 0.1f).Turn(14, 0, 0).Lathe(0.09f, 0, 0.06f, 0.12f, 0, 0.3f);
        });
    }

    /// <summary>
    /// Draws more than the jaw: the whole head in hide, the heavy lower face and two upright tusks.
    /// Ogre and cyclops both start with it, so a change here alters both.
    /// </summary>
    private static void OgreJaw(Sculptor pen)
    {
        pen.Paint("hide").Blob(0.32f, 0.30f, 0.31f, 2.5f, 0.88f, 1.05f);
        pen.Paint("belly").At(0, -0.15f, 0.17f).Blob(0.31f, 0.145f, 0.2f, 2.8f);
        pen.Paint("horn");
        Workbench.OnBothSides(side =>
            pen.At(side * 0.19f, -0.09f, 0.31f).Turn(-12, 0, side * -10).Lathe(0.06f, -0.03f, 0.054f, 0.05f, 0, 0.2f));
    }

    private static void Skull(Workbench bench)
    {
        bench.OnHead(() =>
        {
            Sculptor pen = bench.Pen;
            pen.Paint("bone").At(0, 0.03f, 0).Blob(0.325f, 0.29f, 0.31f, 2.3f, 0.98f, 0.86f);
            pen.Paint("dark");
            Workbench.OnBothSides(side =>
                pen.At(side * 0.13f, -0.01f, 0.26f).Turn(0, side * 20, side * -14).Blob(0.095f, 0.10f, 0.05f));
            pen.At(0, -0.125f, 0.285f).Blob(0.028f, 0.035f, 0.03f, 2, 0.4f);
            GlowingEyes(pen, -0.01f, 0.31f, 0.125f, 0.034f);
        });
        // The lower jaw hangs on a bone of its own, so it can open apart from the skull drawn
        // above.
        bench.OnHead(Bone.Jaw, () =>
        {
            Sculptor pen = bench.Pen;
            pen.Paint("bone").At(0, -0.23f, 0.10f).Blob(0.20f, 0.075f, 0.19f, 3, 1.1f, 0.8f);
            pen.Paint("white");
            for (int tooth = -2; tooth <= 2; tooth++)
            {
                // The square of the tooth index bends the row along the jaw: z is 0.285 in the
                // middle, 0.273 for the next pair and 0.237 for the outer pair.
                pen.At(tooth * 0.062f, -0.165f, 0.285f - 0.012f * tooth * tooth).Box(0.024f, 0.03f, 0.016f, 0.008f);
            }
        });
    }

    private static void Muzzle(Workbench bench)
    {
        bench.OnHead(() =>
        {
            bench.Pen.Paint("second").At(0, -0.15f, 0.26f).Blob(0.15f, 0.10f, 0.12f, 2.2f);
            bench.Pen.Paint(bench.Pen.Look("dark") with { Outline = 0 }).At(0, -0.095f, 0.365f).Blob(0.046f, 0.034f, 0.03f, 2, 1.1f, 0.5f);
        });
    }

    private static void Beak(Workbench bench)
    {
        bench.OnHead(() =>
        {
            // The lathe's axis starts upright; 90 degrees would point it straight ahead, and 112
            // tips the beak 22 degrees below that. The bend curves the tip further.
            bench.Pen.Paint("trim").At(0, -0.12f, 0.26f).Turn(112, 0, 0).BentLathe(new Vector2(0, 0.07f), 0.10f, 0, 0.07f, 0.12f, 0, 0.26f);
        });
    }

    private static void LizardSnout(Workbench bench)
    {
        bench.OnHead(() =>
        {
            Sculptor pen = bench.Pen;
            pen.Paint("skin").At(0, -0.12f, 0.25f).Blob(0.20f, 0.12f, 0.21f, 2.5f, 0.85f);
            pen.Paint("second").At(0, -0.19f, 0.24f).Blob(0.19f, 0.07f, 0.20f, 2.5f);
            pen.Paint("dark");
            Workbench.OnBothSides(side => pen.At(side * 0.06f, -0.055f, 0.43f).Blob(0.018f, 0.014f, 0.014f, 2));
            pen.Paint("plume");
            for (int i = 0; i < 6; i++)
            {
                // Six plates follow the head's curve from 12 to 142 degrees behind the crown in
                // steps of 26. At 90 degrees a plate sits at y 0 on the back of the head. Turning
                // by the same angle stands it upright on the surface, and the extra 18 degrees
                // lean it backward.
                float back = 12 + i * 26;
                pen.At(0, Angles.Cos(back) * 0.33f, -Angles.Sin(back) * 0.32f).Turn(-back - 18, 0, 0);
                pen.Plate(0.016f, 0, new Vector2(0.7f), new Vector2(0, 0.08f), -0.09f, -0.02f, 0.09f, -0.02f, 0.03f, 0.2f, -0.03f, 0.2f);
            }
        });
    }

    private static void ElfEars(Workbench bench)
    {
        bench.OnHead(() => Workbench.OnBothSides(side =>
        {
            bench.Pen.Paint("skin").At(side * 0.43f, 0.05f, -0.03f).Turn(0, side * 25, side * -62);
            bench.Pen.Blob(0.065f, 0.20f, 0.035f, 2, 0.12f);
        }));
    }

    private static void CatEars(Workbench bench) => PointedEars(bench, 0.12f, 0.24f);

    private static void FoxEars(Workbench bench) => PointedEars(bench, 0.14f, 0.36f);

    /// <summary>
    /// Cat and fox share this shape and differ in width and height. Stretch flattens each cone from
    /// front to back. The inner ear is smaller but set 0.05 further forward, so for the cat its
    /// base reaches z 0.058 against 0.04 for the outer ear and remains visible.
    /// </summary>
    private static void PointedEars(Workbench bench, float width, float height)
    {
        bench.OnHead(() => Workbench.OnBothSides(side =>
        {
            bench.Pen.Paint("hair").At(side * 0.21f, 0.24f, -0.02f).Turn(-6, 0, side * -20);
            bench.Pen.Stretch(1, 1, 0.5f).Lathe(width, 0, width * 0.75f, height * 0.45f, 0, height);
            bench.Pen.Paint("second").At(side * 0.212f, 0.25f, 0.03f).Turn(-6, 0, side * -20);
            bench.Pen.Stretch(1, 1, 0.35f).Lathe(width * 0.66f, 0, width * 0.45f, height * 0.4f, 0, height * 0.76f);
        }));
    }

    private static void BearEars(Workbench bench)
    {
        bench.OnHead(() => Workbench.OnBothSides(side =>
        {
            bench.Pen.Paint("hair").At(side * 0.25f, 0.28f, -0.02f).Blob(0.115f, 0.115f, 0.07f, 2);
            bench.Pen.Paint("second").At(side * 0.25f, 0.28f, 0.035f).Blob(0.07f, 0.07f, 0.04f, 2);
        }));
    }

    private static void Beard(Workbench bench)
    {
        bench.OnHead(() =>
        {
            bench.Pen.Paint("hair").At(0, -0.2f, 0.13f).Blob(0.28f, 0.17f, 0.2f, 2.4f, 1, 0.45f);
            bench.Pen.At(0, -0.36f, 0.2f).Turn(12, 0, 0).Blob(0.14f, 0.16f, 0.09f, 2.2f, 1, 0.3f);
        });
        // Called after the callback because Moustache opens OnHead itself. Both beards bring a
        // moustache with them, so a figure that also lists "moustache" would get it twice.
        Moustache(bench);
    }

    private static void LongBeard(Workbench bench)
    {
        bench.OnHead(() =>
        {
            Sculptor pen = bench.Pen;
            pen.Paint("hair").At(0, -0.2f, 0.13f).Blob(0.28f, 0.17f, 0.2f, 2.4f, 1, 0.5f);
            // The tube sinks its thick upper end into the beard blob, swings forward to clear the
            // chest and tapers from radius 0.2 to 0.01 at the tip.
            pen.Tube(
                0, -0.26f, 0.20f, 0.2f, 0, -0.45f, 0.27f, 0.17f, 0, -0.66f, 0.30f, 0.11f, 0, -0.84f, 0.28f, 0.01f);
        });
        Moustache(bench);
    }

    private static void Moustache(Workbench bench)
    {
        bench.OnHead(() => Workbench.OnBothSides(side =>
        {
            // Mixing in 12 percent white sets the moustache off from a beard of the same hair
            // colour.
            bench.Pen.Paint(bench.Pen.Look("hair").Mixed(Vector3.One, 0.12f));
            bench.Pen.At(side * 0.085f, -0.145f, 0.31f).Turn(0, side * 12, side * -24).Blob(0.11f, 0.036f, 0.04f, 2);
        }));
    }

    private static void Goggles(Workbench bench)
    {
        bench.OnHead(() =>
        {
            Sculptor pen = bench.Pen;
            // The strap's inner radius of 0.33 just clears the head. At y 0.13 the goggles sit
            // pushed up on the forehead, above eyes centred at -0.03, so the face stays visible.
            pen.Paint("leather").At(0, 0.13f, 0).Turn(-8, 0, 0);
            pen.Lathe(0.33f, -0.035f, 0.375f, -0.03f, 0.37f, 0.035f, 0.33f, 0.04f);
            Workbench.OnBothSides(side =>
            {
                pen.Paint("trim").At(side * 0.12f, 0.13f, 0.36f).Turn(78, side * 18, 0).Lathe(0.1f, -0.03f, 0.11f, 0, 0.09f,
                    0.05f, 0, 0.05f);
                pen.Paint("glow").At(side * 0.125f, 0.14f, 0.40f).Turn(-10, side * 18, 0).Blob(0.07f, 0.07f, 0.03f, 2);
            });
        });
    }
}
