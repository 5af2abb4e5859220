/*
 * Scales an object from its current local scale to a given one.
 */
namespace Dravo.Engine;

public sealed class TweenScale : Tween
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

    /// <summary>
    /// Called through Reuse, so a tween begun halfway through another goes on from the size
    /// reached.
    /// </summary>
    protected override void TakeCurrent() => From = Object.LocalScale;

    protected override void Apply(float share) => Object.LocalScale = share >= 1 ? To : Vector3.Lerp(From, To, share);
}
