/*
 * Turns a kettle, a chair and a candle into figures by building each on the torso bone and giving
 * it the same small face. Register maps the names to the builders. Face draws on whichever bone
 * the pen is set to, so a builder must call it while the torso is still selected. Heights are
 * measured from the torso bone, with the underside at Floor.
 */
namespace Dravo.Engine.Figures;

/// <summary>Things of the household that have had enough.</summary>
public static class FurnitureParts
{
    /// <summary>
    /// Underside of the objects, relative to the torso bone. The chair does not use it by name, but
    /// its legs, centred at 0.08 with a half-height of 0.18, end at -0.10 as well, so the two must
    /// be kept in step.
    /// </summary>
    private const float Floor = -0.10f;

    public static void Register(PartLibrary library)
    {
        library.Add("kettle", Kettle);
        library.Add("chair", Chair);
        library.Add("candle", Candle);
    }

    private static void Kettle(Workbench bench)
    {
        Sculptor pen = bench.Pen.On(Bone.Torso);
        Paint copper = pen.Look("metal") with { Gloss = 0.5f };
        pen.Paint(copper).Lathe(0, Floor, 0.36f, Floor, 0.48f, 0.06f, 0.50f, 0.22f, 0.42f, 0.42f, 0.26f, 0.54f, 0, 0.56f);
        pen.Paint("trim").Lathe(0.27f, 0.52f, 0.29f, 0.56f, 0.16f, 0.63f, 0, 0.65f);
        pen.At(0, 0.69f, 0).Blob(0.07f, 0.07f, 0.07f, 2);
        pen.Paint("dark").Tube(-0.44f, 0.36f, 0, 0.04f, -0.74f, 0.40f, 0, 0.045f, -0.72f, 0.10f, 0, 0.045f, -0.47f, 0.10f, 0, 0.04f);
        // Has to come before the switch to the hand bone below, or the face would move with the
        // spout.
        Face(bench, 0.20f, 0.47f);
        // Its spout is its hand: what it does to others comes out of the end.
        pen.On(Bone.HandL).At(bench.Skeleton.PlaceOf(Bone.Torso) - bench.Skeleton.PlaceOf(Bone.HandL));
        pen.Paint(copper).Tube(0.40f, 0.16f, 0, 0.11f, 0.60f, 0.26f, 0, 0.09f, 0.70f, 0.46f, 0, 0.06f, 0.80f, 0.54f, 0, 0.05f);
    }

    private static void Chair(Workbench bench)
    {
        Sculptor pen = bench.Pen.On(Bone.Torso);
        pen.Paint("wood").At(0, 0.26f, 0).Box(0.40f, 0.05f, 0.36f, 0.03f);
        foreach (float z in new[] { -0.30f, 0.30f }) Workbench.OnBothSides(side => pen.At(side * 0.33f, 0.08f, z).Box(0.055f, 0.18f, 0.055f, 0.02f));
        Workbench.OnBothSides(side => pen.At(side * 0.35f, 0.74f, -0.33f).Box(0.055f, 0.46f, 0.055f, 0.02f));
        pen.At(0, 0.78f, -0.33f).Box(0.32f, 0.26f, 0.04f, 0.02f);
        pen.Paint("trim").At(0, 1.14f, -0.33f).Box(0.44f, 0.07f, 0.075f, 0.03f);
        Workbench.OnBothSides(side => pen.At(side * 0.36f, 1.26f, -0.33f).Blob(0.08f, 0.08f, 0.08f, 2));
        pen.Paint("plume").At(0, 0.34f, 0.02f).Blob(0.36f, 0.07f, 0.32f, 3);
        // The front of the backrest lies at z -0.29, so the face at -0.28 sits on it, above the
        // seat.
        Face(bench, 0.80f, -0.28f);
    }

    private static void Candle(Workbench bench)
    {
        Sculptor pen = bench.Pen.On(Bone.Torso);
        pen.Paint("metal").Lathe(0, Floor, 0.44f, Floor, 0.48f, -0.02f, 0.36f, 0.02f, 0, 0.02f);
        pen.Paint("main").Lathe(0.28f, 0, 0.27f, 0.86f, 0.20f, 0.92f, 0, 0.88f);
        // Five drips stand 72 degrees apart, starting at 30. The remainder by 3 varies their
        // heights: 0.72, 0.60, 0.48, 0.72, 0.60.
        for (int drop = 0; drop < 5; drop++)
            pen.At(Angles.Sin(drop * 72 + 30) * 0.25f, 0.72f - drop % 3 * 0.12f, Angles.Cos(drop * 72 + 30) * 0.25f).Blob(0.07f, 0.17f, 0.07f, 2);
        pen.Paint("glow").At(0, 1.10f, 0).Blob(0.12f, 0.24f, 0.12f, 2, 0.3f);
        Face(bench, 0.44f, 0.26f);
    }

    private static void Face(Workbench bench, float height, float front)
    {
        Sculptor pen = bench.Pen;
        pen.Paint(pen.Look("dark") with { Outline = 0 });
        Workbench.OnBothSides(side => pen.At(side * 0.13f, height, front).Blob(0.05f, 0.085f, 0.03f, 2));
        pen.Paint(pen.Look("white") with { Outline = 0, Glow = 0.4f });
        // The added 0.016 is not mirrored, so both glints sit on the same side of their eyes.
        Workbench.OnBothSides(side => pen.At(side * 0.13f + 0.016f, height + 0.03f, front + 0.025f).Blob(0.018f, 0.024f, 0.012f, 2));
        pen.Paint(pen.Look("mouth") with { Outline = 0 }).At(0, height - 0.12f, front).Blob(0.06f, 0.03f, 0.03f, 2.4f, 1, 0.5f);
    }
}
