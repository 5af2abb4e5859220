namespace Dravo.Engine.Figures;

/// <summary>Four-legged bodies. Hips carry the hind half, the torso the front half, the arms are front legs.</summary>
public static class BeastParts
{
    private enum Foot
    {
        Paw,
        Hoof,
    }

    public static void Register(PartLibrary library)
    {
        library.Add("wolf", Wolf);
        library.Add("boar", Boar);
        library.Add("ram", Ram);
        library.Add("horse", bench => Horse(bench, true));
        library.Add("stag", bench => Horse(bench, false));
        library.Add("drake", Drake);
        library.Add("saddle", Saddle);
    }

    private static void Legs(Workbench bench, string paint, string footPaint, Foot foot)
    {
        Sculptor pen = bench.Pen;
        float radius = bench.Plan.LegRadius;
        foreach (Limb limb in bench.Skeleton.Limbs)
        {
            pen.On(limb.Upper).Paint(paint);
            pen.Tube(0, 0.07f, 0, radius * 1.7f, 0, -limb.UpperLength * 0.4f, 0, radius * 1.45f, 0, -limb.UpperLength, 0, radius);
            pen.On(limb.Lower).Tube(0, 0.02f, 0, radius * 1.02f, 0, -limb.LowerLength, 0, radius * 0.8f);
            pen.On(limb.Foot).Paint(footPaint);
            if (foot == Foot.Paw)
            {
                pen.At(0, -0.03f, 0.05f).Blob(radius * 1.25f, 0.065f, radius * 1.75f, 2.6f);
            }
            else
            {
                pen.Lathe(0, -0.09f, radius * 1.35f, -0.09f, radius * 1.05f, 0.03f, 0, 0.05f);
            }
        }
    }

    private static void Trunk(Workbench bench, string paint, float chest, float rear)
    {
        BodyPlan plan = bench.Plan;
        float length = plan.BodyLength;
        bench.Pen.On(Bone.Hips).Paint(paint).At(0, 0.04f, length * 0.2f);
        bench.Pen.Blob(plan.TorsoWidth * rear, plan.TorsoHeight * rear, length * 0.55f, 2.4f);
        bench.Pen.On(Bone.Torso).At(0, 0.05f, -length * 0.12f);
        bench.Pen.Blob(plan.TorsoWidth * chest, plan.TorsoHeight * chest, length * 0.46f, 2.4f);
    }

    private static void Neck(Workbench bench, string paint, float radius)
    {
        Vector3 head = bench.Plan.HeadOffset + new Vector3(0, 0.16f, 0);
        bench.Pen.On(Bone.Torso).Paint(paint).Tube(
            0, 0.06f, 0.04f, radius * 1.35f, 0, head.Y * 0.55f, head.Z * 0.7f, radius * 1.1f, 0, head.Y, head.Z, radius * 0.9f);
    }

    private static void Eyes(Sculptor pen, float x, float y, float z, float size)
    {
        Workbench.OnBothSides(side =>
        {
            pen.Paint(pen.Look("white") with { Outline = 0 }).At(side * x, y, z).Turn(0, side * 46, 0).Blob(size, size * 1.15f,
                size * 0.6f, 2);
            pen.Paint("eye").At(side * (x + 0.012f), y, z + 0.015f).Turn(0, side * 46, 0).Blob(size * 0.72f, size * 0.95f, size * 0.5f, 2);
            pen.Paint(pen.Look("dark") with { Outline = 0 }).At(side * (x + 0.02f), y, z + 0.022f).Turn(0, side * 46, 0);
            pen.Blob(size * 0.4f, size * 0.65f, size * 0.45f, 2);
        });
    }

    private static void Wolf(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        Legs(bench, "fur", "second", Foot.Paw);
        Trunk(bench, "fur", 1.08f, 0.86f);
        Neck(bench, "fur", 0.17f);
        pen.On(Bone.Torso).Paint("hair");
        for (int i = 0; i < 11; i++)
        {
            float yaw = -100 + i * 20;
            pen.At(Angles.Sin(yaw) * 0.24f, 0.20f + 0.16f * Angles.Cos(yaw), 0.08f + 0.04f * (i % 2)).Turn(-70, 0, -yaw).Lock(0.12f, 0.24f);
        }
        bench.OnHead(() =>
        {
            pen.Paint("fur").Blob(0.30f, 0.27f, 0.28f, 2.2f);
            pen.At(0, -0.08f, 0.32f).Blob(0.15f, 0.12f, 0.24f, 2.5f, 0.9f);
            Workbench.OnBothSides(side =>
            {
                pen.Paint("second").At(side * 0.22f, -0.12f, 0.06f).Turn(0, 0, side * 60).Lock(0.12f, 0.2f);
                pen.Paint("hair").At(side * 0.18f, 0.18f, -0.05f).Turn(-10, 0, side * -16).Stretch(1, 1, 0.5f).Lathe(0.12f, 0,
                    0.08f, 0.14f, 0, 0.34f);
            });
            pen.Paint("dark").At(0, -0.02f, 0.55f).Blob(0.06f, 0.05f, 0.05f, 2);
            Eyes(pen, 0.15f, 0.06f, 0.22f, 0.06f);
        });
        bench.OnHead(Bone.Jaw, () =>
        {
            pen.Paint("second").At(0, -0.19f, 0.26f).Blob(0.12f, 0.06f, 0.22f, 2.5f);
            pen.Paint("horn");
            Workbench.OnBothSides(side => pen.At(side * 0.08f, -0.15f, 0.42f).Lathe(0.025f, 0, 0, 0.09f));
        });
        pen.Paint("fur").On(Bone.Tail).Tube(0, 0, 0, 0.07f, 0, -0.04f, -0.18f, 0.12f, 0, -0.08f, -0.36f, 0.13f);
        pen.Paint("second").On(Bone.TailTip).Tube(0, -0.08f, 0.03f, 0.13f, 0, -0.10f, -0.14f, 0.11f, 0, -0.04f, -0.34f, 0.005f);
    }

    private static void Boar(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        Legs(bench, "fur", "dark", Foot.Hoof);
        Trunk(bench, "fur", 1.28f, 1.02f);
        Neck(bench, "fur", 0.21f);
        pen.Paint("hair");
        for (int i = 0; i < 8; i++)
        {
            bool front = i < 4;
            float along = front ? 0.24f - i * 0.15f : 0.36f - (i - 4) * 0.15f;
            pen.On(front ? Bone.Torso : Bone.Hips).At(0, 0.42f - i * 0.025f, along).Turn(-52, 0, 0);
            pen.Blob(0.05f, 0.17f, 0.09f, 2.1f, 0.15f);
        }
        bench.OnHead(() =>
        {
            pen.Paint("fur").Blob(0.31f, 0.30f, 0.33f, 2.3f);
            pen.At(0, -0.10f, 0.32f).Blob(0.19f, 0.16f, 0.20f, 2.6f);
            pen.Paint("belly").At(0, -0.09f, 0.52f).Turn(-6, 0, 0).Blob(0.16f, 0.13f, 0.05f, 2.4f);
            pen.Paint("dark");
            Workbench.OnBothSides(side => pen.At(side * 0.06f, -0.08f, 0.565f).Blob(0.03f, 0.04f, 0.02f, 2));
            Workbench.OnBothSides(side =>
            {
                pen.Paint("horn").Tube(
                    side * 0.15f, -0.18f, 0.36f, 0.055f, side * 0.28f, -0.16f, 0.46f, 0.05f,
                    side * 0.33f, 0.02f, 0.52f, 0.036f, side * 0.27f, 0.18f, 0.50f, 0.005f);
                pen.Paint("fur").At(side * 0.25f, 0.27f, -0.05f).Turn(0, side * 20, side * -40).Blob(0.09f, 0.17f, 0.04f, 2, 0.2f);
            });
            Eyes(pen, 0.19f, 0.08f, 0.24f, 0.05f);
        });
        pen.On(Bone.Tail).Paint("fur").Tube(0, 0, 0, 0.035f, 0, 0.02f, -0.14f, 0.028f, 0, -0.12f, -0.22f, 0.02f);
    }

    private static void Ram(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        Legs(bench, "fur", "dark", Foot.Hoof);
        Neck(bench, "feather", 0.17f);
        Trunk(bench, "feather", 1.12f, 1.02f);
        for (int i = 0; i < 30; i++)
        {
            // Curls of wool spread evenly over both halves of the trunk.
            float height = 1 - 2 * (i + 0.5f) / 30;
            float ring = MathF.Sqrt(1 - height * height);
            Vector3 place = new Vector3(Angles.Cos(i * 137.5f) * ring * 0.26f, 0.03f + height * 0.25f, Angles.Sin(i * 137.5f) * ring * 0.58f);
            bool front = place.Z > 0;
            place.Z += front ? -0.4f : 0.4f;
            pen.On(front ? Bone.Torso : Bone.Hips).At(place).Blob(0.15f, 0.14f, 0.16f, 2);
        }
        bench.OnHead(() =>
        {
            pen.Paint("fur").At(0, -0.02f, 0.12f).Turn(24, 0, 0).Blob(0.22f, 0.23f, 0.36f, 2.5f, 0.95f, 0.85f);
            pen.Paint("belly").At(0, -0.16f, 0.42f).Turn(24, 0, 0).Blob(0.13f, 0.09f, 0.08f, 2.4f);
            pen.Paint("feather");
            for (int i = -2; i <= 2; i++)
            {
                pen.At(i * 0.1f, 0.22f - MathF.Abs(i) * 0.03f, 0).Blob(0.12f, 0.11f, 0.14f, 2);
            }
            Workbench.OnBothSides(side =>
            {
                Vector4[] horn = new Vector4[11];
                for (int i = 0; i < horn.Length; i++)
                {
                    float share = i / 10f;
                    float turn = -35 + share * 300;
                    float radius = 0.29f * (1 - share * 0.45f);
                    horn[i] = new Vector4(side * (0.2f + share * 0.28f), 0.10f + Angles.Cos(turn) * radius,
                        -0.1f - Angles.Sin(turn) * radius, 0.115f * (1.05f - share * 0.9f));
                }
                pen.Paint("horn").Tube(horn);
            });
            Eyes(pen, 0.18f, 0.05f, 0.24f, 0.055f);
        });
        pen.On(Bone.Tail).Paint("feather").At(0, -0.04f, 0.02f).Blob(0.13f, 0.14f, 0.13f, 2);
    }

    private static void Horse(Workbench bench, bool hasMane)
    {
        Sculptor pen = bench.Pen;
        Legs(bench, "fur", "dark", Foot.Hoof);
        Trunk(bench, "fur", 1.0f, 0.98f);
        Neck(bench, "fur", 0.15f);
        bench.OnHead(() =>
        {
            pen.Paint("fur").At(0, 0, 0.02f).Blob(0.23f, 0.25f, 0.25f, 2.4f);
            pen.At(0, -0.13f, 0.28f).Turn(26, 0, 0).Blob(0.16f, 0.15f, 0.27f, 2.6f, 0.95f);
            pen.Paint("second").At(0, -0.24f, 0.47f).Turn(26, 0, 0).Blob(0.15f, 0.12f, 0.10f, 2.6f);
            pen.Paint("dark");
            Workbench.OnBothSides(side => pen.At(side * 0.07f, -0.22f, 0.57f).Blob(0.024f, 0.03f, 0.016f, 2));
            Workbench.OnBothSides(side =>
            {
                pen.Paint("fur").At(side * 0.14f, 0.27f, -0.04f).Turn(-8, 0, side * -18).Blob(0.06f, 0.16f, 0.045f, 2, 0.25f);
            });
            Eyes(pen, 0.17f, 0.04f, 0.18f, 0.06f);
            if (hasMane)
            {
                pen.Paint("hair").At(0, 0.24f, 0.14f).Turn(50, 0, 8).Lock(0.11f, 0.22f);
            }
        });
        if (hasMane)
        {
            for (int i = 0; i < 6; i++)
            {
                pen.On(Bone.Torso).Paint("hair").At(0.02f, 0.60f - i * 0.085f, 0.17f - i * 0.06f).Turn(-24, 0, 14).Blob(0.07f,
                    0.15f, 0.14f, 2.1f, 1, 0.4f);
            }
            pen.On(Bone.Tail).Paint("hair").Tube(0, 0, 0.04f, 0.06f, 0, 0.0f, -0.14f, 0.09f, 0, -0.18f, -0.28f, 0.12f);
            pen.On(Bone.TailTip).Tube(0, -0.14f, 0.08f, 0.12f, 0, -0.36f, 0.02f, 0.11f, 0, -0.56f, 0.02f, 0.01f);
            return;
        }
        pen.On(Bone.Torso).Paint("second").At(0, 0.08f, 0.18f).Blob(0.20f, 0.27f, 0.18f, 2.2f);
        pen.On(Bone.Tail).Paint("second").At(0, 0.02f, 0).Turn(-50, 0, 0).Lock(0.09f, 0.14f);
    }

    private static void Drake(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        Legs(bench, "hide", "hide", Foot.Paw);
        Trunk(bench, "hide", 1.08f, 0.95f);
        Neck(bench, "hide", 0.17f);
        pen.On(Bone.Torso).Paint("belly").At(0, -0.04f, -0.02f).Blob(0.22f, 0.28f, 0.36f, 2.3f);
        pen.Paint("plume");
        for (int i = 0; i < 8; i++)
        {
            bool front = i < 4;
            float along = front ? 0.22f - i * 0.15f : 0.36f - (i - 4) * 0.15f;
            pen.On(front ? Bone.Torso : Bone.Hips).At(0, 0.34f - i * 0.006f, along).Turn(-30, 0, 0).Stretch(0.45f, 1, 1);
            pen.Lathe(0.09f, 0, 0.06f, 0.10f, 0, 0.22f);
        }
        bench.OnHead(() =>
        {
            pen.Paint("hide").Blob(0.27f, 0.24f, 0.28f, 2.4f);
            pen.At(0, -0.05f, 0.34f).Blob(0.19f, 0.12f, 0.28f, 2.7f, 0.85f);
            pen.Paint("dark");
            Workbench.OnBothSides(side => pen.At(side * 0.08f, 0.03f, 0.58f).Blob(0.025f, 0.02f, 0.02f, 2));
            pen.Paint("horn");
            Workbench.OnBothSides(side => pen.Tube(
                side * 0.15f, 0.16f, -0.06f, 0.07f, side * 0.22f, 0.30f, -0.26f, 0.055f, side * 0.24f, 0.30f, -0.52f, 0.005f));
            Workbench.OnBothSides(side => pen.At(side * 0.13f, -0.12f, 0.5f).Turn(180, 0, 0).Lathe(0.03f, 0, 0, 0.1f));
            Eyes(pen, 0.17f, 0.09f, 0.2f, 0.065f);
        });
        bench.OnHead(Bone.Jaw, () => pen.Paint("belly").At(0, -0.17f, 0.28f).Blob(0.17f, 0.06f, 0.27f, 2.6f));
        pen.Paint("hide").On(Bone.Tail).Tube(0, -0.06f, 0.08f, 0.19f, 0, -0.12f, -0.14f, 0.15f, 0, -0.18f, -0.36f, 0.11f);
        pen.On(Bone.TailTip).Tube(0, -0.17f, 0.02f, 0.115f, 0, -0.22f, -0.28f, 0.07f, 0, -0.12f, -0.62f, 0.02f);
        pen.Paint("plume").At(0, -0.10f, -0.66f).Turn(0, 90, 0);
        pen.Plate(0.03f, 0.01f, new Vector2(0.5f), Vector2.Zero, -0.1f, 0.0f, 0, 0.13f, 0.18f, 0.02f, 0, -0.1f);
    }

    private static void Saddle(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        BodyPlan plan = bench.Plan;
        float top = plan.TorsoHeight * 1.05f;
        float middle = plan.BodyLength * 0.5f;
        Vector3 Cloth(float down, float across)
        {
            float around = (across - 0.5f) * 200;
            return new Vector3(Angles.Sin(around) * plan.TorsoWidth * 1.42f, 0.03f + Angles.Cos(around) * (top + 0.09f),
                middle + (0.5f - down) * 0.5f);
        }
        pen.On(Bone.Hips).Paint("main").Sheet(2, 8, Cloth, 0.022f);
        pen.Paint("trim").Sheet(1, 8, (down, across) => Cloth(down * 0.1f - 0.02f, across), 0.032f);
        pen.Sheet(1, 8, (down, across) => Cloth(0.92f + down * 0.1f, across), 0.032f);
        pen.Paint("leather").At(0, top + 0.08f, middle).Blob(0.19f, 0.07f, 0.25f, 2.6f);
        pen.At(0, top + 0.16f, middle - 0.23f).Blob(0.17f, 0.11f, 0.05f, 2.6f);
        pen.At(0, top + 0.14f, middle + 0.22f).Blob(0.07f, 0.08f, 0.05f, 2.6f);
    }
}
