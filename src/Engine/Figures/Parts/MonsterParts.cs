/*
 * Builds creature bodies in code from simple solids. Register ties a part name to a method that
 * takes a Workbench; the method picks a bone on the bench's Sculptor, then paint, place and turn,
 * and lastly a shape. Bone and paint stay set on that shared pen until something changes them, so
 * the order of statements decides where a shape hangs and how it looks. Some sizes come from the
 * body plan or the skeleton and follow the figure, while others are fixed numbers that must agree
 * with their neighbours.
 */
namespace Dravo.Engine.Figures;

/// <summary>Bodies that are not flesh: bones, rock, fire, ice, slime and a chest with teeth.</summary>
public static class MonsterParts
{
    public static void Register(PartLibrary library)
    {
        library.Add("bones", BareBones);
        library.Add("rocks", Rocks);
        library.Add("rock_head", RockHead);
        library.Add("fire", Fire);
        library.Add("ice", Ice);
        library.Add("slime", Slime);
        library.Add("chest_mimic", ChestMimic);
        library.Add("landmine", Landmine);
        library.Add("leaf_canopy", LeafCanopy);
        library.Add("moss", Moss);
        library.Add("beard_moss", MossBeard);
        library.Add("slime_crown", SlimeCrown);
    }

    private static void BareBones(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        BodyPlan plan = bench.Plan;
        // The upper length of the first limb serves for both thigh and shin, so the two come out
        // equally long. A skeleton without limbs throws here.
        float leg = bench.Skeleton.Limbs[0].UpperLength;
        float height = plan.TorsoHeight;

        pen.On(Bone.Hips).Paint("bone").Blob(plan.TorsoWidth * 0.72f, 0.085f, plan.TorsoDepth * 0.7f, 2.6f, 1.15f, 0.7f);
        pen.On(Bone.Torso).Tube(0, -0.05f, -0.02f, 0.05f, 0, height * 0.5f, -0.05f, 0.045f, 0, height + 0.08f, 0, 0.05f);
        for (int rib = 0; rib < 3; rib++)
        {
            // The ribs stand at 0.36, 0.61 and 0.86 of the torso's height and widen upwards: 0.74,
            // 0.87 and 1.0 of its width.
            float y = height * (0.36f + 0.25f * rib);
            float width = plan.TorsoWidth * (0.74f + 0.13f * rib);
            float depth = plan.TorsoDepth;
            // Three bends lead the rib from the spine behind (negative z) round the flank to the
            // breastbone. Multiplying x by side mirrors it. The paint is still "bone" from the
            // hips.
            Workbench.OnBothSides(side => pen.Tube(
                0, y + 0.03f, -depth * 0.6f, 0.032f, side * width * 0.85f, y + 0.02f, -depth * 0.5f, 0.034f,
                side * width, y - 0.02f, depth * 0.3f, 0.034f, side * width * 0.3f, y - 0.05f, depth * 0.95f, 0.03f));
        }
        Workbench.OnBothSides(side =>
        {
            LimbBone(pen, Bones.Leg(side), leg, 0.05f);
            LimbBone(pen, Bones.Shin(side), leg, 0.045f);
            LimbBone(pen, Bones.Arm(side), plan.UpperArm, 0.045f);
            LimbBone(pen, Bones.Fore(side), plan.Forearm, 0.04f);
            pen.On(Bones.Foot(side)).At(0, -0.05f, 0.06f).Blob(0.085f, 0.05f, 0.16f, 2.8f, 0.7f);
            pen.On(Bones.Hand(side)).Blob(0.075f, 0.085f, 0.08f, 2.6f);
        });
    }

    /// <summary>
    /// Turns a profile of radius and height pairs around a bone that hangs down from its joint at y
    /// = 0. A radius of 0.05 gives knobs of 0.075 and a shaft of 0.04. The heights rise in order
    /// only while length is above 0.17; a shorter limb would fold the shaft back on itself.
    /// </summary>
    private static void LimbBone(Sculptor pen, Bone bone, float length, float radius)
    {
        pen.On(bone).Paint("bone").Lathe(
            0, -length - 0.01f, radius * 1.5f, -length + 0.03f, radius * 0.8f, -length + 0.09f,
            radius * 0.8f, -0.08f, radius * 1.5f, -0.02f, 0, 0.03f);
    }

    private static void Rocks(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        BodyPlan plan = bench.Plan;
        float leg = bench.Skeleton.Limbs[0].UpperLength;
        // Selects bone and paint itself, so calls can come in any order, but it leaves the pen on
        // its bone and on "stone". The fourth argument of Box follows the smaller of width and
        // depth: the hips, 0.3 by 0.24, get 0.1008.
        void Boulder(Bone bone, Vector3 place, Vector3 size, Vector3 turn)
        {
            pen.On(bone).Paint("stone").At(place).Turn(turn.X, turn.Y, turn.Z);
            pen.Box(size.X, size.Y, size.Z, MathF.Min(size.X, size.Z) * 0.42f, 0.86f);
        }

        Boulder(Bone.Hips, new Vector3(0, 0, 0), new Vector3(0.3f, 0.16f, 0.24f), new Vector3(0, 20, 4));
        Boulder(Bone.Torso, new Vector3(0, 0.36f, 0), new Vector3(0.52f, 0.34f, 0.38f), new Vector3(6, 8, 3));
        Boulder(Bone.Torso, new Vector3(0.3f, 0.62f, -0.1f), new Vector3(0.27f, 0.22f, 0.28f), new Vector3(10, 30, -14));
        Boulder(Bone.Torso, new Vector3(-0.32f, 0.6f, -0.06f), new Vector3(0.3f, 0.24f, 0.26f), new Vector3(-8, -20, 16));
        // The cracks name no bone: they land on the torso because the last Boulder chose it. Keep
        // them behind a torso boulder.
        pen.Paint("glow");
        for (int i = 0; i < 3; i++)
        {
            // The cracks zigzag: x is -0.08, 0.01, 0.10, y is 0.3, 0.44, 0.3 and the roll is -30,
            // 20, 70 degrees. Their z of 0.375 lies at the front of the chest stone, which is 0.38
            // deep.
            pen.At(-0.08f + i * 0.09f, 0.3f + i % 2 * 0.14f, 0.375f).Turn(0, 0, i * 50 - 30).Box(0.022f, 0.11f, 0.03f);
        }
        Workbench.OnBothSides(side =>
        {
            Boulder(Bones.Arm(side), new Vector3(0, -0.16f, 0), new Vector3(0.15f, 0.20f, 0.15f), new Vector3(0, side * 20, 0));
            Boulder(Bones.Fore(side), new Vector3(0, -0.24f, 0), new Vector3(0.2f, 0.24f, 0.2f), new Vector3(0, side * -15, 0));
            Boulder(Bones.Hand(side), new Vector3(0, -0.05f, 0), new Vector3(0.24f, 0.19f, 0.23f), new Vector3(0, side * 30, 5));

            // Leg stones sit halfway down their bone and take their height from its length, so
            // longer legs get longer stones instead of wider gaps.
            Vector3 half = new Vector3(0, -leg * 0.5f, 0);
            Boulder(Bones.Leg(side), half, new Vector3(0.17f, leg * 0.6f, 0.17f), new Vector3(0, side * 15, 0));
            Boulder(Bones.Shin(side), half, new Vector3(0.18f, leg * 0.55f, 0.18f), new Vector3(0, side * -25, 0));

            float ankle = plan.AnkleHeight;
            // Box sizes count from the centre, so 0.35 down plus 0.65 of size puts the sole one
            // full ankle height below the foot bone.
            Boulder(Bones.Foot(side), new Vector3(0, -ankle * 0.35f, 0.08f), new Vector3(0.22f, ankle * 0.65f, 0.28f), Vector3.Zero);
        });
    }

    private static void RockHead(Workbench bench)
    {
        bench.OnHead(() =>
        {
            Sculptor pen = bench.Pen;
            pen.Paint("stone").Turn(4, 6, 0).Box(0.29f, 0.26f, 0.28f, 0.12f, 0.8f);
            pen.At(0, -0.16f, 0.16f).Box(0.25f, 0.11f, 0.2f, 0.06f);
            // The brow reaches z = 0.34, past the eyes at 0.32, and so overhangs them. The eyes in
            // turn stand out from the skull, which ends at 0.28.
            pen.At(0, 0.13f, 0.25f).Turn(10, 0, 0).Box(0.25f, 0.07f, 0.09f, 0.04f);
            pen.Paint("glow");
            Workbench.OnBothSides(side => pen.At(side * 0.12f, 0.02f, 0.29f).Box(0.07f, 0.045f, 0.03f));
        });
    }

    /// <summary>No legs: a tail of flame under the hips, which follows on the skirt and cape bones.</summary>
    private static void Fire(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        // A with expression makes a changed copy, so the look named "main" stays as it is for
        // other parts.
        Paint outer = pen.Look("main") with { Glow = 0.35f, Outline = 0.6f };
        Paint inner = pen.Look("glow");
        Paint core = pen.Look("#fff0a8") with { Glow = 0.9f };

        pen.On(Bone.SkirtBack).Paint(outer).BentLathe(
            new Vector2(0.03f, 0.12f), 0, -0.56f, 0.09f, -0.44f, 0.2f, -0.22f, 0.27f, 0.02f, 0.2f, 0.12f);
        // Three blobs lie inside one another, each pushed further forward: they reach z = 0.22,
        // 0.25 and 0.27. Without those steps the outer flame would hide the brighter ones.
        pen.On(Bone.Torso).At(0, 0.2f, 0).Blob(0.28f, 0.27f, 0.22f, 2.2f, 1.1f, 0.8f);
        pen.Paint(inner).At(0, 0.18f, 0.08f).Blob(0.2f, 0.2f, 0.17f, 2.2f);
        pen.Paint(core).At(0, 0.17f, 0.17f).Blob(0.11f, 0.12f, 0.1f, 2);
        Workbench.OnBothSides(side =>
        {
            float upper = bench.Plan.UpperArm;
            float fore = bench.Plan.Forearm;
            pen.On(Bones.Arm(side)).Paint(outer);
            pen.Tube(0, 0.05f, 0, 0.08f, 0, 0, 0, 0.13f, 0, -upper, 0, 0.09f);
            pen.At(0, 0.08f, -0.05f).Turn(-24, 0, side * -20).Lathe(0.11f, -0.06f, 0.08f, 0.05f, 0, 0.28f);
            pen.On(Bones.Fore(side)).Paint(outer).Tube(0, 0.02f, 0, 0.08f, 0, -fore * 0.6f, 0, 0.11f, 0, -fore, 0, 0.12f);

            // Flames rise: with the forearm held forward, up is the hand's z axis.
            pen.On(Bones.Hand(side)).Paint(inner).Blob(0.13f, 0.13f, 0.13f, 2);
            pen.Turn(80, 0, 0).Lathe(0.12f, 0.02f, 0.10f, 0.12f, 0, 0.36f);
        });
        bench.OnHead(() =>
        {
            pen.Paint(outer).Blob(0.31f, 0.28f, 0.29f, 2.2f);
            (float Yaw, float Rise, float Length)[] tongues = [(0, 86, 0.62f), (-75, 52, 0.40f), (75, 52, 0.40f), (180, 50,
                0.46f), (-140, 62, 0.46f), (140, 62, 0.46f)];
            // Yaw is the direction around the head, with 0 at the front, and rise the angle above
            // the horizon. A lathe grows along y, so the tilt is 90 - rise: the front tongue, with
            // rise 86, leans just 4 degrees. Its root stands 0.12 from the middle in the direction
            // of yaw.
            foreach ((float yaw, float rise, float length) in tongues)
            {
                pen.At(Angles.Sin(yaw) * 0.12f, 0.12f, Angles.Cos(yaw) * 0.12f).Turn(90 - rise, yaw, 0);
                pen.BentLathe(new Vector2(0, -0.08f), 0.17f, 0, 0.13f, length * 0.45f, 0, length);
            }
            pen.Paint(inner).At(0, -0.05f, 0.1f).Blob(0.24f, 0.19f, 0.22f, 2.2f);
            pen.Paint(pen.Look("dark") with { Outline = 0 });
            Workbench.OnBothSides(side => pen.At(side * 0.11f, 0, 0.3f).Turn(0, 0, side * 22).Blob(0.06f, 0.04f, 0.04f, 2, 0.6f));
            pen.At(0, -0.14f, 0.29f).Blob(0.09f, 0.035f, 0.04f, 2, 1, 0.4f);
        });
    }

    private static void Ice(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        Paint ice = pen.Look("main") with { Gloss = 0.5f, Glow = 0.12f };
        // Cuts a six-cornered crystal, widest a little above its origin, with points at up and
        // -down. Both are given as positive distances: the hip shard, with 0.2 and 0.52, runs from
        // y = 0.2 to y = -0.52. Its thickness is 0.8 of width, so slim shards are thin as well.
        void Shard(Bone bone, Vector3 place, Vector3 turn, float width, float up, float down)
        {
            pen.On(bone).Paint(ice).At(place).Turn(turn.X, turn.Y, turn.Z);
            pen.Plate(
                width * 0.8f, 0.02f, new Vector2(0.45f, 0.6f), Vector2.Zero,
                -width, 0.1f * up, 0, up, width, 0.1f * up, width * 0.8f, -0.3f * down, 0, -down, -width * 0.8f, -0.3f * down);
        }

        Shard(Bone.Hips, new Vector3(0, 0, 0), Vector3.Zero, 0.2f, 0.2f, 0.52f);
        Shard(Bone.SkirtBack, new Vector3(0.16f, -0.1f, -0.08f), new Vector3(10, 40, 14), 0.09f, 0.12f, 0.3f);
        Shard(Bone.SkirtFront, new Vector3(-0.16f, -0.12f, 0.02f), new Vector3(-6, -30, -16), 0.09f, 0.12f, 0.26f);
        Shard(Bone.Torso, new Vector3(0, 0.24f, 0), Vector3.Zero, 0.34f, 0.28f, 0.36f);
        // The glowing heart goes to the torso because the Shard before it chose that bone. The
        // turn of 45 degrees makes a diamond of the square.
        pen.Paint("glow").At(0, 0.26f, 0.27f).Turn(0, 0, 45).Box(0.075f, 0.075f, 0.05f);
        Workbench.OnBothSides(side =>
        {
            Bone arm = Bones.Arm(side);
            Shard(arm, new Vector3(0, 0.05f, 0), new Vector3(0, 20, side * -40), 0.13f, 0.36f, 0.16f);
            Shard(Bones.Fore(side), new Vector3(0, -0.08f, 0), Vector3.Zero, 0.09f, 0.14f, 0.2f);
            Shard(Bones.Hand(side), new Vector3(0, -0.04f, 0), new Vector3(0, 30, 0), 0.12f, 0.14f, 0.24f);
        });
        bench.OnHead(() =>
        {
            pen.Paint(ice).Box(0.25f, 0.24f, 0.24f, 0.1f, 0.78f);
            pen.Paint("glow");
            Workbench.OnBothSides(side => pen.At(side * 0.1f, -0.02f, 0.235f).Turn(0, 0, side * 18).Box(0.062f, 0.032f, 0.03f));
        });
        // Five shards make a crown. From the middle outwards they shrink from 0.36 to 0.30 and
        // 0.24, and roll by 17 degrees a step. Shard selects the head bone itself, so the loop
        // needs no OnHead.
        for (int i = -2; i <= 2; i++)
        {
            Vector3 place = new Vector3(i * 0.1f, 0.44f, -0.05f);
            Shard(Bone.Head, place, new Vector3(-6, 0, i * -17), 0.075f, 0.36f - 0.06f * MathF.Abs(i), 0.1f);
        }
    }

    private static void Slime(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        Paint jelly = pen.Look("main") with { Gloss = 0.35f, Glow = 0.08f };
        // Body and face alike stay on the torso bone, so they move as one lump when it moves. The
        // first two points close the flat underside at y = -0.10.
        pen.On(Bone.Torso).Paint(jelly).Lathe(
            0, -0.10f, 0.52f, -0.10f, 0.60f, -0.02f, 0.57f, 0.14f, 0.47f, 0.36f, 0.30f, 0.54f, 0.12f, 0.63f, 0, 0.65f);
        pen.At(0, 0.62f, 0).BentLathe(new Vector2(0.10f, -0.05f), 0.16f, -0.04f, 0.08f, 0.08f, 0, 0.24f);
        // The angles 20, 80 and so on to 320 leave out 0, which is straight below the face. The
        // drops reach about 0.67 from the middle, beyond the body's 0.60, and so show as a puddled
        // edge.
        for (int i = 0; i < 6; i++)
        {
            pen.At(Angles.Sin(i * 60 + 20) * 0.52f, -0.04f, Angles.Cos(i * 60 + 20) * 0.52f).Blob(0.15f, 0.065f, 0.14f, 2);
        }
        pen.Paint(pen.Look("white") with { Outline = 0 }).At(-0.24f, 0.42f, 0.26f).Turn(-34, -40, 0).Blob(0.085f, 0.05f, 0.02f, 2);
        pen.Paint(pen.Look("dark") with { Outline = 0 });
        Workbench.OnBothSides(side => pen.At(side * 0.17f, 0.20f, 0.505f).Turn(-18, side * 18, 0).Blob(0.065f, 0.10f, 0.03f, 2));
        pen.Paint(pen.Look("white") with { Outline = 0, Glow = 0.4f });
        // The 0.02 isn't multiplied by side: both glints shift the same way, to x = 0.19 and
        // -0.15, as if lit by one lamp. Mirroring it would make them squint.
        Workbench.OnBothSides(side => pen.At(side * 0.17f + 0.02f, 0.24f, 0.525f).Blob(0.024f, 0.03f, 0.015f, 2));
        pen.Paint("mouth").At(0, 0.10f, 0.555f).Turn(-12, 0, 0).Blob(0.085f, 0.045f, 0.03f, 2.4f, 1, 0.5f);
    }

    /// <summary>Half buried; its one eye never sleeps.</summary>
    private static void Landmine(Workbench bench)
    {
        Sculptor pen = bench.Pen.On(Bone.Torso);
        pen.Paint("metal").Lathe(0, -0.14f, 0.42f, -0.14f, 0.44f, -0.06f, 0.36f, 0.03f, 0.18f, 0.08f, 0, 0.08f);
        // The ring's widest line, 0.47 at y = -0.05, stands out from the body's 0.44.
        pen.Paint("trim").At(0, -0.05f, 0).Lathe(0.45f, -0.03f, 0.47f, 0, 0.45f, 0.03f);
        pen.Paint("glow").At(0, 0.09f, 0).Blob(0.1f, 0.07f, 0.1f, 2);
        for (int i = 0; i < 5; i++)
            pen.Paint("horn").At(Angles.Sin(i * 72) * 0.3f, 0.05f, Angles.Cos(i * 72) * 0.3f).Turn(0, i * 72, 0).Blob(0.045f, 0.09f, 0.045f, 2, 0.3f);
    }

    /// <summary>The lid is the head bone, hinged at the back.</summary>
    private static void ChestMimic(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        Vector3 hinge = bench.Plan.HeadOffset;
        pen.On(Bone.Torso).Paint("wood").At(0, 0.14f, 0).Box(0.52f, 0.24f, 0.34f, 0.03f);
        pen.Paint("dark").At(0, 0.36f, 0).Box(0.46f, 0.035f, 0.29f);
        pen.Paint("trim");
        // The bands are 0.015 higher and deeper than the box, so they wrap around it instead of
        // flickering in its faces.
        foreach (float x in new[] { -0.48f, 0, 0.48f })
        {
            pen.At(x, 0.14f, 0).Box(0.055f, 0.255f, 0.355f, 0.02f);
        }
        pen.Paint("plume").Tube(0, 0.36f, 0, 0.09f, 0.03f, 0.42f, 0.28f, 0.10f, 0.06f, 0.30f, 0.48f, 0.09f, 0.07f, 0.10f, 0.50f, 0.03f);
        Teeth(pen, new Vector3(0, 0.38f, 0.30f), 1);

        pen.On(Bone.Head);
        // The shift brings the point named hinge to the origin of the head bone, so that turning
        // the bone swings the lid about it.
        pen.Within(Matrix4x4.CreateTranslation(-hinge), () =>
        {
            // Maps shares from 0 to 1 onto half a barrel. down = 0 is the back edge (y 0, z
            // -0.34), 0.5 the top (y 0.28, z 0) and 1 the front edge. across spans x from -0.52 to
            // 0.52, matching the box below.
            Vector3 Lid(float down, float across)
            {
                float angle = 90 - down * 180;
                return new Vector3((across - 0.5f) * 1.04f, Angles.Cos(angle) * 0.28f, -Angles.Sin(angle) * 0.34f);
            }
            pen.Paint("wood").Sheet(8, 2, Lid, 0.03f);
            pen.Paint("trim");
            // Here x is a share of the lid's width, not a place: 0.04 comes out near -0.48, in
            // line with the band on the box.
            foreach (float x in new[] { 0.04f, 0.5f, 0.96f })
            {
                pen.Sheet(8, 2, (down, across) => Lid(down, x + (across - 0.5f) * 0.11f), 0.05f);
            }
            pen.At(0, 0.03f, 0.36f).Box(0.10f, 0.10f, 0.04f);
            pen.Paint("wood");
            Workbench.OnBothSides(side =>
            {
                // The plate is drawn facing z; a quarter turn about y makes it an end wall that
                // closes the barrel.
                pen.At(side * 0.49f, 0, 0).Turn(0, 90, 0);
                pen.Plate(0.02f, 0, new Vector2(0.95f), new Vector2(0, 0.1f), -0.33f, 0, 0.33f, 0, 0.27f, 0.16f, 0.15f, 0.25f,
                    0, 0.28f, -0.15f, 0.25f, -0.27f, 0.16f);
            });
            Teeth(pen, new Vector3(0, 0.0f, 0.31f), -1);
            pen.Paint("glow");
            Workbench.OnBothSides(side => pen.At(side * 0.24f, 0.10f, 0.30f).Turn(0, 0, side * 18).Blob(0.10f, 0.07f, 0.07f, 2, 0.6f));
        });
    }

    /// <summary>
    /// Sets seven cones 0.135 apart, from -0.405 to 0.405 around middle. A direction above 0 points
    /// them up, otherwise half a turn about x points them down without moving them sideways. The
    /// pen is left on "horn", so callers choose their paint again.
    /// </summary>
    private static void Teeth(Sculptor pen, Vector3 middle, int direction)
    {
        pen.Paint("horn");
        for (int tooth = -3; tooth <= 3; tooth++)
        {
            pen.At(middle + new Vector3(tooth * 0.135f, 0, 0)).Turn(direction > 0 ? 0 : 180, 0, 0).Lathe(0.058f, 0, 0, 0.15f);
        }
    }

    private static void LeafCanopy(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        bench.OnHead(() =>
        {
            for (int i = 0; i < 9; i++)
            {
                // Steps of 137.5 degrees, the golden angle, keep the clumps from lining up. They
                // spiral outwards from 0.16 to 0.56 while sinking from 0.72 to 0.44.
                float around = i * 137.5f;
                float ring = 0.16f + 0.05f * i;
                pen.Paint(i % 3 == 2 ? "plume" : "hood").At(Angles.Sin(around) * ring, 0.72f - 0.035f * i,
                    Angles.Cos(around) * ring - 0.14f);
                pen.Blob(0.30f, 0.24f, 0.29f, 2.1f);
            }
        });
        // The canopy brings the shoulder moss with it, so a change to Moss shows here too.
        Moss(bench);
    }

    private static void MossBeard(Workbench bench)
    {
        bench.OnHead(() =>
        {
            for (int i = -2; i <= 2; i++)
            {
                // The middle lock is the longest and stands furthest forward: 0.28 long against
                // 0.18 at the ends.
                bench.Pen.Paint("hood").At(i * 0.12f, -0.36f, 0.28f - 0.03f * MathF.Abs(i)).Lock(0.1f, 0.28f - 0.05f * MathF.Abs(i));
            }
        });
    }

    private static void SlimeCrown(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        pen.On(Bone.Torso);
        // The crown hangs on the torso, as the whole slime does. At 0.58 its lower edge sinks into
        // the jelly just under the tip.
        pen.Within(Matrix4x4.CreateTranslation(0, 0.58f, 0), () =>
        {
            pen.Paint("trim").Lathe(0.19f, -0.05f, 0.25f, -0.05f, 0.27f, 0.05f, 0.2f, 0.05f);
            for (int i = 0; i < 6; i++)
            {
                // The turn points a spike's z axis outwards, so halving z makes it thin from front
                // to back, not from side to side.
                pen.At(Angles.Sin(i * 60) * 0.24f, 0.03f, Angles.Cos(i * 60) * 0.24f).Turn(0, i * 60, 0).Stretch(1, 1, 0.5f);
                pen.Lathe(0.08f, 0, 0.05f, 0.09f, 0, 0.2f);
            }
            pen.Paint("glow").At(0, 0, 0.265f).Blob(0.045f, 0.05f, 0.03f, 2);
        });
    }

    private static void Moss(Workbench bench)
    {
        BodyPlan plan = bench.Plan;
        bench.Pen.On(Bone.Torso).Paint("hood");
        Workbench.OnBothSides(side =>
        {
            // The places come from the plan, so the moss stays on the shoulders of broad and
            // narrow bodies alike.
            bench.Pen.At(side * plan.ShoulderWidth, plan.TorsoHeight + 0.03f, -0.02f).Turn(0, 0, side * -18);
            bench.Pen.Blob(plan.ShoulderWidth * 0.5f, 0.13f, plan.TorsoDepth * 0.8f, 2.2f);
            bench.Pen.At(side * plan.ShoulderWidth * 1.3f, plan.TorsoHeight - 0.06f, 0.12f).Blob(0.14f, 0.11f, 0.13f, 2);
        });
    }
}
