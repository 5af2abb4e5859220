/*
 * Sculpts the two-legged body and its fitted clothes as solid shapes attached to bones. Register
 * gives the library one builder per part name, and each builder works through the bench it
 * receives: sizes come from the plan, clothing choices from the outfit, and shapes go out through
 * the pen. The pen is shared and keeps its state, so a builder picks a bone and a paint first, and
 * later shapes inherit both until they are changed. Flesh lays down legs, trunk and arms; the
 * garments are multiples of the same plan values, so they scale along with the body beneath them.
 */
namespace Dravo.Engine.Figures;

/// <summary>The two-legged body and the clothes that follow its form.</summary>
public static class BodyParts
{
    public static void Register(PartLibrary library)
    {
        library.Add("flesh", Flesh);
        library.Add("chest", Chest);
        library.Add("vest", Vest);
        library.Add("skirt", Skirt);
        library.Add("long_skirt", LongSkirt);
        library.Add("robe_front", RobeFront);
        library.Add("wide_sleeves", WideSleeves);
        library.Add("strap", Strap);
        library.Add("belly", Belly);
    }

    private static void Flesh(Workbench bench)
    {
        Workbench.OnBothSides(side => Leg(bench, side));
        Trunk(bench);
        Workbench.OnBothSides(side => Arm(bench, side));
    }

    private static void Leg(Workbench bench, int side)
    {
        Sculptor pen = bench.Pen;
        BodyPlan plan = bench.Plan;
        float radius = plan.LegRadius;
        // The upper length of the first limb serves as thigh and shin length on both sides, so the
        // skeleton needs at least one limb, and the shapes count on thigh and shin being equally
        // long.
        float length = bench.Skeleton.Limbs[0].UpperLength;
        string boots = bench.Outfit.Boots ?? bench.BareSkin;

        // Clothes that hide the legs save the thigh alone. Shin and foot are still drawn below,
        // since they can show under a hem.
        if (!bench.Outfit.HidesLegs)
        {
            pen.On(Bones.Leg(side)).Paint(bench.Outfit.Legs ?? bench.BareSkin);
            // Tube takes groups of four: x, y, z and radius. The thigh starts 0.04 above its joint
            // and ends 0.03 below the knee, while the shin starts 0.02 above the knee, so the
            // overlap hides a gap when the knee bends.
            pen.Tube(0, 0.04f, 0, radius, 0, -length * 0.5f, 0, radius, 0, -length - 0.03f, 0, radius * 0.86f);
        }

        pen.On(Bones.Shin(side)).Paint(boots);
        if (bench.Outfit.Boots == null)
        {
            pen.Tube(0, 0.02f, 0, radius * 0.88f, 0, -length, 0, radius * 0.92f);
        }
        else
        {
            // Lathe takes pairs of radius and height. The boot shaft widens to 1.2 leg radii near
            // the top, then turns inward to radius 0 at 0.01, which closes it over the knee end.
            pen.Lathe(
                radius * 0.92f, -length - 0.02f, radius * 1.15f, -length * 0.5f,
                radius * 1.2f, -0.04f, radius * 1.05f, 0, 0, 0.01f);
            pen.Paint("trim").Lathe(
                radius * 1.1f, -0.06f, radius * 1.27f, -0.055f, radius * 1.27f, -0.015f, radius * 1.0f, 0.005f);
        }

        pen.On(Bones.Foot(side)).Paint(boots);
        float sole = plan.AnkleHeight;
        pen.At(0, -sole * 0.18f, plan.FootLength * 0.3f).Blob(radius * 1.08f, sole * 0.85f, plan.FootLength, 3, 0.82f);
        if (bench.Outfit.Boots == null)
        {
            Toes(pen, plan);
        }
    }

    private static void Toes(Sculptor pen, BodyPlan plan)
    {
        pen.Paint("horn");
        for (int toe = -1; toe <= 1; toe++)
        {
            // Toes scale with the leg radius, not the foot length. Their centres lie 0.6 radii
            // apart and each is 0.27 radii in half-width, so a small gap of 0.06 radii remains
            // between neighbours.
            float size = plan.LegRadius * 0.27f;
            pen.At(toe * plan.LegRadius * 0.6f, -plan.AnkleHeight * 0.6f, plan.FootLength * 1.22f);
            pen.Blob(size, size, size * 1.2f);
        }
    }

    private static void Trunk(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        BodyPlan plan = bench.Plan;
        float width = plan.TorsoWidth;
        float depth = plan.TorsoDepth;
        float height = plan.TorsoHeight;
        float gear = plan.GearScale;

        pen.On(Bone.Hips).Paint(bench.Outfit.Legs ?? bench.BareSkin);
        pen.Blob(width * 0.86f, 0.14f * gear, depth * 0.95f, 2.6f);
        if (bench.Outfit.Legs != null)
        {
            // The lathe makes a round belt, and the stretch in z turns it into the oval of the
            // trunk. Its widest radius of 0.97 widths becomes 0.97 * 1.08, about 1.05 depths, in
            // front, which is why the buckle below sits at 1.02 depths and still shows.
            pen.Paint("leather").At(0, 0.07f, 0).Stretch(1, 1, depth / width * 1.08f);
            pen.Lathe(width * 0.84f, -0.045f, width * 0.97f, -0.04f, width * 0.97f, 0.04f, width * 0.84f, 0.045f);
            pen.Paint("trim").At(0, 0.07f, depth * 1.02f).Box(0.055f * gear, 0.05f * gear, 0.03f);
        }

        pen.On(Bone.Torso).Paint(bench.Outfit.Torso ?? bench.BareSkin);
        pen.At(0, height * 0.52f, 0).Blob(width, height * 0.58f, depth, 2.7f, 1.14f, 0.84f);
        // The neck is painted as bare skin even over a clothed torso, and reaches from 0.08 below
        // the top of the torso to 0.1 above it, so that its lower end is sunk in the body.
        pen.Paint(bench.BareSkin).At(0, height, 0).Lathe(0.09f * gear, -0.08f, 0.09f * gear, 0.1f);
    }

    private static void Arm(Workbench bench, int side)
    {
        Sculptor pen = bench.Pen;
        BodyPlan plan = bench.Plan;
        Outfit outfit = bench.Outfit;
        // Bare human arms are drawn 18 percent thicker. The cuffs use the same radius and grow
        // along, but the hand has a radius of its own and does not.
        float radius = plan.ArmRadius * (outfit.Sleeves == null && plan.Name == "human" ? 1.18f : 1);
        float upper = plan.UpperArm;
        float fore = plan.Forearm;

        pen.On(Bones.Arm(side)).Paint(outfit.Sleeves ?? bench.BareSkin);
        pen.Tube(
            0, 0.05f, 0, radius * 0.8f, 0, 0, 0, radius * 1.25f,
            side * 0.01f, -upper * 0.55f, 0, radius * 1.1f, side * 0.02f, -upper - 0.01f, 0, radius * 0.9f);

        // No paint is chosen here: the forearm takes the sleeve or skin paint set for the upper
        // arm, so a paint change between the two would recolour it.
        pen.On(Bones.Fore(side));
        pen.Tube(0, 0.02f, 0, radius * 0.95f, 0, -fore * 0.4f, 0, radius * 1.12f, 0, -fore + 0.02f, 0, radius * 0.9f);
        if (outfit.HasCuffs)
        {
            pen.Paint(outfit.Gloves ?? "leather");
            pen.Lathe(
                radius * 0.9f, -fore + 0.02f, radius * 1.2f, -fore + 0.03f,
                radius * 1.45f, -fore * 0.32f, radius * 1.2f, -fore * 0.3f);
            pen.Paint("trim");
            pen.Lathe(
                radius * 1.3f, -fore * 0.42f, radius * 1.52f, -fore * 0.4f,
                radius * 1.52f, -fore * 0.28f, radius * 1.3f, -fore * 0.27f);
        }

        // The hand is drawn on the hand bone, so a turned wrist takes the fist with it.
        float hand = plan.HandRadius;
        pen.On(Bones.Hand(side)).Paint(outfit.Gloves ?? bench.BareSkin);
        pen.At(0, -hand * 0.3f, 0).Blob(hand, hand, hand * 1.07f, 2.6f);
        // The thumb. Multiplying by side and a negative factor moves it toward the body on either
        // hand, and it lies in front of the fist.
        pen.At(side * -0.3f * hand, -hand * 0.2f, hand * 0.85f).Blob(hand * 0.42f, hand * 0.5f, hand * 0.42f);
    }

    private static void Chest(Workbench bench)
    {
        BodyPlan plan = bench.Plan;
        bench.Pen.On(Bone.Torso).Paint(bench.BareSkin);
        Workbench.OnBothSides(side =>
        {
            bench.Pen.At(side * plan.TorsoWidth * 0.43f, plan.TorsoHeight * 0.75f, plan.TorsoDepth * 0.72f);
            bench.Pen.Turn(0, side * 14, 0).Blob(plan.TorsoWidth * 0.48f, plan.TorsoHeight * 0.19f, plan.TorsoDepth * 0.45f);
        });
    }

    private static void Belly(Workbench bench)
    {
        BodyPlan plan = bench.Plan;
        bench.Pen.On(Bone.Torso).Paint("belly").At(0, plan.TorsoHeight * 0.34f, plan.TorsoDepth * 0.4f);
        bench.Pen.Blob(plan.TorsoWidth * 0.84f, plan.TorsoHeight * 0.52f, plan.TorsoDepth * 0.92f);
    }

    private static void Vest(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        BodyPlan plan = bench.Plan;
        float height = plan.TorsoHeight;
        pen.On(Bone.Torso).Paint("leather").At(0, height * 0.44f, 0);
        // At 1.06 widths and 1.1 depths the vest clears the torso of Trunk, which fills one full
        // width and depth. Shrinking it below 1 would let the torso show through.
        pen.Blob(plan.TorsoWidth * 1.06f, height * 0.47f, plan.TorsoDepth * 1.1f, 2.9f, 1.1f, 0.86f);
        pen.Paint("second").At(0, height * 0.66f, plan.TorsoDepth * 0.5f);
        pen.Blob(plan.TorsoWidth * 0.36f, height * 0.38f, plan.TorsoDepth * 0.66f);
    }

    private static void Strap(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        BodyPlan plan = bench.Plan;
        float width = plan.TorsoWidth;
        float height = plan.TorsoHeight;
        float depth = plan.TorsoDepth;
        float radius = 0.035f * plan.GearScale;
        pen.On(Bone.Torso).Paint("leather");
        // One tube runs from one shoulder across the chest to the opposite hip. The middle point
        // lies at 1.15 depths to clear the chest, and the trim stud below reuses its x and y a
        // little further out.
        pen.Tube(
            -width * 0.95f, height, depth * 0.3f, radius, -width * 0.1f, height * 0.6f, depth * 1.15f, radius,
            width * 0.88f, height * 0.12f, depth * 0.65f, radius);
        pen.Paint("trim").At(-width * 0.1f, height * 0.6f, depth * 1.24f).Blob(radius * 1.6f, radius * 1.6f, radius, 3);
    }

    /// <summary>Seven flaps. Those in front and behind swing with the thighs.</summary>
    private static void Skirt(Workbench bench)
    {
        const int flaps = 7;
        Sculptor pen = bench.Pen;
        BodyPlan plan = bench.Plan;
        float length = plan.LegLength * 0.55f;
        float flapWidth = plan.TorsoWidth * 0.9f;
        for (int i = 0; i < flaps; i++)
        {
            float yaw = i * 360f / flaps;
            // The cosine tells how far a flap faces forward. With seven flaps the yaws are about
            // 0, 51, 103, 154, 206, 257 and 309 degrees: flaps 0, 1 and 6 go to the front bone, 3
            // and 4 to the back, and 2 and 5, with a cosine near -0.22, stay on the hips.
            Bone bone = Angles.Cos(yaw) switch
            {
                > 0.3f => Bone.SkirtFront,
                < -0.3f => Bone.SkirtBack,
                _ => Bone.Hips,
            };
            // Both arguments run from 0 to 1. A flap grows from its plain width at the top to 1.35
            // times that at the hem, while leaning outward by 0.06.
            Vector3 Surface(float down, float across)
            {
                float x = (across - 0.5f) * flapWidth * (1 + 0.35f * down);
                return new Vector3(x, 0.03f - down * length, plan.TorsoDepth * 1.08f + 0.02f + 0.06f * down);
            }
            // Colours alternate, but seven is odd, so flaps 6 and 0, which are neighbours in
            // front, are both "main".
            pen.On(bone).Paint(i % 2 == 0 ? "main" : "leather");
            pen.Turn(0, yaw, 0).Sheet(2, 2, Surface, 0.016f);
            // The hem samples the same surface from 0.88 to 1, so it follows any change to the
            // flap's shape. The yaw has to match the flap's, or the hem would land elsewhere on
            // the ring.
            pen.Paint("trim").Turn(0, yaw, 0).Sheet(1, 2, (down, across) => Surface(0.88f + down * 0.12f, across), 0.021f);
        }
    }

    /// <summary>
    /// Two halves of a bell, one on each skirt bone: the robe opens at the sides when its wearer strides.
    /// </summary>
    private static void LongSkirt(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        BodyPlan plan = bench.Plan;
        float bottom = -plan.HipHeight + 0.10f;
        foreach (Bone bone in new[] { Bone.SkirtFront, Bone.SkirtBack })
        {
            float facing = bone == Bone.SkirtFront ? 0 : 180;
            Vector3 Surface(float down, float across)
            {
                // Each half spans 204 degrees, not 180. The front covers -102 to 102 and the back
                // 78 to 282, so they overlap by 24 degrees at either side and stay closed while
                // the legs are at rest.
                float angle = facing + (across - 0.5f) * 204;
                // The bell widens from 0.82 to 1.44 torso widths, fastest near the top because the
                // exponent is below 1. The ripple in the next line takes radians, giving about six
                // folds per half, and is multiplied by down so that the waist stays smooth.
                float bell = 0.82f + 0.62f * MathF.Pow(down, 0.7f);
                float radius = plan.TorsoWidth * bell * (1 + 0.02f * MathF.Cos(across * 40) * down);
                return new Vector3(Angles.Sin(angle) * radius, 0.1f + down * (bottom - 0.1f), Angles.Cos(angle) * radius * 0.88f);
            }
            pen.On(bone).Paint("main").Sheet(4, 10, Surface, 0.012f);
            pen.Paint("trim").Sheet(1, 10, (down, across) => Surface(0.9f + 0.1f * down, across), 0.02f);
            if (bone == Bone.SkirtFront)
            {
                // The front panel covers 0.41 to 0.59 across, about 18 degrees to either side of
                // the middle, and borrows the bell's own surface so that both bend alike.
                pen.Paint("second").Sheet(3, 2, (down, across) => Surface(0.08f + 0.9f * down, 0.41f + 0.18f * across), 0.026f);
            }
        }
    }

    private static void RobeFront(Workbench bench)
    {
        BodyPlan plan = bench.Plan;
        bench.Pen.On(Bone.Torso).Paint("second").At(0, plan.TorsoHeight * 0.5f, plan.TorsoDepth * 0.35f);
        bench.Pen.Blob(plan.TorsoWidth * 0.42f, plan.TorsoHeight * 0.5f, plan.TorsoDepth * 0.78f, 2.8f);
    }

    private static void WideSleeves(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        float fore = bench.Plan.Forearm;
        float radius = bench.Plan.ArmRadius;
        foreach (Bone bone in new[] { Bone.ForeL, Bone.ForeR })
        {
            // The profile starts at 1.3 radii inside the cuff, turns out to 1.85 at the opening
            // and narrows toward the elbow. It uses the plan's arm radius, without the thickening
            // Arm gives to bare human arms.
            pen.On(bone).Paint("main").Lathe(
                radius * 1.3f, -fore + 0.05f, radius * 1.85f, -fore + 0.03f, radius * 1.3f, -fore * 0.4f, radius * 0.9f, 0.03f);
            pen.Paint("trim").Lathe(
                radius * 1.6f, -fore + 0.02f, radius * 1.95f, -fore + 0.03f, radius * 1.85f, -fore + 0.07f, radius * 1.5f, -fore + 0.075f);
        }
    }
}
