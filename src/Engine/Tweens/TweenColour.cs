/*
 * Blends the colour of the widget on the object itself from its current value to a given one;
 * without a widget nothing changes.
 */
using Dravo.Engine.Ui;
using SkiaSharp;

namespace Dravo.Engine;

public sealed class TweenColour : Tween
{
    [Layout] public SKColor From { get; set; } = SKColors.White;

    [Layout] public SKColor To { get; set; } = SKColors.White;

    public static TweenColour Begin(SceneObject target, float duration, SKColor to)
    {
        TweenColour tween = Reuse<TweenColour>(target, duration);
        tween.To = to;
        // Applies a value at once, so the end must be set before; with duration 0 that value is
        // To.
        tween.Restart();
        return tween;
    }

    protected override void TakeCurrent() => From = Object.GetComponent<Widget>()?.Colour ?? SKColors.White;

    protected override void Apply(float share)
    {
        if (Object.GetComponent<Widget>() is { } widget) widget.Colour = Style.Colours.Mix(From, To, share);
    }
}
