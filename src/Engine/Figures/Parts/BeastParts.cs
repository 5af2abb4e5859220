/*
 * Builds the skins and fittings of four-legged figures and registers a builder for each under a
 * name in the part library. A body method gathers balls and tapering limbs, bound to bones, in a
 * Clay, lets Legs add to it, colours regions of it and hands it to the pen's Cover. What should
 * belong to the skin must therefore be in the clay before Cover, while eyes, tufts, bridle and the
 * like are drawn by the pen afterwards, at points that FindSkin looks up on the same clay.
 * Standing lets such details be written in the coordinates of the whole figure although they hang
 * on one bone. Saddle needs no clay and takes its size from the body plan.
 */
namespace Dravo.Engine.Figures;

/// <summary>
/// Four-legged bodies: one skin from nose to tail, and on it what tells from afar who it is. Hips carry the hind half, the torso the
/// front half, the arms are front legs. Places are those of the standing figure, seen from the ground between its feet.
/// </summary>
public static class BeastParts
{
    public static void Register(PartLibrary library)
    {
        library.Add("wolf", Wolf);
        library.Add("boar", Boar);
        library.Add("ram", Ram);
        library.Add("horse", Horse);
        library.Add("stag", Stag);
        library.Add("drake", Drake);
        library.Add("saddle", Saddle);
    }

    /// <summary>
    /// The order matters: trunk, copy, bristles and legs go into the clay first, then the colours,
    /// then Cover. Hooves, tufts, eyes and jaw are separate shapes laid on the finished body.
    /// </summary>
    private static void Boar(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        Clay clay = new Clay(bench.Skeleton)
            .Add(Bone.Hips, new(0, 0.60f, -0.38f, 0.27f), new(0, 0.68f, 0.02f, 0.34f))
            .Add(Bone.Torso, new(0, 0.72f, 0.05f, 0.35f), new(0, 0.76f, 0.36f, 0.35f))
            .Add(Bone.Torso, 0, 1.00f, 0.28f, 0.27f, 0.8f, flow: 0.18f)
            .Add(Bone.Head, 0, 0.91f, 0.82f, 0.36f, flow: 0.14f)
            .Add(Bone.Head, new(0, 0.77f, 1.06f, 0.24f), new(0, 0.71f, 1.32f, 0.17f), 1.1f, flow: 0.10f);
        Workbench.OnBothSides(side => clay
            .Add(Bone.Head, side * 0.20f, 0.74f, 0.92f, 0.19f, flow: 0.1f)
            .Add(Bone.Head, side * 0.15f, 1.12f, 0.98f, 0.09f, flow: 0.1f));
        // Bristles are measured against this copy, so that one already added to the clay does not
        // push its neighbour further out.
        Clay trunk = clay.Copy();
        for (int i = 0; i < 10; i++)
        {
            // Bristles over the shoulders, in two rows.
            bool isFront = i < 6;
            // Degrees from straight up, centred so that both sides match. The first six stand at
            // -90, -54, -18, 18, 54 and 90; the last four, smaller, at -60, -20, 20 and 60.
            float around = isFront ? (i - 2.5f) * 36 : (i - 7.5f) * 40, size = isFront ? 1 : 0.9f;
            Vector3 way = new(Angles.Sin(around), Angles.Cos(around), 0);
            // FindSkin takes a point within the body and a direction to look in. A start outside
            // the trunk would not fit that use, so move these points along with the torso above.
            Vector3 at = trunk.FindSkin(new(0, 0.80f, isFront ? 0.50f : 0.24f), way);
            // The fourth number of each end is its radius. The root sits 0.03 under the skin so
            // that no gap shows, and the tip reaches 0.11 out and up to 0.30 backwards, thinning
            // from 0.115 to 0.012.
            clay.Add(Bone.Torso, new(at - way * 0.03f, 0.115f * size), new(at + way * 0.11f + new Vector3(0, -0.02f, -0.30f * size), 0.012f), flow: 0.02f);
        }
        Legs(bench, clay, 0.60f, 0.19f, 0.125f, 0.095f, 0.03f);
        // Centred on the ground and 3 wide, the region exceeds the body in breadth and length, so
        // only its height counts: it darkens the legs up to about 0.25.
        clay.Colour(pen.Look("hair"), Vector3.Zero, new(3, 0.25f, 3), 0.35f);
        Paint pale = pen.Look("fur").Mixed(pen.Look("belly").Colour, 0.55f);
        clay.Colour(pen.Look("fur").Mixed(pen.Look("hair").Colour, 0.55f), new(0, 1.12f, 0.05f), new(0.66f, 0.42f, 1.05f), 0.5f);
        clay.Colour(pale, new(0, 0.44f, 0), new(0.6f, 0.16f, 0.62f), 0.7f);
        clay.Colour(pale, new(0, 0.70f, 1.34f), new(0.4f, 0.28f, 0.24f), 0.5f);
        Workbench.OnBothSides(side => clay.Colour(pale, new(side * 0.40f, 0.68f, 0.92f), new(0.24f, 0.20f, 0.26f), 0.6f));
        pen.Paint("fur").Cover(clay);
        Hooves(bench, 0.12f);

        pen.Paint("hair");
        for (int i = 0; i < 8; i++)
        {
            // Runs backwards from 0.96 in steps of 0.175 to -0.265. The tufts swell from 0.75 to
            // 1.25, then shrink from the sixth on: 1.09, 0.93, 0.77.
            float along = 0.96f - i * 0.175f;
            float size = i switch { 0 => 0.75f, < 5 => 1.25f, _ => 1.25f - (i - 4) * 0.16f };
            // The bone follows from the place, so that a tuft moves with the skin under it: the
            // first two go with the head, the next four with the torso and the last two with the
            // hips.
            Bone bone = along > 0.62f ? Bone.Head : along > 0 ? Bone.Torso : Bone.Hips;
            Tuft(bench, clay, bone, new(0, 0.7f, along), Vector3.UnitY, new Vector3(0.075f, 0.22f, 0.16f) * size, -42);
        }
        Eyes(bench, clay, "fur", new(0, 0.95f, 0.86f), new(0.74f, 0.16f, 0.68f), 0.118f, 22);
        Standing(bench, Bone.Head, () =>
        {
            pen.Paint("belly").At(0, 0.715f, 1.475f).Turn(-8, 0, 0).Blob(0.18f, 0.15f, 0.05f, 2.4f);
            Workbench.OnBothSides(side =>
            {
                pen.Paint(pen.Look("dark") with { Outline = 0 }).At(side * 0.066f, 0.72f, 1.52f).Blob(0.032f, 0.048f, 0.02f, 2);
                pen.Paint("horn").Tube(
                    side * 0.15f, 0.60f, 1.10f, 0.07f, side * 0.31f, 0.60f, 1.20f, 0.072f,
                    side * 0.40f, 0.76f, 1.29f, 0.058f, side * 0.38f, 0.93f, 1.30f, 0.036f, side * 0.32f, 1.05f, 1.27f, 0.005f);
                // Place, turn and stretch set here carry into the Lathe of the next statement, so
                // the two must stay together. The numbers of a Lathe are pairs of radius and
                // height; the stretch of 0.4 flattens the round ear.
                pen.Paint("fur").At(side * 0.22f, 1.12f, 0.72f).Turn(-22, side * 42, side * -56).Stretch(1, 1, 0.4f);
                pen.Lathe(0.10f, 0, 0.135f, 0.11f, 0.10f, 0.23f, 0, 0.34f);
                // The inside of the ear repeats the turn of the outer one, but is narrower and
                // 0.037 further forward, so that it shows in front of it. Change both together.
                pen.Paint(pen.Look("belly") with { Outline = 0 }).At(side * 0.24f, 1.125f, 0.757f).Turn(-22, side * 42, side * -56).Stretch(1, 1, 0.3f);
                pen.Lathe(0.055f, 0.03f, 0.09f, 0.11f, 0.065f, 0.20f, 0, 0.28f);
            });
        });
        Jaw(bench, "belly", new(0, 0.56f, 1.16f), new(0.16f, 0.06f, 0.21f));
        // Drawn without Standing, so these places count from the tail bone and not from the
        // ground. Each group of four is a point and its radius.
        pen.On(Bone.Tail).Paint("fur").Tube(0, -0.18f, 0.12f, 0.045f, 0, -0.08f, 0, 0.035f, 0, -0.04f, -0.1f, 0.03f, 0, -0.14f, -0.14f, 0.025f);
        pen.Paint("hair").At(0, -0.20f, -0.14f).Blob(0.05f, 0.1f, 0.06f, 2, 1, 0.3f);
    }

    private static void Wolf(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        Clay clay = new Clay(bench.Skeleton)
            .Add(Bone.Hips, new(0, 0.81f, -0.42f, 0.20f), new(0, 0.81f, -0.05f, 0.19f))
            .Add(Bone.Torso, new(0, 0.82f, 0.0f, 0.22f), new(0, 0.85f, 0.38f, 0.28f))
            .Add(Bone.Torso, 0, 0.74f, 0.46f, 0.21f)
            .Add(Bone.Torso, new(0, 0.97f, 0.46f, 0.28f), new(0, 1.10f, 0.64f, 0.25f))
            .Add(Bone.Head, 0, 1.23f, 0.84f, 0.30f, 1.06f, 0.95f, 0.12f)
            .Add(Bone.Head, new(0, 1.12f, 1.08f, 0.165f), new(0, 1.09f, 1.36f, 0.105f), 1.08f, flow: 0.08f)
            .Add(Bone.Tail, new(0, 0.88f, -0.58f, 0.07f), new(0, 0.80f, -0.86f, 0.14f), flow: 0.05f)
            .Add(Bone.TailTip, new(0, 0.79f, -0.94f, 0.17f), new(0, 0.86f, -1.18f, 0.16f), flow: 0.05f)
            .Add(Bone.TailTip, new(0, 0.86f, -1.18f, 0.16f), new(0, 1.08f, -1.46f, 0.015f), flow: 0.05f)
            .Add(Bone.TailTip, new(0, 0.76f, -1.02f, 0.11f), new(0, 0.66f, -1.30f, 0.012f), flow: 0.03f);
        Workbench.OnBothSides(side => clay
            .Add(Bone.Hips, side * 0.12f, 0.76f, -0.40f, 0.19f)
            .Add(Bone.Head, side * 0.20f, 1.11f, 0.88f, 0.15f));
        // A collar of long fur, largest at the nape.
        Clay trunk = clay.Copy();
        for (int row = 0; row < 3; row++)
            for (int i = 0; i < 7 - row % 2; i++)
            {
                // Rows of seven run from -108 to 108 degrees, the middle row of six from -90 to
                // 90. Its locks thus fall into the gaps of its neighbours.
                float around = (i - (6 - row % 2) / 2f) * 36;
                float size = 1.1f - MathF.Abs(around) * 0.003f;
                Vector3 way = new(Angles.Sin(around), Angles.Cos(around), -0.1f);
                // Each row starts 0.08 lower and 0.16 further back than the one before, following
                // the slope of the neck.
                Vector3 at = trunk.FindSkin(new(0, 1.02f - row * 0.08f, 0.64f - row * 0.16f), way);
                Vector3 tip = at + way * 0.09f * size + new Vector3(0, -0.03f, -0.26f * size);
                clay.Add(Bone.Torso, new(at - way * 0.03f, 0.10f * size), new(tip, 0.012f), flow: 0.02f);
            }
        Workbench.OnBothSides(side =>
        {
            // Three pointed locks on each cheek, from top to bottom. Roots go down by 0.07 and
            // tips by 0.11, so they fan out, while the tips draw in from 0.46 to 0.36.
            for (int i = 0; i < 3; i++)
            {
                Vector4 tip = new(side * (0.46f - i * 0.05f), 1.10f - i * 0.11f, 0.74f, 0.012f);
                clay.Add(Bone.Head, new(side * 0.24f, 1.16f - i * 0.07f, 0.90f, 0.075f), tip, flow: 0.03f);
            }
        });
        Legs(bench, clay, 0.68f, 0.135f, 0.085f, 0.068f, 0.07f);
        // Must come before Cover, because the pads of the paws are part of the clay.
        Paws(bench, clay, 0.10f);
        clay.Colour(pen.Look("hair"), new(0, 1.06f, 0.32f), new(0.62f, 0.56f, 0.34f), 0.2f);
        clay.Colour(pen.Look("hair"), new(0, 1.12f, -0.15f), new(0.3f, 0.24f, 0.75f), 0.4f);
        clay.Colour(pen.Look("second"), new(0, 0.78f, 0.74f), new(0.25f, 0.38f, 0.32f), 0.3f);
        clay.Colour(pen.Look("second"), new(0, 0.56f, -0.05f), new(0.5f, 0.16f, 0.6f), 0.6f);
        clay.Colour(pen.Look("second"), new(0, 1.00f, 1.22f), new(0.34f, 0.17f, 0.42f), 0.3f);
        Workbench.OnBothSides(side => clay.Colour(pen.Look("second"), new(side * 0.36f, 1.04f, 0.88f), new(0.2f, 0.15f, 0.26f), 0.4f));
        clay.Colour(pen.Look("second"), Vector3.Zero, new(3, 0.17f, 3), 0.3f);
        clay.Colour(pen.Look("second"), new(0, 0.98f, -1.45f), new(0.3f, 0.3f, 0.26f), 0.3f);
        pen.Paint("fur").Cover(clay);

        Eyes(bench, clay, "hair", new(0, 1.23f, 0.88f), new(0.70f, 0.12f, 0.70f), 0.108f, 20);
        Standing(bench, Bone.Head, () =>
        {
            pen.Paint("dark").At(0, 1.16f, 1.455f).Blob(0.072f, 0.056f, 0.055f, 2.2f);
            Workbench.OnBothSides(side =>
            {
                pen.Paint("fur").At(side * 0.19f, 1.44f, 0.78f).Turn(-8, side * 15, side * -16).Stretch(1, 1, 0.5f).Lathe(0.145f, 0, 0.11f, 0.15f, 0, 0.38f);
                pen.Paint(pen.Look("second") with { Outline = 0 }).At(side * 0.195f, 1.46f, 0.828f).Turn(-8, side * 15, side * -16);
                pen.Stretch(1, 1, 0.4f).Lathe(0.08f, 0, 0.06f, 0.1f, 0, 0.25f);
            });
        });
        Jaw(bench, "second", new(0, 0.98f, 1.18f), new(0.115f, 0.05f, 0.20f));
    }

    private static void Ram(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        Clay clay = new Clay(bench.Skeleton)
            .Add(Bone.Hips, new(0, 0.84f, -0.38f, 0.26f), new(0, 0.83f, 0, 0.27f), 1.08f)
            .Add(Bone.Torso, new(0, 0.83f, 0.04f, 0.27f), new(0, 0.86f, 0.38f, 0.27f), 1.08f)
            .Add(Bone.Torso, new(0, 0.98f, 0.48f, 0.22f), new(0, 1.08f, 0.62f, 0.19f))
            .Add(Bone.Head, new(0, 1.26f, 0.82f, 0.25f), new(0, 1.10f, 1.14f, 0.165f), flow: 0.08f);
        Legs(bench, clay, 0.60f, 0.13f, 0.088f, 0.072f, 0.05f);
        for (int i = 0; i < 30; i++)
        {
            // Curls of wool, spread evenly; under the saddle they lie flat.
            float height = 1 - 2 * (i + 0.5f) / 30;
            float ring = MathF.Sqrt(1 - height * height);
            // The ball is drawn out to half axes of 0.29, 0.23 and 0.60 round a middle 0.86 above
            // the ground, which is the shape of the trunk.
            Vector3 at = new(Angles.Cos(i * 137.5f) * ring * 0.29f, 0.86f + height * 0.23f, Angles.Sin(i * 137.5f) * ring * 0.60f);
            // Leaves out curls within 0.25 of the middle of the back, unless they lie below about
            // 0.73, on the belly. The sign of the place along the body then picks the bone, with
            // the border at 0.05.
            if (MathF.Abs(at.Z) > 0.25f || height < -0.55f) clay.Add(at.Z > 0.05f ? Bone.Torso : Bone.Hips, at.X, at.Y, at.Z, 0.155f, flow: 0);
        }
        for (int i = 0; i < 7; i++)
        {
            // From -126 to 126 degrees: a ring round the base of the neck that stays open beneath.
            float around = (i - 3) * 42;
            clay.Add(Bone.Torso, Angles.Sin(around) * 0.20f, 0.98f + Angles.Cos(around) * 0.14f, 0.58f, 0.14f, flow: 0);
        }
        // A cap of five curls, the odd ones 0.06 further back. The bit test gives 1 for -1 as
        // well, where a remainder would give -1 and shift that curl forwards.
        for (int i = -2; i <= 2; i++) clay.Add(Bone.Head, i * 0.10f, 1.48f - MathF.Abs(i) * 0.03f, 0.82f - (i & 1) * 0.06f, 0.115f, flow: 0);
        clay.Colour(pen.Look("fur"), new(0, 1.16f, 1.12f), new(0.4f, 0.31f, 0.38f), 0.08f);
        clay.Colour(pen.Look("fur"), Vector3.Zero, new(3, 0.53f, 3), 0.1f);
        clay.Colour(pen.Look("belly"), new(0, 1.05f, 1.34f), new(0.2f, 0.11f, 0.12f), 0.3f);
        // Wool is the ground paint here; the face, and the legs up to about 0.53, got their fur
        // colour above.
        pen.Paint("feather").Cover(clay);
        Hooves(bench, 0.105f);
        // These places are in the frame of OnHead and not in that of the standing figure: heights
        // lie round 0.04 here, while the head in the clay lies at 1.26.
        bench.OnHead(() => Workbench.OnBothSides(side =>
        {
            Vector4[] horn = new Vector4[17];
            for (int i = 0; i < horn.Length; i++)
            {
                float share = i / (horn.Length - 1f);
                // The horn winds through 370 degrees, a little more than one full turn, while its
                // radius shrinks from 0.28 to 0.154 and it moves outwards from 0.14 to 0.44. The
                // outward drift keeps the last part from running into the first.
                float turn = -70 + share * 370;
                float radius = 0.28f * (1 - share * 0.45f);
                Vector3 at = new(side * (0.14f + share * 0.30f), 0.04f + Angles.Cos(turn) * radius, -0.08f - Angles.Sin(turn) * radius);
                // Thickness falls from about 0.127 at the root to 0.016 at the tip; every other
                // point is thicker, which makes the rings.
                horn[i] = new Vector4(at, 0.13f * (1.05f - share * 0.92f) * (i % 2 == 0 ? 0.93f : 1.07f)); // ringed
            }
            pen.Paint("horn").Tube(horn);
        }));
        Eyes(bench, clay, "fur", new(0, 1.24f, 0.90f), new(0.74f, 0.08f, 0.64f), 0.106f, 8);
        Standing(bench, Bone.Head, () => Workbench.OnBothSides(side =>
            pen.Paint(pen.Look("dark") with { Outline = 0 }).At(side * 0.055f, 1.09f, 1.30f).Blob(0.024f, 0.032f, 0.02f, 2)));
        pen.On(Bone.Tail).Paint("feather").At(0, -0.04f, 0.0f).Blob(0.12f, 0.14f, 0.12f, 2);
    }

    private static void Horse(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        // Steed gives back the clay it began, so the head can be chained on to the trunk. The legs
        // follow below, before Cover.
        Clay clay = Steed(bench, 1, 0.235f, 0.165f)
            .Add(Bone.Head, 0, 1.42f, 0.82f, 0.245f, flow: 0.12f)
            .Add(Bone.Head, 0, 1.32f, 0.93f, 0.205f, 0.9f)
            .Add(Bone.Head, new(0, 1.28f, 1.05f, 0.175f), new(0, 1.13f, 1.27f, 0.155f), 0.95f, flow: 0.08f);
        Legs(bench, clay, 0.68f, 0.155f, 0.092f, 0.072f, 0.07f);
        clay.Colour(pen.Look("second"), new(0, 1.06f, 1.37f), new(0.3f, 0.19f, 0.22f), 0.3f);
        clay.Colour(pen.Look("second"), new(0, 1.42f, 1.10f), new(0.105f, 0.36f, 0.24f), 0.45f);
        clay.Colour(pen.Look("second"), Vector3.Zero, new(3, 0.27f, 3), 0.15f);
        pen.Paint("fur").Cover(clay);
        Hooves(bench, 0.105f);
        // A frown below zero means no lid in Eyes, which gives a milder look; only the dark rim is
        // tilted.
        Eyes(bench, clay, "fur", new(0, 1.40f, 0.88f), new(0.80f, 0.06f, 0.52f), 0.092f, -4);
        SteedFace(bench, new(0.11f, 0.19f), -16);
        Bridle(bench, clay, new(0, 1.225f, 1.14f), new(0, 1.40f, 0.84f));

        // Forelock, mane and tail are a clay of their own with their own Cover, so they lie over
        // the fur as a second body. The skin is looked up on the first clay, which has to be
        // complete by then.
        Clay hair = new Clay(bench.Skeleton)
            .Add(Bone.Head, new(0, 1.64f, 0.82f, 0.075f), new(0.02f, 1.60f, 1.02f, 0.06f), flow: 0.03f)
            .Add(Bone.Head, new(0.02f, 1.60f, 1.02f, 0.06f), new(0.05f, 1.44f, 1.09f, 0.02f), flow: 0.03f)
            .Add(Bone.Tail, new(0, 0.92f, -0.62f, 0.06f), new(0, 0.90f, -0.84f, 0.11f), flow: 0.03f)
            .Add(Bone.Tail, new(0, 0.90f, -0.84f, 0.11f), new(0, 0.72f, -0.98f, 0.14f), flow: 0.03f)
            .Add(Bone.TailTip, new(0, 0.72f, -0.98f, 0.14f), new(0, 0.46f, -1.00f, 0.12f), flow: 0.03f)
            .Add(Bone.TailTip, new(0, 0.46f, -1.00f, 0.12f), new(0, 0.22f, -0.92f, 0.02f), flow: 0.03f);
        for (int i = 0; i < 6; i++)
        {
            // Thick strands that fall to both sides.
            Vector3 inside = Vector3.Lerp(new(0, 1.42f, 0.76f), new(0, 1.04f, 0.50f), i / 5f);
            Bone bone = i < 2 ? Bone.Head : Bone.Torso;
            // Both sides share this point on the crest, so the mane does not part there.
            Vector4 top = new(clay.FindSkin(inside, new(0, 0.72f, -0.70f)), 0.085f);
            Workbench.OnBothSides(side =>
            {
                Vector4 middle = new(clay.FindSkin(inside, new(side, 0.25f, -0.45f)), 0.065f);
                // Starts 0.10 lower and looks slightly downwards, so the strand lies along the
                // neck and ends in a point of 0.012.
                Vector4 end = new(clay.FindSkin(inside - new Vector3(0, 0.10f, 0.02f), new(side, -0.1f, -0.1f)), 0.012f);
                hair.Add(bone, top, middle, flow: 0.03f).Add(bone, middle, end, flow: 0.02f);
            });
        }
        pen.Paint("hair").Cover(hair);
    }

    private static void Stag(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        Clay clay = Steed(bench, 0.94f, 0.20f, 0.13f)
            .Add(Bone.Head, 0, 1.42f, 0.81f, 0.235f, flow: 0.1f)
            .Add(Bone.Head, new(0, 1.33f, 0.99f, 0.15f), new(0, 1.22f, 1.25f, 0.10f), flow: 0.1f);
        Legs(bench, clay, 0.68f, 0.135f, 0.078f, 0.06f, 0.07f);
        clay.Colour(pen.Look("second"), new(0, 0.94f, 0.76f), new(0.19f, 0.32f, 0.30f), 0.3f);
        clay.Colour(pen.Look("second"), new(0, 1.12f, 1.18f), new(0.3f, 0.10f, 0.24f), 0.4f);
        clay.Colour(pen.Look("second"), new(0, 0.92f, -0.74f), new(0.18f, 0.22f, 0.16f), 0.3f);
        clay.Colour(pen.Look("second"), new(0, 0.55f, 0), new(0.3f, 0.16f, 0.45f), 0.5f);
        pen.Paint("fur").Cover(clay);
        Hooves(bench, 0.09f);
        Eyes(bench, clay, "fur", new(0, 1.40f, 0.85f), new(0.78f, 0.05f, 0.56f), 0.094f, -8);
        SteedFace(bench, new(0.10f, 0.21f), -68);
        pen.Paint("second");
        for (int i = 0; i < 5; i++)
        {
            // Five locks across the chest at -48, -24, 0, 24 and 48 degrees from straight ahead;
            // each is turned by the same angle to face outwards.
            float around = (i - 2) * 24;
            Vector3 at = clay.FindSkin(new(0, 0.92f, 0.5f), new(Angles.Sin(around), -0.05f, Angles.Cos(around)));
            Standing(bench, Bone.Torso, () => pen.At(at + new Vector3(0, -0.05f, -0.02f)).Turn(-14, around, 0).Lock(0.085f, 0.17f));
        }
        pen.Paint(pen.Look("second") with { Outline = 0 });
        for (int i = 0; i < 12; i++)
        {
            // Even numbers give -1 and odd ones 1, so each two spots in a row share a place along
            // the body, one on either side.
            int side = i % 2 * 2 - 1;
            // The halved index counts pairs. Pairs 0 to 2 lie on the haunches at -0.62, -0.56 and
            // -0.50, pairs 3 to 5 on the shoulders at 0.28, 0.34 and 0.40, with none between.
            // Within each group the direction steepens from 0.5 to 1.2, so the spots climb.
            Vector3 at = clay.FindSkin(new(0, 0.84f, -0.62f + i / 2 * 0.06f + (i / 2 > 2 ? 0.72f : 0)), new(side, 0.5f + i / 2 % 3 * 0.35f, 0));
            Standing(bench, at.Z > 0.05f ? Bone.Torso : Bone.Hips, () => pen.At(at).Blob(0.03f, 0.03f, 0.03f, 2));
        }
        pen.On(Bone.Tail).Paint("second").At(0, 0.06f, -0.04f).Turn(-60, 0, 0).Blob(0.08f, 0.14f, 0.06f, 2.1f, 0.3f);
    }

    private static void Drake(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        // Widens the trunk with the body plan: 1 at a torso width of 0.28, 1.5 at 0.42. Neck, head
        // and tail keep their breadth.
        float wide = bench.Plan.TorsoWidth / 0.28f;
        Clay clay = new Clay(bench.Skeleton)
            .Add(Bone.Hips, new(0, 0.82f, -0.42f, 0.25f), new(0, 0.84f, 0, 0.28f), wide)
            .Add(Bone.Torso, new(0, 0.84f, 0.05f, 0.28f), new(0, 0.86f, 0.40f, 0.29f), wide)
            .Add(Bone.Torso, new(0, 0.98f, 0.52f, 0.22f), new(0, 1.14f, 0.68f, 0.17f))
            .Add(Bone.Head, 0, 1.27f, 0.80f, 0.26f, 1.08f, 0.95f)
            .Add(Bone.Head, new(0, 1.20f, 1.02f, 0.17f), new(0, 1.18f, 1.30f, 0.125f), 1.2f, 0.9f, 0.08f)
            .Add(Bone.Tail, new(0, 0.82f, -0.58f, 0.20f), new(0, 0.68f, -1.04f, 0.13f))
            .Add(Bone.TailTip, new(0, 0.68f, -1.06f, 0.13f), new(0, 0.78f, -1.62f, 0.035f));
        Workbench.OnBothSides(side => clay
            .Add(Bone.Head, side * 0.15f, 1.43f, 0.90f, 0.08f, flow: 0.08f)
            .Add(Bone.Head, side * 0.085f, 1.29f, 1.33f, 0.05f, flow: 0.06f));
        Legs(bench, clay, 0.66f, 0.165f, 0.105f, 0.085f, 0.07f);
        Paws(bench, clay, 0.12f);
        clay.Colour(pen.Look("belly"), new(0, 1.00f, 0.87f), new(0.24f, 0.38f, 0.38f), 0.12f);
        clay.Colour(pen.Look("belly"), new(0, 0.55f, 0.02f), new(0.16f, 0.14f, 0.66f), 0.12f);
        pen.Paint("hide").Cover(clay);

        pen.Paint("plume");
        // Places along the body from neck to tail, with a gap over the back between 0.48 and
        // -0.38.
        foreach (float along in new[] { 0.76f, 0.62f, 0.48f, -0.38f, -0.52f, -0.66f, -0.82f, -0.98f })
        {
            // Full size on the neck; towards the tail it falls from about 1.01 at -0.38 to 0.65 at
            // -0.98.
            float size = along > 0 ? 1 : 1 - (-along - 0.4f) * 0.6f;
            Bone bone = along > 0.7f ? Bone.Head : along > 0 ? Bone.Torso : along > -0.7f ? Bone.Hips : Bone.Tail;
            // The height to look from must stay inside the body: it rises with the neck to 1.14 at
            // 0.76, keeps to 0.82 over the hips and sinks with the tail to 0.70 at -0.98. If neck
            // or tail are moved in the clay, this has to follow.
            float inside = along > 0 ? 0.8f + along * 0.45f : along > -0.6f ? 0.82f : 0.82f + (along + 0.6f) * 0.32f;
            (Vector3 way, float lean) = along > 0 ? (new Vector3(0, 0.8f, -0.6f), -60) : (Vector3.UnitY, -38);
            Tuft(bench, clay, bone, new(0, inside, along), way, new Vector3(0.045f, 0.17f, 0.12f) * size, lean);
        }
        Eyes(bench, clay, "hide", new(0, 1.27f, 0.84f), new(0.74f, 0.14f, 0.66f), 0.106f, 20);
        Standing(bench, Bone.Head, () => Workbench.OnBothSides(side =>
        {
            pen.Paint(pen.Look("dark") with { Outline = 0 }).At(side * 0.085f, 1.29f, 1.375f).Blob(0.022f, 0.02f, 0.015f, 2);
            pen.Paint("horn").Tube(
                side * 0.15f, 1.44f, 0.74f, 0.075f, side * 0.23f, 1.60f, 0.58f, 0.062f,
                side * 0.27f, 1.65f, 0.40f, 0.04f, side * 0.25f, 1.73f, 0.26f, 0.005f);
            // A cone turned upside down, so its point hangs 0.1 below the place given. It keeps
            // the horn paint of the line before.
            pen.At(side * 0.12f, 1.09f, 1.30f).Turn(180, 0, 0).Lathe(0.032f, 0, 0, 0.1f);
            pen.Paint("plume").At(side * 0.27f, 1.20f, 0.70f).Turn(-50, 0, side * -70).Stretch(1, 1, 0.35f).Lathe(0.10f, 0, 0.08f, 0.1f, 0, 0.26f);
        }));
        Jaw(bench, "belly", new(0, 1.04f, 1.11f), new(0.15f, 0.05f, 0.23f));
        Standing(bench, Bone.TailTip, () =>
        {
            // The same point as the end of the tail in the clay above; move both together, or the
            // fin comes off.
            pen.Paint("plume").At(0, 0.78f, -1.62f).Turn(0, 90, 0);
            pen.Plate(0.035f, 0.01f, new Vector2(0.5f), new Vector2(0.1f, 0), -0.06f, 0, 0.04f, 0.17f, 0.32f, 0.02f, 0.04f, -0.17f);
        });
    }

    /// <summary>Trunk and neck of those that are ridden for their speed.</summary>
    private static Clay Steed(Workbench bench, float size, float neck, float nape)
    {
        // The size scales the radii of the trunk but not the places along it, so a slighter animal
        // keeps its length and its joints. Neck and nape are plain radii of the lower and upper
        // end of the neck.
        Clay clay = new Clay(bench.Skeleton)
            .Add(Bone.Hips, new(0, 0.86f, -0.42f, 0.26f * size), new(0, 0.85f, 0, 0.27f * size))
            .Add(Bone.Torso, new(0, 0.85f, 0.05f, 0.27f * size), new(0, 0.88f, 0.40f, 0.28f * size))
            .Add(Bone.Torso, new(0, 1.00f, 0.50f, neck), new(0, 1.28f, 0.71f, nape), 0.9f, flow: 0.16f);
        Workbench.OnBothSides(side => clay.Add(Bone.Hips, side * 0.11f * size, 0.82f, -0.42f, 0.22f * size));
        return clay;
    }

    private static void SteedFace(Workbench bench, Vector2 ear, float roll)
    {
        Sculptor pen = bench.Pen;
        // The roll of the ears also chooses the kind of face. At -16 the ears stand high and close
        // together and there are two nostrils; at -68 they stick out sideways, lower down, and one
        // dark nose sits in the middle.
        bool isBroad = roll > -40;
        Standing(bench, Bone.Head, () =>
        {
            Workbench.OnBothSides(side =>
            {
                Vector3 at = new(side * (isBroad ? 0.14f : 0.29f), isBroad ? 1.71f : 1.53f, 0.75f);
                pen.Paint("fur").At(at).Turn(-6, side * 20, side * roll).Blob(ear.X * 0.8f, ear.Y, 0.05f, 2, 0.2f, 0.8f);
                pen.Paint(pen.Look("second") with { Outline = 0 }).At(at + new Vector3(side * 0.01f, -0.01f, 0.035f)).Turn(-6, side * 20, side * roll);
                pen.Blob(ear.X * 0.45f, ear.Y * 0.7f, 0.03f, 2, 0.2f, 0.8f);
                // Leaves only the work for this side; the single nose after the loop over the
                // sides is still reached.
                if (!isBroad) return;
                pen.Paint(pen.Look("dark") with { Outline = 0 }).At(side * 0.075f, 1.15f, 1.405f).Turn(0, side * 20, 0).Blob(0.026f, 0.034f, 0.02f, 2);
            });
            if (!isBroad) pen.Paint("dark").At(0, 1.25f, 1.345f).Blob(0.062f, 0.048f, 0.04f, 2.2f);
        });
    }

    /// <summary>A band round the nose, one behind the ears, and what joins them.</summary>
    private static void Bridle(Workbench bench, Clay clay, Vector3 nose, Vector3 nape)
    {
        const float thick = 0.017f;
        Sculptor pen = bench.Pen;
        // The axis runs from nape to nose, and the second vector stands square to it, pointing up
        // and forwards. The two places must differ, or normalizing yields no number.
        Vector3 along = Vector3.Normalize(nose - nape), up = Vector3.Normalize(Vector3.Cross(along, Vector3.UnitX));
        // A point on the skin round that axis: 0 degrees is on top, 90 on the side of positive X.
        // The tube is centred on the skin, so its inner half is sunk in and leaves no gap.
        Vector4 On(Vector3 inside, float around) => new(clay.FindSkin(inside, Vector3.UnitX * Angles.Sin(around) + up * Angles.Cos(around)), thick);
        Standing(bench, Bone.Head, () =>
        {
            // Thirteen points at 30 degrees: the last, at 360, meets the first and closes the
            // ring.
            pen.Paint("leather").Tube([.. Enumerable.Range(0, 13).Select(i => On(nose, i * 30))]);
            Workbench.OnBothSides(side =>
            {
                // The ninth point has a share of 8/7, and Lerp does not clamp, so the strap runs
                // on a little past the nape. It starts at the side of the nose band and sags from
                // 90 to about 116 degrees halfway.
                pen.Paint("leather").Tube([.. Enumerable.Range(0, 9).Select(i => On(Vector3.Lerp(nose, nape, i / 7f), side * (90 + 26 * Angles.Sin(i * 20))))]);
                pen.Paint("trim").At(On(nose, side * 90).AsVector3()).Blob(0.035f, 0.035f, 0.035f, 2);
            });
        });
    }

    /// <summary>Runs a few lines with the places of the standing figure, on one of its bones.</summary>
    private static void Standing(Workbench bench, Bone bone, Action sculpt) =>
        bench.Pen.On(bone).Within(Matrix4x4.CreateTranslation(-bench.Skeleton.PlaceOf(bone)), sculpt);

    /// <param name="top">Where the flesh of the upper leg begins.</param>
    /// <param name="hock">How far the middle of a hind leg stands back.</param>
    private static void Legs(Workbench bench, Clay clay, float top, float thigh, float knee, float ankle, float hock)
    {
        foreach (Limb limb in bench.Skeleton.Limbs)
        {
            Vector3 joint = bench.Skeleton.PlaceOf(limb.Upper), middle = bench.Skeleton.PlaceOf(limb.Lower), foot = bench.Skeleton.PlaceOf(limb.Foot);
            bool isHind = limb.Upper is Bone.LegL or Bone.LegR;
            // Moves the local copy only, so the skeleton stays as it is and just the flesh bends
            // back at the hock.
            if (isHind) middle.Z -= hock;
            // The upper end takes its height from the caller and not from the joint, so that it
            // begins inside the trunk. Hind thighs are 1.12 times as thick: 0.135 becomes 0.151.
            clay.Add(limb.Upper, new(joint.X, top, joint.Z + (isHind ? 0.03f : 0), isHind ? thigh * 1.12f : thigh), new(middle, knee), flow: 0.08f);
            // Begins with the same point and radius as the upper piece ends with, which keeps the
            // leg whole at the knee.
            clay.Add(limb.Lower, new(middle, knee), new(foot.X, foot.Y + 0.05f, foot.Z, ankle), flow: 0.03f);
        }
    }

    private static void Paws(Workbench bench, Clay clay, float size)
    {
        Sculptor pen = bench.Pen;
        foreach (Limb limb in bench.Skeleton.Limbs)
        {
            Vector3 foot = bench.Skeleton.PlaceOf(limb.Foot);
            // Clay is measured from the ground, whereas the claws below are placed from the foot
            // bone, hence their negative height.
            clay.Add(limb.Foot, new(foot.X, 0.05f, foot.Z, size * 0.9f), new(foot.X, 0.04f, foot.Z + size * 0.7f, size), 1.05f, 0.62f, 0.05f);
            pen.On(limb.Foot).Paint("horn");
            for (int toe = -1; toe <= 1; toe++)
                pen.At(toe * size * 0.55f, -0.05f, size * (1.65f - MathF.Abs(toe) * 0.12f)).Turn(100, toe * 12, 0).Lathe(size * 0.2f, 0, 0, size * 0.5f);
        }
    }

    /// <summary>
    /// Draws with the pen alone, so it may come after Cover, unlike Paws. The profile begins at
    /// radius 0, which closes the sole, and ends at 0.05 above the foot bone, inside the ankle.
    /// </summary>
    private static void Hooves(Workbench bench, float radius)
    {
        foreach (Limb limb in bench.Skeleton.Limbs)
            bench.Pen.On(limb.Foot).Paint("dark").At(0, 0, 0.01f).Lathe(0, -0.09f, radius * 1.08f, -0.09f, radius * 0.86f, 0.03f, 0, 0.05f);
    }

    /// <summary>A pointed tuft or spike on the skin.</summary>
    private static void Tuft(Workbench bench, Clay clay, Bone bone, Vector3 inside, Vector3 way, Vector3 size, float lean)
    {
        // The direction serves only to find the skin; how the tuft stands comes from the lean
        // alone. Its root goes 0.6 of its height under the skin, so a leaning tuft does not lift
        // off at one edge. The round shape is squeezed to the wanted width by the ratio of X to Z.
        Vector3 at = clay.FindSkin(inside, way);
        Standing(bench, bone, () => bench.Pen.At(at).Turn(lean, 0, 0).Stretch(size.X / size.Z, 1, 1)
            .Lathe(size.Z * 0.8f, size.Y * -0.6f, size.Z, 0, size.Z * 0.6f, size.Y * 0.5f, 0, size.Y));
    }

    /// <summary>A lower jaw that begins inside the cheeks, so that it hangs on the head when it opens.</summary>
    /// <param name="place">The middle of what one sees of it.</param>
    private static void Jaw(Workbench bench, string paint, Vector3 place, Vector3 size)
    {
        Sculptor pen = bench.Pen;
        // Keeps the front edge where the caller put it and moves the back edge to 0.02 behind the
        // joint. With a front at 1.37 and a back at 1.01, the middle becomes 1.19 and the half
        // length 0.18. The joint must lie behind the front, or the length turns negative.
        float back = bench.Skeleton.PlaceOf(Bone.Jaw).Z - 0.02f, front = place.Z + size.Z;
        (place.Z, size.Z) = ((front + back) / 2, (front - back) / 2);
        Standing(bench, Bone.Jaw, () =>
        {
            pen.Paint(paint).At(place).Blob(size.X, size.Y, size.Z, 2.5f);
            // The mouth reaches 1.3 times the half height of the jaw, so it shows above it, and it
            // is narrower, so a rim of jaw stays visible.
            pen.Paint("mouth").At(place + new Vector3(0, size.Y * 0.6f, 0)).Blob(size.X * 0.8f, size.Y * 0.7f, size.Z * 0.9f, 2.5f);
        });
    }

    /// <summary>
    /// Big layered eyes, like those of people, but on the sides: in a fight one looks at an animal from there. They lie on the skin.
    /// </summary>
    /// <param name="lid">Paint of the skin there.</param>
    /// <param name="frown">How far the lids slope towards the nose, in degrees.</param>
    private static void Eyes(Workbench bench, Clay clay, string lid, Vector3 skull, Vector3 way, float radius, float frown)
    {
        Sculptor pen = bench.Pen;
        Paint white = pen.Look("white") with { Outline = 0 }, dark = pen.Look("dark") with { Outline = 0 };
        Standing(bench, Bone.Head, () => Workbench.OnBothSides(side =>
        {
            Vector3 at = clay.FindSkin(skull, way with { X = side * way.X });
            // Nearly all slope is taken out of the normal, so the eyes look level to the side even
            // where the skull curves up or down.
            Vector3 front = Vector3.Normalize(clay.FindNormal(at) with { Y = 0.04f });
            Vector3 across = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, front)), up = Vector3.Cross(front, across);
            // The second axis looks out of the skin, as that of a lathe does.
            Matrix4x4 frame = new(across.X, across.Y, across.Z, 0, front.X, front.Y, front.Z, 0, -up.X, -up.Y, -up.Z, 0, at.X, at.Y, at.Z, 1);
            pen.Within(frame, () =>
            {
                // The sideways axis of the frame points backwards on the side of positive X and
                // forwards on the other. The sign turns that into towards the nose on both, and
                // mirrors the slope likewise.
                float nose = -side, slope = side * frown;
                // Layers from back to front. Place plus bulge gives how far each stands out, in
                // shares of the radius: 0.16 for the rim, then 0.30, 0.40, 0.46 and 0.52. Each
                // must pass the one before, or it vanishes inside it.
                Lens(dark, 0, 0.14f, -0.26f, 1.18f, 1.36f, 0.42f, slope * 0.4f);
                Lens(white, 0, 0, -0.20f, 0.98f, 1.18f, 0.50f);
                Lens(pen.Look("eye"), nose * 0.14f, -0.02f, -0.06f, 0.76f, 1.02f, 0.46f);
                Lens(dark, nose * 0.20f, 0.04f, 0.06f, 0.46f, 0.74f, 0.40f);
                Lens(white with { Glow = 0.5f }, nose * 0.04f, 0.44f, 0.28f, 0.26f, 0.30f, 0.24f);
                // The lid reaches 0.34, just beyond the white, and covers it from above.
                if (frown > 0) Lens(pen.Look(lid).Shaded(0.42f) with { Outline = 0 }, 0, 1.08f, -0.16f, 1.34f, 0.36f, 0.50f, slope);
            });

            // In shares of the radius. It is open behind: nobody sees the far eye stand out from the head.
            void Lens(Paint paint, float x, float y, float outward, float width, float height, float bulge, float turn = 0) =>
                pen.Paint(paint).At(new Vector3(x, outward, -y) * radius).Turn(0, turn, 0).Stretch(width * radius, bulge * radius, height * radius)
                    .Lathe(1, 0, 0.80f, 0.62f, 0.42f, 0.92f, 0, 1);
        }));
    }

    /// <summary>
    /// Places count from the hips bone, and all heights and the middle come from the plan, so the
    /// saddle follows the build of the body and not the clay.
    /// </summary>
    private static void Saddle(Workbench bench)
    {
        Sculptor pen = bench.Pen;
        BodyPlan plan = bench.Plan;
        float top = plan.TorsoHeight * 1.05f, middle = plan.BodyLength * 0.5f;
        // Maps two shares to a point: down runs from the front edge to the back one, across over
        // the back from one flank to the other. Values slightly outside 0 to 1 work too, and the
        // trim uses them.
        Vector3 Cloth(float down, float across)
        {
            // Across spans -100 to 100 degrees from straight up. The second value is 0 over the
            // middle and grows to 1 at the hems, where its cube shortens the cloth to 0.55 of its
            // length.
            float around = (across - 0.5f) * 200, low = MathF.Max(0, MathF.Abs(across - 0.5f) - 0.3f) * 5; // its corners are round
            return new Vector3(Angles.Sin(around) * plan.TorsoWidth * 1.42f, 0.03f + Angles.Cos(around) * (top + 0.09f),
                middle + (0.5f - down) * 0.56f * (1 - 0.45f * low * low * low));
        }
        pen.On(Bone.Hips).Paint("main").Sheet(2, 12, Cloth, 0.022f);
        // The borders reuse the surface of the cloth, so they follow its bend. They overhang the
        // edges by 0.01 to 0.02 and are thicker, 0.032 against 0.022, so they stand out from it.
        pen.Paint("trim").Sheet(1, 12, (down, across) => Cloth(down * 0.1f - 0.02f, across), 0.032f);
        pen.Sheet(1, 12, (down, across) => Cloth(0.92f + down * 0.1f, across), 0.032f);
        foreach (float end in new[] { -0.01f, 0.965f }) pen.Sheet(4, 1, (down, across) => Cloth(down, end + across * 0.045f), 0.032f);

        // It rises before and behind the rider.
        Vector3 Seat(float down, float across)
        {
            float x = across * 2 - 1, z = 1 - down * 2;
            // The front rises by up to 0.10 and the back by up to 0.17; both terms are 0 in the
            // middle, so the halves join without a step.
            float rise = z > 0 ? 0.10f * z * z * z : 0.17f * z * z;
            // Half as wide as 0.21 behind and in the middle, narrowing to 0.14 at the front; the
            // sides sink by 0.04.
            return new Vector3(x * (0.21f - 0.07f * MathF.Max(0, z)), top + 0.13f + rise - 0.04f * x * x, middle + 0.02f + z * 0.25f);
        }
        pen.Paint("leather").At(0, top + 0.05f, middle).Blob(0.17f, 0.08f, 0.22f, 2.4f);
        pen.Sheet(6, 4, Seat, 0.03f);
    }
}
