namespace Dravo.Engine.Style;

/// <summary>How large and how solid something is while it moves.</summary>
public readonly record struct Pose2D(float Zoom, float Opacity, float Drop = 0);

/// <summary>
/// The movements of the interface as functions of time: the same seconds always give the same picture.
/// Seconds count from the event; after its length a movement holds its end.
/// </summary>
public static class Motion
{
    public const float OpenTime = 0.22f;
    public const float CloseTime = 0.14f;

    /// <summary>How dark the scene behind a window becomes.</summary>
    public const float ShadeOpacity = 0.6f;

    private const float PressTime = 0.06f;
    private const float ReleaseTime = 0.09f;
    private const float RibbonDelay = 0.06f;
    private const float StarStep = 0.18f;
    private const float StarTime = 0.22f;

    /// <summary>A window grows from .92 and swings over a little.</summary>
    public static Pose2D Open(float seconds)
    {
        float share = Share(seconds, OpenTime);
        return new Pose2D(0.92f + 0.08f * Overshoot(share), EaseOut(Share(seconds, OpenTime / 2)));
    }

    public static Pose2D Close(float seconds)
    {
        float share = EaseIn(Share(seconds, CloseTime));
        return new Pose2D(1 - 0.04f * share, 1 - share);
    }

    /// <summary>The ribbon of a window falls into its place a moment later.</summary>
    public static Pose2D Ribbon(float seconds)
    {
        float share = EaseOut(Share(seconds - RibbonDelay, OpenTime));
        return new Pose2D(1, share, -12 * (1 - share));
    }

    /// <summary>0 is up, 1 is down. Give the seconds since the press or since the release.</summary>
    public static float Press(float seconds, bool isDown)
    {
        return isDown ? EaseOut(Share(seconds, PressTime)) : 1 - EaseOut(Share(seconds, ReleaseTime));
    }

    /// <summary>Stars that were won fall onto the ribbon one after the other.</summary>
    public static Pose2D Star(float seconds, int number)
    {
        float share = Share(seconds - number * StarStep, StarTime);
        return new Pose2D(1 + 0.8f * (1 - Overshoot(share)), share > 0 ? EaseOut(Share(share, 0.4f)) : 0);
    }

    /// <summary>A slow beat between 0 and 1, for what waits to be pressed.</summary>
    public static float Pulse(float seconds, float period = 2.4f) => 0.5f - 0.5f * MathF.Cos(seconds / period * MathF.Tau);

    public static float EaseOut(float share) => 1 - (1 - share) * (1 - share) * (1 - share);

    public static float EaseIn(float share) => share * share * share;

    /// <summary>Runs over the end by a tenth and comes back.</summary>
    public static float Overshoot(float share)
    {
        const float swing = 1.70158f;
        float rest = share - 1;
        return 1 + rest * rest * ((swing + 1) * rest + swing);
    }

    private static float Share(float seconds, float length) => Math.Clamp(seconds / length, 0, 1);
}
