/*
 * Moves a scene object's position, scale, rotation, alpha or colour from From to To. Each Begin
 * gets the object's tween through Reuse, sets the new end and calls Restart last, so that the run
 * starts with its own target. TakeCurrent stores the present value as From, and Apply writes the
 * value that belongs to a share of the way.
 */
using SkiaSharp;

namespace Dravo.Engine.Ui;

public sealed class TweenPosition : UiTween
{
    [Layout] public Vector3 From { get; set; }

    [Layout] public Vector3 To { get; set; }

    [Layout] public bool IsWorld { get; set; }

    public static TweenPosition Begin(SceneObject target, float duration, Vector3 to, bool isWorld = false)
    {
        // TakeCurrent and Apply choose between world and local space by IsWorld, so it is set
        // before Reuse gets the tween.
        target.GetOrAddComponent<TweenPosition>().IsWorld = isWorld;
        TweenPosition tween = Reuse<TweenPosition>(target, duration);
        tween.To = to;
        tween.Restart();
        return tween;
    }

    protected override void TakeCurrent() => From = IsWorld ? Object.Position : Object.LocalPosition;

    protected override void Apply(float share)
    {
        // A share of 1 or more gives To itself, so the object can't shoot past the end. From 0 to
        // 100, a share of 0.25 gives 25.
        Vector3 at = share >= 1 ? To : Vector3.Lerp(From, To, share);
        if (IsWorld) Object.Position = at;
        else Object.LocalPosition = at;
    }
}

public sealed class TweenScale : UiTween
{
    [Layout] public Vector3 From { get; set; } = Vector3.One;

    [Layout] public Vector3 To { get; set; } = Vector3.One;

    public static TweenScale Begin(SceneObject target, float duration, Vector3 to)
    {
        TweenScale tween = Reuse<TweenScale>(target, duration);
        tween.To = to;
        tween.Restart();
        return tween;
    }

    protected override void TakeCurrent() => From = Object.LocalScale;

    protected override void Apply(float share) => Object.LocalScale = share >= 1 ? To : Vector3.Lerp(From, To, share);
}

public sealed class TweenRotation : UiTween
{
    [Layout] public Quaternion From { get; set; } = Quaternion.Identity;

    [Layout] public Quaternion To { get; set; } = Quaternion.Identity;

    public static TweenRotation Begin(SceneObject target, float duration, Quaternion to)
    {
        TweenRotation tween = Reuse<TweenRotation>(target, duration);
        tween.To = to;
        tween.Restart();
        return tween;
    }

    protected override void TakeCurrent() => From = Object.LocalRotation;

    /// <summary>
    /// Slerp takes the shorter way round: a turn by 270 degrees runs as 90 degrees the other way.
    /// </summary>
    protected override void Apply(float share) => Object.LocalRotation = Quaternion.Slerp(From, To, share);
}

/// <summary>Fades the object's panel, or else its widget.</summary>
public sealed class TweenAlpha : UiTween
{
    [Layout] public float From { get; set; } = 1;

    [Layout] public float To { get; set; } = 1;

    /// <summary>
    /// A panel on the object wins; otherwise it is the first widget found, even an inactive one. It
    /// is looked up on each use, so either may come or go during a run.
    /// </summary>
    private UiElement? Element => Object.GetComponent<Panel>() ?? (UiElement?)Object.GetComponentInChildren<Widget>(includeInactive: true);

    public static TweenAlpha Begin(SceneObject target, float duration, float to, float delay = 0)
    {
        TweenAlpha tween = Reuse<TweenAlpha>(target, duration);
        tween.To = to;
        // Set even when it is 0, so that a reused tween doesn't keep the delay of an earlier call.
        tween.Delay = delay;
        tween.Restart();
        return tween;
    }

    protected override void TakeCurrent() => From = Element?.Alpha ?? 1;

    protected override void Apply(float share)
    {
        if (Element is { } element) element.Alpha = From + (To - From) * share;
    }
}

public sealed class TweenColour : UiTween
{
    [Layout] public SKColor From { get; set; } = SKColors.White;

    [Layout] public SKColor To { get; set; } = SKColors.White;

    public static TweenColour Begin(SceneObject target, float duration, SKColor to)
    {
        TweenColour tween = Reuse<TweenColour>(target, duration);
        tween.To = to;
        tween.Restart();
        return tween;
    }

    protected override void TakeCurrent() => From = Object.GetComponent<Widget>()?.Colour ?? SKColors.White;

    protected override void Apply(float share)
    {
        // Only a widget on the object itself counts, not one below it as for alpha; without one
        // nothing is written.
        if (Object.GetComponent<Widget>() is { } widget) widget.Colour = Style.Colours.Mix(From, To, share);
    }
}
