/*
 * Dresses the trunk: Register stores builders by name, and a builder later runs with the Workbench
 * of one figure, taking sizes from its BodyPlan and sending shapes to its Sculptor. Bone and paint
 * last from shape to shape, but place, turn and stretch are used up by the next shape and must be
 * given again for a second one in the same spot. The tabard and the scarf's tail leave the torso
 * for the skirt and cape bones, so they can move apart from it.
 */
namespace Dravo.Engine.Figures;

/// <summary>Armour and ornaments of the trunk. Pauldrons sit on the torso, not on the arm, so they do not turn with it.</summary>
public static class ArmourParts
{
    public static void Register(PartLibrary library)
    {
        library.Add("breastplate", Breastplate);
        library.Add("pauldrons", bench => Workbench.OnBothSides(side => Pauldron(bench, side, 1)));
        library.Add("big_pauldrons", bench => Workbench.OnBothSides(side => Pauldron(bench, side, 1.3f)));
        // OnBothSides passes +1 for the left, so -1 here is the right shoulder.
        library.Add("right_pauldron", bench => Pauldron(bench, -1, 1.2f));
        library.Add("shoulder_spikes", ShoulderSpikes);
        library.Add("shoulder_fur", ShoulderFur);
        library.Add("tabard", Tabard);
        library.Add("mantle", Mantle);
        library.Add("collar", Collar);
        library.Add("high_collar", HighCollar);
        library.Add("ruff", Ruff);
        library.Add("scarf", Scarf);
        library.Add("bead_necklace", BeadNecklace);
    }

    private static void Breastplate(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        BodyPlan plan = bench.Plan;
        float height = plan.TorsoHeight;
        float depth = plan.TorsoDepth;
        pen.On(Bone.Torso).Paint("main").At(0, height * 0.5f, depth * 0.42f);
        pen.Blob(plan.TorsoWidth * 0.62f, height * 0.48f, depth * 0.72f, 3, 1.05f, 0.85f);
        pen.Paint("trim").At(0, height * 0.6f, depth * 1.12f).Turn(0, 0, 45).Box(0.055f, 0.055f, 0.03f);
    }

    private static void Pauldron(Workbench bench, int side, float scale)
    {
        Sculptor pen = bench.Pen;
        BodyPlan plan = bench.Plan;
        float size = plan.GearScale * scale;
        // The order matters: scale, tilt, move. The move comes after the scale, so its 0.045 is
        // multiplied by size by hand; at size 1.3 the pad sits 0.0585 beyond the shoulder. The
        // factor side in the angle makes the outer edge drop on both shoulders.
        Matrix4x4 frame = Matrix4x4.CreateScale(size)
            * Matrix4x4.CreateRotationZ(side * -34 * Angles.ToRadians)
            * Matrix4x4.CreateTranslation(side * (plan.ShoulderWidth + 0.045f * size), plan.TorsoHeight - 0.02f, 0);
        pen.On(Bone.Torso);
        pen.Within(frame, () =>
        {
            pen.Paint("metal").At(0, -0.07f, 0).Dome(0.15f, 0.13f, 0.165f, 92, 92, 92, 0.12f);
            pen.Dome(0.165f, 0.14f, 0.18f, 92, 92, 92, 0.12f);
            // A lathe gives a round ring, but the dome above is an oval of 0.165 by 0.18. Their
            // ratio is about 0.92, so this stretch fits the ring to the dome.
            pen.Paint("trim").Stretch(0.92f, 1, 1);
            pen.Lathe(0.165f, -0.025f, 0.192f, -0.02f, 0.19f, 0.012f, 0.17f, 0.022f);
        });
    }

    private static void ShoulderSpikes(Workbench bench)
    {
        BodyPlan plan = bench.Plan;
        float gear = plan.GearScale;
        bench.Pen.On(Bone.Torso).Paint("horn");
        Workbench.OnBothSides(side =>
        {
            bench.Pen.At(side * (plan.ShoulderWidth + 0.10f * gear), plan.TorsoHeight + 0.09f * gear, 0).Turn(0, 0, side * -34);
            bench.Pen.Lathe(0.07f * gear, 0, 0.04f * gear, 0.14f * gear, 0, 0.30f * gear);
        });
    }

    private static void ShoulderFur(Workbench bench)
    {
        BodyPlan plan = bench.Plan;
        bench.Pen.On(Bone.Torso).Paint("fur");
        for (int i = 0; i < 12; i++)
        {
            // Twelve tufts 30 degrees apart close the ring. Yaw 0 is the chest and 90 the left
            // shoulder; the same yaw also turns the tuft outward.
            float yaw = i * 30;
            float x = Angles.Sin(yaw) * (plan.ShoulderWidth + 0.02f);
            float z = Angles.Cos(yaw) * plan.TorsoDepth * 1.05f;
            float size = 0.12f * plan.GearScale;
            bench.Pen.At(x, plan.TorsoHeight - 0.03f, z).Turn(-30, yaw, 0).Blob(size, size * 1.3f, size * 0.8f, 2.2f, 1, 0.3f);
        }
    }

    private static void Tabard(Workbench bench)
    {
        BodyPlan plan = bench.Plan;
        foreach (Bone bone in new[] { Bone.SkirtFront, Bone.SkirtBack })
        {
            // From top (down = 0) to hem (down = 1) the cloth widens from 0.95 to 1.15 torso
            // widths. The back piece is the same surface turned by 180 degrees.
            Vector3 Surface(float down, float across)
            {
                float x = (across - 0.5f) * plan.TorsoWidth * (0.95f + 0.2f * down);
                return new Vector3(x, 0.04f - down * plan.LegLength * 0.66f, plan.TorsoDepth * 1.05f + 0.03f + 0.05f * down);
            }
            float yaw = bone == Bone.SkirtFront ? 0 : 180;
            bench.Pen.On(bone).Paint("main").Turn(0, yaw, 0).Sheet(2, 2, Surface, 0.016f);
            // Maps down onto 0.88 to 1, the last 12% of the cloth. The greater thickness, 0.022
            // against 0.016, lets the band stand out on both faces.
            bench.Pen.Paint("trim").Turn(0, yaw, 0).Sheet(1, 2, (down, across) => Surface(0.88f + 0.12f * down, across), 0.022f);
        }
    }

    private static void Mantle(Workbench bench)
    {
        BodyPlan plan = bench.Plan;
        float width = plan.ShoulderWidth * 1.17f;
        bench.Pen.On(Bone.Torso).Paint("second").At(0, plan.TorsoHeight * 0.78f, 0).Stretch(1, 1, 0.82f);
        bench.Pen.Lathe(width * 0.92f, -0.09f, width * 1.02f, -0.08f, width * 0.94f, 0.05f, width * 0.56f, 0.17f, 0.12f, 0.19f);
        bench.Pen.Paint("trim").At(0, plan.TorsoHeight * 0.78f, 0).Stretch(1, 1, 0.82f);
        bench.Pen.Lathe(width * 0.96f, -0.115f, width * 1.05f, -0.1f, width * 1.03f, -0.05f, width * 0.96f, -0.045f);
    }

    private static void Collar(Workbench bench)
    {
        bench.Pen.On(Bone.Torso).Paint("trim").At(0, bench.Plan.TorsoHeight, 0).Stretch(1, 1, 0.85f);
        bench.Pen.Lathe(0.17f, -0.07f, 0.23f, -0.05f, 0.2f, 0.04f, 0.15f, 0.05f);
    }

    /// <summary>A fan behind the head.</summary>
    private static void HighCollar(Workbench bench)
    {
        BodyPlan plan = bench.Plan;
        Vector3 Surface(float down, float across)
        {
            // The fan spans 115 degrees to either side, with across = 0.5 straight behind the
            // head. The factor 0.8 below turns 115 into 92 degrees, where the cosine is close to
            // zero, so the top edge falls from 0.44 above TorsoHeight at the back to about 0.21 at
            // the ends.
            float angle = (across - 0.5f) * 230;
            float rise = 1 - down;
            float radius = 0.2f + rise * 0.27f;
            float height = plan.TorsoHeight - 0.04f + rise * (0.26f + 0.22f * Angles.Cos(angle * 0.8f));
            return new Vector3(-Angles.Sin(angle) * radius, height, -Angles.Cos(angle) * radius * 0.9f);
        }
        bench.Pen.On(Bone.Torso).Paint("second").Sheet(2, 10, Surface, 0.014f);
        // Starts at down = -0.02, a little beyond the edge, so that the trim wraps over the top of
        // the cloth.
        bench.Pen.Paint("trim").Sheet(1, 10, (down, across) => Surface(down * 0.09f - 0.02f, across), 0.022f);
    }

    private static void Ruff(Workbench bench)
    {
        for (int i = 0; i < 10; i++)
        {
            float yaw = i * 36;
            // Ten folds at 36 degrees close the ring. The count must stay even, or two folds of
            // the same paint would meet where it closes.
            bench.Pen.On(Bone.Torso).Paint(i % 2 == 0 ? "second" : "trim");
            bench.Pen.At(Angles.Sin(yaw) * 0.2f, bench.Plan.TorsoHeight - 0.01f, Angles.Cos(yaw) * 0.18f).Turn(-68, yaw, 0);
            bench.Pen.Blob(0.085f, 0.15f, 0.03f, 2.4f, 0.7f, 0.3f);
        }
    }

    /// <summary>A roll round the neck and a long tail that flies on the cape bones.</summary>
    private static void Scarf(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        pen.On(Bone.Torso).Paint("trim").At(0, bench.Plan.TorsoHeight, 0.01f).Turn(8, 0, 0);
        pen.Lathe(0.15f, -0.07f, 0.235f, -0.05f, 0.25f, 0.01f, 0.2f, 0.07f, 0.13f, 0.08f);
        pen.On(Bone.Cape).At(0.06f, 0.03f, -0.02f).Sheet(3, 2, (down, across) =>
            new Vector3((across - 0.5f) * (0.15f + 0.09f * down) + 0.04f * down, -down * 0.45f, -0.04f - down * 0.04f));
        // Continues the piece above on the next bone. That piece ends at (0.10, -0.42) in x and y
        // with width 0.24; CapeTip lies 0.42 below Cape, so this one starts at the same point with
        // the same width.
        pen.On(Bone.CapeTip).At(0.1f, 0.0f, -0.03f).Sheet(3, 2, (down, across) =>
            new Vector3((across - 0.5f) * (0.24f + 0.08f * down) + 0.03f * down, -down * 0.45f + (across - 0.5f) * 0.12f * down,
                -down * 0.04f));
    }

    private static void BeadNecklace(Workbench bench)
    {
        BodyPlan plan = bench.Plan;
        for (int i = 0; i < 9; i++)
        {
            // Nine beads run from -80 to 80 degrees across the chest. The cosine makes the string
            // sag: the middle bead hangs 0.1 lower, the end beads only about 0.017.
            float yaw = -80 + i * 20;
            float drop = 0.1f * Angles.Cos(yaw);
            bench.Pen.On(Bone.Torso).Paint(i % 2 == 0 ? "wood" : "trim");
            bench.Pen.At(Angles.Sin(yaw) * plan.TorsoWidth * 0.82f, plan.TorsoHeight * 0.92f - drop,
                0.03f + Angles.Cos(yaw) * plan.TorsoDepth * 1.16f);
            bench.Pen.Blob(0.055f, 0.055f, 0.055f, 2);
        }
    }
}
