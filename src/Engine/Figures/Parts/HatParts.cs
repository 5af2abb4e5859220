/*
 * Builds headwear as named recipes in a parts library, from soft hoods to horns and a halo. Each
 * method takes a workbench, enters the head's frame through OnHead and adds shapes with the
 * bench's pen; left and right pairs go through OnBothSides, where side is a sign that mirrors x.
 * The pen's paint carries over between shapes, so paint order matters, above all in mirrored
 * callbacks that use two paints. Pieces that must tilt as one are either drawn inside Within or
 * given the same placement twice. In this frame +y is up and +z is the face, and angles are in
 * degrees.
 */
namespace Dravo.Engine.Figures;

/// <summary>Everything worn on the head: hoods, hats, helmets, crowns and horns.</summary>
public static class HatParts
{
    public static void Register(PartLibrary library)
    {
        library.Add("hood", Hood);
        library.Add("hat_feather", HatFeather);
        library.Add("wizard_hat", WizardHat);
        library.Add("straw_hat", StrawHat);
        library.Add("tricorn", Tricorn);
        library.Add("turban", Turban);
        library.Add("mitre", Mitre);
        library.Add("jester_cap", JesterCap);
        library.Add("headband", Headband);
        library.Add("helm", Helm);
        library.Add("plume", Plume);
        library.Add("helm_wings", HelmWings);
        library.Add("great_helm", GreatHelm);
        library.Add("iron_cap", IronCap);
        library.Add("horns", Horns);
        library.Add("bull_horns", BullHorns);
        library.Add("antlers", Antlers);
        library.Add("crown", Crown);
        library.Add("ice_crown", IceCrown);
        library.Add("leaf_crown", LeafCrown);
        library.Add("halo", Halo);
        library.Add("war_feathers", WarFeathers);
        // One shape serves both mushrooms: the first is wide and low, the second narrower than it
        // is tall.
        library.Add("mushroom_cap", bench => MushroomCap(bench, 0.60f, 0.44f));
        library.Add("tall_mushroom_cap", bench => MushroomCap(bench, 0.46f, 0.80f));
    }

    private static void Hood(Workbench bench)
    {
        bench.OnHead(() =>
        {
            Sculptor pen = bench.Pen;
            // This paint also covers the peak at the back and the collar below, which choose none
            // themselves.
            pen.Paint("hood").At(0, 0.03f, -0.03f).Dome(0.40f, 0.41f, 0.41f, 56, 118, 142, 0.13f);
            // The turn of -62 lays the cone's axis backwards, so the tapering end becomes the
            // hood's drooping peak.
            pen.At(0, 0.3f, -0.3f).Turn(-62, 0, 0).Lathe(0.21f, -0.14f, 0.18f, 0, 0.1f, 0.14f, 0, 0.27f);
            pen.At(0, -0.33f, -0.01f).Lathe(0.27f, -0.07f, 0.33f, -0.05f, 0.28f, 0.06f, 0.2f, 0.1f);
        });
    }

    private static void HatFeather(Workbench bench)
    {
        bench.OnHead(() =>
        {
            // Placed on one side only, at negative x, which is why this method has no mirrored
            // callback.
            bench.Pen.Paint("plume").At(-0.33f, 0.3f, -0.12f).Turn(-35, -70, 12);
            bench.Pen.Plate(
                0.018f, 0.01f, new Vector2(0.6f, 0.85f), new Vector2(0, 0.16f),
                -0.02f, -0.12f, 0.03f, -0.12f, 0.095f, 0.08f, 0.09f, 0.26f, 0, 0.5f, -0.08f, 0.26f, -0.085f, 0.08f);
        });
    }

    private static void WizardHat(Workbench bench)
    {
        // Worn far back: battles are seen from above, and a brim must not hide the eyes.
        Vector3 tilt = new Vector3(-17, 0, 0);
        // With row-vector matrices the left factor applies first: the hat tilts about its own brim
        // and is then lifted onto the head. Swapped, the tilt would swing the lifted hat backwards
        // as well. At -17 degrees the front of the 0.58 brim rises by about 0.17.
        bench.OnHead(() => bench.Pen.Within(
            Angles.ToMatrix(tilt) * Matrix4x4.CreateTranslation(0, 0.185f, -0.035f),
            () =>
            {
                Sculptor pen = bench.Pen;
                pen.Paint("main").Lathe(0.3f, -0.02f, 0.56f, -0.045f, 0.58f, -0.015f, 0.4f, 0.03f, 0.3f, 0.05f);
                pen.BentLathe(
                    new Vector2(0.1f, -0.34f),
                    0.345f, 0, 0.34f, 0.08f, 0.28f, 0.24f, 0.2f, 0.42f, 0.13f, 0.58f, 0.06f, 0.73f, 0, 0.82f);
                // The band's radius of up to 0.365 is a little more than the cone's 0.345 at its
                // foot, so it shows outside.
                pen.Paint("trim").Lathe(0.34f, 0.015f, 0.365f, 0.025f, 0.35f, 0.11f, 0.32f, 0.12f);
                pen.Paint("glow").At(0, 0.07f, 0.35f).Turn(0, 0, 45).Box(0.05f, 0.05f, 0.03f);
            }));
    }

    private static void StrawHat(Workbench bench)
    {
        bench.OnHead(() =>
        {
            Sculptor pen = bench.Pen;
            // A fixed colour, where the other pieces here ask for a paint by name.
            pen.Paint("#e0b868").At(0, 0.14f, -0.03f).Turn(-13, 0, 0);
            pen.Lathe(0.3f, 0.02f, 0.58f, -0.02f, 0.6f, 0.01f, 0.36f, 0.17f, 0.1f, 0.33f, 0, 0.36f);
            // Repeats the hat's position and tilt exactly. Change one without the other and the
            // band slides off the crown.
            pen.Paint("trim").At(0, 0.14f, -0.03f).Turn(-13, 0, 0).Lathe(0.37f, 0.14f, 0.405f, 0.145f, 0.34f, 0.2f, 0.3f, 0.2f);
        });
    }

    private static void Tricorn(Workbench bench)
    {
        bench.OnHead(() =>
        {
            Sculptor pen = bench.Pen;
            pen.Paint("main").At(0, 0.18f, -0.02f).Lathe(0.35f, -0.02f, 0.345f, 0.06f, 0.31f, 0.2f, 0.2f, 0.25f, 0, 0.26f);
            // Gives a point on the brim, from the crown at down 0 to the edge at down 1, with
            // across going once round the head.
            Vector3 Brim(float down, float across)
            {
                float around = across * 360;
                // Three times the angle gives three corners: 1 at 0, 120 and 240 degrees, with the
                // first over the face, and 0 halfway between them.
                float corner = 0.5f + 0.5f * Angles.Cos(around * 3);
                // At the edge a corner reaches 0.67 out and only 0.24 high, while a side between
                // corners reaches 0.45 out and 0.37 high. That difference folds the sides up.
                float radius = 0.32f + down * (0.13f + 0.22f * corner);
                float height = 0.17f + down * (0.20f - 0.13f * corner);
                return new Vector3(Angles.Sin(around) * radius, height, Angles.Cos(around) * radius - 0.02f);
            }
            // Eighteen steps round is a multiple of six, so corners and folds fall exactly on
            // steps. Keep that when changing the detail.
            pen.Sheet(2, 18, Brim, 0.016f);
            // Reuses Brim for down 0.9 to 1.03, straddling the edge, and is thicker than the brim
            // so that it shows on both faces. It needs the same 18 steps to follow the same
            // facets.
            pen.Paint("trim").Sheet(1, 18, (down, across) => Brim(0.9f + 0.13f * down, across), 0.022f);
        });
    }

    private static void Turban(Workbench bench)
    {
        bench.OnHead(() =>
        {
            Sculptor pen = bench.Pen;
            pen.Paint("second");
            (float Height, float Radius, float Tilt)[] rolls = [(0.16f, 0.34f, 10), (0.25f, 0.35f, -12), (0.35f, 0.29f, 10),
                (0.44f, 0.18f, -8)];
            // Each roll is a flattened blob, and the tilts alternate in sign so that neighbouring
            // rolls cross like wound cloth.
            foreach ((float height, float radius, float tilt) in rolls)
            {
                pen.At(0, height, -0.03f).Turn(-10, 0, tilt).Blob(radius + 0.05f, 0.095f, radius + 0.04f, 2.1f);
            }
            pen.Paint("trim").At(0, 0.26f, 0.35f).Blob(0.07f, 0.08f, 0.04f, 2);
            // Smaller than the trim behind it and 0.03 further forward, which leaves the trim
            // visible as a setting.
            pen.Paint("glow").At(0, 0.26f, 0.38f).Blob(0.045f, 0.055f, 0.03f, 2);
            pen.Paint("plume").At(0, 0.32f, 0.34f).Turn(-10, 0, 0);
            pen.Plate(0.015f, 0, new Vector2(0.6f, 0.8f), new Vector2(0, 0.16f), -0.02f, 0, 0.02f, 0, 0.09f, 0.18f, 0, 0.42f,
                -0.09f, 0.18f);
        });
    }

    private static void Mitre(Workbench bench)
    {
        // Tilts first and lifts second, so the -8 degrees turn the mitre about its own base.
        bench.OnHead(() => bench.Pen.Within(
            Angles.ToMatrix(new Vector3(-8, 0, 0)) * Matrix4x4.CreateTranslation(0, 0.18f, -0.03f),
            () =>
            {
                Sculptor pen = bench.Pen;
                // The stretch flattens the round profile from front to back.
                pen.Paint("second").Stretch(1, 1, 0.86f);
                pen.Lathe(0.33f, 0, 0.35f, 0.06f, 0.39f, 0.26f, 0.28f, 0.48f, 0.08f, 0.66f, 0, 0.69f);
                // Squeezed less than the body, 0.9 against 0.86, so that the band stands clear:
                // about 0.34 deep where the body is about 0.30.
                pen.Paint("trim").Stretch(1, 1, 0.9f).Lathe(0.33f, -0.01f, 0.37f, 0, 0.375f, 0.08f, 0.34f, 0.09f);
                // Two bars form a cross, still in "trim". Their z of 0.325 sits just in front of
                // the body, whose front is near 0.31 at this height, so reshaping the profile
                // means moving them.
                pen.At(0, 0.31f, 0.325f).Turn(-8, 0, 0).Box(0.03f, 0.14f, 0.02f);
                pen.At(0, 0.35f, 0.325f).Turn(-8, 0, 0).Box(0.1f, 0.03f, 0.02f);
            }));
    }

    private static void JesterCap(Workbench bench)
    {
        bench.OnHead(() =>
        {
            Sculptor pen = bench.Pen;
            pen.Paint("main").At(0, 0.03f, -0.02f).Dome(0.37f, 0.375f, 0.365f, 54, 92, 122);
            Workbench.OnBothSides(side =>
            {
                // The sign of side also picks the colour, giving one horn "main" and the other
                // "second". Painting inside the callback is needed anyway, as the bell leaves the
                // pen on "trim".
                pen.Paint(side > 0 ? "main" : "second").Tube(
                    side * 0.1f, 0.26f, -0.04f, 0.2f, side * 0.36f, 0.48f, -0.04f, 0.15f,
                    side * 0.62f, 0.40f, 0, 0.085f, side * 0.70f, 0.16f, 0.04f, 0.03f);
                pen.Paint("trim").At(side * 0.70f, 0.12f, 0.04f).Blob(0.07f, 0.07f, 0.07f, 2);
            });
            pen.Paint("trim").At(0, 0.1f, -0.01f).Turn(-10, 0, 0).Lathe(0.34f, -0.04f, 0.385f, -0.03f, 0.38f, 0.04f, 0.34f, 0.05f);
        });
    }

    private static void Headband(Workbench bench)
    {
        bench.OnHead(() =>
        {
            Sculptor pen = bench.Pen;
            pen.Paint("trim").At(0, 0.12f, -0.005f).Turn(-6, 0, 0);
            pen.Lathe(0.33f, -0.035f, 0.362f, -0.03f, 0.358f, 0.035f, 0.32f, 0.04f);
            // The loose end of the band, fixed at the back of the head a little off centre and
            // still in "trim".
            pen.At(0.1f, 0.06f, -0.38f).Turn(-30, 20, 20);
            // Centred on x with a width of 0.1; it drops 0.34 and drifts 0.1 backwards by its
            // lower end.
            pen.Sheet(2, 2, (down, across) => new Vector3((across - 0.5f) * 0.1f, -down * 0.34f, -down * 0.1f));
        });
    }

    private static void Helm(Workbench bench)
    {
        bench.OnHead(() =>
        {
            Sculptor pen = bench.Pen;
            pen.Paint("metal").At(0, 0.02f, -0.015f).Dome(0.382f, 0.39f, 0.38f, 56, 112, 128, 0.12f);
            // At 0.392 the band is just wider than the dome's 0.382, so it lies on top of the
            // metal.
            pen.Paint("trim").At(0, 0.12f, 0).Turn(-14, 0, 0).Lathe(0.355f, -0.03f, 0.392f, -0.02f, 0.392f, 0.04f, 0.35f, 0.05f);
            // The plate over the brow ends in a point at its lower middle, 0.14 below this spot.
            pen.At(0, 0.14f, 0.375f).Turn(-12, 0, 0);
            pen.Plate(
                0.03f, 0.01f, new Vector2(0.6f, 0.7f), Vector2.Zero,
                -0.07f, 0.08f, -0.04f, -0.02f, 0, -0.14f, 0.04f, -0.02f, 0.07f, 0.08f);
        });
    }

    private static void Plume(Workbench bench)
    {
        bench.OnHead(() =>
        {
            // Each hair gives one x, y point of the outline, and two more floats hold the closing
            // point, so 13 hairs need 28 floats.
            const int hairs = 13; // every other one is shorter
            float[] outline = new float[hairs * 2 + 2];
            for (int i = 0; i < hairs; i++)
            {
                // Degrees from straight up, running from -16 to 134. The step is fixed, so more
                // hairs make a longer crest, not a denser one.
                float back = -16 + i * 12.5f;
                // Odd hairs lose 0.03 for a ragged edge. Past 80 degrees the crest also tapers,
                // down to about 0.55 at the last hair.
                float height = 0.6f - i % 2 * 0.03f - MathF.Max(0, back - 80) * 0.0009f;
                (outline[i * 2], outline[i * 2 + 1]) = (Angles.Sin(back) * height, Angles.Cos(back) * height);
            }
            (outline[^2], outline[^1]) = (0, 0); // within the helmet
            // The outline is drawn flat in x and y. The quarter turn about y sends its +x to the
            // back of the head, which makes the positive angles above run towards the nape.
            bench.Pen.Paint("plume").At(0, 0, -0.02f).Turn(0, 90, 0).Plate(0.055f, 0.02f, new Vector2(0.8f), new Vector2(0.15f, 0.15f), outline);
        });
    }

    private static void HelmWings(Workbench bench)
    {
        bench.OnHead(() => Workbench.OnBothSides(side =>
        {
            // Chosen anew for each side, because the disc at the end changes the paint to "trim".
            bench.Pen.Paint("feather");
            for (int i = 0; i < 3; i++)
            {
                bench.Pen.At(side * (0.38f + i * 0.015f), 0.12f - i * 0.05f, -0.03f - i * 0.03f);
                // Feathers lean back by 22, 44 and 66 degrees and shorten to 1, 0.8 and 0.6 of
                // full length, each set lower and further back than the last.
                bench.Pen.Turn(-22 - i * 22, side * 14, side * -16).Stretch(1, 1 - i * 0.2f, 1);
                bench.Pen.Blob(0.035f, 0.30f, 0.09f, 2.2f, 0.3f, 0.8f);
            }
            // Covers the spot where the three feathers meet.
            bench.Pen.Paint("trim").At(side * 0.39f, 0.06f, 0.01f).Blob(0.05f, 0.08f, 0.08f, 2);
        }));
    }

    private static void GreatHelm(Workbench bench)
    {
        bench.OnHead(() =>
        {
            Sculptor pen = bench.Pen;
            pen.Paint("metal").Blob(0.37f, 0.38f, 0.365f, 2.8f, 0.86f, 0.96f);
            pen.Paint("dark").At(0, -0.01f, 0.33f).Box(0.25f, 0.045f, 0.05f);
            pen.Paint("glow");
            // The eyes are centred at z 0.375 so that they come out in front of the dark slit,
            // whose face is at 0.38.
            Workbench.OnBothSides(side => pen.At(side * 0.11f, -0.01f, 0.375f).Blob(0.052f, 0.028f, 0.02f, 2));
            pen.Paint("trim").At(0, 0.03f, 0.365f).Box(0.032f, 0.26f, 0.03f);
        });
    }

    private static void IronCap(Workbench bench)
    {
        bench.OnHead(() =>
        {
            bench.Pen.Paint("leather").At(0, 0.03f, 0).Dome(0.36f, 0.34f, 0.345f, 55, 74, 105, 0.1f);
            // Starts slightly below the top of the leather dome, so there is no gap under the
            // spike.
            bench.Pen.Paint("metal").At(0, 0.36f, 0).Lathe(0.1f, -0.03f, 0.055f, 0.06f, 0, 0.2f);
        });
    }

    private static void Horns(Workbench bench)
    {
        // Each group of four numbers is a point and the thickness there; 0.004 at the end makes
        // the tip sharp.
        bench.OnHead(() => Workbench.OnBothSides(side => bench.Pen.Paint("horn").Tube(
            side * 0.22f, 0.26f, 0, 0.075f, side * 0.34f, 0.44f, -0.04f, 0.062f,
            side * 0.36f, 0.62f, -0.02f, 0.038f, side * 0.28f, 0.78f, 0.06f, 0.004f)));
    }

    private static void BullHorns(Workbench bench)
    {
        bench.OnHead(() => Workbench.OnBothSides(side =>
        {
            bench.Pen.Paint("horn").Tube(
                side * 0.26f, 0.16f, 0, 0.10f, side * 0.48f, 0.24f, -0.02f, 0.09f,
                side * 0.63f, 0.44f, 0.08f, 0.06f, side * 0.60f, 0.68f, 0.2f, 0.006f);
            // A ring round the horn: its two points lie on the line between the horn's first two,
            // and its thickness of about 0.106 exceeds the horn's 0.095 there. If the horn moves,
            // these must be worked out again.
            bench.Pen.Paint("trim").Tube(side * 0.36f, 0.195f, -0.01f, 0.108f, side * 0.42f, 0.215f, -0.015f, 0.104f);
        }));
    }

    private static void Antlers(Workbench bench)
    {
        bench.OnHead(() => Workbench.OnBothSides(side =>
        {
            Sculptor pen = bench.Pen;
            pen.Paint("horn").Tube(
                side * 0.15f, 0.28f, 0, 0.05f, side * 0.30f, 0.52f, -0.04f, 0.045f,
                side * 0.52f, 0.70f, -0.02f, 0.036f, side * 0.56f, 0.98f, 0.04f, 0.006f);
            // Both side branches start on the main beam and are thinner than it at that place, so
            // their open ends stay hidden inside.
            pen.Tube(side * 0.26f, 0.47f, -0.03f, 0.036f, side * 0.2f, 0.76f, 0.06f, 0.006f);
            pen.Tube(side * 0.45f, 0.65f, -0.03f, 0.036f, side * 0.74f, 0.82f, 0.02f, 0.006f);
        }));
    }

    private static void Crown(Workbench bench)
    {
        bench.OnHead(() =>
        {
            Sculptor pen = bench.Pen;
            pen.Paint("trim").At(0, 0.25f, -0.02f).Turn(-8, 0, 0).Lathe(0.26f, -0.05f, 0.335f, -0.05f, 0.345f, 0.06f, 0.27f, 0.06f);
            for (int i = 0; i < 7; i++)
            {
                // The float constant keeps this from being integer division, so the seven points
                // are spaced evenly at about 51.4 degrees.
                float yaw = i * 360f / 7;
                // The height varies by 0.04 to follow the band, whose tilt of 8 degrees raises its
                // front by about 0.31 * sin 8 = 0.043.
                pen.At(Angles.Sin(yaw) * 0.31f, 0.29f + 0.04f * Angles.Cos(yaw), -0.02f + Angles.Cos(yaw) * 0.31f);
                // Yaw turns each cone to face outwards, and the stretch then halves its depth into
                // a flat point.
                pen.Turn(0, yaw, 0).Stretch(1, 1, 0.5f).Lathe(0.095f, 0, 0.06f, 0.1f, 0, 0.24f);
            }
            pen.Paint("glow").At(0, 0.30f, 0.32f).Blob(0.05f, 0.06f, 0.03f, 2);
        });
    }

    private static void IceCrown(Workbench bench)
    {
        bench.OnHead(() =>
        {
            Sculptor pen = bench.Pen;
            // The with expression makes a changed copy, so the "glow" look itself keeps its values
            // for other shapes.
            pen.Paint(pen.Look("glow") with { Glow = 0.45f, Gloss = 0.4f });
            for (int i = 0; i < 9; i++)
            {
                // Nine shards from -100 to 100 degrees leave the back of the head open.
                float yaw = -100 + i * 25;
                // Tallest at the middle shard with 0.5, falling evenly to 0.28 at both ends. The
                // outline below scales with it, so the shards keep their shape.
                float height = 0.50f - 0.055f * MathF.Abs(i - 4);
                pen.At(Angles.Sin(yaw) * 0.33f, 0.14f, -0.02f + Angles.Cos(yaw) * 0.33f).Turn(8, yaw, 0);
                pen.Plate(
                    0.035f, 0.02f, new Vector2(0.4f, 0.7f), new Vector2(0, height * 0.4f),
                    -0.03f, 0, 0.03f, 0, 0.07f, height * 0.45f, 0, height, -0.07f, height * 0.45f);
            }
        });
    }

    private static void LeafCrown(Workbench bench)
    {
        bench.OnHead(() =>
        {
            for (int i = 0; i < 12; i++)
            {
                float yaw = i * 30;
                // Every third leaf takes "second", which makes four of the twelve.
                bench.Pen.Paint(i % 3 == 0 ? "second" : "hood");
                bench.Pen.At(Angles.Sin(yaw) * 0.35f, 0.19f + 0.03f * (i % 2), -0.02f + Angles.Cos(yaw) * 0.35f);
                // Neighbouring leaves roll by -25 and 25 degrees and differ in height by 0.03, so
                // the wreath looks woven.
                bench.Pen.Turn(20, yaw, i % 2 * 50 - 25).Blob(0.075f, 0.15f, 0.03f, 2, 0.3f, 0.7f);
            }
        });
    }

    private static void Halo(Workbench bench)
    {
        // Hangs from the crown bone, unlike the other headwear. Moving the frame behind the head
        // first lets the ring and rays be laid out round a plain origin.
        bench.OnHead(Bone.Crown, () => bench.Pen.Within(Matrix4x4.CreateTranslation(0, 0.12f, -0.36f), () =>
        {
            Sculptor pen = bench.Pen;
            pen.Paint(pen.Look("trim") with { Glow = 0.55f, Gloss = 0.3f });
            pen.Tube(Rings.Upright(0.42f, 0.024f, 20));
            for (int i = 0; i < 12; i++)
            {
                float roll = i * 30;
                // Sine for x and cosine for y count the angle clockwise from the top, while a
                // positive turn about z is anticlockwise, hence the minus sign.
                pen.At(Angles.Sin(roll) * 0.5f, Angles.Cos(roll) * 0.5f, 0).Turn(0, 0, -roll);
                // Long rays fall at the top, bottom, left and right. Sizes are half lengths, so a
                // short ray begins at 0.5 - 0.06 = 0.44, right at the ring's outer edge.
                pen.Box(0.035f, i % 3 == 0 ? 0.13f : 0.06f, 0.02f, 0.012f, 0.4f);
            }
        }));
    }

    private static void WarFeathers(Workbench bench)
    {
        bench.OnHead(() =>
        {
            for (int i = -3; i <= 3; i++)
            {
                // The remainder of a negative odd number is -1 in C#, so testing against 0
                // alternates the paints correctly on both sides of the middle.
                bench.Pen.Paint(i % 2 == 0 ? "plume" : "second").At(i * 0.085f, 0.30f - MathF.Abs(i) * 0.02f, -0.1f);
                // Seven feathers fan from 57 degrees on one side to 57 on the other, each leaning
                // towards the side it stands on.
                bench.Pen.Turn(-12, 0, i * -19);
                bench.Pen.Plate(
                    0.015f, 0, new Vector2(0.6f, 0.85f), new Vector2(0, 0.24f),
                    -0.03f, 0, 0.03f, 0, 0.085f, 0.26f, 0, 0.52f, -0.085f, 0.26f);
            }
        });
    }

    /// <summary>
    /// The profile is given in fractions of radius and height, so both mushrooms keep one outline
    /// at different proportions.
    /// </summary>
    private static void MushroomCap(Workbench bench, float radius, float height)
    {
        bench.OnHead(() =>
        {
            Sculptor pen = bench.Pen;
            pen.Paint("main").At(0, 0.15f, 0).Lathe(
                0.2f, 0.02f, radius * 0.9f, -0.03f, radius, 0.03f, radius * 0.93f, height * 0.36f,
                radius * 0.64f, height * 0.74f, radius * 0.28f, height * 0.95f, 0, height);
            // The underside is narrower than the cap, 0.88 of the radius against 1, so the rim
            // hangs over it.
            pen.Paint("belly").At(0, 0.15f, 0).Lathe(0.2f, 0, radius * 0.84f, -0.045f, radius * 0.88f, -0.015f, 0.2f, 0.03f);
            pen.Paint("second");
            for (int i = 0; i < 10; i++)
            {
                // Cycles through 0.15, 0.35, 0.55 and 0.75 of the height. It has to stay at or
                // below 1 for the square root that follows.
                float rise = 0.15f + 0.2f * (i % 4);
                // The cap's profile is close to a quarter ellipse, so this puts spots on its
                // surface: for radius 0.6 and rise 0.75 it gives 0.389, where the profile is about
                // 0.38.
                float ring = radius * MathF.Sqrt(1 - rise * rise) * 0.98f;
                pen.At(Angles.Sin(i * 137.5f) * ring, 0.15f + rise * height, Angles.Cos(i * 137.5f) * ring).Blob(0.085f, 0.06f, 0.085f, 2);
            }
        });
    }
}
