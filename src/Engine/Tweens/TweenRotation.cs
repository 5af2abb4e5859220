/*
 * Turns an object from its current local rotation to a given one.
 */
namespace Dravo.Engine;

public sealed class TweenRotation : Tween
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
    /// Slerp takes the shorter way round: a turn by 270 degrees becomes one by 90 the other way.
    /// </summary>
    protected override void Apply(float share) => Object.LocalRotation = Quaternion.Slerp(From, To, share);
}
