namespace Dravo.Engine;

public enum TweenRepeat { Once, Loop, PingPong }

/// <summary>
/// Changes one value of its object over time. An object has one tween of each kind: starting it again takes over from the
/// current value.
/// </summary>
public abstract class Tween : Component
{
    private float _direction = 1;
    private float _waited;

    [Layout] public float Duration { get; set; } = 1;

    [Layout] public float Delay { get; set; }

    [Layout] public Ease Ease { get; set; }

    [Layout] public TweenRepeat Repeat { get; set; }

    /// <summary>Keeps the game's speed and stands still with it. Screens open and close all the same, so theirs don't.</summary>
    [Layout] public bool IsScaled { get; set; }

    /// <summary>Tells tweens apart that belong to different effects.</summary>
    [Layout] public int Group { get; set; }

    /// <summary>How far it is, 0 to 1.</summary>
    public float Factor { get; set; }

    /// <summary>Called when it reaches its end. Setting it replaces the earlier one, which is not called any more.</summary>
    public Action? Finished { get; set; }

    /// <summary>The tween of this kind on the object, stopped and reset. Set its end and call <see cref="Restart"/>.</summary>
    public static T Reuse<T>(SceneObject target, float duration) where T : Tween, new()
    {
        T tween = target.GetOrAddComponent<T>();
        tween.Duration = duration;
        tween.Delay = 0;
        tween.Repeat = TweenRepeat.Once;
        tween.TakeCurrent();
        return tween;
    }

    /// <summary>Runs from the start. Without a duration it is over at once: nobody is called, since nothing took time.</summary>
    public void Restart()
    {
        _direction = 1;
        _waited = 0;
        Factor = Duration > 0 ? 0 : 1;
        Apply(Easing.At(Ease, Factor));
        Enabled = Duration > 0;
    }

    public void PlayForward() => Play(1);

    public void PlayReverse() => Play(-1);

    public void ResetToBeginning()
    {
        _waited = 0;
        Factor = _direction < 0 ? 1 : 0;
        Apply(Easing.At(Ease, Factor));
    }

    /// <summary>Makes the object's current value the start.</summary>
    protected abstract void TakeCurrent();

    protected abstract void Apply(float share);

    protected internal override void OnFrame()
    {
        float step = IsScaled ? World.Current.Clock.DeltaTime : World.Current.Clock.UnscaledDeltaTime;
        if (_waited < Delay)
        {
            _waited += step;
            return;
        }
        Factor += Duration > 0 ? _direction * step / Duration : _direction;
        bool isOver = Factor is >= 1 or <= 0;
        if (isOver && Repeat != TweenRepeat.Once)
        {
            isOver = false;
            if (Repeat == TweenRepeat.PingPong) _direction = Factor >= 1 ? -1 : 1;
            else Factor -= MathF.Floor(Factor);
        }
        Factor = Math.Clamp(Factor, 0, 1);
        Apply(Easing.At(Ease, Factor));
        if (!isOver) return;
        // Off first: the callback may start the same tween again.
        Enabled = false;
        Finished?.Invoke();
    }

    private void Play(float direction)
    {
        _direction = direction;
        Enabled = true;
    }
}
