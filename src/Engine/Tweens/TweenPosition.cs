/*
 * Moves an object from where it is to a given point, in world or local space.
 */
namespace Dravo.Engine;

public sealed class TweenPosition : Tween
{
    [Layout] public Vector3 From { get; set; }

    [Layout] public Vector3 To { get; set; }

    [Layout] public bool IsWorld { get; set; }

    public static TweenPosition Begin(SceneObject target, float duration, Vector3 to, bool isWorld = false)
    {
        // Set before Reuse, which reads the current position into From and must already know the
        // space.
        target.GetOrAddComponent<TweenPosition>().IsWorld = isWorld;
        TweenPosition tween = Reuse<TweenPosition>(target, duration);
        tween.To = to;
        tween.Restart();
        return tween;
    }

    protected override void TakeCurrent() => From = IsWorld ? Object.Position : Object.LocalPosition;

    protected override void Apply(float share)
    {
        // From a share of 1 on, exactly To is set, without rounding left over.
        Vector3 at = share >= 1 ? To : Vector3.Lerp(From, To, share);
        if (IsWorld) Object.Position = at;
        else Object.LocalPosition = at;
    }
}
