/*
 * Bends a share from 0 to 1 into another that also starts at 0 and ends at 1, by sine curves or
 * parabolic arcs. Linear has no arm of its own and falls to the last one.
 */
namespace Dravo.Engine.Ui;

public enum TweenMethod { Linear, EaseIn, EaseOut, EaseInOut, BounceIn, BounceOut }

internal static class TweenMethods
{
    public static float Apply(this TweenMethod method, float t) => method switch
    {
        TweenMethod.EaseIn => 1 - MathF.Sin(0.5f * MathF.PI * (1 - t)),
        TweenMethod.EaseOut => MathF.Sin(0.5f * MathF.PI * t),
        TweenMethod.EaseInOut => t - MathF.Sin(t * MathF.Tau) / MathF.Tau,
        TweenMethod.BounceIn => 1 - Bounce(1 - t),
        TweenMethod.BounceOut => Bounce(t),
        _ => t,
    };

    /// <summary>Falls to the end and bounces three times, each time lower.</summary>
    private static float Bounce(float t)
    {
        const float strength = 7.5625f;
        const float step = 2.75f;
        if (t < 1 / step) return strength * t * t;
        // The assignment runs before the second factor is read, so the shifted t is squared: at
        // 1.5 / 2.75 it is 0 and the arc is at its lowest, 0.75.
        if (t < 2 / step) return strength * (t -= 1.5f / step) * t + 0.75f;
        if (t < 2.5f / step) return strength * (t -= 2.25f / step) * t + 0.9375f;
        return strength * (t -= 2.625f / step) * t + 0.984375f;
    }
}
