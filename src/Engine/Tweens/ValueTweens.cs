namespace Dravo.Engine;

/// <summary>All running value tweens of a world. Several may run on one object side by side.</summary>
public sealed class ValueTweens : RunningTweens<ValueTween>
{
    public ValueTween Number(SceneObject target, float from, float to, float duration, Action<float> update,
        Ease ease = Ease.OutExpo, float delay = 0, string name = "", bool isManual = false) =>
        Add(new ValueTween(target, name, delay, duration, ease, isManual, t => update(from + (to - from) * t)));

    /// <summary>From the size that the object has when its turn comes.</summary>
    public ValueTween Scale(SceneObject target, Vector3 to, float duration,
        Ease ease = Ease.OutExpo, float delay = 0, string name = "", bool isManual = false)
    {
        Vector3? from = null;
        return Add(new ValueTween(target, name, delay, duration, ease, isManual,
            t => target.LocalScale = Vector3.Lerp(from ??= target.LocalScale, to, t)));
    }

    /// <summary>Throws the object about by up to an amount for each axis, less and less; it ends where it began.</summary>
    public ValueTween Shake(SceneObject target, Vector3 amount, float duration, float delay = 0, string name = "", bool isManual = false)
    {
        Vector3 offset = Vector3.Zero;
        return Add(new ValueTween(target, name, delay, duration, Ease.Linear, isManual, t =>
        {
            Vector3 next = amount * (1 - t) * new Vector3(Chance(), Chance(), Chance());
            // Only the difference moves the object, so that it may also walk meanwhile.
            target.LocalPosition += next - offset;
            offset = next;
        }));

        static float Chance() => RandomSource.Shared.Value * 2 - 1;
    }
}
