namespace Dravo.Engine;

/// <summary>Throws its object about by up to an amount for each axis, less and less; it ends where it began.</summary>
public sealed class TweenShake : Tween
{
    private Vector3 _amount;
    private Vector3 _offset;

    public static TweenShake Begin(SceneObject target, float duration, Vector3 amount)
    {
        TweenShake tween = Reuse<TweenShake>(target, duration);
        tween._amount = amount;
        tween.Restart();
        return tween;
    }

    protected override void TakeCurrent() => MoveTo(Vector3.Zero);

    protected override void Apply(float share) => MoveTo(_amount * (1 - share) * new Vector3(Chance(), Chance(), Chance()));

    /// <summary>Only the difference moves the object, so that it may also walk meanwhile.</summary>
    private void MoveTo(Vector3 offset)
    {
        Object.LocalPosition += offset - _offset;
        _offset = offset;
    }

    private static float Chance() => RandomSource.Shared.Value * 2 - 1;
}
