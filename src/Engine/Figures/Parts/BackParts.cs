/*
 * Builds what is worn or grown behind the body, as builders that Register stores by name and that
 * run later with one figure's Workbench. A piece that should bend is split over two bones in a
 * chain, Cape and CapeTip or Tail and TailTip, and its halves are shaped to meet at the offsets
 * the Skeleton sets. Wings are written once and mirrored by side, +1 for left and -1 for right.
 * Paint carries over from one shape to the next, also across a change of bone, so the order of the
 * pen calls decides the colours.
 */
namespace Dravo.Engine.Figures;

/// <summary>What hangs or grows at the back: capes, wings, tails, shells and luggage.</summary>
public static class BackParts
{
    public static void Register(PartLibrary library)
    {
        library.Add("cape", bench => Cape(bench, 0));
        library.Add("ragged_cape", bench => Cape(bench, 0.16f));
        library.Add("quiver", Quiver);
        library.Add("turtle_shell", TurtleShell);
        library.Add("barrel", Barrel);
        library.Add("orbiting_stars", OrbitingStars);
        library.Add("feather_wings", FeatherWings);
        library.Add("bat_wings", BatWings);
        library.Add("dragon_wings", DragonWings);
        library.Add("cat_tail", CatTail);
        library.Add("fox_tail", FoxTail);
        library.Add("lizard_tail", LizardTail);
        library.Add("imp_tail", ImpTail);
        library.Add("back_spikes", BackSpikes);
    }

    /// <summary>Two stiff pieces of cloth; the second hangs on the first, so the cape bends when it swings.</summary>
    private static void Cape(Workbench bench, float ragged)
    {
        Sculptor pen = bench.Pen;
        BodyPlan plan = bench.Plan;
        // Widths below are written for a shoulder width of 0.31, which gives 1 here; 0.372 gives a
        // cape 1.2 times as wide.
        float width = plan.ShoulderWidth / 0.31f;
        Vector3 Upper(float down, float across)
        {
            float side = across - 0.5f;
            float x = side * (0.48f + 0.16f * down) * width;
            // The term side * side brings the edges forward round the body: at the top they stand
            // 0.25 * 0.42 = 0.105 ahead of the middle.
            return new Vector3(x, 0.03f - down * 0.45f, -0.02f - 0.08f * down + side * side * (0.42f - 0.1f * down));
        }
        // Must match the lower edge of Upper. There the width factor is 0.48 + 0.16 = 0.64 and the
        // curl 0.42 - 0.1 = 0.32, the values this surface starts with. CapeTip lies at y -0.42 and
        // z -0.05 from Cape, so the start at y 0.03 overlaps Upper by 0.03, and the depth agrees
        // but for the 0.02 of the folds.
        Vector3 Lower(float down, float across)
        {
            float side = across - 0.5f;
            float fold = MathF.Cos(across * 18.8f);
            // The cosine runs through about five waves across the cloth (31 / 2π), and the factor
            // down keeps the seam whole. At the hem a ragged value of 0.16 lifts the edge by
            // between 0 and 0.32, out of a length of 0.44.
            float tear = ragged * (1 + MathF.Cos(across * 31)) * down;
            float x = side * (0.64f + 0.2f * down) * width;
            return new Vector3(x, 0.03f - down * 0.44f + tear - 0.04f * fold * down,
                -0.05f - 0.05f * down + side * side * 0.32f + 0.02f * fold);
        }
        pen.On(Bone.Cape).Paint("cape").Sheet(3, 6, Upper);
        // Five tears need more columns than a plain hem; with six, most of the notches would fall
        // between the sampled points.
        pen.On(Bone.CapeTip).Sheet(3, ragged > 0 ? 12 : 6, Lower);
        if (ragged == 0)
        {
            pen.Paint("trim").Sheet(1, 6, (down, across) => Lower(0.9f + 0.1f * down, across), 0.02f);
        }
    }

    private static void Quiver(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        Matrix4x4 frame = Angles.ToMatrix(new Vector3(0, 0, -28)) * Matrix4x4.CreateTranslation(-0.06f, 0.3f, -0.27f);
        pen.On(Bone.Torso);
        pen.Within(frame, () =>
        {
            // After the rim at height 0.2 the profile turns inward and back down to 0.1, which
            // leaves the quiver open at the top.
            pen.Paint("leather").Lathe(0, -0.26f, 0.075f, -0.26f, 0.1f, 0.2f, 0.075f, 0.2f, 0.07f, 0.1f);
            pen.Paint("trim").Lathe(0.09f, 0.1f, 0.113f, 0.11f, 0.113f, 0.17f, 0.09f, 0.18f);
            for (int i = 0; i < 4; i++)
            {
                // Sets four arrows in a two by two grid: i % 2 picks x as -0.04 or 0.04, and the
                // integer division i / 2 picks z as -0.03 or 0.04.
                pen.Paint(i % 2 == 0 ? "white" : "plume").At(i % 2 * 0.08f - 0.04f, 0.33f, i / 2 * 0.07f - 0.03f).Turn(0, i * 50, 0);
                pen.Plate(0.012f, 0, new Vector2(0.7f), new Vector2(0, 0.03f), -0.05f, -0.1f, 0.05f, -0.1f, 0.05f, 0.08f, 0,
                    0.15f, -0.05f, 0.08f);
            }
        });
    }

    private static void TurtleShell(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        // A literal colour skips the palette's overrides, so the rim stays brown while the shell
        // follows the figure's "cape" colour.
        pen.On(Bone.Torso).Paint("#6a4a2e").At(0, 0.22f, -0.2f).Blob(0.52f, 0.56f, 0.12f, 2.3f);
        pen.Paint("cape").At(0, 0.23f, -0.25f).Blob(0.46f, 0.50f, 0.26f, 2.2f);
        pen.Paint("trim");
        (float X, float Y)[] scutes = [(0, 0.2f), (0, 0.44f), (0, -0.04f), (0.2f, 0.33f), (-0.2f, 0.33f), (0.2f, 0.08f), (-0.2f, 0.08f)];
        foreach ((float x, float y) in scutes)
        {
            // Approximates the bulge of the shell, so it has to be adjusted together with the blob
            // above. The scute at (0, 0.2) lies 0.49 behind the torso, the one at (0.2, 0.33)
            // about 0.46. The turn below leans each scute with the slope: x = 0.2 gives a yaw of
            // 22 degrees.
            float dome = 0.49f - 0.50f * x * x - 0.6f * (y - 0.2f) * (y - 0.2f);
            pen.At(x, y, -dome).Turn((0.2f - y) * 90, x * 110, 0).Blob(0.085f, 0.095f, 0.04f, 3);
        }
    }

    private static void Barrel(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        pen.On(Bone.Torso);
        pen.Within(Matrix4x4.CreateTranslation(0, 0.25f, -0.36f), () =>
        {
            pen.Paint("wood").Lathe(0, -0.3f, 0.2f, -0.3f, 0.26f, 0, 0.2f, 0.3f, 0, 0.3f);
            // The hoop's profile reaches from 0.01 below its place to 0.055 above it, so these
            // uneven heights put the two hoops almost equally far from the middle, at about -0.18
            // and 0.18.
            foreach (float height in new[] { -0.2f, 0.16f })
            {
                pen.Paint("metal").At(0, height, 0).Lathe(0.2f, -0.01f, 0.255f, 0, 0.255f, 0.045f, 0.2f, 0.055f);
            }
            pen.Paint("wood").Tube(0, 0.3f, 0, 0.02f, 0.04f, 0.42f, 0, 0.02f, 0.12f, 0.48f, 0, 0.018f);
            pen.Paint("glow").At(0.14f, 0.5f, 0).Blob(0.055f, 0.07f, 0.055f, 2);
        });
    }

    private static void OrbitingStars(Workbench bench)
    {
        // The crown bone can turn apart from the head. OnHead cancels its offset and applies the
        // head's scale, so the places below are still measured from the centre of the skull.
        bench.OnHead(Bone.Crown, () =>
        {
            for (int i = 0; i < 5; i++)
            {
                float yaw = i * 72 + 20;
                Vector3 place = new Vector3(Angles.Sin(yaw) * 0.66f, 0.3f + 0.08f * (i % 2), Angles.Cos(yaw) * 0.6f);
                bench.Pen.Paint("glow").At(place).Turn(0, 0, i * 20);
                bench.Pen.Plate(
                    0.03f, 0.03f, new Vector2(0.45f), Vector2.Zero,
                    0, 0.14f, 0.035f, 0.035f, 0.14f, 0, 0.035f, -0.035f, 0, -0.14f, -0.035f, -0.035f, -0.14f, 0, -0.035f, 0.035f);
            }
        });
    }

    private static void FeatherWings(Workbench bench)
    {
        Workbench.OnBothSides(side =>
        {
            Sculptor pen = bench.Pen;
            pen.On(Bones.Wing(side));
            pen.Paint("feather").Tube(0, 0, 0, 0.05f, side * 0.26f, 0.25f, -0.10f, 0.07f, side * 0.56f, 0.34f, -0.14f, 0.04f);
            for (int i = 0; i < 6; i++)
            {
                // Goes from 0 to 1 over the six feathers, so the divisor must stay one less than
                // the count, and a float, since integer division would give 0 for the first five.
                // Length grows from 0.22 to 0.39 on the way out.
                float share = i / 5f;
                float length = 0.22f + 0.17f * share;
                pen.Paint(i % 2 == 0 ? "feather" : "second");
                // Alternate feathers lie 0.03 further back, so that overlapping neighbours do not
                // share a plane.
                pen.At(side * (0.10f + 0.52f * share), 0.10f + 0.20f * share - length * 0.5f, -0.10f - 0.03f * (i % 2));
                pen.Turn(0, 0, side * (8 + 46 * share)).Blob(0.085f, length, 0.025f, 2.4f, 1, 0.4f);
            }
        });
    }

    private static void BatWings(Workbench bench)
    {
        Workbench.OnBothSides(side =>
        {
            Sculptor pen = bench.Pen;
            pen.On(Bones.Wing(side));
            // Scaling x by side mirrors the whole wing, so the points inside are written for the
            // left one and need no factor of their own.
            pen.Within(Matrix4x4.CreateScale(side, 1, 1), () =>
            {
                Vector3 wrist = new Vector3(0.22f, 0.34f, -0.10f);
                Vector3[] fingers = [new(0.78f, 0.40f, -0.22f), new(0.72f, 0.06f, -0.26f), new(0.46f, -0.16f, -0.22f),
                    new(0.12f, -0.18f, -0.08f)];

                // Skin between two fingers sags towards the wrist: that makes the scalloped edge.
                pen.Paint("cape");
                for (int i = 0; i < fingers.Length - 1; i++)
                {
                    Vector3 from = fingers[i];
                    Vector3 to = fingers[i + 1];
                    pen.Sheet(2, 4, (down, across) =>
                    {
                        Vector3 edge = Vector3.Lerp(from, to, across);
                        // Halfway between two fingers this is 0.78, so the edge is drawn 22% back
                        // to the wrist; at the fingers it is 1, which lets neighbouring panels
                        // meet. The clamp keeps the sine from going negative if across leaves 0 to
                        // 1.
                        float sag = 1 - 0.22f * MathF.Sin(Math.Clamp(across, 0, 1) * MathF.PI);
                        return Vector3.Lerp(wrist, edge, (0.06f + 0.94f * down) * sag);
                    }, 0.008f);
                }
                pen.Paint("hide").Tube([new Vector4(0, 0, 0, 0.05f), new Vector4(wrist, 0.04f)]);
                // The last point gets no bone; it is where the skin ends near the body.
                foreach (Vector3 finger in fingers.SkipLast(1))
                {
                    pen.Tube([new Vector4(wrist, 0.032f), new Vector4(Vector3.Lerp(wrist, finger, 0.5f) + new Vector3(0, 0.03f,
                        0), 0.024f), new Vector4(finger, 0.006f)]);
                }
                pen.Paint("horn").At(wrist).Lathe(0.035f, 0, 0, 0.13f);
            });
        });
    }

    /// <summary>They rise behind the shoulders, so that one sees the animal from the side.</summary>
    private static void DragonWings(Workbench bench)
    {
        Workbench.OnBothSides(side =>
        {
            Sculptor pen = bench.Pen;
            pen.On(Bones.Wing(side)).Within(Matrix4x4.CreateScale(side, 1, 1), () =>
            {
                Vector3 elbow = new(0.34f, 0.34f, -0.34f), wrist = new(0.56f, 0.86f, -0.14f);
                // Each finger bends on its way to the tip; the last one is the arm itself, down to the flank.
                (Vector3 Bend, Vector3 Tip)[] fingers =
                [
                    (new(1.06f, 1.20f, -0.20f), new(1.52f, 0.98f, -0.62f)), (new(1.14f, 0.80f, -0.34f), new(1.46f, 0.20f, -0.80f)),
                    (new(0.84f, 0.46f, -0.46f), new(0.94f, -0.22f, -0.94f)), (elbow, new(0.14f, -0.10f, -0.66f)),
                ];
                // Follows a quadratic curve from the wrist (share 0) to the tip (share 1), pulled
                // towards Bend without touching it. Halfway it mixes a quarter wrist, half bend
                // and a quarter tip. Skin and finger bones both use it, so they stay together.
                Vector3 On(int finger, float share) =>
                    Vector3.Lerp(Vector3.Lerp(wrist, fingers[finger].Bend, share), Vector3.Lerp(fingers[finger].Bend, fingers[finger].Tip, share), share);

                pen.Paint("cape");
                for (int i = 0; i < fingers.Length - 1; i++)
                {
                    // A lambda captures the loop variable itself, not its value at that moment;
                    // the copy ties the surface to its own pair of fingers whenever it is
                    // evaluated.
                    int finger = i;
                    pen.Sheet(4, 5, (down, across) =>
                    {
                        float sag = MathF.Sin(Math.Clamp(across, 0, 1) * MathF.PI);
                        // The skin starts 4% out from the wrist rather than in a single point. At
                        // the outer edge, midway between fingers, it reaches 80% of the curve;
                        // along the fingers sag is 0, so the billow added below vanishes too and
                        // the panels join.
                        float share = (0.04f + 0.96f * down) * (1 - 0.2f * sag * down);
                        return Vector3.Lerp(On(finger, share), On(finger + 1, share), across) + new Vector3(0.03f, 0.05f, 0.05f) * sag * down;
                    }, 0.012f);
                }
                pen.Paint("hide").Tube([new Vector4(0, -0.06f, 0.04f, 0.13f), new(elbow * 0.5f + new Vector3(0.02f, 0.05f, 0), 0.105f), new(elbow, 0.08f),
                    new(Vector3.Lerp(elbow, wrist, 0.5f) + new Vector3(0.03f, 0, 0.03f), 0.078f), new(wrist, 0.07f)]);
                for (int i = 0; i < fingers.Length - 1; i++)
                    pen.Tube([new Vector4(wrist, 0.062f), new(On(i, 0.35f), 0.046f), new(On(i, 0.7f), 0.032f), new(On(i, 1), 0.008f)]);
                pen.Paint("horn").At(wrist + new Vector3(0, 0.02f, 0)).Turn(24, 0, 0).Lathe(0.065f, 0, 0.05f, 0.1f, 0, 0.27f);
            });
        });
    }

    /// <summary>
    /// Tubes are given as x, y, z, radius. TailTip lies 0.34 behind Tail and the first tube runs to
    /// z -0.36, so the halves overlap by 0.02 and the joint stays covered when the tail bends. The
    /// other tails follow the same scheme.
    /// </summary>
    private static void CatTail(Workbench bench)
    {
        bench.Pen.Paint("hair").On(Bone.Tail).Tube(0, 0, 0, 0.05f, 0, -0.08f, -0.18f, 0.052f, 0, 0, -0.36f, 0.05f);
        bench.Pen.On(Bone.TailTip).Tube(0, 0, 0, 0.05f, 0, 0.2f, -0.10f, 0.048f, 0, 0.40f, -0.02f, 0.045f);
        bench.Pen.Paint("second").At(0, 0.42f, -0.01f).Blob(0.055f, 0.085f, 0.055f, 2);
    }

    private static void FoxTail(Workbench bench)
    {
        bench.Pen.Paint("hair").On(Bone.Tail).Tube(0, 0, 0, 0.05f, 0, -0.04f, -0.16f, 0.10f, 0, 0.02f, -0.36f, 0.16f);
        bench.Pen.On(Bone.TailTip).Tube(0, 0, 0.04f, 0.15f, 0, 0.18f, -0.14f, 0.19f, 0, 0.40f, -0.16f, 0.14f);
        // Starts slightly below the end of the red tube and a little thicker, 0.145 against 0.14,
        // so the white covers that end.
        bench.Pen.Paint("white").Tube(0, 0.38f, -0.16f, 0.145f, 0, 0.50f, -0.12f, 0.11f, 0, 0.64f, -0.04f, 0.005f);
    }

    private static void LizardTail(Workbench bench)
    {
        float girth = bench.Plan.TorsoWidth * 0.5f;
        bench.Pen.Paint(bench.BareSkin).On(Bone.Tail);
        bench.Pen.Tube(0, 0.02f, 0.06f, girth * 1.1f, 0, -0.10f, -0.16f, girth * 0.9f, 0, -0.20f, -0.36f, girth * 0.65f);
        // Starts at y -0.19 because the first half has sunk to -0.20 by the joint, and slightly
        // thicker (0.68 against 0.65 of the girth) so that it closes over it.
        bench.Pen.On(Bone.TailTip).Tube(0, -0.19f, 0, girth * 0.68f, 0, -0.26f, -0.22f, girth * 0.4f, 0, -0.20f, -0.50f, 0.008f);
    }

    private static void ImpTail(Workbench bench)
    {
        bench.Pen.Paint("hide").On(Bone.Tail).Tube(0, 0, 0, 0.04f, 0, -0.10f, -0.18f, 0.032f, 0, -0.02f, -0.36f, 0.028f);
        bench.Pen.On(Bone.TailTip).Tube(0, 0, 0, 0.028f, 0, 0.16f, -0.12f, 0.025f, 0, 0.32f, -0.08f, 0.02f);
        // The quarter turn lays the flat tip in the upright plane of the tail, so it shows from
        // the side. Its lowest corners, 0.06 below its place, meet the tube's end at y 0.32.
        bench.Pen.Paint("cape").At(0, 0.38f, -0.06f).Turn(0, 90, 0);
        bench.Pen.Plate(0.025f, 0.01f, new Vector2(0.5f), new Vector2(0, 0.02f), -0.1f, -0.06f, 0, -0.03f, 0.1f, -0.06f, 0, 0.16f);
    }

    private static void BackSpikes(Workbench bench)
    {
        BodyPlan plan = bench.Plan;
        bench.Pen.On(Bone.Torso).Paint("horn");
        for (int i = 0; i < 5; i++)
        {
            // Down the back the spikes shrink from 0.085 to 0.053 and their pitch goes from -60 to
            // -108 degrees, from rising backwards to dipping slightly. The sine in the place moves
            // the middle ones outward, from 0.8 to nearly 1 torso depth, to follow a rounded back.
            float size = (0.085f - i * 0.008f) * plan.GearScale;
            bench.Pen.At(0, plan.TorsoHeight * (1.1f - i * 0.2f), -plan.TorsoDepth * (0.8f + 0.2f * MathF.Sin(i * 0.9f)));
            bench.Pen.Turn(-60 - i * 12, 0, 0).Lathe(size, 0, size * 0.6f, size * 1.4f, 0, size * 3);
        }
    }
}
