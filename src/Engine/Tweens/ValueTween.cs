using System.Numerics;

namespace Dravo.Engine;

/// <summary>Something that changes over time on behalf of an object: its size, a shake, any number.</summary>
public sealed class ValueTween
{
    private readonly Action<float> _update;
    private readonly float _delay;
    private readonly float _duration;
    private float _passed;
    private bool _hasBegun;

    internal ValueTween(SceneObject target, string name, float delay, float duration, Ease ease, bool isManual, Action<float> update)
    {
        (Target, Name, Ease, IsManual) = (target, name, ease, isManual);
        (_delay, _duration, _update) = (delay, duration, update);
    }

    public SceneObject Target { get; }

    public string Name { get; }

    public Ease Ease { get; }

    /// <summary>Stepped by whoever runs the battle's clock, not by the frame.</summary>
    public bool IsManual { get; }

    /// <summary>Called once, when the delay is over.</summary>
    public Action? Started { get; set; }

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
            Started?.Invoke();
        }
        float t = _duration > 0 ? Math.Min(1, (_passed - _delay) / _duration) : 1;
        _update(t < 1 ? Easing.At(Ease, t) : 1);
        if (t < 1 || IsOver) return;
        IsOver = true;
        Finished?.Invoke();
    }
}

/// <summary>All running value tweens of a world. Several may run on one object side by side.</summary>
public sealed class ValueTweens
{
    private readonly List<ValueTween> _running = [];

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

    public void Stop(SceneObject target, string name)
    {
        foreach (ValueTween tween in _running)
            if (tween.Target == target && tween.Name == name) tween.IsOver = true;
    }

    public void StopAll(SceneObject target)
    {
        foreach (ValueTween tween in _running)
            if (tween.Target == target) tween.IsOver = true;
    }

    public void Pause(SceneObject target) => SetPaused(target, true);

    public void Resume(SceneObject target) => SetPaused(target, false);

    /// <summary>Steps the tweens that are driven by the frame, or those driven by hand.</summary>
    public void Advance(float seconds, bool manual)
    {
        int count = _running.Count;
        for (int i = 0; i < count; i++)
        {
            ValueTween tween = _running[i];
            if (tween.IsManual != manual) continue;
            try
            {
                tween.Advance(seconds);
            }
            catch (Exception e)
            {
                tween.IsOver = true;
                Log.Exception(e, $"tween {tween.Name} of {tween.Target}");
            }
        }
        if (count > 0) _running.RemoveAll(static t => t.IsOver);
    }

    private ValueTween Add(ValueTween tween)
    {
        _running.Add(tween);
        return tween;
    }

    private void SetPaused(SceneObject target, bool isPaused)
    {
        foreach (ValueTween tween in _running)
            if (tween.Target == target) tween.IsPaused = isPaused;
    }
}
