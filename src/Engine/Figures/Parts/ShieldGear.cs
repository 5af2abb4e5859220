/*
 * Builds shields as layers stacked along z. Register gives Build an outline, a choice of emblem
 * and a scale; the outlines are either fixed tables or made by Circle. Build draws the rim from
 * the outline itself and the field from a shrunken copy, so one list of corners shapes both.
 */
namespace Dravo.Engine.Figures;

/// <summary>Shields: an outline with a rim, a field, an emblem and a boss. +z is the outer face.</summary>
public static class ShieldGear
{
    /// <summary>
    /// Corners as x, y pairs, going once around without repeating the first. The shape is
    /// symmetrical about x = 0, so move corners in pairs.
    /// </summary>
    private static readonly float[] s_tower =
    [
        -0.3f, 0.42f, -0.36f, 0.3f, -0.36f, -0.3f, -0.2f, -0.52f, 0, -0.6f,
        0.2f, -0.52f, 0.36f, -0.3f, 0.36f, 0.3f, 0.3f, 0.42f, 0, 0.5f,
    ];

    private static readonly float[] s_kite =
    [
        -0.28f, 0.34f, -0.32f, 0.1f, -0.2f, -0.28f, 0, -0.56f, 0.2f, -0.28f, 0.32f, 0.1f, 0.28f, 0.34f, 0, 0.42f,
    ];

    public static void Register(PartLibrary library)
    {
        library.AddGear("tower_shield", WeaponStyle.Melee, (bench, side) => Build(bench, side, s_tower, true, 1));
        library.AddGear("kite_shield", WeaponStyle.Melee, (bench, side) => Build(bench, side, s_kite, true, 1));
        library.AddGear("round_shield", WeaponStyle.Melee, (bench, side) => Build(bench, side, Circle(0.33f), false, 1));
        library.AddGear("great_round_shield", WeaponStyle.Melee, (bench, side) => Build(bench, side, Circle(0.33f), false, 1.6f));
    }

    /// <summary>
    /// Twelve corners, 30 degrees apart, starting at the top: i = 0 gives (0, radius) and i = 3
    /// gives (radius, 0).
    /// </summary>
    private static float[] Circle(float radius)
    {
        return Enumerable.Range(0, 12)
            .SelectMany(i => new[] { Angles.Sin(i * 30) * radius, Angles.Cos(i * 30) * radius })
            .ToArray();
    }

    private static void Build(Workbench bench, Side side, float[] outline, bool hasCross, float scale)
    {
        // Only x and y are scaled: a great shield grows from 0.33 to 0.528 in radius, but keeps
        // its thickness and its distance of 0.09 from the arm.
        bench.AlongForearm(side, () => bench.Pen.Within(
            Matrix4x4.CreateScale(scale, scale, 1) * Matrix4x4.CreateTranslation(0, 0, 0.09f),
            () =>
            {
                Sculptor pen = bench.Pen;
                // Returns a new array, so the shared tables stay unchanged. Factor 0.84 leaves a
                // border of the trim visible around the field.
                float[] Scaled(float factor) => outline.Select(value => value * factor).ToArray();
                pen.Paint("trim").Plate(0.045f, 0.03f, new Vector2(0.9f), Vector2.Zero, outline);
                pen.Paint("main").At(0, 0, 0.035f).Plate(0.03f, 0.05f, new Vector2(0.86f), Vector2.Zero, Scaled(0.84f));
                pen.Paint("second");
                // The emblem lies further out than the field, and the boss further still, at 0.11,
                // covering the place where the bars cross.
                if (hasCross)
                {
                    pen.At(0, -0.02f, 0.095f).Box(0.045f, 0.33f, 0.03f);
                    pen.At(0, 0.03f, 0.095f).Box(0.21f, 0.045f, 0.03f);
                }
                else
                {
                    pen.At(0, 0, 0.07f).Plate(0.03f, 0.02f, new Vector2(0.6f), Vector2.Zero, Scaled(0.45f));
                }
                pen.Paint("trim").At(0, 0.03f, 0.11f).Blob(0.075f, 0.075f, 0.05f, 2.2f);
            }));
    }
}
