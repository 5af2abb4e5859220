namespace Dravo.Engine;

/// <summary>Changes an object's size, shakes it, or runs any number from one value to another.</summary>
public sealed class ValueTween : Tween
{
    private readonly Action<float> _update;

    internal ValueTween(SceneObject target, string name, float delay, float duration, Ease ease, bool isManual, Action<float> update)
        : base(target, name, delay, duration, ease, isManual)
    {
        _update = update;
    }

    private protected override void Show(float t) => _update(t);
}
