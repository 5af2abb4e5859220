/*
 * Fades an object by moving the alpha of its panel or widget from the current value to a given
 * one.
 */
using Dravo.Engine.Ui;

namespace Dravo.Engine;

/// <summary>Fades the object's panel, or else its widget.</summary>
public sealed class TweenAlpha : Tween
{
    [Layout] public float From { get; set; } = 1;

    [Layout] public float To { get; set; } = 1;

    /// <summary>
    /// Looked up at each use; a panel wins, and inactive widgets count too.
    /// </summary>
    private UiElement? Element => Object.GetComponent<Panel>() ?? (UiElement?)Object.GetComponentInChildren<Widget>(includeInactive: true);

    public static TweenAlpha Begin(SceneObject target, float duration, float to, float delay = 0)
    {
        TweenAlpha tween = Reuse<TweenAlpha>(target, duration);
        tween.To = to;
        // Reuse sets the delay to 0, so it has to be set afterwards.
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
