namespace Dravo.Engine;

/// <summary>For all that has no tween of its own: tells how far it is, from 0 to 1.</summary>
public sealed class TweenValue : Tween
{
    private Action<float>? _update;

    public static TweenValue Begin(SceneObject target, float duration, Action<float> update)
    {
        TweenValue tween = Reuse<TweenValue>(target, duration);
        tween._update = update;
        tween.Restart();
        return tween;
    }

    protected override void TakeCurrent() { }

    protected override void Apply(float share) => _update?.Invoke(share);
}
