/*
 * Turns a share of time into a share of the way; only the In form of each curve is written out,
 * and At mirrors it for the other two.
 */
namespace Dravo.Engine;

/// <summary>Easing curves from 0 to 1.</summary>
public static class Easing
{
    private const float Overshoot = 1.70158f;
    private const float Period = 0.3f;

    public static float At(Ease ease, float t)
    {
        if (ease == Ease.Linear) return t;
        // OutCubic is 5: (5 - 1) / 3 = 1 picks the cube, (5 - 1) % 3 = 1 the mirrored form.
        int shape = ((int)ease - 1) / 3;
        return (((int)ease - 1) % 3) switch
        {
            0 => In(shape, t),
            1 => 1 - In(shape, 1 - t),
            _ => t < 0.5f ? In(shape, t * 2) / 2 : 1 - In(shape, 2 - t * 2) / 2,
        };
    }

    /// <summary>
    /// The arms follow the order of the threes in Ease. Back and elastic leave the range: shape 7
    /// gives about -0.09 at 0.5.
    /// </summary>
    private static float In(int shape, float t) => shape switch
    {
        0 => t * t,
        1 => t * t * t,
        2 => t * t * t * t,
        3 => t * t * t * t * t,
        4 => 1 - MathF.Cos(t * MathF.PI / 2),
        5 => t <= 0 ? 0 : MathF.Pow(2, 10 * (t - 1)),
        6 => 1 - MathF.Sqrt(Math.Max(0, 1 - t * t)),
        7 => t * t * ((Overshoot + 1) * t - Overshoot),
        8 => 1 - Bounce(1 - t),
        _ => t is <= 0 or >= 1 ? t : -MathF.Pow(2, 10 * (t - 1)) * MathF.Sin((t - 1 - Period / 4) * MathF.Tau / Period),
    };

    /// <summary>
    /// Parabolas that meet at height 1, since 7.5625 is 2.75 squared.
    /// </summary>
    private static float Bounce(float t) => t switch
    {
        < 1 / 2.75f => 7.5625f * t * t,
        < 2 / 2.75f => 7.5625f * (t - 1.5f / 2.75f) * (t - 1.5f / 2.75f) + 0.75f,
        < 2.5f / 2.75f => 7.5625f * (t - 2.25f / 2.75f) * (t - 2.25f / 2.75f) + 0.9375f,
        _ => 7.5625f * (t - 2.625f / 2.75f) * (t - 2.625f / 2.75f) + 0.984375f,
    };
}
