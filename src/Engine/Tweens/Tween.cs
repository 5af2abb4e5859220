namespace Dravo.Engine;

/// <summary>Something that changes over time on behalf of an object, after a delay. It ends with the object.</summary>
public abstract class Tween
{
    private readonly float _delay;
    private readonly float _duration;
    private readonly Ease _ease;
    private float _passed;
    private bool _hasBegun;

    private protected Tween(SceneObject target, string name, float delay, float duration, Ease ease, bool isManual)
    {
        (Target, Name, IsManual) = (target, name, isManual);
        (_delay, _duration, _ease) = (delay, duration, ease);
    }

    public SceneObject Target { get; }

    public string Name { get; }

    /// <summary>Stepped by whoever runs the battle's clock, not by the frame.</summary>
    public bool IsManual { get; }

    /// <summary>Called once, at the end; never when the tween was stopped.</summary>
    public Action? Finished { get; set; }

    public bool IsPaused { get; internal set; }

    public bool IsOver { get; internal set; }

    internal void Advance(float seconds)
    {
        if (IsPaused || IsOver) return;
        if (!Target.IsAlive())
        {
            IsOver = true;
            return;
        }
        _passed += seconds;
        if (_passed < _delay) return;
        if (!_hasBegun)
        {
            _hasBegun = true;
            OnBegin();
        }
        float t = _duration > 0 ? Math.Min(1, (_passed - _delay) / _duration) : 1;
        Show(t < 1 ? Easing.At(_ease, t) : 1);
        if (t < 1 || IsOver) return;
        IsOver = true;
        Finished?.Invoke();
    }

    private protected virtual void OnBegin() { }

    /// <param name="t">0 at the beginning, 1 at the end, and between them as the ease says.</param>
    private protected abstract void Show(float t);
}
